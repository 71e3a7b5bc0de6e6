#include "game/element_rules/remaining_work.h"

#include "engine/core/item_type.h"
#include "engine/core/target_type.h"
#include "engine/level/kw_map_progress.h"
#include "game/element_rules/each_element.h"

namespace game {

using namespace engine;
using GameEnum::itemType;
using Progress = KwMapProgress;

namespace {

// What the other targets ask for is counted on the board.
constexpr auto countedTargets = [] {
    using enum GameEnum::TargetType;
    return std::array{pink,       red,          yellow,     blue,    green,        HardRock,
                      Gem,        lilipad,      Snake,      Dragon,  LeavesSpread, sewage,
                      ColorCrate, MoleDiamond,  Bubble,     fish,    DogFood,      CatBackpack,
                      JellyFish,  HawaiiNut,    ColorJar,   Pumpkin, Cabbage,      CrystalStone,
                      Butterfly,  ArmorPenguin, Ladybird,   Tile,    DogFoodCan,   GrassEjected,
                      Ice,        Envelope,     BearCookie, MoleBox, SlotMachine};
}();

constexpr size_t kindCount = size_t(enumMembers<itemType>.back().value) + 1;
std::array<RemainingWork::Amount, kindCount>& amounts() {
    static std::array<RemainingWork::Amount, kindCount> byType{};
    return byType;
}

std::vector<std::pair<itemType, RemainingWork::OfLevel>>& amountsOfLevel() {
    static std::vector<std::pair<itemType, RemainingWork::OfLevel>> all;
    return all;
}

void count(itemType type, int amount) {
    if (amount > 0) Progress::specialEleDict[type] += amount;
}

void count(const EleBase& element, itemType type) {
    const auto amount = size_t(type) < kindCount ? amounts()[size_t(type)] : nullptr;
    if (amount) count(type, amount(element));
}

Progress::Targets takeStock(Level& level) {
    Progress::targetList.clear();
    Progress::targetEleDict.clear();
    Progress::specialEleDict.clear();
    const KwMapData& map = KwMapData::Instance();
    for (const auto& [type, target] : map.targetInfoDict) Progress::targetList.push_back(type);
    for (const GameEnum::TargetType type : countedTargets)
        if (const LevelTargetInfo* target = findValue(map.targetInfoDict, type)) {
            // Leaves spread two cells at a time.
            const int left = target->GetLastNum();
            Progress::targetEleDict[type] =
                type == GameEnum::TargetType::LeavesSpread ? (left + 1) / 2 : left;
        }
    eachElement(level, [&](const EleBase& element, itemType type) {
        const auto* piece = dynamic_cast<const Kw_Jewel*>(&element);
        if (!piece || piece->IsSpecialJewel()) count(element, type);
        if (!piece) return;
        if (piece->GetShellIceLevel() > 0) count(itemType::ICESHELL, 1);
        if (piece->IsLilipad && !map.IsLevelType(GameEnum::TargetType::lilipad)) count(itemType::LILIPAD, 1);
    });
    for (const auto& [type, amount] : amountsOfLevel()) count(type, amount(level));
    return Progress::targetEleDict;
}

}  // namespace

RemainingWork::RemainingWork(std::initializer_list<itemType> types, Amount amount) {
    for (itemType type : types) amounts()[size_t(type)] = amount;
}

RemainingWork::RemainingWork(itemType type, OfLevel amount) { amountsOfLevel().emplace_back(type, amount); }

void RemainingWork::connect() { Progress::SetFuuuValueDict = takeStock; }

}  // namespace game
