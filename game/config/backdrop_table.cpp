#include <algorithm>

#include "engine/core/table_file.h"
#include "game/config/backdrop_table.h"
#include "tables/Backdrop_generated.h"

namespace game {

using platform::Picture;

void BackdropTable::load(const engine::TableFile& file) {
    rows_ = file.rows<BackdropListFlatBuf>([](const BackdropFlatBuf& row) {
        return Row{row.FromLevel(), Picture(engine::tableText(row.Picture())),
                   Picture(engine::tableText(row.HardPicture()))};
    });
    std::ranges::sort(rows_, {}, &Row::fromLevel);
}

Picture BackdropTable::pictureFor(int level, bool hard) const {
    const auto next = std::ranges::upper_bound(rows_, level, {}, &Row::fromLevel);
    if (next == rows_.begin()) return {};
    const Row& row = *std::prev(next);
    return hard && row.hard ? row.hard : row.usual;
}

}  // namespace game
