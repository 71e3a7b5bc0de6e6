#include "game/merge/slider_data.h"

#include "game/merge/merge_messages.h"
#include "game/merge/merge_table.h"
#include "platform/motion/tween.h"

namespace game {

DESCRIBE(SliderData) {
    using C = SliderData;
    c.field("icon", &C::icon_).field("bar", &C::bar_);
    c.field("iconGift", &C::iconGift_).field("way", &C::way_);
    c.operation("ShowAwards", &C::showAwards);
}

void SliderData::messages(auto&& each) {
    each(onSetSliderValue, &SliderData::fillWay);
    each(onSetIconActive, &SliderData::lightIcon);
}
void SliderData::onCreate() { MessageCenter::instance().listen(*this); }
void SliderData::onDestroy() { MessageCenter::instance().forget(*this); }

void SliderData::init(int grade, int reached) {
    id_ = grade;
    const MergeTable::Row& row = MergeTable::shared()[MergeDragItemType(grade)];
    icon_->picture = Picture(row.picture);
    icon_->grey = grade > reached;
    icon_->color.a = grade > reached ? 0.55f : 1;
    iconGift_->setActive(grade > reached && !row.goods.empty());
    way_->setActive(grade < 12);
    bar_->fill = grade < reached ? 1 : 0;
}

void SliderData::lightIcon(int grade) {
    if (grade != id_) return;
    icon_->grey = false;
    icon_->color.a = 1;
    iconGift_->setActive(false);
    if (ClipPlayer* clips = object().get<ClipPlayer>()) clips->play("Light");
}

void SliderData::fillWay(int grade) {
    if (grade == id_) change(*bar_, &Image::fill, 1.0f, 0.5f).ease(Ease::linear);
}

void SliderData::showAwards() {
    MessageCenter::instance().sendMessage(openMergePropAwardTip, MergeDragItemType(id_), icon().position());
}

}  // namespace game
