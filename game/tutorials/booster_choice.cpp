// The lesson of the window before level 7, where the first boosters wait to be chosen. They are free there.
#include "engine/core/goods_type.h"
#include "game/boosters/level_start_window.h"
#include "game/tutorials/lesson_player.h"
#include "game/ui/popup.h"
#include "platform/scene/world.h"

namespace game {

Sequence LessonPlayer::showHintForFirstBooster() {
    static const LessonStep choice{
        .message = "19_1", .height = 0.08f, .booster = engine::GameEnum::GoodsType::linePre, .limit = 75};
    co_await seconds(0.5);  // the window comes up
    const Ref<LevelStartWindow> window = findComponent<LevelStartWindow>();
    const auto open = [&window] { return window && !window->object().get<Popup>()->closing(); };
    const auto unchosen = [&window]() -> const BoosterButton* {
        const auto& icons = window->icons();
        const auto left = std::ranges::find_if(icons, [](const auto& icon) { return !icon->isSelected(); });
        return left == std::end(icons) ? nullptr : left->get();
    };
    if (open()) {
        for (const Ref<BoosterButton>& icon : window->icons()) spotlight_.light(icon->object());
        darken(false);
        showHintMessage(choice);
        asked_ = &choice;
        // The hand goes from one to the next, as the player takes them.
        const BoosterButton* shown = nullptr;
        for (float time = 0; open() && asked_ && time < choice.limit; time += engine::frameTime) {
            const BoosterButton* next = unchosen();
            if (!next) break;
            if (std::exchange(shown, next) != next) window->pointAt(next);
            co_await nextFrame();
        }
        asked_ = nullptr;
    }
    if (open()) {
        // Also those that the player hasn't pressed.
        for (const Ref<BoosterButton>& icon : window->icons())
            if (!icon->isSelected()) boosterChosen.sendLater(icon->type());
        window->pointAt(nullptr);
    }
    lighten();
    co_await seconds(0.3);
    destroy(&object());
}

}  // namespace game
