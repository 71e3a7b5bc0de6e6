#include "engine/board/falling_kind.h"

#include "engine/core/item_type.h"

namespace engine {

namespace {

using GameEnum::ItemType;

constexpr FallingKind kinds[] = {
    {.type = ItemType::egg, .sign = 'F', .leavesBelow = true},
    {.type = ItemType::ladybird, .sign = 'F', .leavesBelow = true},
    {.type = ItemType::owl, .sign = 'F', .leavesBelow = true},
    {.type = ItemType::lilyPad,
     .sign = 'L',
     .stopsLines = true,
     .floats = true,
     .extraHits = 1,
     .hitSound = "LilipadDestroySound",
     .breakSound = "LilipadDestroySound",
     .breakEffect = "lilipadDestroyEffectPrefab"},
    {.type = ItemType::sewageTank,
     .breakSound = "sewageTankDieSound",
     .breakEffect = "sewageTankDestroyEffectPrefab"},
    {.type = ItemType::mysteryBox,
     .hitSound = "MysteryBoxHitSound",
     .isSoundNumbered = true,
     .breakEffect = "MysteryBox_break"},
};

// Asked for every piece in every frame.
constexpr auto byType = [] {
    std::array<const FallingKind*, size_t(enumMembers<ItemType>.back().value) + 1> table{};
    for (const FallingKind& kind : kinds) table[size_t(kind.type)] = &kind;
    return table;
}();

}  // namespace

const FallingKind* FallingKind::of(ItemType type) {
    return size_t(type) < byType.size() ? byType[size_t(type)] : nullptr;
}

}  // namespace engine
