#include "game/config/goods_pictures.h"

#include "engine/core/goods_type.h"
#include "engine/core/table_file.h"
#include "game/config/keyed_rows.h"
#include "tables/Props_generated.h"

namespace game {

using engine::readText;
using engine::GameEnum::GoodsType;

void GoodsTable::load(const engine::TableFile& file) {
    rows_ = keyedRows(file.rows<PropsListFlatBuf>([](const PropsFlatBuf& row) {
        return GoodsPictures{GoodsType(row.ID()), readText(row.Icon1()), readText(row.Icon2()),
                             readText(row.Icon3()), readText(row.Output())};
    }),
                      &GoodsPictures::type);
}

GoodsPictures GoodsTable::picturesOf(GoodsType type) const {
    const GoodsPictures* config = engine::findValue(rows_, type);
    return config ? *config : GoodsPictures{type, {}, {}, {}, {}};
}

}  // namespace game
