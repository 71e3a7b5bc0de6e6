// The falling things that others throw onto a board.
#include "game/element_rules/added_kind.h"
#include "items/bearCookie_type.h"
#include "items/egg_type.h"
#include "items/lilyPad_type.h"
#include "items/pumpkin_type.h"

namespace game {

static const AddedKind lilyPads(engine::ItemTypes::lilyPad, [](int level) {
    constexpr int byLevel[] = {103, 104, 1850};
    return level < 0 || level > 2 ? 0 : byLevel[level];
});
static const AddedKind pumpkins(engine::ItemTypes::pumpkin, [](int) { return 2082; });
static const AddedKind eggs(engine::ItemTypes::egg, [](int) { return 128; });
static const AddedKind cookies(engine::ItemTypes::bearCookie, [](int) { return 2126; });

}  // namespace game
