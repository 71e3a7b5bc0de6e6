// The obstacles, covers and ground elements of the level being played, by kind: for rules that reach beyond a
// cell. They are entered as the board is built, or later by whoever adds them during play; what falls enters
// itself whenever it comes out of its pool.
#pragma once

#include <vector>

#include "engine/board/element.h"
#include "engine/board/of_level.h"

namespace game {

class Elements : public engine::OfLevel<Elements> {
  public:
    void clear();  // the editor shows another board
    void add(engine::GameEnum::ItemType t, engine::Element& b);

    // Those that are on the board and have lives left, in the order in which they came.
    template <class T>
    std::vector<T*> all(engine::GameEnum::ItemType t) {
        std::vector<T*> found;
        for (const Ref<engine::Element>& element : of(t))
            if (T* one = dynamic_cast<T*>(element.get()); one && lives(*one)) found.push_back(one);
        return found;
    }

  private:
    using List = std::vector<Ref<engine::Element>>;
    List& of(engine::GameEnum::ItemType t);
    static bool lives(const engine::Element& element);

    std::vector<List> elements_;  // by the number of their kind
};

}  // namespace game
