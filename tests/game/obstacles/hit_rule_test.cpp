#include "game/obstacles/hit_rule.h"

#include <gtest/gtest.h>

#include "engine/core/power_up_type.h"

using engine::BlockHit;
using game::HitMemory;
using game::HitRule;

namespace {

const BlockHit match{.neighborHit = true}, ofItsCell{};
BlockHit effect(int number) {
    return {.powerUp = engine::GameEnum::PowerUpType::line, .byEffect = true, .effectIndex = number};
}
BlockHit blow(int number) { return {.byEffect = true, .blowIndex = number}; }

// One letter for each hit: counts or not. 0.05 s pass before each.
std::string taken(const HitRule& rule, const std::vector<BlockHit>& hits) {
    HitMemory memory;
    std::string answers;
    for (const BlockHit& hit : hits) {
        memory.pass(0.05f);
        const bool counts = memory.lets(rule, hit);
        if (counts) memory.note(rule, hit, 0.12f);
        answers += counts ? 'x' : '-';
    }
    return answers;
}

}  // namespace

TEST(HitRules, TellWhichHitsCount) {
    const struct {
        std::string_view what;
        HitRule rule;
        std::vector<BlockHit> hits;
        std::string expected;
    } cases[] = {
        {"a pause after a match", {}, {match, match, ofItsCell, match}, "x--x"},
        {"effects neither wait nor let others wait", {}, {effect(1), match, effect(2)}, "xxx"},
        {"one effect hits once", {}, {effect(1), effect(1), effect(2), effect(1)}, "x-x-"},
        {"unless all of it counts", {.effectCountsOnce = false}, {effect(1), effect(1)}, "xx"},
        {"only the last five are remembered",
         {},
         {effect(1), effect(2), effect(3), effect(4), effect(5), effect(6), effect(1), effect(3)},
         "xxxxxxx-"},
        {"a blow counts in each cell", {}, {blow(1), blow(1)}, "xx"},
        {"or once", {.blowCountsOnce = true}, {blow(1), blow(1), blow(2)}, "x-x"},
        {"all wait for a pause after anything",
         {.pauseAfter = HitRule::all, .pauseFor = HitRule::all},
         {effect(1), blow(1), match, effect(2)},
         "x--x"},
        {"matches alone",
         {.pauseAfter = HitRule::matches, .pauseFor = HitRule::matches},
         {match, ofItsCell, match, match},
         "xx-x"},
        {"none", {.pauseFor = HitRule::none}, {match, match}, "xx"},
    };
    for (const auto& test : cases) EXPECT_EQ(taken(test.rule, test.hits), test.expected) << test.what;
}
