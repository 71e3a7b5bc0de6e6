#include "engine/pieces/power_ups/power_up_effect.h"

#include <utility>
#include <vector>

namespace engine {

namespace {

using Row = std::pair<GameEnum::PowerUpType, PowerUpEffect::Firing>;

std::vector<Row>& rows() {
    static std::vector<Row> rows;
    return rows;
}

}  // namespace

PowerUpEffect::PowerUpEffect(GameEnum::PowerUpType kind, Firing firing) { rows().emplace_back(kind, firing); }

PowerUpEffect::Firing PowerUpEffect::of(GameEnum::PowerUpType kind) {
    for (const auto& [known, firing] : rows())
        if (known == kind) return firing;
    return nullptr;
}

}  // namespace engine
