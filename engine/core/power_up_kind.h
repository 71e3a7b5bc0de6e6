// What is particular about each kind of power-up, in one record. Rules, pieces, pictures and tools read it
// here; a static object beside the kind's own code in engine/pieces/power_ups/ writes it:
//
//   const PowerUpKind line({.type = Kind::line, .fire = fireLine, .picture = "line", .scores = true});
//   PowerUpKind::of(piece.powerUp()).coins
#pragma once

#include <string_view>

#include "engine/core/piece_color.h"

namespace platform {
class Sequence;
}

namespace engine {

class Jewel;
struct JewelHit;

class PowerUpKind {
  public:
    using Firing = platform::Sequence (*)(Jewel& piece, JewelHit hit);

    struct Row {
        GameEnum::PowerUpType type{};
        // What it does when its piece is cleared, as a sequence on the piece. None: it breaks as others do.
        Firing fire = nullptr;

        // --- look and sound ---
        std::string_view picture;                 // "jewelTips_" and the same word is the light behind it
        std::string_view pictureAcross;           // of one that lies across; none: the same
        bool inColors = false;                    // each picture comes in the colours of pieces: "rocket_red"
        float size = 1;                           // of its picture on the piece
        std::string_view ornament;                // a part of the template that shows on the picture
        std::string_view clip = "Appear", sound;  // as it is made
        char sign = '!';                          // in a board written as text

        // --- numbers ---
        bool scores = false;       // points, when it is hit
        bool scoresLater = false;  // when its own code says so
        int coins = 0;             // after a gold level
        float pause = 1;           // until the next one, when a colour bomb fires many; a share of the usual
        float rank = 1;            // of two matches for one piece, the one that makes the higher comes first
        std::string_view target;   // a piece with it counts for the target of its colour and this: "redpow"
        struct {
            int use, make;
        } worth{};  // to automatic players, when a match fires or makes it

        // --- rules ---
        bool taps = false;          // goes off when it is tapped or swapped; has no colour and is in no match
        bool isMark = false;        // still a plain piece, which nothing else is turned into
        bool needsPartner = false;  // breaks like a plain piece when a match clears it
        bool staysAtEnd = false;    // doesn't go off by itself when the level is won
        bool canBeMade = true;      // of a piece on the board
        bool needsFreePiece = false;  // which isn't being cleared, nor a colour bomb; dyes don't make it
        PieceColor ownColor = PieceColor::none;  // of the pieces made for it alone; none: any can carry it
    };

    explicit PowerUpKind(const Row& row);

    // No piece can be made into a kind without a record.
    static const Row& of(GameEnum::PowerUpType type);
};

}  // namespace engine
