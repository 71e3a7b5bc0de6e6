#include "game/ui/popup_manager.h"

#include "engine/pieces/control_kit.h"
#include "game/ui/popup.h"

namespace game {

namespace {

// The board reads fingers wherever they are.
[[maybe_unused]] const bool coversBoard = (
    engine::ControlKit::covered = [] { return !PopupManager::Instance().NothingIsShowing(); }, true);

}  // namespace

void PopupManager::Add(Popup& popup) { _popUpList.push_back(&popup); }
void PopupManager::Remove(const Popup& popup) { std::erase(_popUpList, Ref<Popup>(&popup)); }

void PopupManager::RemoveTopPopup() {
    Popup* popup = top();
    if (!popup || !popup->canBeCloseByEsc || popup->closing()) return;
    if (popup->replaceClose)
        popup->replaceClose();
    else
        popup->Close(true);
}

}  // namespace game
