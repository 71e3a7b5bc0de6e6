#include "game/events/crown_levels/to_crown_map_guide_ctrl.h"

#include "engine/board/kw_map_data.h"
#include "engine/core/switch_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/events/crown_levels/crown_levels.h"
#include "game/live/event_button.h"
#include "game/ui/popup.h"

namespace game {

DESCRIBE(ToCrownMapGuideCtrl) {
    c.field("frame", &ToCrownMapGuideCtrl::frame_).field("finished", &ToCrownMapGuideCtrl::finished_);
    c.operation("OnToMapButtonClick", &ToCrownMapGuideCtrl::OnToMapButtonClick);
}

void ToCrownMapGuideCtrl::onStart() {
    finished_->setActive(engine::VavaraZodadaData::Instance().completedLevel >=
                         engine::KwMapData::Instance().maxLevel);
    start(pointAtButton());
}

// Once the window stands still.
Sequence ToCrownMapGuideCtrl::pointAtButton() {
    co_await seconds(0.4);
    const EventColumns* columns = EventColumns::current.get();
    const ActivityControl* button =
        columns ? columns->button(engine::GameEnum::switchType::loopLevel) : nullptr;
    if (!button) co_return;
    frame_->setPosition(button->object().position());
    frame_->setActive(true);
}

void ToCrownMapGuideCtrl::OnToMapButtonClick() {
    object().get<Popup>()->Close();
    CrownLevels::toMap();
}

}  // namespace game
