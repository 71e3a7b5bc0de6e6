// For testers: shows any live event on any day, by the script command "event" and the developer panel
// "Events". Both go through the event's LiveEvent, so that a new event has them by itself.
#pragma once

#include <string_view>

#include "engine/core/game_enum.h"

namespace game::EventTrials {

using engine::GameEnum::Feature;

void open(Feature event);     // for two days from now, whatever level, date, switch and values say
void end(Feature event);      // its time is over
void next(Feature event);     // a new period
void reset(Feature event);    // as never played
void release(Feature event);  // back to the table's rules

// All by their words: "on", "end", "next", "reset", "auto", and also "open", its window, and "give", what
// levels bring. False for another word, or where the event has nothing of the kind.
bool act(Feature event, std::string_view word, int count = 1);

}  // namespace game::EventTrials
