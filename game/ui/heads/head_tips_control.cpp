#include "game/ui/heads/head_tips_control.h"

#include "platform/base/clock.h"
#include "platform/scene/world.h"

namespace game {

DESCRIBE(HeadTipsControl) {
    c.field("text", &HeadTipsControl::text_).field("duration", &HeadTipsControl::duration_);
}

void HeadTipsControl::SetTips(std::string_view tips, LifeOverCallBackDelegate callback) {
    text_->setText(tips);
    lifeOverCallBack_ = std::move(callback);
}

void HeadTipsControl::onUpdate() {
    duration_ -= frameTime;
    if (duration_ > 0) return;
    setEnabled(false);
    if (lifeOverCallBack_) lifeOverCallBack_();
    destroy(&object());
}

}  // namespace game
