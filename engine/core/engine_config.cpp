#include "engine/core/engine_config.h"

#include "engine/core/table_file.h"
#include "platform/base/log.h"
#include "platform/scene/world.h"
#include "tables/EngineConfig_generated.h"

namespace engine {

float ConfigBase::Get(std::string_view key) const {
    if (const auto found = numbers_.find(key); found != numbers_.end()) return found->second;
    logError("Can not find ", key);
    return -1;
}

std::string ConfigBase::GetStr(std::string_view key) const {
    if (const auto found = texts_.find(key); found != texts_.end()) return found->second;
    logError("Can not find ", key);
    return {};
}

EngineConfig::EngineConfig() {
    const TableFile file = TableFile::read("EngineData/EngineConfig.data");
    const auto rows = file.rows<EngineConfigListFlatBuf>(
        [](const EngineConfigFlatBuf& row) { return std::pair(tableText(row.Key()), row.Value()); });
    for (const auto& [key, value] : rows) Add(key, value);
    autoPopup = GetInt("autoPopup");
}

void EngineConfig::SetJewelMoveConfig(bool isAVersoin) {
    auto get = [&](const char* key) { return Get(isAVersoin ? key : std::string(key) + "_b"); };
    JewelMoveConfig& c = jewelMoveConfig;
    c.changeJewelTime = get("changeJewelTime");
    c.decay_type = int(get("decay_type"));
    c.drop_speed = {get("drop_speed_x"), get("drop_speed_y"), get("drop_speed_z")};
    c.drop_speed_max = get("drop_speed_max");
    c.drop_gravity = get("drop_gravity");
    c.drop_continuity = get("drop_continuity") == 1;
    c.gravity_add = get("gravity_add");
    c.gravity_region = get("gravity_region");
    c.gravity_decay = get("gravity_decay");
    c.bounce_time = get("bounce_time");
    c.bounce_height = get("bounce_height");
    c.drop_stop_time = get("drop_stop_time");
    c.togetherTime = get("togetherTime");
    c.togetherWaitTime = get("togetherWaitTime");
    c.waitTimeAfterTogether = get("waitTimeAfterTogether");
}

}  // namespace engine
