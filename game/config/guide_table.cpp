#include "engine/core/table_file.h"
#include "game/config/guide_table.h"
#include "game/config/keyed_rows.h"
#include "tables/Guidedb_generated.h"

namespace game {

void GuideTable::load(const engine::TableFile& file) {
    rows_ = keyedRows(file.rows<GuidedbListFlatBuf>([](const GuidedbFlatBuf& row) {
        return GuideInfo{engine::tableText(row.ID()), engine::tableText(row.InfoKey())};
    }),
                      &GuideInfo::id);
}

}  // namespace game
