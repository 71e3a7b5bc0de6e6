// Four jars of paint on a shelf. A match beside it breaks the jar of its colour, whatever strikes harder the
// first one. Each broken jar counts.
#include "engine/board/kw_map_data.h"
#include "engine/core/game_enum_func.h"
#include "engine/core/triple_asset_manager.h"
#include "engine/pieces/kw_jewel.h"
#include "game/boosters/missile_kind.h"
#include "game/config/item_records.h"
#include "game/element_rules/opening_colors.h"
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
    OpeningColors::Colors wholeColors() const;

  protected:
    HitRule hitRule() const override;
    void Init(const ItemConfBase* dynamic) override;
    void showLives() override;

  private:
    // Upper row first, from the left; parts holds them in this order.
    struct Jar {
        jewelColor color = jewelColor::NONE;
        bool beComplete = false;  // broken, or never there
    };
    static constexpr std::string_view savedJars[] = {"completed1", "completed2", "completed3", "completed4"};
    static constexpr float colorPause = 0.2f;

    Jar* jarFor(const BlockHit& hit);
    void breakJar(Jar& jar);
    void countWhole();

    std::array<Jar, 4> jars_;
    std::array<float, 6> pauses_{};  // of each colour, after a match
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
        const jewelColor colors[] = {info.row1_1_color, info.row1_2_color, info.row2_1_color,
                                     info.row2_2_color};
        for (size_t i = 0; i < jars_.size(); ++i) jars_[i] = {colors[i], colors[i] == jewelColor::NONE};
        countWhole();
        if (HitLives > 0) break;
    }
    for (size_t i = 0; i < std::min(jars_.size(), parts_.size()); ++i)
        if (auto* sprite = parts_[i]->get<SpriteRenderer>(); sprite && !jars_[i].beComplete)
            sprite->picture = Picture(concat("colorJar_", enumName(jars_[i].color)));
}

void EleColorJar::countWhole() { SetLives(int(std::ranges::count(jars_, false, &Jar::beComplete))); }

void EleColorJar::showLives() {
    for (size_t i = 0; i < std::min(jars_.size(), parts_.size()); ++i)
        parts_[i]->setActive(!jars_[i].beComplete);
}

EleColorJar::Jar* EleColorJar::jarFor(const BlockHit& hit) {
    const Kw_Jewel* piece = hit.jewel.get();
    const bool strong = hit.effectHit || hit.mortalStrikeIndex != -1;
    const auto whole = [&](auto fits) -> Jar* {
        for (Jar& jar : jars_)
            if (!jar.beComplete && fits(jar)) return &jar;
        return nullptr;
    };
    if (!strong && piece)
        if (Jar* jar = whole([&](const Jar& jar) { return enumName(jar.color) == piece->color; })) {
            float& pause = pauses_[size_t(jar->color)];
            if (hit.neighborHit && pause > 0) return nullptr;
            pause = colorPause;
            return jar;
        }
    return strong || hit.DirectDestruction ? whole([](const Jar&) { return true; }) : nullptr;
}

void EleColorJar::OnHit(const BlockHit& hit) {
    if (!TakesHit(hit)) return;
    if (Jar* jar = jarFor(hit)) breakJar(*jar);
}

void EleColorJar::breakJar(Jar& jar) {
    Object& object = *parts_[size_t(&jar - jars_.data())];
    if (Object* paint = TripleAssetManager::GetPooledJewelShatter(enumName(jar.color))) {
        paint->setPosition(object.position());
        paint->setActive(true);
    }
    jar.beComplete = true;
    EventSystem::Instance().PushSynchronizationEvent("UPDATE_TARGET_NUMBER_BYOBJECT", &object, false,
                                                     "ColorJar", 1);
    LoseLife();
    letGo(object);
    for (size_t i = 0; i < jars_.size(); ++i)
        if (!jars_[i].beComplete) playClip(*parts_[i], "Hit");
    if (HitLives == 0) start(end());
}

void EleColorJar::onUpdate() {
    EleLarge::onUpdate();
    for (float& pause : pauses_) pause -= frameTime;
}

SavedState EleColorJar::GetStateData() const {
    SavedState state;
    for (size_t i = 0; i < jars_.size(); ++i) state.set(savedJars[i], jars_[i].beComplete);
    return state;
}

void EleColorJar::SetStateData(const SavedState& state) {
    for (size_t i = 0; i < jars_.size(); ++i)
        jars_[i].beComplete |= state.getInt(savedJars[i], jars_[i].beComplete) != 0;
    countWhole();
}

OpeningColors::Colors EleColorJar::wholeColors() const {
    OpeningColors::Colors colors;
    for (const Jar& jar : jars_)
        if (!jar.beComplete) colors.push_back(jar.color);
    return colors;
}

static const MissileKind missiles({itemType::COLORJAR}, livesOf);
static const OpeningColors colors(itemType::COLORJAR, [](const EleBase& element) {
    const auto* jar = dynamic_cast<const EleColorJar*>(&element);
    return jar ? jar->wholeColors() : OpeningColors::Colors();
});

}  // namespace game
