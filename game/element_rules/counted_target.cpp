#include "game/element_rules/counted_target.h"

#include "engine/level/game_manager.h"
#include "game/element_rules/each_element.h"
#include "game/element_rules/level_event_process.h"

namespace game {

using namespace engine;
using GameEnum::TargetType;

namespace {

struct Row {
    TargetType target;
    std::vector<GameEnum::itemType> types;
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
    if (const uint32_t now = KwMapData::Instance().generation; awaited.generation != now) awaited = {now, {}};
    return awaited.amounts;
}

int numberOf(TargetType target) {
    const Level& level = *GameManager::current->level;
    int number = coming()[target];
    eachElement(level, [&](const EleBase& element, GameEnum::itemType type) {
        for (const Row& row : rows())
            if (row.target == target && std::ranges::find(row.types, type) != row.types.end())
                number += row.amount(element);
    });
    return std::min(number, level.levData->GetVisiableGirdCount());
}

const ElementEvents events = {
    {"EVENT_INITIAL_COMPLETE",
     [](LevelEventProcess&, const Payload&) {
         for (const Row& row : rows()) CountedTarget::Update(row.target);
     }},
};

}  // namespace

CountedTarget::CountedTarget(TargetType target, std::initializer_list<GameEnum::itemType> types,
                             Amount amount) {
    rows().push_back({target, types, amount});
}

int CountedTarget::wholePieces(const EleBase& piece) {
    return static_cast<const Kw_Jewel&>(piece).IsDestroyed ? 0 : 1;
}

void CountedTarget::Update(TargetType target) {
    const LevelTargetInfo* info = findValue(KwMapData::Instance().targetInfoDict, target);
    if (!info || info->completed) return;
    if (const int number = numberOf(target); number != info->currentNum)
        EventSystem::Instance().PushSynchronizationEvent("UPDATE_TARGET_NUMBER_DIRECT", target, number);
}

CountedTarget::Coming::Coming(TargetType target)
    : target_(target), generation_(KwMapData::Instance().generation) {
    ++coming()[target_];
}

void CountedTarget::Coming::lies() {
    takeBack();
    Update(target_);
    hold_.release();
}

void CountedTarget::Coming::takeBack() {
    if (std::exchange(counted_, false) && generation_ == KwMapData::Instance().generation)
        --coming()[target_];
}

}  // namespace game
