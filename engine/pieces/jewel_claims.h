// Who has a claim on a piece and will soon clear, change or move it. Whoever else looks for a piece passes it
// over. Effects raise their claims by a Claim (claim.h), which ends with them.
#pragma once

namespace engine {

struct JewelClaims {
    bool clearing = false;    // it breaks or goes off: nothing else can hit it
    bool match = false;       // a match clears it, or makes a power-up of it
    bool gathering = false;   // until that match has come to it
    bool powerUp = false;     // becomes one by a match, and stays out of the pool until then
    bool held = false;        // something else moves it: it falls nowhere, and the player's fingers wait
    bool swap = false;        // changes places
    bool missile = false;     // one flies at it, or a dart
    bool dye = false;         // a drop flies at it
    bool colorBomb = false;   // one shoots at it
    bool wasShotAt = false;   // by a colour bomb, perhaps some time ago
    bool detonation = false;  // a colour bomb lets it go off in its turn, and no other effect does
    bool landing = false;     // something thrown lands in its cell
    bool deal = false;        // a deal tries it in its cell, still switched off
};

}  // namespace engine
