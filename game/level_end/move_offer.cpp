#include "game/level_end/move_offer.h"

#include "engine/core/configure.h"
#include "engine/core/engine_config.h"
#include "engine/core/kw_game_data.h"
#include "engine/core/output_type.h"
#include "engine/core/props_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "engine/level/game_manager.h"
#include "game/config/config_manager.h"
#include "game/online/session_manager.h"
#include "game/player/rozoza_dori_data.h"

namespace game {

using engine::Configure;
using engine::GameEnum::propsType;

namespace {

// Rows of the coin shop, by how often moves were bought in this level.
constexpr int buyMoveMentID[] = {23, 24, 25, 26, 27};

engine::VavaraZodadaData& player() { return engine::VavaraZodadaData::Instance(); }

}  // namespace

int MoveOffer::ownFiveMoves() { return RozozaDoriData::Instance().GetProp(propsType::fiveMove)->count(); }

MoveOffer MoveOffer::next() {
    const bool free =
        player().GetOpendedLevel() <= engine::Engine::Instance().engineConfig.GetInt("FreeGetMoveLevel");
    if (!free && !player().isTowerLevel() && ownFiveMoves() > 0)
        return {Pay::ownGood, 0, {{int(propsType::fiveMove), 1}}};

    int& times = player().buyMoveTimesCurLevel;
    Configure& state = Configure::Instance();
    // After a video for moves the price stays once.
    const bool afterVideo = state.AddMoveFailId == engine::KwGameData::CurrentLevel;
    if (afterVideo) state.AddMoveFailId = 0;
    const bool raisesPrice = !free && !afterVideo;
    times += raisesPrice;

    const int row = buyMoveMentID[std::clamp(times - 1, 0, int(std::size(buyMoveMentID)) - 1)];
    const GoldShopConf* conf = ConfigManager::Instance().goldShopConfMan.GetInfo(row);
    if (!conf) return {Pay::nothing, 0, {{int(propsType::fiveMove), 1}}, raisesPrice};
    return {free ? Pay::nothing : Pay::coins, conf->cost(), conf->awardInfo, raisesPrice};
}

void MoveOffer::withdraw() const { player().buyMoveTimesCurLevel -= raisesPrice; }

int MoveOffer::missing() const {
    if (pay != Pay::coins) return 0;
    const int left = int(player().isTowerLevel());  // there a coin must be left
    return std::max(cost + left - player().playerCoin(), 0);
}

bool MoveOffer::take() const {
    if (!canPay()) return false;
    RozozaDoriData& goods = RozozaDoriData::Instance();
    if (pay == Pay::ownGood) {
        if (ownFiveMoves() == 0) return false;
        goods.ChangePropsCount(propsType::fiveMove, -1, 0);
        return true;
    }
    ++SessionManager::Instance().ExtraMovesBought;
    if (engine::GameManager* controller = engine::GameManager::current.get())
        controller->UseItemNum[6] += cost;
    if (pay == Pay::nothing) return true;
    player().SavePlayerCoin(player().playerCoin() - cost);
    goods.SendUserConsumeDataToWeb(engine::GameEnum::ConsumeType::buyMove, int(propsType::gold), cost, false);
    return true;
}

}  // namespace game
