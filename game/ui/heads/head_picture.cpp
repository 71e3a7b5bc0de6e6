#include "game/ui/heads/head_picture.h"

#include "game/config/goods_pictures.h"
#include "game/config/tables.h"
#include "game/online/player_account.h"
#include "game/ui/heads/head_choice.h"

namespace game {

using engine::GameEnum::GoodsType;

namespace {

void show(const Ref<Image>& image, const std::string& picture) {
    if (image && !picture.empty()) image->picture = Picture(picture);
}

}  // namespace

DESCRIBE(HeadPicture) {
    c.field("headIconImage", &HeadPicture::headIconImage_);
    c.field("headIconBackgroundImage", &HeadPicture::headIconBackgroundImage_);
    c.field("frameImage", &HeadPicture::frameImage_);
    c.field("newMark", &HeadPicture::newMark_);
    c.field("newCountText", &HeadPicture::newCountText_);
}

void HeadPicture::setLook(GoodsType headIcon, GoodsType headFrame) {
    const GoodsTable& looks = Tables::instance().goodsTable;
    const GoodsPictures head = looks.picturesOf(headIcon);
    show(headIconImage_, head.headIcon());
    show(headIconBackgroundImage_, head.headIconBackground());
    show(frameImage_, looks.picturesOf(headFrame).normalIcon());
    const int added = NewHeads::count();
    if (newMark_) newMark_->setActive(added > 0);
    if (newCountText_) newCountText_->setText(std::to_string(added));
}

DESCRIBE(PlayerHead) {}

void PlayerHead::onCreate() {
    profileChanged.add(*this, &PlayerHead::refresh);
    newHeadsSeen.add(*this, &PlayerHead::refresh);
}

void PlayerHead::refresh() {
    const PlayerInfo& player = PlayerAccount::instance().playerInfo;
    object().get<HeadPicture>()->setLook(GoodsType(int(player.headIconID)),
                                         GoodsType(int(player.headFrameID)));
}

}  // namespace game
