// Every change of a piece's colour.
#include "engine/board/live_level.h"
#include "engine/core/jewel_pictures.h"
#include "engine/level/tell_level.h"
#include "engine/pieces/jewel_shorthands.h"

namespace engine {

void Jewel::changeColor(PieceColor newColor, std::function<void()> changed) {
    if (newColor == color || isColorBomb()) return;
    setColor(newColor);
    changePicture([this, newColor, changed = std::move(changed)] {
        if (changed) changed();
        // It may have become a power-up meanwhile, which counts as of no colour but shows this one.
        const PieceColor own = std::exchange(color, newColor);
        updatePicture();
        color = own;
    });
}

// Its picture turns pale, becomes another one, and comes back.
void Jewel::changePicture(std::function<void()> change) {
    constexpr float time = 0.2f, palest = 0.5f;
    Object* part = jewelPicture.get();
    SpriteRenderer* picture = part ? part->get<SpriteRenderer>() : nullptr;
    if (!picture) return;
    fade_.stop();
    const auto changed = [change = std::move(change)] {
        change();
        // The board may have waited for this with its work after a move.
        LiveLevel& live = liveLevel();
        if (std::exchange(live.moveUnanswered, false) && !live.holds.dyes)
            LevelGame::current().takeTurn(false);
    };
    fade_ = chain().add(fadeTo(*picture, palest, time)).call(changed).add(fadeTo(*picture, 1, time));
}

void Jewel::setBubbleColor(PieceColor newColor) {
    setColor(newColor);
    Object* part = jewelPicture.get();
    if (SpriteRenderer* picture = part ? part->get<SpriteRenderer>() : nullptr)
        picture->picture = JewelPictures::jewelPicture(newColor, Kind::CHANGE_COLOR);
}

void Jewel::changeBubbleColor() { start(takeRandomColor()); }

Sequence Jewel::takeRandomColor() {
    co_await until([] { return liveLevel().isAtRest() && liveLevel().allowMove; });
    const PieceColor drawn = game().randomColorWithoutMatch(column, row);
    const PieceColor next = drawn == PieceColor::none ? color : drawn;
    show(randomColorEffect, true);
    setColor(next);
    changePicture([this, next] { setBubbleColor(next); });
}

}  // namespace engine
