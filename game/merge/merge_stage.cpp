#include "game/merge/merge_stage.h"

#include "game/merge/merge_messages.h"
#include "game/merge/merge_table.h"
#include "platform/motion/tween.h"

namespace game {

DESCRIBE(MergeStage) {
    using C = MergeStage;
    c.field("icon", &C::icon_).field("bar", &C::bar_);
    c.field("gift", &C::gift_).field("way", &C::way_);
    c.operation("ShowAwards", &C::showAwards);
}

void MergeStage::onCreate() {
    onWayDone.add(*this, &MergeStage::fillWay);
    onGradeMade.add(*this, &MergeStage::lightIcon);
}

void MergeStage::init(int grade, int reached) {
    id_ = grade;
    const MergeTable::Row& row = MergeTable::shared()[MergeDragItemType(grade)];
    icon_->picture = Picture(row.picture);
    icon_->grey = grade > reached;
    icon_->color.a = grade > reached ? 0.55f : 1;
    gift_->setActive(grade > reached && !row.goods.empty());
    way_->setActive(grade < 12);
    bar_->fill = grade < reached ? 1 : 0;
}

void MergeStage::lightIcon(int grade) {
    if (grade != id_) return;
    icon_->grey = false;
    icon_->color.a = 1;
    gift_->setActive(false);
    if (ClipPlayer* clips = object().get<ClipPlayer>()) clips->play("Light");
}

void MergeStage::fillWay(int grade) {
    if (grade == id_) change(*bar_, &Image::fill, 1.0f, 0.5f).ease(Ease::linear);
}

void MergeStage::showAwards() { openMergePropAwardTip.send(MergeDragItemType(id_), icon().position()); }

}  // namespace game
