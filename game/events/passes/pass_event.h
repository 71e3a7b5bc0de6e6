// What a pass answers as a live event. Season and festivals begin with this and add what is their own.
#pragma once

#include "game/events/passes/pass.h"
#include "game/live/live_event.h"

namespace game {

template <Pass& (*pass)()>
LiveEvent::Record passEvent(std::string_view window, std::string_view picture, std::string_view thing) {
    pass();  // Pass::of knows it from now on
    return {.button = {.window = window,
                       .picture = picture,
                       .waiting = [] { return pass().unclaimedAwardCount(); },
                       .thing = thing},
            .complete = [] { return !pass().info(); },
            .hasEnough = [] { return pass().hasEnoughItems(); },
            .newPeriod = [] { pass().giveLeft(); },
            .otherPeriod = [](bool last) { pass().exchange(last); },
            .used = [] { return pass().isUsed(); },
            .wiped = [] { pass().forget(); },
            .levels = {.won = [](const LevelResult&, int gain) { return pass().collect(gain); }},
            .give = [](int items) { pass().collect(items); },
            .stored = pass().kind.key};
}

}  // namespace game
