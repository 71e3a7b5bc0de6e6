// What lies on the board of the merge game. Two equal things become the next one of their chain, whose
// members follow one another here. The numbers are stored.
#pragma once

#include "engine/core/enum_names.h"

namespace game {

// clang-format off
#define MERGE_KINDS(...)                               \
    enum class MergeDragItemType : int { __VA_ARGS__ }; \
    constexpr std::string_view enumMembersText(MergeDragItemType) { return #__VA_ARGS__; }
MERGE_KINDS(
    none = 0, Drag1 = 1, Drag2 = 2, Drag3 = 3, Drag4 = 4, Drag5 = 5, Drag6 = 6, Drag7 = 7, Drag8 = 8, Drag9 = 9,
    Drag10 = 10, Drag11 = 11, Drag12 = 12, Gold1 = 13, Gold2 = 14, Gold3 = 15, Gold4 = 16, Gold5 = 17, Star1 = 18,
    Star2 = 19, Star3 = 20, Star4 = 21, PropBox1 = 22, PropBox2 = 23, PropBox3 = 24, PropBox4 = 25, PropBox5 = 26)
#undef MERGE_KINDS
// clang-format on

constexpr int mergeKinds = 27;  // with none

// The twelve grades, which the game is about.
constexpr bool isGrade(MergeDragItemType kind) {
    return kind >= MergeDragItemType::Drag1 && kind <= MergeDragItemType::Drag12;
}

// Two of them don't merge.
constexpr bool isLastOfChain(MergeDragItemType kind) {
    using enum MergeDragItemType;
    return kind == Drag12 || kind == Gold5 || kind == Star4 || kind == PropBox4 || kind == PropBox5;
}

// A double tap turns it into goods. The game isn't over while one is left.
constexpr bool paysAlone(MergeDragItemType kind) {
    using enum MergeDragItemType;
    return kind > Drag12 && kind != Gold1 && kind != Star1;
}

}  // namespace game
