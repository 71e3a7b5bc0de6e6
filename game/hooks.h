// What the rooms near the ground (the player's data, common windows, rewards) ask of those above them. Each
// question is filled beside the code that knows the answer; where that isn't there, the plain answer here
// holds.
//
//   static const Hooks::Fill passes(Hooks::hasSeasonPass, [] { return Pass::hasSeason(); });
#pragma once

#include <string_view>
#include <type_traits>

#include "engine/core/game_enum.h"
#include "platform/storage/json_forward.h"

namespace platform {
class Object;
}

namespace game::Hooks {

using engine::GameEnum::Feature;
using engine::GameEnum::GoodsType;

template <class Answer, class... Question>
class Fill {
  public:
    Fill(Answer (*&hook)(Question...), std::type_identity_t<Answer (*)(Question...)> answer) {
        hook = answer;
    }
};

// --- live events ---
inline bool (*isEventOpen)(Feature) = [](Feature) { return false; };
inline bool (*isEventShown)(Feature) = [](Feature) { return false; };  // also for prizes that are left
inline bool (*hasSeasonPass)() = [] { return false; };                 // no advertisements, and more lives
inline int (*crownLevelLogID)() = [] { return 0; };                    // their numbers in reports
inline int (*towerLevelLogID)() = [] { return 0; };
// The scene of an event's own map, while that takes the place of the road's; else empty.
inline std::string_view (*mapOfEvent)() = [] { return std::string_view(); };
// A new version brings more levels: this one was the last before.
inline void (*roadGrows)(int lastBefore) = [](int) {};

// --- the account: something has changed that the cloud's copy of the progress has ---
inline void (*progressChanged)(std::string_view list) = [](std::string_view) {};
inline void (*saveInProgress)(std::string_view member, int value) = [](std::string_view, int) {};
inline void (*saveBesideProgress)(std::string_view key, const platform::Json&) = [](std::string_view,
                                                                                    const platform::Json&) {};
inline void (*loggedIn)() = [] {};  // to the game's server

// --- what later rooms keep of the player, for Player::toRecord, restore and startAnew ---
inline void (*addToRecord)(platform::Json&) = [](platform::Json&) {};
inline void (*readFromRecord)(const platform::Json&) = [](const platform::Json&) {};
inline void (*forgetPlayer)() = [] {};

// --- the shop ---
inline void (*sellBooster)(GoodsType) = [](GoodsType) {};

// --- a level and its end ---
// The counter of the running level to which such a good is added; none when it is kept.
inline platform::Object* (*levelCounter)(GoodsType) = [](GoodsType) -> platform::Object* { return nullptr; };
inline void (*addToLevel)(GoodsType, int count) = [](GoodsType, int) {};
inline platform::Object* (*resultCoins)() = []() -> platform::Object* { return nullptr; };  // their counter
inline void (*levelGoesOn)() = [] {};  // moves are on their way to one that has run out of them
inline void (*bannerCame)() = [] {};   // below the running level

}  // namespace game::Hooks
