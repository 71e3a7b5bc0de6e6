#include "game/events/gem_vault/gem_vault_chest_ctrl.h"

#include "game/events/gem_vault/gem_vault_data.h"
#include "game/events/gem_vault/gem_vault_popup_ctrl.h"

namespace game {

DESCRIBE(GemVaultChestCtrl) {
    using C = GemVaultChestCtrl;
    c.field("chest", &C::chest_).field("canOpen", &C::canOpen_).field("canOpenLight", &C::canOpenLight_);
    c.field("opened", &C::opened_).field("clips", &C::clips_);
    c.operation("OnClick", &C::OnClick);
}

void GemVaultChestCtrl::Init(int index) {
    _index = index;
    const GemVaultData& vault = GemVaultData::Instance();
    const bool ready = vault.CanGetAward(index), taken = vault.IsAwardGot(index);
    canOpen_->setActive(ready);
    canOpenLight_->setActive(ready);
    opened_->setActive(taken);
    chest_->picture = Picture(taken ? "chestOpen" : "chest");
    if (!ready)
        clips_->stop();
    else if (!clips_->playing())
        clips_->play("Ready");
}

void GemVaultChestCtrl::OnClick() {
    GemVaultData& vault = GemVaultData::Instance();
    if (!vault.CanGetAward(_index))
        return object().getInParents<GemVaultPopupCtrl>()->ShowAward(_index, object());
    vault.GetAward(_index);
    Init(_index);
}

}  // namespace game
