#include "game/config/props_config.h"

#include "engine/core/props_type.h"
#include "engine/core/table_file.h"
#include "game/config/keyed_rows.h"
#include "game/online/fire_base_ab_version.h"
#include "tables/Props_generated.h"

namespace game {

using engine::LoadStringFromFB;
using engine::GameEnum::propsType;

const std::string& PropsConfig::GetNormalIcon() const {
    const bool boosterOfTest = type == propsType::linePre || type == propsType::doubleMissilePre;
    return boosterOfTest && FireBaseABVersion::GetABValue(FireBaseABVersion::PRELUDE_PROP) == 1 ? icon2
                                                                                                : icon1;
}

void PropsConfigMan::Load(const engine::TableFile& file) {
    _configDict = keyedRows(file.rows<PropsListFlatBuf>([](const PropsFlatBuf& row) {
        return PropsConfig{propsType(row.ID()), LoadStringFromFB(row.Icon1()), LoadStringFromFB(row.Icon2()),
                           LoadStringFromFB(row.Icon3()), LoadStringFromFB(row.Output())};
    }),
                            &PropsConfig::type);
}

PropsConfig PropsConfigMan::GetConfig(propsType type) const {
    const PropsConfig* config = engine::findValue(_configDict, type);
    return config ? *config : PropsConfig{type, {}, {}, {}, {}};
}

}  // namespace game
