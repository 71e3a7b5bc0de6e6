// The boosters that the player uses in a level. The game arms them (KwMapData::activeBooster), does the work
// of hammer, cross and glove, and disarms them on "EVENT_CANCEL_BOOSTERS".
#include "engine/board/item_configs.h"
#include "engine/core/hooks.h"
#include "engine/core/power_up_type.h"
#include "engine/core/props_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "engine/level/game_manager.h"

namespace engine {

namespace {

EventSystem& bus() { return EventSystem::Instance(); }

// Row for a booster that turns a piece into a power-up. Both values go to SetPowerUp as they
// stand, and horizontal is false where a row leaves it out.
struct PowerUpBooster {
    std::string_view name;
    GameEnum::powerUpType powerUp;
    bool horizontal = false;
};
constexpr PowerUpBooster powerUpBoosters[] = {
    {"SilverBooster", GameEnum::powerUpType::LINE, true}, {"SilverBooster_H", GameEnum::powerUpType::LINE},
    {"GoldBooster", GameEnum::powerUpType::BOMB},         {"OrbBooster", GameEnum::powerUpType::WIND_MILL},
    {"DyeBooster", GameEnum::powerUpType::DYE},           {"MissileBooster", GameEnum::powerUpType::MISSILE},
    {"FlyTNTBooster", GameEnum::powerUpType::FLYTNT},
};
struct ColorBooster {
    std::string_view name, color;
};
constexpr ColorBooster colorBoosters[] = {
    {"RedBooster", "red"},     {"YellowBooster", "yellow"}, {"BlueBooster", "blue"},
    {"GreenBooster", "green"}, {"PinkBooster", "pink"},     {"OrangeBooster", "orange"},
};
// A pointer into the table, or nullptr when no row has the name, so that processBooster can choose
// its case by the result alone.
template <class Row, size_t n>
const Row* findRow(const Row (&rows)[n], std::string_view name) {
    const Row* row =
        std::find_if(std::begin(rows), std::end(rows), [&](const Row& r) { return r.name == name; });
    return row == std::end(rows) ? nullptr : row;
}

// Where a booster's tutorial wants it to be used.
std::vector<int> taughtCells(const KwMapDataDelegate::Cells& hook, std::initializer_list<int> otherwise) {
    // The hook's span is copied, so the caller owns the numbers. Callers read them with at(),
    // which throws when a hook gives fewer than they need.
    if (!hook) return otherwise;
    const std::span<const int> cells = hook();
    return {cells.begin(), cells.end()};
}

// One of the booster is spent, and counts for the daily tasks.
void spend(GameEnum::propsType booster) {
    // The count changes before the refresh is announced.
    bus().PushSynchronizationEvent("EVENT_CHANGE_PROPS_COUNT", booster, -1);
    bus().PushEvent("PROPS_REFRESH_DATA");
    VavaraZodadaData::Instance().AddTasksNumList(VavaraZodadaData::boosterUsed, 1);
}

}  // namespace

// During a hint the answer is true only when the booster was used where the tutorial wants it, and
// boosters other than these three are refused. In other modes the piece goes straight to
// processBooster, and the answer is true even if that turns the piece down.
bool GameManager::useBooster(Kw_Jewel& jewel, KwVector2Int cell, Actions action) {
    const KwMapDataDelegate& game = KwMapDataDelegate::Instance();
    // A copy, because processBooster takes a string_view and sends the event on which the game
    // disarms the booster.
    const std::string booster = KwMapData::Instance().activeBooster;
    if (GameMode() != GameEnum::GameModes::Hint) {
        processBooster(&jewel, booster, action);
        return true;
    }
    const KwVector2Int at = jewel.GetCurPos();
    if (booster == "Glove") {
        // Two cells, one for each action: without a hook, Down counts at column 4, row 8 and Up at
        // column 4, row 7.
        const std::vector<int> taught = taughtCells(game.GetGloveHintCoordinateHander, {4, 8, 4, 7});
        const bool down = action == Actions::Down && at == KwVector2Int{taught.at(0), taught.at(1)};
        const bool up = action == Actions::Up && at == KwVector2Int{taught.at(2), taught.at(3)};
        if (down || up) processBooster(&jewel, booster, action);
        return down || up;
    }
    const bool hammer = booster == "Lightening";
    if (!hammer && booster != "HVHit") return false;
    const std::vector<int> taught = hammer ? taughtCells(game.GetLightingHintCoordinateHander, {4, 5})
                                           : taughtCells(game.GetHVHitHintCoordinateHander, {4, 4});
    if ((hammer ? at : cell) != KwVector2Int{taught.at(0), taught.at(1)}) return false;
    processBooster(cell.x, cell.y, booster);
    return true;
}

// Refuses cells that the level doesn't call empty. The glove's event carries just the column, so
// during a hint only the column is compared with the taught one.
bool GameManager::useBoosterOnEmptyCell(KwVector2Int cell, Actions action) {
    const std::string& booster = KwMapData::Instance().activeBooster;
    if (!level->IsCellEmpty(cell.x, cell.y)) return false;
    if (booster == "HVHit") {
        processBooster(cell.x, cell.y, "HVHit");
        return true;
    }
    if (booster != "Glove") return false;
    const int taught = taughtCells(KwMapDataDelegate::Instance().GetGloveHintCoordinateHander, {1}).at(0);
    if (GameMode() == GameEnum::GameModes::Hint && cell.x != taught) return false;
    bus().PushSynchronizationEvent("EVENT_USE_GOLVE_C", cell.x, action);
    return true;
}

// "Lightening" and "HVHit" need just the cell, so they go to the other overload, and the glove is
// left to whoever handles its event. The remaining boosters change the piece here.
void GameManager::processBooster(Kw_Jewel* jewel, std::string_view booster, Actions action) {
    if (!jewel) return;
    // Read before the piece may be destroyed below, since putLilipad needs the place afterwards.
    const int column = jewel->column, row = jewel->row;
    if (booster == "Lightening" || booster == "HVHit") return processBooster(column, row, booster);
    if (booster == "Glove") return bus().PushSynchronizationEvent("EVENT_USE_GOLVE", jewel, action);
    CleanShowHint();
    // A piece turned down here returns before the cancel event at the end, and is left as it was.
    if (jewel->IsBomb || jewel->IsSpecialJewel() || jewel->IsDirt ||
        jewel->powerUpType() == GameEnum::powerUpType::WIND_MILL)
        return;

    if (const PowerUpBooster* made = findRow(powerUpBoosters, booster)) {
        jewel->SetPowerUp(int(made->powerUp), made->horizontal);
    } else if (const ColorBooster* painted = findRow(colorBoosters, booster)) {
        jewel->ChangeJewelColor(painted->color);
        setIsLanded(false);
        OnJewelLand();
    } else if (booster == "LilipadBooster") {
        jewel->DestroyJewel();
        putLilipad(column, row);
        setIsLanded(false);
        OnJewelLand();
    }
    bus().PushSynchronizationEvent("EVENT_CANCEL_BOOSTERS");
}

void GameManager::putLilipad(int column, int row) {
    constexpr int lilipadId = 1850;
    const auto config = N_ItemConfigs::Instance().GetItemConfig(lilipadId);
    Kw_Jewel* lilipad = config ? poolManager->GetPooledLilipad(config) : nullptr;
    if (!lilipad) return;
    lilipad->object().setActive(true);
    // A config with lev 2 gives 3 hit points, and lev 0 still gives 1.
    lilipad->SetHitPoint(config->lev + 1, false);
    ResetJewel(*lilipad, {column, row}, true);
    lilipad->SetItemConfig(config);
}

// The first two cases keep one order: the event that does the work, the spending, then the cancel
// event. "Storm" concerns the whole board and ignores col and row; a name without a case only
// clears the hint.
void GameManager::processBooster(int col, int row, std::string_view booster) {
    CleanShowHint();
    if (booster == "HVHit") {
        bus().PushSynchronizationEvent("EVENT_USE_CROSSHIT", col, row);
        spend(GameEnum::propsType::hitCross);
        bus().PushSynchronizationEvent("EVENT_CANCEL_BOOSTERS", "HVHit");
    } else if (booster == "Lightening") {
        bus().PushSynchronizationEvent("EVENT_USE_HAMMER", col, row);
        spend(GameEnum::propsType::hitOne);
        bus().PushSynchronizationEvent("EVENT_CANCEL_BOOSTERS", "hammer");
    } else if (booster == "Storm") {
        // Nothing is spent when the board can't be dealt just now.
        if (!level->GetRandomNonePowerUpJewel()) return;
        // This can refuse as well, so the vibration, the spending and the use count wait until
        // both checks have passed.
        if (!UpdateAllJewel()) return;
        PhoneVibrateInMatch(2);
        spend(GameEnum::propsType::reset);
        ++UseItemNum[3];
    }
}

}  // namespace engine
