#include "tools/autoplay/ai_move_manager.h"

#include <limits>

#include "engine/board/block.h"
#include "engine/board/kw_map_data.h"
#include "engine/core/hooks.h"
#include "engine/core/item_type.h"
#include "engine/core/target_type.h"
#include "game/element_rules/ele_manager.h"
#include "game/element_rules/opening_colors.h"
#include "platform/base/random.h"

namespace tools {

using namespace engine;
using namespace AIOperationStrategy;
using GameEnum::TargetType;

namespace {

// How a target is met.
enum class Way { none, hit, color, bubbles, paws, sewage, bringDown };

struct TargetRule {
    TargetType target;
    int most;       // units left, at which it is worked on directly
    Way way;        // none: known, but there is nothing to be done for it directly
    itemType item;  // to be hit
};
constexpr int any = std::numeric_limits<int>::max();
constexpr TargetRule rules[] = {
    {TargetType::HardRock, 3, Way::hit, itemType::MINE},
    {TargetType::Dragon, 1, Way::bringDown, itemType::NONE},
    {TargetType::blue, any, Way::color, itemType::NONE},
    {TargetType::red, any, Way::color, itemType::NONE},
    {TargetType::yellow, any, Way::color, itemType::NONE},
    {TargetType::green, any, Way::color, itemType::NONE},
    {TargetType::pink, any, Way::color, itemType::NONE},
    {TargetType::orange, any, Way::color, itemType::NONE},
    {TargetType::Crate, 3, Way::hit, itemType::CASE},
    {TargetType::Snake, 4, Way::hit, itemType::SLIME},
    {TargetType::Gem, 4, Way::hit, itemType::GEMBOX},
    {TargetType::lilipad, 3, Way::hit, itemType::LILIPAD},
    {TargetType::Tortoise, 3, Way::hit, itemType::TORTOISE},
    {TargetType::Jumper, 1, Way::hit, itemType::JUMPER},
    {TargetType::MoleDiamond, 3, Way::hit, itemType::MOLE},
    {TargetType::Bubble, 3, Way::bubbles, itemType::NONE},
    {TargetType::DogEnd, 3, Way::paws, itemType::NONE},
    {TargetType::sewage, 3, Way::sewage, itemType::NONE},
    {TargetType::ColorCrate, 3, Way::none, itemType::NONE},
    {TargetType::Flower, 1, Way::none, itemType::NONE},
    {TargetType::FishTank, 1, Way::hit, itemType::FISH_TANK},
    {TargetType::DogFood, 6, Way::hit, itemType::DOGFOOD},
    {TargetType::RockMine, 1, Way::hit, itemType::ROCKMINE},
};

const TargetRule* ruleOf(TargetType target) {
    const auto found = std::ranges::find(rules, target, &TargetRule::target);
    return found == std::end(rules) ? nullptr : found;
}

// The first that found something.
template <class... Search>
AIMatchInfo firstOf(Search... searches) {
    AIMatchInfo found;
    ((found = searches()) || ...);
    return found;
}

AIMatchInfo moveFor(const TargetRule& rule, Moves moves) {
    const auto hitBeside = [&] { return FindMatchNearEle(rule.item, moves); };
    const auto firePowerUp = [&] { return AIOperationStrategy2(rule.item, moves); };
    const auto makePowerUp = [&] { return AIOperationStrategy3(rule.item, moves); };
    const auto collect = [&](auto search) { return firstOf(firePowerUp, search, makePowerUp); };
    switch (rule.way) {
        case Way::none:
            return {};
        case Way::hit:
            return firstOf(firePowerUp, hitBeside, makePowerUp);
        case Way::color:
            return collect([&] { return AIOperationStrategyNormalJewel(enumName(rule.target), moves); });
        case Way::bubbles:
            return collect([&] { return AIOperationStrategyOctopusBubble(moves); });
        case Way::paws:
            return collect([&] { return AIOperationStrategyPawPrint(moves); });
        case Way::sewage:
            return collect([&] { return AIOperationStrategyDirtyWater(moves); });
        case Way::bringDown:
            return firstOf([&] { return AIOperationStrategyBirdBelowJewel(moves); }, firePowerUp,
                           makePowerUp);
    }
    return {};
}

// Of ghost walls, guns and drills that are nearly full.
game::OpeningColors::Colors GetBlockNeedsColor() {
    constexpr int few = 5;
    const Level* level = KwMapDataDelegate::Instance().GetLevelHander();
    return level ? game::OpeningColors::collectedIn(*level, few) : game::OpeningColors::Colors();
}

bool hasToughSoil() {
    return std::ranges::any_of(game::EleManager::Instance().all<Block>(itemType::SOIL),
                               [](const Block* soil) { return soil->HitLives > 1; });
}

}  // namespace

const Match* AIMoveManager::AIGetMatch(Moves moves) {
    using namespace AIJudgmentRules;
    return (IsMeetTargetCondition() ? GetTargetAIMatchInfo(moves) : GetBlockAIMatchInfo(moves)).match;
}

bool AIJudgmentRules::IsMeetSynthesisCondition(const LevelTargetInfo& target) {
    const TargetRule* rule = ruleOf(target.targetType);
    return rule && target.GetLastNum() <= rule->most;
}

bool AIJudgmentRules::IsMeetTargetCondition() {
    for (const auto& [type, target] : KwMapData::Instance().targetInfoDict)
        if (!IsMeetSynthesisCondition(target)) return false;
    return true;
}

AIMatchInfo AIJudgmentRules::GetTargetAIMatchInfo(Moves moves) {
    std::vector<AIMatchInfo> found;
    for (const auto& [type, target] : KwMapData::Instance().targetInfoDict)
        if (!target.IsComplete() && IsMeetSynthesisCondition(target))
            if (const AIMatchInfo move = moveFor(*ruleOf(type), moves)) found.push_back(move);
    if (found.empty()) return {};
    return found[size_t(platform::Random::shared().range(0, int(found.size())))];
}

AIMatchInfo AIJudgmentRules::GetBlockAIMatchInfo(Moves moves) {
    for (const GameEnum::jewelColor color : GetBlockNeedsColor())
        if (const AIMatchInfo move = AIOperationStrategyNormalJewel(enumName(color), moves)) return move;
    const itemType tough = hasToughSoil() ? itemType::SOIL : itemType::NONE;
    return firstOf([&] { return tough == itemType::NONE ? AIMatchInfo() : FindMatchNearEle(tough, moves); },
                   [&] { return AIOperationStrategy2(tough, moves); },
                   [&] { return AIOperationStrategy3(tough, moves); });
}

}  // namespace tools
