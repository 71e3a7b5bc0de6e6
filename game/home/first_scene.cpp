#include "game/home/first_scene.h"

#include "engine/board/kw_map_data.h"
#include "engine/core/configure.h"
#include "engine/core/kw_game_data.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/config/config_manager.h"
#include "game/home/map_pages.h"
#include "game/hooks.h"
#include "game/ui/transition.h"
#include "platform/storage/files.h"

namespace game::FirstScene {

namespace {

engine::VavaraZodadaData& player() { return engine::VavaraZodadaData::Instance(); }

// A level that was won opens the next one, also when that came with a later version of the game. Levels that
// can't be are brought back to those that there are.
void correctOpenedLevel() {
    const int last = engine::KwMapData::Instance().maxLevel;
    if (last < 1) return;  // nobody knows which levels there are
    const int level = player().openedLevel;
    const bool won = player().GetLevelScore(level) > 0;
    const int opened = std::min(won ? level + 1 : level, last);
    player().SaveOpendedLevel(opened);
}

}  // namespace

std::string choose() {
    correctOpenedLevel();
    if (player().openedLevel == 1 || player().firstLoading == 0) {
        player().SaveFirstLoading(1);
        engine::Configure::Instance().OldPos = {-1, -1, 0};
        return "PlayNew";
    }
    engine::Configure::Instance().OldPos = {};  // the marker stands at the opened level
    engine::KwGameData::CurrentLevel = player().openedLevel;
    return mapPage();
}

std::string mapOfLevel() {
    const bool ofRoad = !player().isLoopLevel() && !player().isTowerLevel();
    const std::string_view other = ofRoad ? std::string_view() : Hooks::mapOfEvent();
    return other.empty() ? MapPages::sceneName(player().ChooseMap) : std::string(other);
}

std::string mapPage() {
    const BackgroundConfMan& pages = ConfigManager::Instance().backgroundConfMan;
    for (size_t page = 1; page < pages.LevelMapMaxList.size(); ++page)
        if (pages.LevelMapMaxList[page] >= player().openedLevel) {
            player().ChooseMap = int(page);
            const std::string_view other = Hooks::mapOfEvent();
            return other.empty() ? pages.LevelMapNameList[page] : std::string(other);
        }
    return "LevelMap 1";
}

bool isUp() {
    const std::string& scene = player().CurrentSence;
    return !scene.empty() && scene != "Splash" && !engine::VavaraZodadaData::WaitLoading();
}

void open(const std::string& scene) {
    const bool made = platform::Files::shared().hasApplicationFile("scenes/" + scene + ".xml");
    Transition::LoadFirst(made ? scene : "PlayNew");
}

}  // namespace game::FirstScene
