#include "game/ui/heads/passing_note.h"
#include "platform/base/clock.h"
#include "platform/scene/world.h"

namespace game {

DESCRIBE(PassingNote) { c.field("text", &PassingNote::text_).field("duration", &PassingNote::duration_); }

void PassingNote::setText(std::string_view tips, WhenOver callback) {
    text_->setText(tips);
    whenOver_ = std::move(callback);
}

void PassingNote::onUpdate() {
    duration_ -= frameTime;
    if (duration_ > 0) return;
    setEnabled(false);
    if (whenOver_) whenOver_();
    destroy(&object());
}

}  // namespace game
