// The way to crown levels, and what the game's server adds to them: periods that are the same for everybody,
// and rankings, where the best of each group win a prize. Without a server the periods follow Switch.tsv, and
// nobody is ranked.
#pragma once

#include <string_view>

namespace game::CrownLevels {

constexpr std::string_view map = "LevelMap 4";  // a scene of its own (crown_level_button.h)

bool isOpen();
bool showsMap();  // to a player who has been there, also at the start and after a level
void open();      // where the player's button leads: to a prize that waits, to the map, or to its guide first
void toMap();
void play();  // the start window of the next level

// The window that shows the way (crown_map_window.h) opens by itself, once in a run, until the player
// has been there.
bool guideIsDue();
void showGuide();

// --- with a server ---
bool areRanked();      // there is a ranking now
int groupPrizeRank();  // the player's place in the last period, while its prize waits; else 0
void takeGroupPrize();
void followServer();  // it has told which period there is

}  // namespace game::CrownLevels
