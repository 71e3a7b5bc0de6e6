// Packs and treasures for money. They take turns (content/tables/game/Switch.tsv), and while a festival has
// its own things to sell, they rest.
#pragma once

#include "game/live/live_event.h"

namespace game::Sales {

bool areOn();  // there is a store, and no festival
bool rest();   // for those that also have something for others than buyers

// After the start of the program one of them shows itself, unless the player has seen one that day.
bool comeToday();
void noteSeen();  // by the window of each

// For LiveEvent::Record::opensItself: then, and at the event's first level.
template <LiveEvent::Feature event>
bool openItself(LiveEvent::Moment moment) {
    return moment == LiveEvent::Moment::launch ? comeToday() : LiveEvent::atFirstLevel<event>(moment);
}

}  // namespace game::Sales
