#include "engine/core/vavara_zodada_data.h"
#include "game/daily/daily_tasks.h"
#include "game/events/task_manager.h"
#include "game/map/gift_control.h"
#include "game/map/map_scene.h"
#include "game/ui/popup_create.h"
#include "platform/ui/layout_rect.h"

namespace game {

// A banner leaves by itself, while the map goes on; what a task brings is waited for.
Sequence MapScene::ShowTaskAddWin() {
    if (!engine::VavaraZodadaData::Instance().IsTasksOpen()) co_return;
    constexpr float first = -330, apart = 190;
    TaskManager& manager = TaskManager::Instance();
    int banners = 0;
    for (int place = 0; place < int(manager.tasks.size()); ++place) {
        TaskManager::Task& task = manager.tasks[size_t(place)];
        const bool shown = task.added > 0 && task.taken == 0 && manager.tier(place);
        if (shown) {
            Object* banner =
                clone(Template("UI/LevelMap/AwardDaily/DailyTask"), PopupCreate::canvasFor("CanvasH"));
            banner->rect()->setAnchoredPosition({0, first - apart * float(banners++)});
            banner->setActive(true);
            banner->get<DailyTasks>()->ShowAddTaskInfo(place);
            co_await seconds(0.2);
        }
        task.added = 0;
        if (task.taken != 0 || !manager.isFinished(place)) continue;
        if (shown) co_await seconds(1.5);
        manager.pay(place);
        co_await until([] { return !GiftControl::anyLeft(); });
    }
    manager.beginDay();
}

}  // namespace game
