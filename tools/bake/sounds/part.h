// One line of notes of a sound: an instrument, what it plays and how. All times are in beats.
#pragma once

#include "tools/bake/sounds/pitch.h"

namespace tools::sounds {

struct Part {
    struct Event {
        double start = 0, length = 0;
        std::vector<Pitch> pitches;  // together; none for a rest
    };
    Word name;
    const Instrument* instrument = nullptr;
    std::vector<Event> events;
    double end = 0;
    double at = 0, step = 1, hold = 0, level = 1, pan = 0, shift = 0;
    double octave = 4;          // of a chord's root
    std::optional<int> around;  // the note next to which the steps of a chord lie, in place of an octave
};

// `part` brings the instrument and the usual step.
void readPart(Part& part, const Line& line, double beatsOfBar);

}  // namespace tools::sounds
