#include "game/merge/slider_data.h"

#include "game/merge/merge_messages.h"
#include "game/merge/merge_table.h"
#include "platform/motion/tween.h"

namespace game {

DESCRIBE(SliderData) {
    using C = SliderData;
    c.field("icon", &C::icon_).field("Mergeslider", &C::Mergeslider_);
    c.field("iconGift", &C::iconGift_).field("way", &C::way_);
    c.operation("ShowAwards", &C::ShowAwards);
}

void SliderData::messages(auto&& each) {
    each(OnSetSliderValue, &SliderData::SetSliderValue);
    each(OnSetIconActive, &SliderData::SetIconActive);
}
void SliderData::onCreate() { MessageCenter::Instance().listen(*this); }
void SliderData::onDestroy() { MessageCenter::Instance().forget(*this); }

void SliderData::Init(int grade, int reached) {
    id_ = grade;
    const MergeTable::Row& row = MergeTable::shared()[MergeDragItemType(grade)];
    icon_->picture = Picture(row.picture);
    icon_->grey = grade > reached;
    icon_->color.a = grade > reached ? 0.55f : 1;
    iconGift_->setActive(grade > reached && !row.goods.empty());
    way_->setActive(grade < 12);
    Mergeslider_->fill = grade < reached ? 1 : 0;
}

void SliderData::SetIconActive(int grade) {
    if (grade != id_) return;
    icon_->grey = false;
    icon_->color.a = 1;
    iconGift_->setActive(false);
    if (ClipPlayer* clips = object().get<ClipPlayer>()) clips->play("Light");
}

void SliderData::SetSliderValue(int grade) {
    if (grade == id_) change(*Mergeslider_, &Image::fill, 1.0f, 0.5f).ease(Ease::linear);
}

void SliderData::ShowAwards() {
    MessageCenter::Instance().SendMessage(OpenMergePropAwardTip, MergeDragItemType(id_), icon().position());
}

}  // namespace game
