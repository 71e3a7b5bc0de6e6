#include "engine/core/table_file.h"
#include "game/config/gift_pack_table.h"
#include "game/config/keyed_rows.h"
#include "platform/base/log.h"
#include "platform/base/text.h"
#include "tables/GiftPack_generated.h"

namespace game {

namespace {

// "7,500,0|3,1,0": id, count and minutes of each; what follows them doesn't count.
std::vector<engine::GoodsItem> goodsOf(const std::string& text) {
    std::vector<engine::GoodsItem> goods;
    for (std::string_view entry : platform::split(text, '|')) {
        const auto parts = platform::split(entry, ',');
        int numbers[3];
        for (size_t i = 0; i < std::size(numbers); ++i) {
            const auto number =
                i < parts.size() ? platform::parseInt(platform::trim(parts[i])) : std::nullopt;
            if (!number || *number != int(*number))
                throw engine::TableFile::Damaged(platform::concat("no goods: ", text));
            numbers[i] = int(*number);
        }
        goods.push_back({numbers[0], numbers[1], numbers[2]});
    }
    return goods;
}

}  // namespace

void GiftPackTable::load(const engine::TableFile& file) {
    rows_ = keyedRows(file.rows<GiftPackListFlatBuf>([](const GiftPackFlatBuf& row) {
        return GiftPackInfo{row.ID(), goodsOf(engine::tableText(row.Items())),
                            engine::tableText(row.Appearance())};
    }),
                      &GiftPackInfo::id);
}

}  // namespace game
