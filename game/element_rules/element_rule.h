// What a family of elements does when something happens to the level. Each has a static object beside its own
// code, which names only what it answers:
//
//   static const ElementRule moles({.won = [] { for (Mole* mole : moles()) mole->showAtLevelEnd(false); }});
//
// GameLevelController tells them, in the order in which the level comes to it.
#pragma once

#include "engine/core/game_enum.h"

namespace game {

class ElementRule {
  public:
    struct Answers {
        void (*dealt)() = nullptr;  // all elements of the level are there, none has moved
        void (*moved)() = nullptr;  // the player has made a move that counts
        void (*targetMet)(engine::GameEnum::TargetType) = nullptr;  // the level has all that it asked for
        void (*won)() = nullptr;                                    // its bonus begins
    };
    explicit ElementRule(const Answers& answers);

    template <class... Values>
    static void tell(void (*Answers::*what)(Values...), std::type_identity_t<Values>... values) {
        for (const Answers& rule : all())
            if (rule.*what) (rule.*what)(values...);
    }

  private:
    static std::vector<Answers>& all();
};

}  // namespace game
