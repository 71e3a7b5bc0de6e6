// Goods that come into a running level: chosen before it, or bought when the moves ran out. They appear over
// the board and fly one after another to where they are used: moves to their counter, power-ups to a piece,
// which becomes one. The level stands still meanwhile.
#pragma once

#include <functional>
#include <vector>

#include "engine/core/goods_item.h"
#include "engine/rules/match.h"
#include "platform/scene/object.h"

namespace game {

class ArrivingGoods : public Component {
    COMPONENT(ArrivingGoods, Component)
  public:
    // The window until everything has arrived; the level isn't saved meanwhile.
    static inline Ref<ArrivingGoods> current;
    // Power-ups go to these pieces, or to any two when there are none. The goods are the level's from now on,
    // also when the game is killed; whoever pays only when all have arrived does that in `arrived`.
    static void show(std::vector<engine::GoodsItem> goods, std::vector<engine::GoodsTarget> targets = {},
                     std::function<void()> arrived = {});

    void onCreate() override;

  private:
    struct Good {
        engine::GoodsItem item;
        Ref<Object> icon;
        engine::GoodsTarget target;  // without a piece for moves
    };
    Good bind(const engine::GoodsItem& item, std::vector<engine::GoodsTarget>& targets);
    Sequence handOut(std::vector<Good> goods);
    void shoot(const Good& good);
    void land(const Good& good);
    static void place(const Good& good);

    Ref<Object> itemRoot_;                  // where the icons appear
    std::vector<Ref<Object>> streakMarks_;  // a mark for each level won in a row
    Template icon_;
    int moveCount_ = 0;  // in flight
    std::function<void()> arrived_;
};

}  // namespace game
