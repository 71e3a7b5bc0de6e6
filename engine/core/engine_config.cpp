#include "engine/core/engine_config.h"

#include "engine/core/table_file.h"
#include "platform/base/log.h"
#include "platform/scene/world.h"
#include "tables/EngineConfig_generated.h"

namespace engine {

float ConfigBase::get(std::string_view key) const {
    if (const auto found = numbers_.find(key); found != numbers_.end()) return found->second;
    logError("Can not find ", key);
    return -1;
}

std::string ConfigBase::getText(std::string_view key) const {
    if (const auto found = texts_.find(key); found != texts_.end()) return found->second;
    logError("Can not find ", key);
    return {};
}

EngineConfig::EngineConfig() {
    const TableFile file = TableFile::read("EngineData/EngineConfig.data");
    const auto rows = file.rows<EngineConfigListFlatBuf>(
        [](const EngineConfigFlatBuf& row) { return std::pair(tableText(row.Key()), row.Value()); });
    for (const auto& [key, value] : rows) add(key, value);
}

void EngineConfig::chooseMoveConfig(bool usual) {
    auto get = [&](const char* key) { return this->get(usual ? key : std::string(key) + "_b"); };
    JewelMoveConfig& c = jewelMoveConfig;
    c.changeJewelTime = get("changeJewelTime");
    c.decayType = int(get("decay_type"));
    c.dropSpeed = {get("drop_speed_x"), get("drop_speed_y"), get("drop_speed_z")};
    c.dropSpeedMax = get("drop_speed_max");
    c.dropGravity = get("drop_gravity");
    c.dropContinuity = get("drop_continuity") == 1;
    c.gravityAdd = get("gravity_add");
    c.gravityRegion = get("gravity_region");
    c.gravityDecay = get("gravity_decay");
    c.bounceTime = get("bounce_time");
    c.bounceHeight = get("bounce_height");
    c.dropStopTime = get("drop_stop_time");
    c.togetherTime = get("togetherTime");
    c.togetherWaitTime = get("togetherWaitTime");
    c.waitTimeAfterTogether = get("waitTimeAfterTogether");
}

}  // namespace engine
