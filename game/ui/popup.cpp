#include "game/ui/popup.h"

#include "engine/board/kw_map_data.h"
#include "engine/core/event_system.h"
#include "engine/core/play_sound.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/player/my_ad_rotator.h"
#include "game/player/rozoza_dori_data.h"
#include "game/ui/popup_manager.h"
#include "platform/drawing/canvas.h"
#include "platform/drawing/image.h"
#include "platform/motion/clip_player.h"
#include "platform/motion/tween.h"
#include "platform/scene/world.h"
#include "platform/ui/below_cutout.h"
#include "platform/ui/layout_rect.h"
#include "platform/ui/pointer.h"

namespace game {

using engine::EventSystem;

DESCRIBE(Popup) {
    c.field("backgroundColor", &Popup::backgroundColor);
    c.field("CloseTime", &Popup::CloseTime);
    c.field("canBeCloseByEsc", &Popup::canBeCloseByEsc);
    c.field("quiet", &Popup::quiet).field("hasCounters", &Popup::hasCounters);
    c.operation("Close", static_cast<void (Popup::*)()>(&Popup::Close));
}

namespace {

void play(Object& window, std::string_view clip) {
    auto* player = window.get<ClipPlayer>();
    if (player && player->has(clip)) player->play(clip);
}

}  // namespace

void Popup::onEnable() { PopupManager::Instance().Add(*this); }

void Popup::onDisable() {
    giveBannerBack();
    PopupManager::Instance().Remove(*this);
    if (m_background) destroy(&m_background->object());
}

// Smaller where the screen is too short for it: wide windows of desktops. Those that are as high as the
// screen begin below its camera.
void Popup::fit() {
    constexpr float edges = 180;  // for what looks over its ends
    const Canvas* canvas = Canvas::rootOf(object());
    const LayoutRect* rect = object().rect();
    if (!canvas || !rect) return;
    const float room = canvas->size().y - edges;
    const bool stretches = rect->anchors().max.y > rect->anchors().min.y;
    if (stretches && rect->sizeDelta().y < 0)
        BelowCutout::lower(object());
    else if (rect->height() > room && !stretches)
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
    if (!quiet && silences_ == 0) engine::playSound("menuOpenClick");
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
    m_background = &image;
    before_ = PopupManager::Instance().light();
    change(*this, &Popup::opened_, 1.0f, 0.3f);
}

// Windows over one another leave what lies behind them all as bright as a single one does: the top one
// darkens in full, and those below only by what is missing while it comes and goes.
void Popup::darken(Shade& shade) {
    if (!m_background) return;
    shade.opened = std::min(1.0f, shade.opened + opened_);
    const float wanted = 1 - backgroundColor.a * shade.opened;
    const float own = wanted < shade.light ? 1 - wanted / shade.light : 0;
    m_background->crossFade = own > 0 ? own / backgroundColor.a : 0;
    shade.light *= 1 - own;
}

Image* Popup::background() const { return m_background.get(); }

float Popup::mostLight() const {
    return m_background && !closing_ ? lerp(before_, 1 - backgroundColor.a, opened_) : 1;
}

void Popup::Close(bool esc) {
    if (std::exchange(closing_, true)) return;
    object().add<InputBlock>();
    play(object(), "Close");
    change(*this, &Popup::opened_, 0.0f, CloseTime);
    destroy(&object(), CloseTime);
    if (!esc && !quiet) engine::playSound("menuCloseClick", engine::SoundWay::solo);
    giveBannerBack();
    if (closeCallBack) closeCallBack(esc);
}

void Popup::keepDark() {
    if (!m_background) return;
    Canvas& below = m_background->object().add<Canvas>();  // the window that follows may stand lower
    below.overrideSorting = true;
    below.layer = SortingLayer::UILayer;
    below.order = -1;
    destroy(&m_background->object(), PopupManager::keptFor);
    PopupManager::Instance().keep(*m_background);
    m_background = nullptr;
}

void Popup::ShowADBannerWhenClose() {
    if (std::exchange(hidesBanner_, true)) return;
    ++RozozaDoriData::Instance().hideBannerAdFlag;
    if (MyAdRotator::current) MyAdRotator::current->HideBanner();
}

void Popup::giveBannerBack() {
    if (!std::exchange(hidesBanner_, false)) return;
    --RozozaDoriData::Instance().hideBannerAdFlag;
    const bool inLevel = engine::VavaraZodadaData::Instance().CurrentSence == "PlayNew";
    const bool allowed = !inLevel || engine::KwMapData::Instance().isShowBannerInLevel;
    if (MyAdRotator::current && allowed && !RozozaDoriData::Instance().AdMobIsHide())
        MyAdRotator::current->ShowBanner();
}

}  // namespace game
