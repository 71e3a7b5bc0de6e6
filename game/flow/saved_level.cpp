// A level that was closed with the game and isn't gone on with: what it costs is told before, and events then
// lose what a running level would have cost them.
#include "engine/core/goods_type.h"
#include "engine/core/level_start.h"
#include "engine/core/player.h"
#include "engine/level/level_saver.h"
#include "game/config/localization.h"
#include "game/events/winning_streak_data.h"
#include "game/level_end/stake_tip.h"
#include "game/live/level_event.h"
#include "game/player/level_booking.h"

namespace game::LevelBooking {

using namespace engine;

namespace {

const LevelSaveData& saved() { return LevelSaver::instance().levelSaveData; }

// While one lives, the saved level is the one that everybody asks about.
class AsPlayed {
  public:
    AsPlayed() { LevelStart::played = &saved().start; }
    ~AsPlayed() { LevelStart::played = before_; }
    AsPlayed(const AsPlayed&) = delete;

  private:
    const LevelStart* const before_ = LevelStart::played;
};

}  // namespace

void loseSavedLevel() {
    const AsPlayed level;
    if (Player::instance().isTowerLevel()) return;  // the tower sees it by itself
    WinningStreakData::instance().resetWinningStreak();
    LevelEvent::tellLost({.number = saved().start.number,
                          .score = saved().run.score,
                          .loop = Player::instance().isCrownLevel(),
                          .forLives = isForLives(),
                          .highest = WinningStreakData::isLevelCounted()});
}

std::string costOfSavedLevel() {
    const AsPlayed level;
    std::string cost;
    if (LevelSaver::instance().paidLife == int(GameEnum::GoodsId::pointLife))
        cost = Localization::translate(Localization::with("IDS_SUPER_WIND_MILL_10", "IDS_ONE_LIFE"));
    if (const StakeTip::Message stake = StakeTip::message(); !stake.text.empty())
        cost += (cost.empty() ? "" : "\n") + stake.text;
    return cost;
}

}  // namespace game::LevelBooking
