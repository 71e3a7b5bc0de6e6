// The ice that ejectors throw: two layers below a piece, until there lies as much as the GrassEjected target
// asks for.
#include "engine/core/engine_asset_manager.h"
#include "engine/core/item_type.h"
#include "engine/core/target_type.h"
#include "engine/level/game_manager.h"
#include "game/element_rules/counted_target.h"
#include "game/element_rules/level_event_process.h"
#include "game/element_rules/room_for.h"
#include "game/obstacles/ground/ice_handle.h"
#include "platform/base/random.h"
#include "platform/motion/tween.h"

namespace game {

using namespace engine;
using GameEnum::itemType;
using GameEnum::TargetType;

namespace {

const Level& level() { return *GameManager::current->level; }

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

Sequence fly(Vec2 from, KwVector2Int to) {
    CountedTarget::Coming coming(TargetType::Ice);
    const Ref<Object> ice = EngineAssetManager::Instance().GetGameObject("grassFly", true);
    {
        const Reserved reserved(to);
        if (ice) {
            ice->setPosition(Vec3(from));
            ice->setActive(true);
            EventSystem::Instance().PushSynchronizationEvent("EVENT_COLLECT_ITEMADDSHADOWEFFECT", ice.get());
            const TweenHandle way = flyArc(*ice, {float(to.x), float(to.y)}, 5, 0.03f, [] {});
            co_await until([way] { return !way.running(); });
            ice->setActive(false);
        }
    }
    constexpr int layers = 2;
    IceHandle::AddIce(to.x, to.y, layers);
    coming.lies();
}

std::vector<KwVector2Int> freeCells() {
    std::vector<KwVector2Int> free;
    for (int c = 0; c < level().Columns; ++c)
        for (int r = 0; r < level().Rows; ++r)
            if (roomInViewFor(itemType::ICE, level(), c, r) &&
                !KwMapData::Instance().GetUnderGroundAtLocation(c, r) &&
                std::ranges::find(Reserved::cells, KwVector2Int{c, r}) == Reserved::cells.end())
                free.push_back({c, r});
    return free;
}

Sequence throwAll(std::vector<Vec2> places) {
    std::vector<KwVector2Int> free = freeCells();
    std::vector<SequenceHandle> flights;
    for (Vec2 from : places) {
        if (free.empty() || IceHandle::MissingIce(true) == 0) break;
        const auto chosen = free.begin() + Random::shared().range(0, int(free.size()));
        flights.push_back(LevelEventProcess::current->start(fly(from, *chosen)));
        free.erase(chosen);
    }
    for (const SequenceHandle& flight : flights) co_await flight;
}

}  // namespace

int IceHandle::MissingIce(bool countThatInTheAir) {
    const LevelTargetInfo* target = level().GetLevelTargetInfo(TargetType::GrassEjected);
    if (!target) return std::numeric_limits<int>::max();
    const auto lying = std::ranges::count_if(KwMapData::Instance().laidElements, [](const Ref<LaidEle>& one) {
        return one && !one->IsGone() && one->itemConfig()->itemType == itemType::ICE;
    });
    return std::max(target->currentNum - int(lying) - (countThatInTheAir ? int(Reserved::cells.size()) : 0),
                    0);
}

SequenceHandle IceHandle::EjectIce(std::vector<Vec2> places, int) {
    if (!level().GetLevelTargetInfo(TargetType::GrassEjected)) return {};
    return LevelEventProcess::current->start(throwAll(std::move(places)));
}

}  // namespace game
