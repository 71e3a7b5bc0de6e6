// "Levels alone": levels of the map play themselves, and which moves they prefer.
#ifdef JEWELS_QA

#include "engine/core/game_config.h"
#include "game/flow/ai_manager.h"
#include "game/player/played_levels.h"
#include "platform/services/device.h"
#include "platform/storage/files.h"
#include "platform/ui/developer_panels.h"
#include "tools/autoplay/map_run.h"

namespace tools {

namespace {

using game::AiManager;

struct Setting {
    const char* name;
    engine::Stored<int> AiManager::*value;
    int least;
};
constexpr Setting levels[] = {{"First level", &AiManager::LevelStart, 1},
                              {"Last level", &AiManager::LevelEnd, 1},
                              {"Times", &AiManager::LevelLoop, 1},
                              {"Tries for each", &AiManager::LevelFail, 1}};
constexpr Setting moves[] = {{"Two power-ups", &AiManager::MatchType5, 1},
                             {"Five in a line", &AiManager::MatchType1, 1},
                             {"Crossing lines", &AiManager::MatchType2, 1},
                             {"Four in a line", &AiManager::MatchType3, 1},
                             {"Three in a line", &AiManager::MatchType6, 1}};

bool show(std::span<const Setting> settings) {
    bool changed = false;
    ImGui::PushItemWidth(110);
    for (const Setting& setting : settings) {
        engine::Stored<int>& stored = AiManager::Instance().*setting.value;
        int value = stored;
        if (!ImGui::InputInt(setting.name, &value)) continue;
        stored = std::max(value, setting.least);
        changed = true;
    }
    ImGui::PopItemWidth();
    return changed;
}

void mailButton(const char* name, std::string_view report) {
    ImGui::BeginDisabled(!Files::shared().hasUserFile(report));
    const bool pressed = ImGui::Button(name);
    ImGui::EndDisabled();
    const auto text = pressed ? Files::shared().readUserFile(report) : std::nullopt;
    if (text)
        Device::shared().openAddress(
            mailAddress(engine::GameConfig::Instance().EmailLevelTest, "Level test", *text));
}

const DeveloperPanel panel("Levels alone", [] {
    show(levels);
    ImGui::Checkbox("Won with the first move", &AiManager::DirectPassLevel);
    if (ImGui::Button(MapRun::running() ? "Stop" : "Start"))
        MapRun::running() ? MapRun::end() : MapRun::begin();
    ImGui::SameLine();
    mailButton("Mail the report", MapRun::report);
    panelHeading("Moves are preferred in this order");
    if (show(moves)) AiManager::Instance().initData();
    ImGui::TextUnformatted("1 and 5 always come first, 6 last, others by chance.");
    panelHeading("Levels that you play");
    bool writtenDown = game::PlayedLevels::writtenDown == 1;
    if (ImGui::Checkbox("Write them down", &writtenDown)) game::PlayedLevels::writtenDown = int(writtenDown);
    ImGui::SameLine();
    mailButton("Mail them", game::PlayedLevels::report);
});

}  // namespace

}  // namespace tools

#endif
