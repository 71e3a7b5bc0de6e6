// Four jars of paint on a shelf. A match beside it breaks the jar of its colour, whatever strikes harder the
// first one. Each broken jar counts.
#include "engine/board/kw_map_data.h"
#include "engine/core/event_system.h"
#include "engine/core/item_type.h"
#include "engine/core/triple_asset_manager.h"
#include "game/config/item_records.h"
#include "game/element_rules/missile_kind.h"
#include "game/element_rules/opening_colors.h"
#include "game/obstacles/large/color_slots.h"
#include "game/obstacles/large/ele_large.h"
#include "platform/base/log.h"

namespace game {

using namespace engine;

class EleColorJar : public EleLarge {
    COMPONENT(EleColorJar, EleLarge)
  public:
    void OnHit(const BlockHit& hit) override;
    void onUpdate() override;
    SavedState GetStateData() const override;
    void SetStateData(const SavedState& state) override;
    OpeningColors::Colors wholeColors() const { return jars_.colorsLeft(); }

  protected:
    HitRule hitRule() const override;
    void Init(const ItemConfBase* dynamic) override;
    void showLives() override;

  private:
    void breakJar(size_t jar);
    void countWhole() { SetLives(jars_.left()); }

    ColorSlots jars_;  // upper row first, from the left, as in parts
};

DESCRIBE(EleColorJar) {}

HitRule EleColorJar::hitRule() const {
    HitRule rule = EleLarge::hitRule();
    rule.ropesProtect = true;
    rule.windmillsCount = rule.handsOn = false;
    rule.pauseFor = HitRule::none;
    return rule;
}

void EleColorJar::Init(const ItemConfBase* dynamic) {
    const auto* own = dynamic_cast<const ColorJarInfo*>(dynamic);
    // A shelf without any jar could never be cleared away.
    for (const ColorJarInfo& info : {own ? *own : ColorJarInfo(), ColorJarInfo()}) {
        jars_.fill(std::array{info.row1_1_color, info.row1_2_color, info.row2_1_color, info.row2_2_color});
        countWhole();
        if (HitLives > 0) break;
    }
    for (size_t i = 0; i < std::min(jars_.all.size(), parts_.size()); ++i)
        if (auto* sprite = parts_[i]->get<SpriteRenderer>(); sprite && !jars_.all[i].done)
            sprite->picture = Picture(concat("colorJar_", enumName(jars_.all[i].color)));
}

void EleColorJar::showLives() {
    for (size_t i = 0; i < std::min(jars_.all.size(), parts_.size()); ++i)
        parts_[i]->setActive(!jars_.all[i].done);
}

void EleColorJar::OnHit(const BlockHit& hit) {
    if (!TakesHit(hit)) return;
    const bool strong = hit.effectHit || hit.mortalStrikeIndex != -1;
    std::optional<size_t> jar = strong ? jars_.first() : jars_.match(hit);
    if (!jar && hit.DirectDestruction) jar = jars_.first();
    if (jar) breakJar(*jar);
}

void EleColorJar::breakJar(size_t jar) {
    Object& object = *parts_[jar];
    if (Object* paint = TripleAssetManager::GetPooledJewelShatter(enumName(jars_.all[jar].color))) {
        paint->setPosition(object.position());
        paint->setActive(true);
    }
    jars_.all[jar].done = true;
    EventSystem::Instance().PushSynchronizationEvent("UPDATE_TARGET_NUMBER_BYOBJECT", &object, false,
                                                     "ColorJar", 1);
    LoseLife();
    letGo(object);
    for (size_t i = 0; i < parts_.size(); ++i)
        if (!jars_.all[i].done) playClip(*parts_[i], "Hit");
    if (HitLives == 0) start(end());
}

void EleColorJar::onUpdate() {
    EleLarge::onUpdate();
    jars_.pass(frameTime);
}

static std::string savedName(size_t jar) { return concat("completed", jar + 1); }

SavedState EleColorJar::GetStateData() const {
    SavedState state;
    jars_.write(state, savedName);
    return state;
}

void EleColorJar::SetStateData(const SavedState& state) {
    jars_.read(state, savedName);
    countWhole();
}

static const MissileKind missiles({itemType::COLORJAR}, livesOf);
static const OpeningColors colors(itemType::COLORJAR, [](const EleBase& element) {
    const auto* jar = dynamic_cast<const EleColorJar*>(&element);
    return jar ? jar->wholeColors() : OpeningColors::Colors();
});

}  // namespace game
