#include "game/config/hard_level_conf.h"

#include "engine/core/table_file.h"
#include "tables/HardLevel_generated.h"

namespace game {

void HardLevelConfMan::Load(const engine::TableFile& file) {
    _dict = file.rows<HardLevelListFlatBuf>([](const HardLevelFlatBuf& row) {
        return HardLevelConf{row.ID(),
                             row.OpenLevel(),
                             {row.Level1(), row.Level2(), row.Level3()},
                             engine::tableAwards(row, HardLevelFlatBuf::VT_AWARD1ID, 4)};
    });
}

}  // namespace game
