// The boosters chosen before a level come onto its board, in its first rest, and are used up by that. With
// them come those for levels won in a row, and the one for a video.
#include "engine/board/live_level.h"
#include "engine/core/goods_type.h"
#include "engine/level/level_controller.h"
#include "engine/level/level_saver.h"
#include "engine/pieces/jewel.h"
#include "game/boosters/arriving_goods.h"
#include "game/events/todays_tasks.h"
#include "game/events/winning_streak_data.h"
#include "game/player/level_booking.h"
#include "game/player/player_goods.h"
#include "game/player/player_reports.h"

namespace game {

using namespace engine;
using GameEnum::GoodsType;

namespace {

constexpr int fewestPieces = 4;    // that a board must have for them
constexpr int piecesToChoose = 8;  // from

// Pieces that can be seen and moved.
std::vector<GoodsTarget> openPieces(Board& board) {
    std::vector<GoodsTarget> pieces = board.randomPlainJewelsApart(piecesToChoose);
    std::erase_if(pieces, [](const GoodsTarget& piece) {
        return !piece.jewel || liveBoard().coverAt(piece.jewel->column, piece.jewel->row);
    });
    return pieces;
}

// One that was free when the player pressed "Play" costs nothing, whatever has ended since.
void useUp(GoodsType booster, bool wasFree) {
    PlayerGoods& goods = PlayerGoods::instance();
    TodaysTasks::instance().count(Deed::boosterUsed);
    if (!wasFree || goods.isFree(booster)) return goods.change(booster, -1, 0);
    PlayerReports::instance().reportSpending(PlayerReports::placeOfSpending(), int(booster), 1, true);
}

// Together with the save that has them on the board: a killed game loses none. The bomb stays noted, as
// missiles count twice with it (LevelStart::missileGain).
void useUpChoices() {
    LevelStart& start = liveLevel().start;
    for (size_t i = 0; i < LevelStart::boosters.size(); ++i) {
        const auto& [good, chosen] = LevelStart::boosters[i];
        if (start.*chosen != 1) continue;
        useUp(good, start.areFree[i]);
        if (good != GoodsType::doubleMissilePre) start.*chosen = 0;
    }
    LevelSaver::instance().takeLevelSnapshot(*LevelController::current);
}

}  // namespace

bool LevelBooking::handOutBoosters() {
    LevelStart& start = liveLevel().start;
    std::vector<GoodsItem> goods;
    // Those that were on their way when the game was killed come first.
    for (const int good : LevelSaver::instance().takeOwed()) goods.push_back({good, 1});
    if (!goods.empty()) {
        ArrivingGoods::show(std::move(goods));
        return true;
    }
    if (liveLevel().mode() == GameEnum::LevelMode::Hint || start.arePlaced) return false;
    for (const LevelStart::Booster& choice : LevelStart::boosters)
        if (start.*choice.chosen == 1) goods.push_back({int(choice.good), 1});
    const WinningStreakData& streak = WinningStreakData::instance();
    if (streak.isOpen() && streak.isLevelCounted())
        for (GoodsType good : streak.awardGoods()) goods.push_back({int(good), 1});
    if (start.forVideo) goods.push_back({int(*start.forVideo), 1});
    if (goods.empty()) return false;
    std::vector<GoodsTarget> pieces = openPieces(liveBoard());
    if (pieces.size() < std::max(goods.size(), size_t(fewestPieces))) return false;

    start.arePlaced = true;
    if (start.forVideo == GoodsType::doubleMissilePre) start.bombForVideo = true;
    start.forVideo.reset();
    ArrivingGoods::show(std::move(goods), std::move(pieces), &useUpChoices);
    return true;
}

}  // namespace game
