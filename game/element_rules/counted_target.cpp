#include "game/element_rules/counted_target.h"

#include "engine/board/level_data.h"
#include "engine/board/live_level.h"
#include "engine/board/of_level.h"
#include "engine/level/level_controller.h"
#include "engine/level/parts/tally.h"
#include "engine/level/tell_level.h"
#include "game/element_rules/each_element.h"
#include "game/element_rules/element_rule.h"
#include "game/player/mini_game.h"

namespace game {

using namespace engine;
using GameEnum::TargetType;

namespace {

struct Row {
    TargetType target;
    std::vector<GameEnum::ItemType> types;
    CountedTarget::Amount amount;
};

std::vector<Row>& rows() {
    static std::vector<Row> all;
    return all;
}

struct Awaited : OfLevel<Awaited> {
    std::unordered_map<TargetType, int> amounts;
};

std::unordered_map<TargetType, int>& coming() { return Awaited::live().amounts; }

int numberOf(TargetType target) {
    const Board& board = liveBoard();
    int number = coming()[target];
    eachElement(board, [&](const Element& element, GameEnum::ItemType type) {
        for (const Row& row : rows())
            if (row.target == target && std::ranges::find(row.types, type) != row.types.end())
                number += row.amount(element);
    });
    return std::min(number, board.levelData->visibleCellCount());
}

void show(TargetType target, int atLeast) {
    const LevelTarget* info = findValue(liveLevel().run.targets, target);
    if (!info || info->completed) return;
    if (const int number = std::max(numberOf(target), atLeast); number != info->current)
        CountedTarget::set(target, number);
}

// A new level may ask for more than it begins with.
const ElementRule rule({.dealt = [] {
    const LiveLevel& live = liveLevel();
    for (const Row& row : rows())
        if (const LevelTarget* info = findValue(live.run.targets, row.target); info && !row.types.empty())
            show(row.target, live.fromSave ? 0 : info->current);
}});

}  // namespace

CountedTarget::CountedTarget(TargetType target, std::initializer_list<GameEnum::ItemType> types,
                             Amount amount) {
    rows().push_back({target, types, amount});
}

bool CountedTarget::isMetWhenAllIsGone(TargetType target) {
    return std::ranges::find(rows(), target, &Row::target) != rows().end();
}

// A small game only wants to know that something has gone.
void CountedTarget::set(TargetType target, int number) {
    const LevelTarget* info = findValue(liveLevel().run.targets, target);
    if (!MiniGame::isPlaying())
        tellLevel(&LevelTally::setTarget, target, number);
    else if (info && !info->completed)
        MiniGame::countArrived();
}

void CountedTarget::update(TargetType target) { show(target, 0); }

CountedTarget::Coming::Coming(TargetType target, int amount) : target_(target), amount_(amount) {
    coming()[target_] += amount;
}

void CountedTarget::Coming::lies() {
    takeBack();
    update(target_);
    hold_.release();
}

void CountedTarget::Coming::takeBack() {
    const int amount = std::exchange(amount_, 0);
    if (level_) coming()[target_] -= amount;
}

}  // namespace game
