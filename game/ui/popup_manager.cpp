#include "game/ui/popup_manager.h"

#include <algorithm>
#include <ranges>

#include "engine/core/vavara_zodada_data.h"
#include "engine/pieces/control_kit.h"
#include "game/ui/popup.h"
#include "platform/app/frame_loop.h"

namespace game {

namespace {

// The board reads fingers wherever they are.
[[maybe_unused]] const bool coversBoard = (
    engine::ControlKit::covered = [] { return !PopupManager::Instance().NothingIsShowing(); }, true);

// It opened in this frame and isn't set up yet: a key pressed now was meant for what was there before.
Ref<Popup> opening;

const FrameStep darkened(
    Phase::lateUpdate,
    [] {
        PopupManager::Instance().darkenBehind();
        opening = {};
    },
    1);

}  // namespace

void PopupManager::Add(Popup& popup) {
    _popUpList.push_back(&popup);
    opening = &popup;
}

void PopupManager::Remove(const Popup& popup) {
    std::erase(_popUpList, Ref<Popup>(&popup));
    darkenBehind();  // now: the next picture is without it
}

void PopupManager::darkenBehind() {
    Popup::Shade shade;
    float most = 1;
    for (const Ref<Popup>& popup : _popUpList | std::views::reverse) {
        if (!popup) continue;
        popup->darken(shade);
        most = std::min(most, popup->mostLight());
    }
    light_ = std::min(shade.light, most);
    if (most >= shade.light) return;
    for (const Ref<Popup>& popup : _popUpList)  // below them all
        if (popup && popup->deepen(most / shade.light)) return;
}

Popup* PopupManager::top() const { return _popUpList.empty() ? nullptr : _popUpList.back().get(); }

void PopupManager::RemoveTopPopup() {
    if (engine::VavaraZodadaData::WaitLoading()) return;  // the scene is changing
    Popup* popup = top();
    if (!popup || popup == opening.get() || !popup->canBeCloseByEsc || popup->closing()) return;
    if (popup->replaceClose)
        popup->replaceClose();
    else
        popup->Close(true);
}

}  // namespace game
