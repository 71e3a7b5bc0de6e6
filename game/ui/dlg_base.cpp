#include "game/ui/dlg_base.h"

#include "game/ui/popup.h"

namespace game {

DESCRIBE(DlgBase) { c.operation("Close", &DlgBase::Close); }

void DlgBase::Close() {
    auto* popup = object().get<Popup>();
    if (popup->closing()) return;
    if (closeCallback) closeCallback();
    popup->Close();
}

}  // namespace game
