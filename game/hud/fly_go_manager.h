// Where collected pieces go: to the top bar if a target needs them, else to an obstacle that collects them.
// Their pictures leave one after another, so that a burst arrives as a row.
#pragma once

#include <array>
#include <deque>
#include <functional>

#include "engine/core/event_system.h"

namespace engine {
class Kw_Jewel;
}

namespace game {

using namespace platform;

class FlyGoManager : public Component {
    COMPONENT(FlyGoManager, Component)
  public:
    struct FlyGoInfo {
        Picture sprite;
        Vec3 startPos, targetPos;
        Vec2 targetScale{0.8f, 0.8f};
        std::function<void()> callback;  // when it is there
    };
    // One row to each goal; `most` seconds of it may be on their way at once.
    void CreateFlyGo(const Component& goal, FlyGoInfo info, float most = 1e9f);

    // Obstacles that collect pieces, asked in this order. Each kind fills its place at start-up; true when it
    // took the piece, which it has sent then.
    using Collector = bool (*)(FlyGoManager& manager, engine::Kw_Jewel& jewel);
    static inline Collector ghostWall = nullptr, boss = nullptr, rocketGun = nullptr;

    void JewelCollect(engine::Kw_Jewel& jewel, std::string_view obstacleName);

    void onCreate() override { events.registerFor(*this); }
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

    std::vector<Row> rows_;
};

}  // namespace game
