/*
 * Turns one line, such as "bass C3 - [E3 G3] step 1/2", into the timed events of a Part. readPart
 * finds where the options begin and reads them first, because the events need the step that they
 * may set; readEvents then walks the words before them. part.end is the clock that these functions
 * share: a new event starts there and moves it on, and a bar line checks it. Faults leave through
 * fail, with the word that they are about.
 */
#include "tools/bake/sounds/part.h"

#include <cmath>
#include <sstream>

namespace tools::sounds {
namespace {

struct Option {
    double Part::*place;
    double lowest, highest;
};
// One table gives the name, the range and the target, so each field named here must be a double,
// even the octave. "around" is not among them because it takes a note, not a number.
const std::map<std::string, Option, std::less<>> partOptions = {
    {"at", {&Part::at, 0, 1000}},     {"step", {&Part::step, 0.001, 16}}, {"hold", {&Part::hold, 0.001, 64}},
    {"level", {&Part::level, 0, 4}},  {"pan", {&Part::pan, -1, 1}},       {"shift", {&Part::shift, -48, 48}},
    {"octave", {&Part::octave, 0, 8}}};

// With 4 beats to a bar, an end of 6 makes 1.5 bars and the reason says "2 of 4". The tolerance is
// for steps such as 1/3, whose sums can miss a whole number by a little.
void checkBar(const Part& part, const Word& word, double beatsOfBar) {
    const double bars = part.end / beatsOfBar;
    if (std::abs(bars - std::round(bars)) < 1e-6) return;
    std::ostringstream reason;
    reason << "the bar before \"|\" ends after " << std::fmod(part.end, beatsOfBar) << " of " << beatsOfBar
           << " beats";
    fail(word, reason.str());
}

void addEvent(Part& part) {
    part.events.push_back({part.end, part.step, {}});
    part.end += part.step;
}

// Reads a note, with the brackets and accents around it. `together` tells whether a bracket is open.
void readNote(Part& part, const Word& word, bool& together) {
    std::string_view text = word.text;
    const bool begins = text.starts_with('[');
    if (begins && together) fail(word, "\"[\" inside \"[\"");
    if (begins || !together) addEvent(part);
    if (begins) text.remove_prefix(1);
    together |= begins;

    // "[C4 E4?]" softens the E, "[C4 E4]?" both.
    double accent = takeAccent(text), ofAll = 1;
    if (text.ends_with(']')) {
        if (!together) fail(word, "\"]\" without \"[\"");
        together = false;
        text.remove_suffix(1);
        ofAll = accent;
        accent = takeAccent(text);
    }
    auto pitch = pitchIn(text);
    if (!pitch) fail(word, "\"" + word.text + "\" is no note, as C4, F#5, Bb3 or a step of the chord");
    pitch->accent = accent;
    std::vector<Pitch>& pitches = part.events.back().pitches;
    pitches.push_back(*pitch);
    // In "[C4! E4]?" the C came with 1.35 and the last word brings 0.6 for all, which leaves the C
    // at 0.81 and the E at 0.6. Outside a bracket ofAll is 1.
    for (Pitch& each : pitches) each.accent *= ofAll;
}

void readEvents(Part& part, const Line& line, size_t end, double beatsOfBar) {
    bool together = false;
    for (size_t i = 1; i < end; i++) {
        const Word& word = line[i];
        // Inside a bracket each word has to be a note: "|", "." and "-" go to readNote too, which
        // refuses them.
        if (together) {
            readNote(part, word, together);
        } else if (word.text == "|") {
            checkBar(part, word, beatsOfBar);
        } else if (word.text == ".") {
            addEvent(part);
        } else if (word.text == "-") {
            if (part.events.empty()) fail(word, "\"-\" lengthens the note before, and there is none");
            part.events.back().length += part.step;
            part.end += part.step;
        } else {
            readNote(part, word, together);
        }
    }
    if (together) fail(line[end - 1], "\"[\" without \"]\"");
    if (part.events.empty()) fail(line[0], "\"" + line[0].text + "\" has nothing to play");
}

}  // namespace

void readPart(Part& part, const Line& line, double beatsOfBar) {
    part.name = line[0];
    auto isOption = [](const Word& word) { return word.text == "around" || partOptions.contains(word.text); };
    size_t firstOption = 1;
    while (firstOption < line.size() && !isOption(line[firstOption])) firstOption++;
    Cursor c(line, firstOption);
    while (!c.atEnd()) {
        const Word& word = c.next();
        if (word.text == "around") {
            part.around = noteIn(c.next("note"));
            continue;
        }
        auto option = partOptions.find(word.text);
        if (option == partOptions.end()) fail(word, "unknown option \"" + word.text + "\" of a part");
        part.*option->second.place = c.number(option->second.lowest, option->second.highest);
    }
    readEvents(part, line, firstOption, beatsOfBar);
}

}  // namespace tools::sounds
