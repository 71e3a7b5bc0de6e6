// Where collected pieces and obstacles go: to the top bar if a target needs them, else to an obstacle that
// collects them. Their pictures leave one after another, so that a burst arrives as a row.
#pragma once

#include <array>
#include <deque>
#include <functional>

#include "engine/level/in_the_air.h"

namespace engine {
class Jewel;
class ItemConfig;
}  // namespace engine

namespace game {

class CollectFlights : public Component {
    COMPONENT(CollectFlights, Component)
  public:
    static inline Ref<CollectFlights> current;

    struct FlyGoInfo {
        Picture sprite;
        Vec3 startPosition, targetPosition;
        Vec2 targetScale{0.8f, 0.8f};
        std::function<void()> callback;  // when it is there
        std::shared_ptr<engine::InTheAir> inTheAir = std::make_shared<engine::InTheAir>();  // till then
    };
    // One row to each goal; `most` seconds of it may be on their way at once.
    void queueFlight(const Component& goal, FlyGoInfo info, float most = 1e9f);
    // Leaves at once and follows the goal, which may walk meanwhile.
    void flyAfter(Picture sprite, Vec3 startPos, const Component& goal, std::function<void()> callback);

    // Obstacles that collect what no target needs. Each kind fills its place at start-up; true when it took
    // it, and has sent it then. Walls are asked first, for all that is no power-up, then the others for
    // pieces.
    static inline bool (*ghostWall)(CollectFlights& manager, const engine::ItemConfig& item,
                                    Vec3 from) = nullptr;
    using Collector = bool (*)(CollectFlights& manager, engine::Jewel& jewel);
    static inline Collector boss = nullptr, rocketGun = nullptr;

    void collect(engine::Jewel& jewel, std::string_view target);
    static void toWall(const engine::ItemConfig& item, Vec3 from);  // what no target needs of an obstacle

    void onCreate() override { current = this; }
    void onUpdate() override;

  private:
    struct Row {
        Ref<Component> goal;
        float most;
        float interval = 0;  // seconds that the last one is behind
        std::deque<FlyGoInfo> waiting;
    };
    void launch(const FlyGoInfo& info, float flyTime);
    Sequence follow(Ref<Object> icon, Ref<Object> goal, std::function<void()> callback);

    std::vector<Row> rows_;
};

}  // namespace game
