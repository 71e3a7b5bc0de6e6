#include "engine/core/table_file.h"
#include "game/config/hard_level_table.h"
#include "tables/HardLevel_generated.h"

namespace game {

void HardLevelTable::load(const engine::TableFile& file) {
    rows_ = file.rows<HardLevelListFlatBuf>([](const HardLevelFlatBuf& row) {
        return HardLevelInfo{row.ID(),
                             row.OpenLevel(),
                             {row.Level1(), row.Level2(), row.Level3()},
                             engine::tableAwards(row, HardLevelFlatBuf::VT_AWARD1ID, 4)};
    });
}

}  // namespace game
