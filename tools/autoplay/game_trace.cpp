#include "tools/autoplay/game_trace.h"

#include <bit>

#include "engine/board/jewel_pool.h"
#include "engine/board/live_level.h"
#include "engine/pieces/jewel.h"
#include "platform/base/random.h"

namespace tools {

void GameTrace::add(uint64_t value) {
    number_ = (std::rotl(number_, 23) ^ value) * 0x9E3779B97F4A7C15u;
    number_ ^= number_ >> 32;
}

void GameTrace::add(float value) { add(uint64_t(std::bit_cast<uint32_t>(value))); }

void GameTrace::look() {
    ++frames_;
    add(uint64_t(Random(Random::shared()).next()));  // of a copy: the game keeps its own
    add(uint64_t(engine::liveLevel().run.score));
    const engine::JewelPool* pieces = engine::livePieces();
    if (!pieces) return;
    for (const engine::Jewel* piece : pieces->allJewels()) {
        if (!piece->acting()) continue;
        for (const char letter : engine::colorName(piece->color)) add(uint64_t(letter));
        for (const int value :
             {piece->column, piece->row, int(piece->powerUp()), piece->hitPoints(), piece->iceLevel(),
              int(piece->fall.landed), int(piece->claims.match),
              int(piece->claims.match)})  // twice, so that numbers of older builds can still be compared
            add(uint64_t(value));
        const Vec3 place = piece->object().position();
        add(place.x);
        add(place.y);
        add(piece->fall.velocity);
    }
}

}  // namespace tools
