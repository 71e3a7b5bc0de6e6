#include "game/ads/banner_ad_close.h"

#include "game/ui/popup.h"

namespace game {

DESCRIBE(BannerAdClose) {}

void BannerAdClose::onStart() { object().get<Popup>()->hideBannerWhileOpen(); }

}  // namespace game
