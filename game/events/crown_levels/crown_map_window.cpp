#include "game/events/crown_levels/crown_map_window.h"

#include "engine/board/board.h"
#include "engine/core/feature.h"
#include "game/events/crown_levels/crown_levels.h"
#include "game/live/event_button.h"
#include "game/player/player.h"
#include "game/ui/popup.h"

namespace game {

DESCRIBE(CrownMapWindow) {
    c.field("frame", &CrownMapWindow::frame_).field("finished", &CrownMapWindow::finished_);
    c.operation("OpenCrownMap", &CrownMapWindow::openCrownMap);
}

void CrownMapWindow::onStart() {
    finished_->setActive(Player::instance().completedLevel >= Player::instance().mapLevels);
    start(pointAtButton());
}

// Once the window stands still.
Sequence CrownMapWindow::pointAtButton() {
    co_await seconds(0.4);
    const EventColumns* columns = EventColumns::current.get();
    const MapButton* button = columns ? columns->button(engine::GameEnum::Feature::loopLevel) : nullptr;
    if (!button) co_return;
    frame_->setPosition(button->object().position());
    frame_->setActive(true);
}

void CrownMapWindow::openCrownMap() {
    object().get<Popup>()->close();
    CrownLevels::toMap();
}

}  // namespace game
