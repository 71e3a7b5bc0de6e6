// What holds the board of the running level still, and how often. Whoever takes something gives it back, also
// when it is cut short: a BusyCount or BusyFlag (busy_count.h) does that, a PauseHold, a SettleHold or an
// InTheAir (engine/level/).
#pragma once

namespace engine {

struct Holds {
    int pauses = 0;     // the mode reads "Paused": windows, videos, lessons
    int judgement = 0;  // the level isn't judged, nor searched for moves
    int falls = 0;      // pieces stand still
    int swaps = 0;      // pieces can't be swapped

    int inAir = 0;           // things on their way
    int landings = 0;        // those of them that land on the board
    int dyes = 0;            // drops of dye; pieces wait for them
    int missiles = 0;        // and all else that strikes where it lands
    double lastMissile = 0;  // when the last one was launched

    bool wholeBoard = false;   // an effect hits every cell
    bool bigWindmill = false;  // that of a big windmill does
    bool pair = false;         // a pair of power-ups goes off
};

}  // namespace engine
