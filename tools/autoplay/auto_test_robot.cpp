#include "tools/autoplay/auto_test_robot.h"

#include "engine/core/event_system.h"
#include "engine/core/hooks.h"
#include "engine/core/kw_game_data.h"
#include "engine/core/vavara_zodada_data.h"
#include "engine/level/board_text.h"
#include "engine/level/game_manager.h"
#include "engine/level/robots.h"
#include "engine/pieces/swip_jewel_util.h"
#include "game/config/config_manager.h"
#include "game/hud/header_moves.h"
#include "platform/app/frame_loop.h"
#include "platform/base/random.h"
#include "tools/autoplay/ai_move_manager.h"

namespace tools {

using namespace platform;
using engine::KwMapData;
using engine::KwMapDataDelegate;
using Modes = engine::GameEnum::GameModes;

namespace {

constexpr double patience = 60;        // seconds for anything that must happen by itself
constexpr double longest = 600;        // for a level
constexpr double pause = 0.5;          // between the board's rest and the next move
constexpr double pauseOnTheClock = 1;  // about what a person needs who is in a hurry
constexpr int testMoves = 5;           // while levels are tested they have so many times their moves

const KwMapDataDelegate& hooks() { return KwMapDataDelegate::Instance(); }
engine::GameManager& controller() { return *engine::GameManager::current; }
Modes mode() { return KwMapData::Instance().gameMode; }

bool lost() {
    return mode() == Modes::TimeUp || mode() == Modes::OutOfMoves || mode() == Modes::MissionFailed;
}

template <class Condition>
bool runUntil(Condition holds, double seconds) {
    for (int frames = framesFor(seconds); !holds(); --frames) {
        if (frames == 0) return false;
        FrameLoop::shared().runFrame(false);
    }
    return true;
}

// The game helps players who are behind, but only in every so many levels. A new player would always have
// help.
void takeTurnAtHelp(int level, int run) {
    game::LevelFuuuConfMan& table = game::ConfigManager::Instance().levelFuuuConfMan;
    const auto* row = table.GetFuuuConf(level);
    const int turns = row ? std::max(1, (row->CompensateIntervalMin + row->CompensateIntervalMax) / 2) : 1;
    table.passLevelCount = 0;
    table.CompensateLevelCount = run % turns;
}

bool readyToPlay = false;

// The level controller leaves out tutorials and gives more moves.
class TestFlags {
  public:
    explicit TestFlags(autoTestType type) {
        engine::AutoTestRobot::testing = true;
        engine::AutoTestRobot::testType = int(type);
        engine::AutoTestRobot::StartTest = [](int, int) { readyToPlay = true; };
        KwMapDataDelegate::Instance().AIGetMatchHander = AIMoveManager::AIGetMatch;
    }
    ~TestFlags() {
        engine::AutoTestRobot::testing = false;
        engine::AutoTestRobot::testType = 0;
        engine::AutoTestRobot::StartTest = nullptr;
    }
};

}  // namespace

void AutoTestRobot::prepare(int run) {
    Random::shared().reseed(uint64_t(run));
    gameClock().moveWallClock(double(run % 1000) / 1000);  // a level takes its chances from there
}

LevelRun AutoTestRobot::play(int level, int run) {
    const TestFlags flags(type_);
    run_ = {};
    takeTurnAtHelp(level, run);
    if (!open(level)) return stuck("it doesn't begin");
    const double began = gameClock().now();
    const bool timed = controller().level->TimeLimit > 0;
    while (!ended()) {
        run_.seconds = int(gameClock().now() - began);
        if (run_.seconds > longest) return stuck("it doesn't end");
        if (!runUntil([&] { return ended() || restedFor(timed ? pauseOnTheClock : pause); }, patience))
            return stuck("the board doesn't come to rest");
        if (!ended()) SwipJewel();
    }
    readEnd(level);
    return run_;
}

bool AutoTestRobot::open(int level) {
    readyToPlay = false;
    engine::VavaraZodadaData& player = engine::VavaraZodadaData::Instance();
    player.openedLevel = level;
    player.completedLevel = level - 1;
    engine::KwGameData::CurrentLevel = level;
    loadScene("PlayNew");
    if (!runUntil([] { return readyToPlay; }, patience) || !engine::GameManager::current) return false;
    engine::Level& played = *controller().level;
    if (type_ == autoTestType::difficulty && played.MaxMoves > 0) {
        played.MaxMoves /= testMoves;
        if (game::HeaderMoves* counter = game::HeaderMoves::current.get()) counter->SetMoves(played.MaxMoves);
    }
    run_.limit = played.MaxMoves;
    return true;
}

bool AutoTestRobot::ended() const {
    if (lost() || hooks().Level_IsLevelCompleted()) return true;
    // The player is asked whether to buy more.
    return run_.limit > 0 && KwMapData::Instance().moveCount <= 0 && mode() == Modes::Paused;
}

bool AutoTestRobot::restedFor(double seconds) {
    // Only looks: GameManager::atRest() would also note the rest, and so have a part in the game.
    const KwMapData& map = KwMapData::Instance();
    const bool rests = mode() == Modes::Play && map.IsMapLanded() && map.flyingEleCount == 0 &&
                       !hooks().Level_HaveJewelCanFall() && !hooks().IsSomeThingRunning();
    rested_ = rests ? rested_ + 1 : 0;
    return rested_ >= framesFor(seconds);
}

void AutoTestRobot::SwipJewel() {
    rested_ = 0;
    const std::vector<engine::Match> moves = hooks().Level_GetHintList();
    if (moves.empty()) {
        if (type_ == autoTestType::pass) return controller().AutoTestRobotUseHammer();
        return tapPowerUp();
    }
    const engine::Match* move = hooks().AIGetMatchHander(moves);
    if (!move) move = &moves[size_t(Random::shared().range(0, int(moves.size())))];
    engine::EventSystem::Instance().PushSynchronizationEvent("EVENT_SWIP_JEWEL", move->jewels[0].get(),
                                                             move->jewels[1].get());
    ++run_.moves;
    if (type_ == autoTestType::pass) useHammers();
}

// As long as a power-up is there, a board without moves isn't dealt again.
void AutoTestRobot::tapPowerUp() {
    for (engine::Kw_Jewel* piece : engine::PoolManager::Instance()->GetVisiableJewelList()) {
        if (!piece->IsMatchable() || piece->IsLocked() || !piece->IsPowerupCanBeTap()) continue;
        controller().start(engine::SwipJewelUtil::TapOnePowerupJewel(piece));
        ++run_.moves;
        return;
    }
}

void AutoTestRobot::useHammers() const {
    constexpr int every = 6;
    if (run_.moves % every == every / 2) controller().AutoTestRobotUseHammerAviodJewel();
    if (run_.moves % every == 0) controller().AutoTestRobotUseHammer();
}

void AutoTestRobot::readEnd(int level) {
    const int twoStars = controller().level->Score2Star, threeStars = controller().level->Score3Star;
    const auto booked = [level] { return engine::VavaraZodadaData::Instance().completedLevel == level; };
    // Time can still run out while the last pieces are on their way to the target.
    const auto decided = [&] { return booked() || lost(); };
    if (hooks().Level_IsLevelCompleted() && !runUntil(decided, patience)) {
        stuck("a won level isn't booked");
        return;
    }
    run_.end = booked() ? LevelRun::End::won : LevelRun::End::lost;
    run_.score = hooks().HeaderScore_GetScore();
    if (booked()) run_.stars = 1 + (run_.score >= twoStars) + (run_.score >= threeStars);
}

LevelRun AutoTestRobot::stuck(const std::string& why) {
    run_.end = LevelRun::End::stuck;
    run_.reason = concat(why, ", in mode ", engine::enumName(mode()));
    if (const engine::Level* played = hooks().GetLevelHander())
        run_.reason += ":\n" + engine::boardText(*played);
    return run_;
}

}  // namespace tools
