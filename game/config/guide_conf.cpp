#include "game/config/guide_conf.h"

#include "engine/core/table_file.h"
#include "game/config/keyed_rows.h"
#include "tables/Guidedb_generated.h"

namespace game {

void GuidedbConfMan::Load(const engine::TableFile& file) {
    _guideDbDict = keyedRows(file.rows<GuidedbListFlatBuf>([](const GuidedbFlatBuf& row) {
        return GuideInfo{engine::tableText(row.ID()), engine::tableText(row.InfoKey())};
    }),
                             &GuideInfo::ID);
}

}  // namespace game
