/*
 * Translates written notes and chords into semitones. takeLetter eats the root from the front of a
 * view, and the rest decides what follows: pitchIn wants an octave there, chordIn a kind of chord.
 * Because the views get shorter, the order of the calls matters, and an accent has to be off the
 * end before pitchIn sees the text. noteIn and chordIn report a fault through fail, while pitchIn
 * and climbed answer with nothing.
 */
#include "tools/bake/sounds/pitch.h"

#include <algorithm>
#include <charconv>

namespace tools::sounds {
namespace {

// The letter with its sharp or flat at the start of `text`, which loses them; C is 0.
std::optional<int> takeLetter(std::string_view& text) {
    static constexpr int semitones[] = {9, 11, 0, 2, 4, 5, 7};
    if (text.empty() || text[0] < 'A' || text[0] > 'G') return {};
    int value = semitones[text[0] - 'A'];
    text.remove_prefix(1);
    if (text.starts_with('#') || text.starts_with('b')) {
        value += text[0] == '#' ? 1 : -1;
        text.remove_prefix(1);
    }
    return value;
}

// The seven steps of each kind of chord over its root. Where it has no seventh, the seventh step is its sixth
// or the octave.
const std::map<std::string, std::array<int, 7>, std::less<>> chordKinds = {
    {"", {0, 2, 4, 5, 7, 9, 12}},      {"m", {0, 2, 3, 5, 7, 9, 12}},    {"6", {0, 2, 4, 5, 7, 9, 9}},
    {"m6", {0, 2, 3, 5, 7, 9, 9}},     {"7", {0, 2, 4, 5, 7, 9, 10}},    {"m7", {0, 2, 3, 5, 7, 9, 10}},
    {"maj7", {0, 2, 4, 5, 7, 9, 11}},  {"sus4", {0, 2, 5, 5, 7, 9, 12}}, {"sus2", {0, 2, 2, 5, 7, 9, 12}},
    {"7sus4", {0, 2, 5, 5, 7, 9, 10}}, {"dim", {0, 2, 3, 5, 6, 9, 9}},
};

}  // namespace

std::optional<Pitch> pitchIn(std::string_view text) {
    const bool ofChord = !text.empty() && text[0] >= '0' && text[0] <= '9';
    const std::optional<int> letter = ofChord ? 0 : takeLetter(text);
    int number = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (!letter || error != std::errc() || end != text.data() + text.size()) return {};
    if (number < (ofChord ? 1 : 0) || number > (ofChord ? 28 : 9)) return {};
    return Pitch{ofChord, ofChord ? number : 12 * (number + 1) + *letter};
}

int noteIn(const Word& word) {
    auto pitch = pitchIn(word.text);
    if (!pitch || pitch->ofChord) fail(word, "\"" + word.text + "\" is no note, as C4, F#5 or Bb3");
    return pitch->value;
}

double takeAccent(std::string_view& text) {
    const double accent = text.ends_with('!') ? 1.35 : text.ends_with('?') ? 0.6 : 1;
    if (accent != 1) text.remove_suffix(1);
    return accent;
}

// Numbers the notes of the scale through all octaves, five to each. 60 is number 25; one step up
// is 26, which is 5 * 12 + 2 = 62, and one step down is 24, which is 4 * 12 + 9 = 57.
std::optional<int> climbed(int pitch, int steps) {
    static constexpr std::array<int, 5> scale = {0, 2, 4, 7, 9};
    const auto own = std::ranges::find(scale, pitch % 12);
    if (own == scale.end()) return {};
    const int step = pitch / 12 * int(scale.size()) + int(own - scale.begin()) + steps;
    return step / int(scale.size()) * 12 + scale[size_t(step) % scale.size()];
}

// After seven steps the chord begins again an octave higher: over C in octave 4, step 1 is 60 and
// step 8 is 72. `step` must be at least 1, or the index is negative.
int Chord::pitchOf(int step, int octave) const {
    return 12 * (octave + 1) + root + steps[(step - 1) % 7] + 12 * ((step - 1) / 7);
}

Chord chordIn(const Word& word, double start) {
    std::string_view text = word.text;
    auto root = takeLetter(text);
    auto kind = chordKinds.find(text);
    if (!root || kind == chordKinds.end()) fail(word, "unknown chord \"" + word.text + "\"");
    return {start, *root, kind->second};
}

}  // namespace tools::sounds
