// Windows that open over a running level for others: shops, the ranking, offers for a video.
#include "engine/core/configure.h"
#include "engine/core/engine_config.h"
#include "engine/core/vavara_zodada_data.h"
#include "engine/level/game_manager.h"
#include "engine/level/play_new_scene_objs.h"
#include "game/flow/game_manager_split.h"
#include "game/online/fire_base_ab_version.h"
#include "game/player/my_ad_rotator.h"
#include "game/ui/opened_for.h"
#include "game/ui/popup_create.h"
#include "platform/scene/world.h"

namespace game {

using namespace engine;

namespace {

EventSystem& bus() { return EventSystem::Instance(); }

// More moves before a level is tried again.
bool offersMovesForVideo() {
    constexpr int firstLevel = 30;
    const Configure& attempt = Configure::Instance();
    return FireBaseABVersion::GetABValue(FireBaseABVersion::WATCHAD_BUY_FIVE_MOVES) != 0 &&
           VavaraZodadaData::Instance().openedLevel >= firstLevel && !attempt.level_is_first_int &&
           MyAdRotator::current && MyAdRotator::current->IsVideoLoaded() &&
           attempt.AddMoveTimes < Engine::Instance().engineConfig.GetInt("AddMoveTimesMax");
}

}  // namespace

void GameManagerSplit::OpenCrownRankingDlg(const Payload& ranking) {
    if (Object* window = PopupCreate::OpenOnce("keys/windows/crownRankingDlg", "CanvasH"))
        window->get<OpenedFor>()->openedFor(ranking);
}

void GameManagerSplit::OpenWatchAdBuyFiveMovesDlg() {
    if (offersMovesForVideo())
        PopupCreate::OpenPopup(Template("keys/windows/watchAdBuyFiveMoves"), true, "CanvasH");
}

// Whoever leaves the level's end goes on when the video is over.
void GameManagerSplit::ShowInterstitialVideo() {
    const Template notice("keys/windows/showInterstitialAdTip");
    if (!MyAdRotator::current || !PopupCreate::OpenPopup(notice, true, "CanvasO"))
        bus().PushEvent("EVENT_INTERSTITIAL_VIDEO_CLOSE");
}

// Without its tutorial the level is just played.
void GameManagerSplit::createTutorial() {
    const PlayNewSceneObjs* scene = PlayNewSceneObjs::instance();
    if (!scene || !clone(Template("UI/Guide/GuideManager"), scene->mainCanvs.get()))
        GameManager::current->setGameMode(GameEnum::GameModes::Play);
}

}  // namespace game
