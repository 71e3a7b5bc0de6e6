#include "game/shop/coin_shop.h"

#include "engine/core/engine_config.h"
#include "engine/core/event_system.h"
#include "engine/core/play_sound.h"
#include "engine/core/props_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/config/localization.h"
#include "game/player/my_ad_rotator.h"
#include "game/player/rozoza_dori_data.h"
#include "game/shop/store.h"
#include "game/ui/popup_create.h"
#include "platform/scene/world.h"

namespace game::CoinShop {

namespace {
engine::EventSystem& bus() { return engine::EventSystem::Instance(); }
}  // namespace

// For money, or for a video.
bool sells() {
    const int videosFrom = engine::Engine::Instance().engineConfig.GetInt("WatchAdGetCoinLevel");
    return Store::current ||
           (MyAdRotator::current && engine::VavaraZodadaData::Instance().openedLevel >= videosFrom);
}

Object* window() { return findObject("ShopWin(Clone)"); }

Object* open(std::string_view canvas) {
    if (Object* opened = window()) return opened;
    return sells() ? PopupCreate::OpenPopup(Template("UI/Shop/ShopWin"), false, canvas) : nullptr;
}

Object* askFor(int missing) {
    if (Object* shop = open()) return shop;
    bus().PushEvent("EVENT_MSG_BOX_SHOW", "IDS_MSGBOX_TITLE",
                    Localization::With("IDS_UI_NOT_ENOUGH_COINS", missing));
    return nullptr;
}

bool pay(int coins, engine::GameEnum::ConsumeType what) {
    engine::VavaraZodadaData& player = engine::VavaraZodadaData::Instance();
    if (player.playerCoin() < coins) {
        askFor(coins - player.playerCoin());
        return false;
    }
    player.SavePlayerCoin(player.playerCoin() - coins);
    RozozaDoriData::Instance().SendUserConsumeDataToWeb(what, int(engine::GameEnum::propsType::gold), coins,
                                                        false);
    engine::playSound("UI_CoinSpend");
    bus().PushEvent("EVENT_UPDATE_LIFEANDCOIN");
    return true;
}

}  // namespace game::CoinShop
