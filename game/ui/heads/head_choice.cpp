#include "game/ui/heads/head_choice.h"

#include "engine/core/goods_type.h"
#include "game/config/goods_pictures.h"
#include "game/config/tables.h"
#include "platform/base/log.h"
#include "platform/storage/settings.h"

namespace game {

using engine::GameEnum::GoodsType;

namespace NewHeads {

namespace {

constexpr GoodsType added[] = {GoodsType::headIcon2, GoodsType::headIcon3};

std::string keyOf(GoodsType head) { return concat("IconHasBeenCheck", int(head)); }

}  // namespace

bool isNew(GoodsType head) {
    return std::ranges::find(added, head) != std::end(added) && Settings::shared().getInt(keyOf(head)) == 0;
}

void markSeen(GoodsType chosen) {
    if (std::ranges::find(added, chosen) == std::end(added)) return;
    for (const GoodsType head : added) Settings::shared().setInt(keyOf(head), 1);
    newHeadsSeen.sendLater();
}

int count() { return int(std::ranges::count_if(added, isNew)); }

}  // namespace NewHeads

DESCRIBE(HeadChoice) {
    using C = HeadChoice;
    c.field("icon", &C::icon_).field("selectedMark", &C::selectedMark_);
    c.field("lockMark", &C::lockMark_).field("newMark", &C::newMark_);
    c.operation("Choose", &C::choose);
}

void HeadChoice::show(const engine::GoodsItem& itemInfo) {
    itemConfig_ = itemInfo;
    const GoodsPictures look = Tables::instance().goodsTable.picturesOf(itemInfo.type());
    if (!look.normalIcon().empty()) icon_->picture = Picture(look.normalIcon());
    setState(false, true);
}

void HeadChoice::setState(bool selected, bool locked) {
    selected_ = selected;
    lock_ = locked;
    selectedMark_->setActive(selected);
    lockMark_->setActive(locked);
    newMark_->setActive(NewHeads::isNew(itemConfig_.type()));
}

void HeadChoice::choose() {
    if (!selected_) headTapped.sendLater(itemConfig_.type(), lock_);
}

}  // namespace game
