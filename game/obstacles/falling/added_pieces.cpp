// The falling things that others throw onto a board.
#include "engine/core/item_type.h"
#include "game/element_rules/add_ele_playing.h"

namespace game {

using engine::GameEnum::ItemType;

static const AddElePlaying lilyPads(ItemType::LILIPAD, [](int level) {
    constexpr int byLevel[] = {103, 104, 1850};
    return level < 0 || level > 2 ? 0 : byLevel[level];
});
static const AddElePlaying pumpkins(ItemType::PUMPKIN, [](int) { return 2082; });
static const AddElePlaying eggs(ItemType::DRAGON, [](int) { return 128; });
static const AddElePlaying cookies(ItemType::BearCookie, [](int) { return 2126; });

}  // namespace game
