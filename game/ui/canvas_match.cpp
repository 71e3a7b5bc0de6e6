#include "game/ui/canvas_match.h"

#include "platform/drawing/canvas.h"
#include "platform/drawing/screen.h"

namespace game {

DESCRIBE(CanvasMatch) {}

void CanvasMatch::onUpdate() {
    constexpr float wide = 1.5f;  // height / width
    const float match = Screen::shared().height() / Screen::shared().width() < wide ? 0.8f : 0;
    if (Canvas* canvas = object().get<Canvas>(); canvas->match() != match) canvas->setMatch(match);
}

}  // namespace game
