#include "engine/core/power_up_kind.h"

#include "engine/core/power_up_type.h"

namespace engine {

namespace {

constinit ByPowerUp<PowerUpKind::Row> rows{};  // there before the first record comes
constinit const PowerUpKind::Row unknown{.canBeMade = false};

}  // namespace

PowerUpKind::PowerUpKind(const Row& row) { rows[size_t(row.type)] = row; }

const PowerUpKind::Row& PowerUpKind::of(GameEnum::PowerUpType type) {
    const bool known = size_t(type) < rows.size() && rows[size_t(type)].type == type;
    return known ? rows[size_t(type)] : unknown;
}

}  // namespace engine
