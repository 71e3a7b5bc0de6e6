// How a blow in the gem vault looks. All of it is decided and stored already: whatever is cut short here is
// as it should be when the window opens again.
#include "game/events/gem_vault/gem_vault_chest_ctrl.h"
#include "game/events/gem_vault/gem_vault_guide_ctrl.h"
#include "game/events/gem_vault/gem_vault_popup_ctrl.h"
#include "game/events/gem_vault/gem_vault_wall_ctrl.h"
#include "platform/motion/tween.h"
#include "platform/scene/world.h"
#include "platform/ui/layout_rect.h"

namespace game {

void GemVaultPopupCtrl::OnBrickClick(int index) {
    GemVaultData& vault = GemVaultData::Instance();
    if (vault.PickaxeCount < 1) return ShowLockTip();
    if (isBusy()) return;
    GemVaultData::Dug dug = vault.breakBrick(index);
    if (dug.bricks.empty()) return;
    UpdatePickaxeCount();
    hitting_ = start(BrickClickEffect(std::move(dug)));
}

Sequence GemVaultPopupCtrl::BrickClickEffect(GemVaultData::Dug dug) {
    const int index = dug.bricks[0];
    const bool taught = guideCtrl_->isShown();
    if (taught) guideCtrl_->Pause();
    co_await start(bricks_->Strike(index));
    bricks_->Break(index);
    freeGems(dug.gems);
    if (dug.opensGate) changingStage_ = start(IntoNextStage());
    if (!taught) co_return;
    co_await seconds(0.3);
    co_await start(allLanded());
    guideCtrl_->NextStage();
}

void GemVaultPopupCtrl::OnRevealAllBtnClick() {
    if (isBusy()) return;
    GemVaultData::Dug dug = GemVaultData::Instance().RevealAll();
    if (dug.bricks.empty()) return;
    revealAllBtn_->setActive(false);
    changingStage_ = start(RevealAll(std::move(dug)));
}

Sequence GemVaultPopupCtrl::RevealAll(GemVaultData::Dug dug) {
    co_await start(bricks_->BreakAll(dug.bricks));
    freeGems(dug.gems);
    co_await start(IntoNextStage());
}

void GemVaultPopupCtrl::freeGems(const std::vector<GemVaultRectangle>& gems) {
    constexpr float between = 0.18f;
    std::erase_if(flights_, [](const SequenceHandle& flight) { return !flight.running(); });
    for (size_t i = 0; i < gems.size(); ++i)
        flights_.push_back(start(FlyToWall(gems[i].ID, between * float(i))));
}

// It shines in the wall, and flies to its place on the gate.
Sequence GemVaultPopupCtrl::FlyToWall(int ID, float delay) {
    constexpr float flight = 0.6f;
    co_await seconds(0.12 + delay);
    const Ref<Object> gem = bricks_->gem(ID);
    const Ref<Object> place = &wall_->gemsPoint(ID);
    gem->setParent(flightLayer_.get());
    gem->get<ClipPlayer>()->play("Free");
    co_await seconds(gem->get<ClipPlayer>()->length("Free"));
    const Vec3 from = gem->position(), to = place->position();
    const float size = place->rect()->width() * place->worldScale().x / flightLayer_->worldScale().x;
    scaleTo(*gem, size / gem->rect()->width(), flight).ease(Ease::inQuad);
    const float aside = from.x < to.x ? -1.0f : 1.0f;
    co_await moveAlong(*gem, Vec3{from.x + aside, (from.y + to.y) / 2, 0}, to, flight).ease(Ease::inQuad);
    destroy(gem.get());
    wall_->Land(ID);
}

Sequence GemVaultPopupCtrl::IntoNextStage() {
    co_await start(allLanded());
    co_await seconds(0.2);
    bricks_->Collapse();
    co_await start(wall_->Out());
    co_await start(flyChest());
    UpdateChestDisplay();
    buildStage();
    if (digging_->active()) {
        const SequenceHandle falling = bricks_->start(bricks_->Fall());
        co_await start(wall_->In());
        co_await falling;
    }
    UpdatePickaxeCount();
}

Sequence GemVaultPopupCtrl::allLanded() {
    for (const SequenceHandle& flight : std::vector(flights_)) co_await flight;
}

// The chest behind the gate takes its place among the others.
Sequence GemVaultPopupCtrl::flyChest() {
    constexpr float flight = 0.5f;
    co_await seconds(0.5);
    Object& behind = wall_->chest();
    const Ref<Object> chest = clone(&behind, flightLayer_.get());
    chest->setPosition(behind.position());
    behind.setActive(false);
    const Object& place = chests_[size_t(GemVaultData::Instance().Stage - 1)]->object();
    scaleTo(*chest, place.rect()->width() / chest->rect()->width(), flight).ease(Ease::inQuad);
    co_await moveTo(*chest, place.position(), flight).ease(Ease::inQuad);
    destroy(chest.get());
}

}  // namespace game
