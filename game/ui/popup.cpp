#include "game/ui/popup.h"

#include "engine/core/event_system.h"
#include "game/ui/popup_manager.h"
#include "platform/drawing/canvas.h"
#include "platform/drawing/image.h"
#include "platform/motion/clip_player.h"
#include "platform/motion/tween.h"
#include "platform/ui/layout_rect.h"
#include "platform/ui/pointer.h"

namespace game {

using engine::EventSystem;

DESCRIBE(Popup) {
    c.field("backgroundColor", &Popup::backgroundColor);
    c.field("CloseTime", &Popup::CloseTime);
    c.field("canBeCloseByEsc", &Popup::canBeCloseByEsc);
    c.operation("Close", static_cast<void (Popup::*)()>(&Popup::Close));
}

namespace {

void play(Object& window, std::string_view clip) {
    auto* player = window.get<ClipPlayer>();
    if (player && player->has(clip)) player->play(clip);
}

void fadeBackground(Object* background, float to, float time) {
    if (background) change(*background->get<Image>(), &Image::crossFade, to, time);
}

}  // namespace

void Popup::onEnable() { PopupManager::Instance().Add(*this); }

void Popup::onDisable() {
    PopupManager::Instance().Remove(*this);
    destroy(m_background.get());
}

// Smaller where the screen is too short for it: wide windows of desktops.
void Popup::fit() {
    constexpr float edges = 180;  // for what looks over its ends
    const Canvas* canvas = Canvas::rootOf(object());
    const LayoutRect* rect = object().rect();
    if (!canvas || !rect) return;
    const float room = canvas->size().y - edges;
    if (rect->height() > room && !(rect->anchors().max.y > rect->anchors().min.y))
        object().setLocalScale(object().localScale() * (room / rect->height()));
}

void Popup::Open(bool NotAddBg) {
    // Until it stands, so that a quick second tap on what opened it presses nothing in it.
    constexpr float opening = 0.25f;
    chain().wait(opening).then(
        [block = Ref<InputBlock>(&object().add<InputBlock>())] { destroy(block.get()); });
    fit();
    play(object(), "Open");
    if (!NotAddBg) AddBackground();
    EventSystem::Instance().PushEvent("EVENT_AUDIO_PLAY_BY_KEY", "menuOpenClick");
}

// Directly below the window, as large as its canvas.
void Popup::AddBackground() {
    Object& background = createObject("PopupBackground", object().parent());
    background.setChildIndex(object().childIndex());
    auto& rect = background.add<LayoutRect>();
    rect.setAnchors({0, 0}, {1, 1});
    rect.setSizeDelta({});
    auto& image = background.add<Image>();
    image.color = backgroundColor;
    image.crossFade = 0;
    m_background = &background;
    fadeBackground(&background, 1, 0.3f);
}

void Popup::Close(bool esc) {
    if (std::exchange(closing_, true)) return;
    object().add<InputBlock>();
    play(object(), "Close");
    fadeBackground(m_background.get(), 0, CloseTime);
    destroy(&object(), CloseTime);
    if (!esc) EventSystem::Instance().PushEvent("EVENT_AUDIO_PLAY_BY_KEY_SOLO", "menuCloseClick");
    if (closeCallBack) closeCallBack(esc);
}

}  // namespace game
