// A booster for a video: offered on its button in a running level, once a day, when the player has none left.
#include "engine/core/engine_config.h"
#include "engine/core/vavara_zodada_data.h"
#include "engine/level/game_manager.h"
#include "game/online/fire_base_ab_version.h"
#include "game/player/my_ad_rotator.h"
#include "game/player/rozoza_dori_data.h"
#include "game/ui/goods/props_icon.h"
#include "platform/base/log.h"

namespace game {

using engine::GameManager;
using enum engine::GameEnum::GameModes;

bool PropsIcon::CanGetItemByAd() const {
    if (!MyAdRotator::current || !GameManager::current) return false;
    if (FireBaseABVersion::GetABValue(FireBaseABVersion::VIDEOAD_FOR_ITEM) != 1) return false;
    const int from = engine::Engine::Instance().engineConfig.GetInt("LevelPlayVideoAdForItem");
    if (from > engine::VavaraZodadaData::Instance().GetOpendedLevel()) return false;
    const engine::Stored<int>* today = RozozaDoriData::AdForItemCount(type_);
    if (!today || *today > 0) return false;
    if (MyAdRotator::current->IsVideoLoaded()) return true;
    MyAdRotator::current->RequestVideo();
    return false;
}

// The level stands still until "EVENT_AWARD_ADVIDEO_CLOSE".
bool PropsIcon::PlayVideoAd() {
    GameManager* level = GameManager::current.get();
    if (!level || level->GameMode() != Play || !CanGetItemByAd()) return false;
    engine::VavaraZodadaData::Instance().VideoRequestType = concat("AdForItem_", int(type_));
    video_.emplace();
    MyAdRotator::current->ShowVideoFast();
    return true;
}

}  // namespace game
