// The boosters chosen before a level come onto its board, in its first rest, and are used up by that. With
// them come those for levels won in a row, and the one for a video.
#include "engine/core/props_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "engine/level/game_manager.h"
#include "engine/level/level_save_data.h"
#include "game/boosters/begin_item_win.h"
#include "game/events/winning_streak_data.h"
#include "game/player/level_handle.h"

namespace game {

using namespace engine;
using GameEnum::propsType;

namespace {

constexpr int fewestPieces = 4;    // that a board must have for them
constexpr int piecesToChoose = 8;  // from

struct Choice {
    propsType good;
    int KwMapData::*chosen;
};
constexpr Choice choices[] = {
    {propsType::linePre, &KwMapData::beginChooseOne},
    {propsType::doubleMissilePre, &KwMapData::beginChooseTwo},
    {propsType::windMillPre, &KwMapData::beginChooseThree},
};

// Pieces that can be seen and moved.
std::vector<PropsTargetJewel> openPieces(Level& level) {
    std::vector<PropsTargetJewel> pieces = level.GetRandomNonePowerUpJewelListAvoidClose(piecesToChoose);
    std::erase_if(pieces, [](const PropsTargetJewel& piece) {
        return !piece.jewel ||
               KwMapData::Instance().GetEleCoverBaseAtLocation(piece.jewel->column, piece.jewel->row);
    });
    return pieces;
}

// Together with the save that has them on the board: a killed game loses none. That of two missiles works as
// long as the level lasts.
void useUpChoices() {
    for (const Choice& choice : choices) {
        if (KwMapData::Instance().*choice.chosen != 1) continue;
        VavaraZodadaData::Instance().AddTasksNumList(VavaraZodadaData::boosterUsed, 1);
        EventSystem::Instance().PushSynchronizationEvent("EVENT_CHANGE_PROPS_COUNT", choice.good, -1);
        if (choice.good != propsType::doubleMissilePre) KwMapData::Instance().*choice.chosen = 0;
    }
    LevelSaveDataHandler::Instance().TakeLevelSnapshot(*GameManager::current);
}

}  // namespace

bool LevelHandle::ProcessUsedItemWhenGameStart() {
    VavaraZodadaData& player = VavaraZodadaData::Instance();
    KwMapData& map = KwMapData::Instance();
    std::vector<GameItemConf> goods;
    // Those that were on their way when the game was killed come first.
    for (const int good : LevelSaveDataHandler::Instance().takeOwed()) goods.push_back({good, 1});
    if (!goods.empty()) {
        BeginItemWinControl::BuyMoveShowItem(std::move(goods));
        return true;
    }
    if (map.gameMode() == GameEnum::GameModes::Hint || player.showChoosedItem) return false;
    for (const Choice& choice : choices)
        if (map.*choice.chosen == 1) goods.push_back({int(choice.good), 1});
    const WinningStreakData& streak = WinningStreakData::Instance();
    if (streak.IsOpenWinningStreak() && streak.IsWinningStreakEffective())
        for (propsType good : streak.GetAwardItems()) goods.push_back({int(good), 1});
    if (player.beginAdItem) goods.push_back({int(*player.beginAdItem), 1});
    if (goods.empty()) return false;
    std::vector<PropsTargetJewel> pieces = openPieces(*GameManager::current->getLevel());
    if (pieces.size() < std::max(goods.size(), size_t(fewestPieces))) return false;

    player.showChoosedItem = true;
    if (player.beginAdItem == propsType::doubleMissilePre) map.haveAdDoubleMissile = true;
    player.beginAdItem.reset();
    BeginItemWinControl::BuyMoveShowItem(std::move(goods), std::move(pieces), &useUpChoices);
    return true;
}

}  // namespace game
