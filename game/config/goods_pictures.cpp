#include "engine/core/goods_type.h"
#include "engine/core/table_file.h"
#include "game/config/goods_pictures.h"
#include "game/config/keyed_rows.h"
#include "game/online/feature_values.h"
#include "tables/Props_generated.h"

namespace game {

using engine::readText;
using engine::GameEnum::GoodsType;

const std::string& GoodsPictures::normalIcon() const {
    const bool boosterOfTest = type == GoodsType::linePre || type == GoodsType::doubleMissilePre;
    return boosterOfTest && FeatureValues::valueOf(FeatureValues::newPreBoosters) == 1 ? icon2 : icon1;
}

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
