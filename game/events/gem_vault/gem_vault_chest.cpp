#include "game/events/gem_vault/gem_vault_chest.h"
#include "game/events/gem_vault/gem_vault_data.h"
#include "game/events/gem_vault/gem_vault_window.h"

namespace game {

DESCRIBE(GemVaultChest) {
    using C = GemVaultChest;
    c.field("chest", &C::chest_).field("canOpen", &C::canOpen_).field("canOpenLight", &C::canOpenLight_);
    c.field("opened", &C::opened_).field("clips", &C::clips_);
    c.operation("ClaimOrShow", &C::claimOrShow);
}

void GemVaultChest::init(int index) {
    index_ = index;
    const GemVaultData& vault = GemVaultData::instance();
    const bool ready = vault.canClaimAward(index), taken = vault.isAwardClaimed(index);
    canOpen_->setActive(ready);
    canOpenLight_->setActive(ready);
    opened_->setActive(taken);
    chest_->picture = Picture(taken ? "chestOpen" : "chest");
    if (!ready)
        clips_->stop();
    else if (!clips_->playing())
        clips_->play("Ready");
}

void GemVaultChest::claimOrShow() {
    GemVaultData& vault = GemVaultData::instance();
    if (!vault.canClaimAward(index_))
        return object().getInParents<GemVaultWindow>()->showAward(index_, object());
    vault.claimAward(index_);
    init(index_);
}

}  // namespace game
