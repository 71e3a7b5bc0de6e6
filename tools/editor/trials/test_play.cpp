#include "tools/editor/trials/test_play.h"

#include "engine/board/level_loader.h"
#include "engine/core/kw_game_data.h"
#include "engine/level/level_save_data.h"
#include "game/player/rozoza_dori_data.h"
#include "platform/scene/world.h"
#include "tools/editor/level_tool.h"

namespace tools::TestPlay {

namespace {

constexpr std::string_view editor = "LevelEditor";
bool watching = false;

// Each start, also another try, gets a copy of its own: what play changes is never saved.
void useEdited() {
    engine::LevelLoader::editedLevel = [](int id) -> std::shared_ptr<engine::N_LevelConfig> {
        const auto& edited = LevelTool::Instance().level();
        if (edited->id != id) return nullptr;
        auto copy = std::make_shared<engine::N_LevelConfig>(edited->GetJsonStr());
        copy->baseConfig.difficultyLevelGrade = edited->baseConfig.difficultyLevelGrade;  // isn't read
        return copy;
    };
    // Otherwise the next test would go on with the old board.
    engine::LevelSaveDataHandler::Instance().IsEnable = false;
}

void giveBoosters() {
    constexpr int some = 9;
    game::RozozaDoriData::allUnlocked = true;
    for (const auto& [booster, level] : game::RozozaDoriData::BoosterUnlockLevels)
        game::RozozaDoriData::Instance().SetPropsCount(booster, some);
}

}  // namespace

void Start() {
    LevelTool& tool = LevelTool::Instance();
    if (!tool.CanPlay()) return;
    useEdited();
    giveBoosters();
    engine::KwGameData::CurrentLevel = tool.level()->id;
    platform::loadScene("PlayNew");
}

void Watch(WatchedTest test) {
    if (!LevelTool::Instance().CanPlay()) return;
    useEdited();
    watching = true;
    AutoTestRobot& player = AutoTestRobot::Instance();
    player.Init(std::move(test), [&player] {
        watching = false;
        Back();
        LevelTool::Instance().say(player.result());
    });
}

void Back() {
    if (watching) {
        AutoTestRobot& player = AutoTestRobot::Instance();
        player.object().setActive(false);  // or it would look for the level once more
        return player.Quit();
    }
    engine::LevelLoader::editedLevel = nullptr;
    game::RozozaDoriData::allUnlocked = false;
    platform::loadScene(editor);
}

bool running() { return engine::LevelLoader::editedLevel && platform::currentScene() != editor; }

}  // namespace tools::TestPlay
