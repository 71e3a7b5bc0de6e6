// Where collected pieces and obstacles go: to the top bar if a target needs them, else to an obstacle that
// collects them. Their pictures leave one after another, so that a burst arrives as a row.
#pragma once

#include <array>
#include <deque>
#include <functional>

#include "engine/core/event_system.h"
#include "engine/level/in_the_air.h"

namespace engine {
class Kw_Jewel;
class N_ItemConfig;
}  // namespace engine

namespace game {

using namespace platform;

class FlyGoManager : public Component {
    COMPONENT(FlyGoManager, Component)
  public:
    static inline Ref<FlyGoManager> current;

    struct FlyGoInfo {
        Picture sprite;
        Vec3 startPos, targetPos;
        Vec2 targetScale{0.8f, 0.8f};
        std::function<void()> callback;  // when it is there
        std::shared_ptr<engine::InTheAir> inTheAir = std::make_shared<engine::InTheAir>();  // till then
    };
    // One row to each goal; `most` seconds of it may be on their way at once.
    void CreateFlyGo(const Component& goal, FlyGoInfo info, float most = 1e9f);
    // Leaves at once and follows the goal, which may walk meanwhile.
    void FollowGo(Picture sprite, Vec3 startPos, const Component& goal, std::function<void()> callback);

    // Obstacles that collect what no target needs. Each kind fills its place at start-up; true when it took
    // it, and has sent it then. Walls are asked first, for all that is no power-up, then the others for
    // pieces.
    static inline bool (*ghostWall)(FlyGoManager& manager, const engine::N_ItemConfig& item,
                                    Vec3 from) = nullptr;
    using Collector = bool (*)(FlyGoManager& manager, engine::Kw_Jewel& jewel);
    static inline Collector boss = nullptr, rocketGun = nullptr;

    void JewelCollect(engine::Kw_Jewel& jewel, std::string_view obstacleName);

    void onCreate() override { current = this, events.registerFor(*this); }
    void onUpdate() override;
    void onDestroy() override { events.unregisterFor(*this); }

  private:
    struct Row {
        Ref<Component> goal;
        float most;
        float interval = 0;  // seconds that the last one is behind
        std::deque<FlyGoInfo> waiting;
    };
    static const engine::EventTable<FlyGoManager> events;
    void FlyGoToTarget(const FlyGoInfo& info, float FlyTimeInterval);
    Sequence follow(Ref<Object> icon, Ref<Object> goal, std::function<void()> callback);

    std::vector<Row> rows_;
};

}  // namespace game
