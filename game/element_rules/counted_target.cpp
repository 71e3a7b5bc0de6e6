#include "game/element_rules/counted_target.h"

#include "engine/board/level_data.h"
#include "engine/level/level_controller.h"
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

// Of the level whose controller has that generation.
struct Awaited {
    uint32_t generation = 0;
    std::unordered_map<TargetType, int> amounts;
};

std::unordered_map<TargetType, int>& coming() {
    static Awaited awaited;
    if (const uint32_t now = BoardState::instance().generation; awaited.generation != now)
        awaited = {now, {}};
    return awaited.amounts;
}

int numberOf(TargetType target) {
    const Level& level = *LevelController::current->level;
    int number = coming()[target];
    eachElement(level, [&](const Element& element, GameEnum::ItemType type) {
        for (const Row& row : rows())
            if (row.target == target && std::ranges::find(row.types, type) != row.types.end())
                number += row.amount(element);
    });
    return std::min(number, level.levelData->visibleCellCount());
}

void show(TargetType target, int atLeast) {
    const LevelTarget* info = findValue(BoardState::instance().run.targets, target);
    if (!info || info->completed) return;
    if (const int number = std::max(numberOf(target), atLeast); number != info->current)
        CountedTarget::set(target, number);
}

// A new level may ask for more than it begins with.
const ElementRule rule({.dealt = [] {
    const BoardState& map = BoardState::instance();
    for (const Row& row : rows())
        if (const LevelTarget* info = findValue(map.run.targets, row.target))
            show(row.target, map.fromSave ? 0 : info->current);
}});

}  // namespace

CountedTarget::CountedTarget(TargetType target, std::initializer_list<GameEnum::ItemType> types,
                             Amount amount) {
    rows().push_back({target, types, amount});
}

// A small game only wants to know that something has gone.
void CountedTarget::set(TargetType target, int number) {
    const LevelTarget* info = findValue(BoardState::instance().run.targets, target);
    if (!MiniGame::isPlaying)
        tellLevel(&LevelTally::setTarget, target, number);
    else if (info && !info->completed)
        ++MiniGame::collected;
}

void CountedTarget::update(TargetType target) { show(target, 0); }

CountedTarget::Coming::Coming(TargetType target, int amount)
    : target_(target), generation_(BoardState::instance().generation), amount_(amount) {
    coming()[target_] += amount;
}

void CountedTarget::Coming::lies() {
    takeBack();
    update(target_);
    hold_.release();
}

void CountedTarget::Coming::takeBack() {
    const int amount = std::exchange(amount_, 0);
    if (generation_ == BoardState::instance().generation) coming()[target_] -= amount;
}

}  // namespace game
