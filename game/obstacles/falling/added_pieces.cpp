// The falling things that others throw onto a board.
#include "engine/core/item_type.h"
#include "game/element_rules/added_kind.h"

namespace game {

using engine::GameEnum::ItemType;

static const AddedKind lilyPads(ItemType::lilyPad, [](int level) {
    constexpr int byLevel[] = {103, 104, 1850};
    return level < 0 || level > 2 ? 0 : byLevel[level];
});
static const AddedKind pumpkins(ItemType::pumpkin, [](int) { return 2082; });
static const AddedKind eggs(ItemType::egg, [](int) { return 128; });
static const AddedKind cookies(ItemType::bearCookie, [](int) { return 2126; });

}  // namespace game
