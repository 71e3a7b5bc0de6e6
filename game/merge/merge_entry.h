// The way into the merge game, which the map's button and its windows that open by themselves take.
#pragma once

namespace game::MergeEntry {

// The introduction comes first until the board was opened once, and always when nobody has asked.
void open(bool isAuto);
// Once after the start of the program: the player doesn't know the game yet, or has many boxes.
bool opensByItself();

}  // namespace game::MergeEntry
