#include "game/map/map_scene.h"

namespace game {

void MapScene::ObjectivesButtonClick() { GoToPlayNew(); }
void MapScene::LifeButtonClick() {}

Sequence MapScene::AutoOpenPopup_WaitTime() { co_await seconds(0.1); }

Sequence MapScene::AutoOpenActivity_AfterGameLaunch() { co_return; }
Sequence MapScene::AutoOpenActivity_AfterLevelComplete() { co_return; }

}  // namespace game
