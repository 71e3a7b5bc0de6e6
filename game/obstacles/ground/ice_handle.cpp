#include "game/obstacles/ground/ice_handle.h"

#include <cmath>

#include "engine/board/block.h"
#include "engine/board/level_data.h"
#include "engine/core/item_type.h"
#include "engine/core/target_type.h"
#include "engine/level/game_manager.h"
#include "game/element_rules/add_ele_playing.h"
#include "game/element_rules/counted_target.h"
#include "game/element_rules/level_event_process.h"
#include "game/element_rules/room_for.h"
#include "game/obstacles/ground/ele_ice.h"

namespace game {

using namespace engine;
using GameEnum::itemType;
using GameEnum::TargetType;

namespace {

constexpr int layersOfNewIce = 2;

const AddElePlaying ofLayers(itemType::ICE, [](int layers) {
    constexpr int oneLayer = 107;
    return layers < 1 || layers > EleIce::mostLayers ? 0 : oneLayer + layers - 1;
});

const CountedTarget ice(TargetType::Ice, {itemType::ICE});

const Level& level() { return *GameManager::current->level; }

EleIce* iceAt(int column, int row) {
    return dynamic_cast<EleIce*>(KwMapData::Instance().GetUnderGroundAtLocation(column, row));
}

void freeze(int column, int row) {
    if (!roomInViewFor(itemType::ICE, level(), column, row)) return;
    if (EleIce* thin = iceAt(column, row))
        thin->SetLayers(std::max(thin->HitLives, layersOfNewIce));
    else
        AddElePlaying::AddPiece(itemType::ICE, column, row, layersOfNewIce);
    EventSystem::Instance().PushEvent("EVENT_LEVEL_UPDATE_ICE", column, row);
}

// The cells that freeze around an anchor reach from one before it to two behind it.
template <class Action>
void aroundAnchor(int column, int row, Action action) {
    for (int r = row + 2; r >= row - 1; --r)
        for (int c = column - 1; c <= column + 2; ++c) action(c, r);
}

// Of the board's cells without ice. What is to come counts from the start: no target grows while one plays
// for it.
int stillToFreeze(int column, int row) {
    int cells = 0;
    aroundAnchor(column, row, [&](int c, int r) { cells += !level().IsEmpty(c, r) && !iceAt(c, r); });
    return cells;
}

int allCells() { return level().levData->GetVisiableGirdCount(); }

const CountedTarget carvings(TargetType::Ice, {itemType::ICE_CARVING}, [](const EleBase& element) {
    const Block& block = static_cast<const Block&>(element);
    return block.HitLives > 0 ? stillToFreeze(block.column, block.row) : 0;
});
const CountedTarget chests(TargetType::Ice, {itemType::IceChest}, [](const EleBase& element) {
    return static_cast<const Block&>(element).HitLives > 0 ? allCells() : 0;
});

Sequence freezeAround(int column, int row) {
    CountedTarget::Coming coming(TargetType::Ice, stillToFreeze(column, row));
    co_await seconds(0.1);
    aroundAnchor(column, row, freeze);
    coming.lies();
}

// When the wave from the given cell reaches each one; never for those that it doesn't reach.
constexpr float never = 1e9f;
Grid<float> waveTimes(int column, int row, float speed) {
    Grid<float> times;
    times.fill(never);
    for (int c = 0; c < level().Columns; ++c)
        for (int r = 0; r < level().Rows; ++r) {
            if (!roomFor(itemType::ICE, level(), c, r)) continue;
            const float time = speed * std::hypot(float(column - c), float(row - r));
            aroundAnchor(c, r, [&](int x, int y) { times.set(x, y, std::min(times.get(x, y), time)); });
        }
    return times;
}

Sequence freezeAll(int column, int row, float speed, float delay) {
    CountedTarget::Coming coming(TargetType::Ice, allCells());
    co_await seconds(delay);
    const Grid<float> times = waveTimes(column, row, speed);
    const float last = speed * std::hypot(float(level().Columns), float(level().Rows));
    for (float before = -1, now = 0; before < last; before = now, now += frameTime) {
        for (int c = 0; c < level().Columns; ++c)
            for (int r = 0; r < level().Rows; ++r)
                if (before < times.get(c, r) && times.get(c, r) <= now) freeze(c, r);
        CountedTarget::Update(TargetType::Ice);
        co_await nextFrame();
    }
    coming.lies();
}

}  // namespace

void IceHandle::AddIce(int c, int r, int addIceLevel) {
    if (!roomInViewFor(itemType::ICE, level(), c, r) || iceAt(c, r)) return;
    AddElePlaying::AddPiece(itemType::ICE, c, r, addIceLevel);
    CountedTarget::Update(TargetType::Ice);
    EventSystem::Instance().PushEvent("EVENT_LEVEL_UPDATE_ICE", c, r);
}

void IceHandle::CreateIce(int col, int row) { LevelEventProcess::current->start(freezeAround(col, row)); }

void IceHandle::CreateIceAllScreen(int col, int row, float speed, float delay) {
    LevelEventProcess::current->start(freezeAll(col, row, speed, delay));
}

}  // namespace game
