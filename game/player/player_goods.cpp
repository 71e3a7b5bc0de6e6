#include "game/player/player_goods.h"

#include <algorithm>

#include "engine/board/live_level.h"
#include "engine/core/goods_source.h"
#include "engine/core/goods_type.h"
#include "engine/core/level_start.h"
#include "engine/level/level_controller.h"
#include "engine/level/level_saver.h"
#include "game/config/tables.h"
#include "game/hooks.h"
#include "game/online/feature_values.h"
#include "game/player/mini_game.h"
#include "game/player/player.h"
#include "game/player/player_reports.h"
#include "platform/base/random.h"

namespace game {

using engine::LevelStart;
using GoodsType = engine::GameEnum::GoodsType;

namespace {

Player& player() { return Player::instance(); }

bool isGood(GoodsType type) {
    const bool elsewhere = type >= GoodsType::addFiveMove && type <= GoodsType::pirateKing;
    return type < GoodsType::count && !elsewhere && type != GoodsType::festivalCollect;
}

}  // namespace

constinit const std::array<PlayerGoods::BoosterUnlock, 7> PlayerGoods::boosterUnlockLevels = {{
    {GoodsType::linePre, 7},
    {GoodsType::doubleMissilePre, 7},
    {GoodsType::windMillPre, 7},
    {GoodsType::hitOne, 9},
    {GoodsType::hitCross, 14},
    {GoodsType::glove, 17},
    {GoodsType::reset, 19},
}};
constinit const std::array<PlayerGoods::LevelGift, 7> PlayerGoods::levelGifts = {{
    {9, GoodsType::hitOne, 3},
    {14, GoodsType::hitCross, 3},
    {7, GoodsType::linePre, 3},
    {7, GoodsType::windMillPre, 3},
    {7, GoodsType::doubleMissilePre, 3},
    {17, GoodsType::glove, 3},
    {19, GoodsType::reset, 3},
}};

PlayerGoods::PlayerGoods() {
    Tables::instance().load();
    goods_.reserve(engine::enumMembers<GoodsType>.size());
    for (const auto& member : engine::enumMembers<GoodsType>)
        if (isGood(member.value)) goods_.emplace_back(member.value);
}

HeldGood* PlayerGoods::held(GoodsType type) {
    const auto found = std::ranges::lower_bound(goods_, type, {}, &HeldGood::type);
    return found != goods_.end() && found->type == type ? &*found : nullptr;
}

void PlayerGoods::setCount(GoodsType type, int count) {
    if (HeldGood* good = held(type)) good->setCount(count);
}

void PlayerGoods::setFreeTime(GoodsType type, int seconds) {
    if (HeldGood* good = held(type)) good->setFreeSeconds(seconds);
}

void PlayerGoods::change(GoodsType type, int count, int addMinute) {
    if (count < 0) {
        const GoodsState state = stateOf(type);
        if (state != GoodsState::free) {
            PlayerReports::instance().reportSpending(PlayerReports::placeOfSpending(), int(type), -count,
                                                     state == GoodsState::limit);
        }
        if (state != GoodsState::normal) return;
    }
    HeldGood* good = held(type);
    if (!good) return;
    if (good->count() + count >= 0) {
        good->setCount(good->count() + count);
        const engine::LevelController* level = engine::LevelController::current.get();
        if (count < 0 && level && !level->hasEnded()) engine::LevelSaver::instance().noteUsed(int(type));
    }
    if (addMinute > 0) good->setFreeSeconds(good->freeSeconds() + addMinute * 60);
}

PlayerGoods::GoodsState PlayerGoods::stateOf(GoodsType type) {
    const HeldGood* good = held(type);
    if (!good) return GoodsState::normal;
    if (isFreeInLesson(type)) return GoodsState::free;
    return good->freeSeconds() > 0 ? GoodsState::limit : GoodsState::normal;
}

bool PlayerGoods::isFreeInLesson(GoodsType type) const {
    int level = LevelStart::chosen.number;
    if (type >= GoodsType::hitOne && type <= GoodsType::reset) {  // used on the board
        const engine::LevelController* controller = engine::LevelController::current.get();
        if (!controller || !engine::builtBoard()) return false;
        level = engine::liveLevel().start.number;
    }
    return level > 0 && unlockLevel(type) == level;
}

int PlayerGoods::unlockLevel(GoodsType type) {
    const auto found = std::ranges::find(boosterUnlockLevels, type, &BoosterUnlock::type);
    return found == std::end(boosterUnlockLevels) || allUnlocked ? 0 : found->level;
}

void PlayerGoods::reset() {
    for (HeldGood& good : goods_) good.reset();
}

void PlayerGoods::reportFreeTimes() const {
    for (const HeldGood& good : goods_)
        Hooks::saveBesideProgress(good.lastTimeKey(), std::to_string(good.freeSeconds()));
}

// The settings' own names, so that a record can be read beside them.
void PlayerGoods::addGoodsTo(platform::Json& record) {
    for (const HeldGood& good : goods_) {
        record[good.countKey()] = good.count();
        record[good.lastTimeKey()] = good.freeSeconds();
    }
}

void PlayerGoods::readGoodsFrom(const platform::Json& record) {
    const auto number = [&](const std::string& key) -> std::optional<int> {
        const auto found = record.find(key);
        if (found == record.end() || !found->is_number_integer()) return std::nullopt;
        return int(std::clamp<int64_t>(found->get<int64_t>(), 0, std::numeric_limits<int>::max()));
    };
    for (HeldGood& good : goods_) {
        if (const auto count = number(good.countKey())) good.setCount(*count);
        if (const auto seconds = number(good.lastTimeKey())) good.setFreeSeconds(*seconds);
    }
}

bool PlayerGoods::hasGift(int level) {
    return std::ranges::find(levelGifts, level, &LevelGift::level) != std::end(levelGifts);
}

bool PlayerGoods::isNormalLevel() const {
    return !player().isCrownLevel() && !MiniGame::isPlaying() &&
           LevelStart::present().number <= Player::instance().mapLevels;
}

bool PlayerGoods::isNewNormalLevel() const {
    const int opened = player().openedLevel;
    return isNormalLevel() && LevelStart::present().number >= opened &&
           (LevelStart::present().number != opened ||
            LevelStart::present().number != player().completedLevel);
}

int PlayerGoods::reportedLevel() const {
    if (player().isCrownLevel()) return reportedCrownLevel();
    return player().isTowerLevel() ? reportedTowerLevel() : LevelStart::present().number;
}

int PlayerGoods::reportedCrownLevel() { return Hooks::crownLevelLogID(); }

int PlayerGoods::reportedTowerLevel() { return Hooks::towerLevelLogID(); }

}  // namespace game
