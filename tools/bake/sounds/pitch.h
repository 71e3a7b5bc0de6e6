// Notes and chords as musicians write them: "F#5", "Bb3", "Am7". Pitches count semitones; the C in the middle
// is 60.
#pragma once

#include "tools/bake/sounds/words.h"

namespace tools::sounds {

// A note, or a step of the chord that sounds at the time, from 1 for its root.
struct Pitch {
    bool ofChord = false;
    int value = 0;
    double accent = 1;
};

std::optional<Pitch> pitchIn(std::string_view text);
int noteIn(const Word& word);

// How loud the "!" or "?" at the end of `text` makes the note; `text` loses it.
double takeAccent(std::string_view& text);

// So many steps up or down the scale C D E G A; nothing for a note outside it.
std::optional<int> climbed(int pitch, int steps);

struct Chord {
    double start = 0;  // in beats
    int root = 0;      // C is 0
    std::array<int, 7> steps{};

    int pitchOf(int step, int octave) const;
};

Chord chordIn(const Word& word, double start);

}  // namespace tools::sounds
