// What holds the board of the running level still, and how often. Whoever takes something gives it back, also
// when it is cut short: a BusyCount or BusyFlag (busy_count.h) does that, a PauseHold, a SettleHold or an
// InTheAir (engine/level/).
#pragma once

namespace engine {

struct Holds {
    int pauses = 0;     // the mode reads "Paused": windows, videos, lessons
    int judgement = 0;  // the level isn't judged, nor searched for moves
    int board = 0;      // nothing on it moves, nor may the player: a deal, belts, the sweep of a booster
    int falls = 0;      // pieces begin no fall
    int swaps = 0;      // pieces can't be swapped
    int matches = 0;    // none clears
    int landed = 0;     // pieces that land look for no match: obstacles change places with others

    int inAir = 0;     // things on their way
    int landings = 0;  // those of them that land on the board
    int dyes = 0;      // drops of dye; pieces wait for them
    int missiles = 0;  // and all else that strikes where it lands
    int clearing = 0;  // matches that are being cleared

    int pairs = 0;             // of power-ups that go off: nothing comes through a teleporter
    bool wholeBoard = false;   // an effect hits every cell
    bool bigWindmill = false;  // that of a big windmill does
};

}  // namespace engine
