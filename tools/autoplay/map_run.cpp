#include "tools/autoplay/map_run.h"

#include "engine/core/configure.h"
#include "engine/core/kw_game_data.h"
#include "engine/core/output_type.h"
#include "engine/core/props_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "engine/level/game_manager.h"
#include "game/boosters/objectives_new_control.h"
#include "game/flow/ai_manager.h"
#include "game/home/first_scene.h"
#include "game/home/gift_control.h"
#include "game/level_end/level_end_window.h"
#include "game/level_end/loading_board.h"
#include "game/player/rozoza_dori_data.h"
#include "game/ui/popup_create.h"
#include "game/ui/transition.h"
#include "platform/app/frame_loop.h"
#include "platform/base/log.h"
#include "platform/driver/driver.h"
#include "platform/scene/world.h"
#include "platform/storage/files.h"

namespace tools {

DESCRIBE(MapRun) {}

namespace {

constexpr int speed = 3;

Ref<MapRun> current;

engine::VavaraZodadaData& player() { return engine::VavaraZodadaData::Instance(); }
engine::KwMapData& map() { return engine::KwMapData::Instance(); }
const game::AiManager& settings() { return game::AiManager::Instance(); }

bool inLevel() { return currentScene() == "PlayNew"; }

// What was collected of the first three targets.
std::string collected() {
    std::string text;
    int number = 0;
    for (const auto& [type, target] : map().targetInfoDict)
        if (number++ < 3) text += concat("\t", number, ":", target.currentNum);
    return text;
}

}  // namespace

void MapRun::begin() {
    end();
    current = &createObject("MapRun").add<MapRun>();
    keepAcrossScenes(current->object());
    current->level_ = settings().LevelStart;
    engine::Configure::Instance().AutoRunLevel = true;
    FrameLoop::shared().setSpeed(speed);
    Files::shared().writeUserFile(report, "level\tmoves\tleft\tstars\tscore\tlost before\n");
    if (inLevel()) game::Transition::LoadLevel(game::FirstScene::mapOfLevel());
    current->start(current->run());
}

void MapRun::end() {
    if (!running()) return;
    engine::Configure::Instance().AutoRunLevel = false;
    FrameLoop::shared().setSpeed(1);
    destroy(&current->object());
    current = {};
}

bool MapRun::isOver() const { return loop_ >= settings().LevelLoop; }

bool MapRun::running() { return bool(current); }

Sequence MapRun::run() {
    while (!isOver() || inLevel()) {
        if (!player().WaitLoading()) press();
        co_await seconds(1);
    }
    end();
}

void MapRun::press() {
    if (auto* gift = game::GiftControl::curInstance.get()) return gift->GetActivityGift();
    if (auto* board = findComponent<game::LoadingBoard>()) return board->CloseWin();
    auto* window = findComponent<game::ObjectivesNewControl>();
    if (inLevel() && plays_ && window) note(false);
    if (inLevel() && plays_ && map().gameMode() == engine::GameEnum::GameModes::LevelCleared &&
        game::RozozaDoriData::Instance().levelStarNum > 0)
        note(true);
    if (inLevel() && !plays_ && !window) {  // of a level that is won
        if (game::LevelEndWindow::current) game::LevelEndWindow::current->LevelEndWindowClickMap();
        return;
    }
    if (inLevel() && (isOver() || engine::KwGameData::CurrentLevel != level_)) {
        game::Transition::LoadLevel(game::FirstScene::mapOfLevel());
        return;
    }
    if (window) {
        if (!engine::Configure::Instance().canPlay())
            player().ItemsUpdate(engine::GameEnum::propsType::pointLife, engine::GameEnum::OutputType::none,
                                 1);
        plays_ = true;
        return window->PlayGameClick();
    }
    if (inLevel()) return;  // it plays
    player().SaveOpendedLevel(level_);
    engine::KwGameData::CurrentLevel = level_;
    game::PopupCreate::OpenOnce("UI/LevelMap/LevelStart/ObjectivesNew");
}

void MapRun::note(bool won) {
    plays_ = false;
    const engine::Level& level = *engine::GameManager::current->level;
    const auto write = [&](const std::string& result) {
        Files::shared().appendUserFile(report, concat(level_, "\t", level.MaxMoves, result, "\n"));
    };
    if (won)
        write(concat("\t", level.MaxMoves - map().visiableMoveCount, "\t",
                     game::RozozaDoriData::Instance().levelStarNum, "\t", map().score, "\t", failures_));
    else if (++failures_ < settings().LevelFail)
        return;  // once more
    else
        write("\t-1\t-1\t-1\t-1" + collected());
    next();
}

void MapRun::next() {
    failures_ = 0;
    if (++level_ <= settings().LevelEnd) return;
    level_ = settings().LevelStart;
    ++loop_;
}

// To the end of the run, each level won with its first move.
static const DriverCommand alone("alone", "FIRST LAST", [](Driver& driver, const ScriptWords& words) {
    game::AiManager& settings = game::AiManager::Instance();
    settings.LevelStart = words.integer(0), settings.LevelEnd = words.integer(1);
    game::AiManager::DirectPassLevel = true;
    MapRun::begin();
    driver.waitUntil([] { return !MapRun::running(); }, [] { return "the levels don't come to an end"; },
                     600);
});

}  // namespace tools
