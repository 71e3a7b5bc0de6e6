// The lesson of the window before level 7, where the first boosters wait to be chosen. They are free there.
#include "engine/core/event_system.h"
#include "engine/core/props_type.h"
#include "game/boosters/objectives_new_control.h"
#include "game/tutorials/hint_manager.h"
#include "game/ui/popup.h"
#include "platform/scene/world.h"

namespace game {

using engine::EventSystem;

Sequence HintManager::ShowHint_PreItem1() {
    static const LessonStep choice{
        .message = "19_1", .height = 0.08f, .booster = engine::GameEnum::propsType::linePre, .limit = 75};
    co_await seconds(0.5);  // the window comes up
    const Object* found = findObject("ObjectivesNew(Clone)");
    const Ref<ObjectivesNewControl> window = found ? found->get<ObjectivesNewControl>() : nullptr;
    const auto open = [&window] { return window && !window->object().get<Popup>()->closing(); };
    const auto unchosen = [&window]() -> const PropsIcon* {
        const auto& icons = window->icons();
        const auto left = std::ranges::find_if(icons, [](const auto& icon) { return !icon->beSelected(); });
        return left == std::end(icons) ? nullptr : left->get();
    };
    if (open()) {
        for (const Ref<PropsIcon>& icon : window->icons()) spotlight_.light(icon->object());
        GrayAll(false);
        ShowHintMessage(choice);
        asked_ = &choice;
        // The hand goes from one to the next, as the player takes them.
        const PropsIcon* shown = nullptr;
        for (float time = 0; open() && asked_ && time < choice.limit; time += engine::frameTime) {
            const PropsIcon* next = unchosen();
            if (!next) break;
            if (std::exchange(shown, next) != next) window->pointAt(next);
            co_await nextFrame();
        }
        asked_ = nullptr;
    }
    if (open()) {
        // Also those that the player hasn't pressed.
        for (const Ref<PropsIcon>& icon : window->icons())
            if (!icon->beSelected())
                EventSystem::Instance().PushEvent("PROPS_ICON_ONCLICK_USE", icon->type());
        window->pointAt(nullptr);
    }
    UnGrayAll();
    co_await seconds(0.3);
    destroy(&object());
}

}  // namespace game
