#include "game/obstacles/ground/ele_ice_ejector.h"

#include "engine/core/engine_asset_manager.h"
#include "engine/level/game_manager.h"
#include "game/boosters/missile_kind.h"
#include "game/element_rules/counted_target.h"
#include "game/element_rules/ele_manager.h"
#include "game/element_rules/level_event_process.h"
#include "game/element_rules/room_for.h"
#include "game/obstacles/ground/ice_handle.h"
#include "platform/base/random.h"
#include "platform/motion/tween.h"

namespace game {

using namespace engine;
using GameEnum::itemType;
using GameEnum::TargetType;

DESCRIBE(EleIceEjector) {
    c.field("iceEjectorAni", &EleIceEjector::iceEjectorAni_).field("lid", &EleIceEjector::lid_);
}

namespace {

EventSystem& bus() { return EventSystem::Instance(); }
const Level& level() { return *GameManager::current->level; }

const MissileKind missiles({itemType::GrassEjector}, [](const EleBase& element) {
    const auto& ejector = static_cast<const EleIceEjector&>(element);
    return ejector.targetEnough ? 0 : ejector.HitLives;
});

// Cells that thrown ice is on its way to.
class Reserved {
  public:
    explicit Reserved(KwVector2Int cell) : cell_(cell) { cells.push_back(cell); }
    Reserved(const Reserved&) = delete;
    ~Reserved() { std::erase(cells, cell_); }

    static inline std::vector<KwVector2Int> cells;

  private:
    KwVector2Int cell_;
};

// The ice that the target still asks for beyond what lies there and is in the air; below 0 without a target.
int wanted() {
    const LevelTargetInfo* target = level().GetLevelTargetInfo(TargetType::GrassEjected);
    if (!target) return -1;
    const auto& laid = KwMapData::Instance().laidElements;
    const auto ice = std::ranges::count_if(laid, [](const Ref<LaidEle>& one) {
        return one && !one->IsGone() && one->itemConfig()->itemType == itemType::ICE;
    });
    return std::max(target->currentNum - int(ice) - int(Reserved::cells.size()), 0);
}

Sequence throwIce(KwVector2Int from, KwVector2Int to) {
    CountedTarget::Coming coming(TargetType::Ice);
    const Ref<Object> ice = EngineAssetManager::Instance().GetGameObject("grassFly", true);
    {
        const Reserved reserved(to);
        if (ice) {
            ice->setPosition({float(from.x), float(from.y)});
            ice->setActive(true);
            bus().PushSynchronizationEvent("EVENT_COLLECT_ITEMADDSHADOWEFFECT", ice.get());
            const TweenHandle way = flyArc(*ice, {float(to.x), float(to.y)}, 5, 0.03f, [] {});
            co_await until([way] { return !way.running(); });
            ice->setActive(false);
        }
    }
    constexpr int layers = 2;
    IceHandle::AddIce(to.x, to.y, layers);
    coming.lies();
    if (wanted() != 0 || !Reserved::cells.empty()) co_return;
    for (EleIceEjector* ejector : EleManager::Instance().all<EleIceEjector>(itemType::GrassEjector))
        ejector->Close();
}

}  // namespace

void IceHandle::EjectIce(int num, int column, int row) {
    std::vector<KwVector2Int> free;
    for (int c = 0; c < level().Columns; ++c)
        for (int r = 0; r < level().Rows; ++r)
            if (roomInViewFor(itemType::ICE, level(), c, r) &&
                !KwMapData::Instance().GetUnderGroundAtLocation(c, r) &&
                std::ranges::find(Reserved::cells, KwVector2Int{c, r}) == Reserved::cells.end())
                free.push_back({c, r});
    for (int left = std::min(num, wanted()); left > 0 && !free.empty(); --left) {
        const auto chosen = free.begin() + Random::shared().range(0, int(free.size()));
        LevelEventProcess::current->start(throwIce({column, row}, *chosen));
        free.erase(chosen);
    }
}

void EleIceEjector::OnHit(const BlockHit& hit) {
    if (targetEnough || !TakesHit(hit)) return;
    if (HitLives > 1 && hit.mortalStrikeIndex == -1) {
        LoseLife();
        return play("Fill", "SewageEjectorFillUp");
    }
    CreateHitEff(HitLives);
    SetLives(itemConfig()->lev);
    IceHandle::EjectIce(3, column, row);
    play("Eject", "SewageEjectorSpitOut");
}

void EleIceEjector::OnTouch() {
    EleCrate::OnTouch();
    const bool empty = HitLives == itemConfig()->lev;
    play("Touch", empty ? "SewageEjectorEmptyClick" : "SewageEjectorFillUpClick");
}

void EleIceEjector::Close() {
    if (std::exchange(targetEnough, true)) return;
    showLives();
    play("Close", "SewageEjectorClose");
}

void EleIceEjector::showLives() {
    EleCrate::showLives();
    if (lid_) lid_->setActive(targetEnough);
}

void EleIceEjector::play(std::string_view clip, std::string_view sound) {
    bus().PushEvent("EVENT_AUDIO_PLAY_BY_KEY_SOLO", sound);
    if (iceEjectorAni_) iceEjectorAni_->play(clip);
}

SavedState EleIceEjector::GetStateData() const {
    SavedState state = EleCrate::GetStateData();
    state.set("targetEnough", targetEnough);
    return state;
}

void EleIceEjector::SetStateData(const SavedState& state) {
    const Value* enough = state.find("targetEnough");
    targetEnough = enough && enough->kind() == Value::Kind::boolean && enough->asBool();
    EleCrate::SetStateData(state);
}

}  // namespace game
