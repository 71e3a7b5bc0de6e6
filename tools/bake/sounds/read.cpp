// Reads .sound files; docs/content.md describes the format. A block begins at the line's start ("instrument
// NAME", "sound NAME"), its lines are indented, and a line that begins with "|" goes on with the one before.
#include <algorithm>
#include <charconv>
#include <cmath>
#include <fstream>
#include <functional>
#include <optional>
#include <set>
#include <sstream>

#include "tools/bake/sounds/score.h"

namespace tools::sounds {
namespace {

// The place belongs to the word and not to the line, because a line that was continued with "|"
// holds words from several lines of the file.
struct Word {
    std::string text;
    std::string place;  // "file:line"
};
using Line = std::vector<Word>;

struct Block {
    Line head;
    std::vector<Line> lines;
};

// Not a std::exception: the handler in readLibrary names this type, and errors of other kinds pass
// through it.
struct BadLine {
    std::string problem;
};

// Never returns. Callers count on that: right after a failed lookup or an empty optional they use
// the iterator or value without an else.
[[noreturn]] void fail(const Word& at, const std::string& reason) { throw BadLine{at.place + ": " + reason}; }

// Reads "0.375" or "3/8", which are the same. The whole text must be used up, so "3x" and "1/2/3"
// are no numbers. from_chars also accepts "inf" and "nan", which isfinite turns away.
std::optional<double> numberIn(std::string_view text) {
    auto plain = [](std::string_view part) -> std::optional<double> {
        double value = 0;
        auto [end, error] = std::from_chars(part.data(), part.data() + part.size(), value);
        if (error != std::errc() || end != part.data() + part.size() || !std::isfinite(value)) return {};
        return value;
    };
    size_t slash = text.find('/');
    if (slash == text.npos) return plain(text);
    auto above = plain(text.substr(0, slash)), below = plain(text.substr(slash + 1));
    if (!above || !below || *below == 0) return {};
    return *above / *below;
}

// Goes through the words of a line.
class Cursor {
  public:
    // Keeps a reference, so the line must outlive the cursor. `at` may be the line's size but not
    // more, because atEnd tests for equality.
    explicit Cursor(const Line& line, size_t at = 0) : line_(line), at_(at) {}
    bool atEnd() const { return at_ == line_.size(); }
    // At the end there is no word to blame, so the problem names the last one. `wanted` appears
    // only in that message; callers that have just tested atEnd pass "".
    const Word& next(const char* wanted) {
        if (atEnd())
            fail(line_.back(), std::string("missing ") + wanted + " after \"" + line_.back().text + "\"");
        return line_[at_++];
    }
    // Tells an optional second frequency from the next option. That works because no name in
    // layerOptions begins with "x" or reads as a number.
    bool frequencyFollows() const {
        return !atEnd() && (line_[at_].text.starts_with('x') || numberIn(line_[at_].text));
    }
    void expectEnd() const {
        if (!atEnd()) fail(line_[at_], "\"" + line_[at_].text + "\" doesn't belong on this line");
    }
    double number(double lowest, double highest) {
        const Word& word = next("number");
        auto value = numberIn(word.text);
        if (!value) fail(word, "\"" + word.text + "\" is no number");
        if (*value < lowest || *value > highest) {
            std::ostringstream reason;
            reason << word.text << " is outside " << lowest << " to " << highest;
            fail(word, reason.str());
        }
        return *value;
    }
    // The bool doubles as the count of characters to skip. "x2" gives 2 and true, a multiple of
    // the note's own frequency; "440" gives 440 and false. Zero and less are refused.
    Frequency frequency() {
        const Word& word = next("frequency");
        bool ofNote = word.text.starts_with('x');
        auto value = numberIn(std::string_view(word.text).substr(ofNote));
        if (!value || *value <= 0) fail(word, "\"" + word.text + "\" is no frequency, as 440 or x2");
        return {*value, ofNote};
    }

  private:
    const Line& line_;
    size_t at_;
};

const std::map<std::string, Wave, std::less<>> waves = {{"sine", Wave::sine},   {"triangle", Wave::triangle},
                                                        {"saw", Wave::saw},     {"square", Wave::square},
                                                        {"noise", Wave::noise}, {"pluck", Wave::pluck}};

// "lowpass 800" stays at 800, as both ends are set first. "lowpass 800 200 0.5" moves to 200, and
// then the time is required. A layer has a single filter, so a second filter option replaces the
// kind and the frequencies of the first.
void readFilter(Layer& layer, Filter::Kind kind, Cursor& c) {
    layer.filter.kind = kind;
    layer.filter.from = layer.filter.to = c.frequency();
    if (c.frequencyFollows()) {
        layer.filter.to = c.frequency();
        layer.filter.time = c.number(0.001, 60);
    }
}

const std::map<std::string, std::function<void(Layer&, Cursor&)>, std::less<>> layerOptions = {
    {"level", [](Layer& l, Cursor& c) { l.level = c.number(0, 10); }},
    {"pitch", [](Layer& l, Cursor& c) { l.pitch = c.frequency(); }},
    {"detune", [](Layer& l, Cursor& c) { l.detune = c.number(-1200, 1200); }},
    {"after", [](Layer& l, Cursor& c) { l.after = c.number(0, 10); }},
    {"attack", [](Layer& l, Cursor& c) { l.attack = c.number(0.001, 10); }},
    {"decay", [](Layer& l, Cursor& c) { l.decay = c.number(0.001, 30); }},
    {"sustain", [](Layer& l, Cursor& c) { l.sustain = c.number(0, 1); }},
    {"release", [](Layer& l, Cursor& c) { l.release = c.number(0.005, 10); }},
    {"slide",
     [](Layer& l, Cursor& c) {
         // Values in braces are evaluated from left to right, so the first number on the line goes
         // to the first field. As arguments of a function in parentheses their order would be
         // open. The options below with several numbers, and reverb and echo of a sound, depend on
         // the same rule.
         l.slide = {c.number(-72, 72), c.number(0.001, 10)};
     }},
    {"vibrato",
     [](Layer& l, Cursor& c) {
         l.vibrato = {c.number(0.1, 50), c.number(0, 12)};
     }},
    {"tremolo",
     [](Layer& l, Cursor& c) {
         l.tremolo = {c.number(0.1, 50), c.number(0, 1)};
     }},
    {"fm",
     [](Layer& l, Cursor& c) {
         l.fm = {c.number(0, 20), c.number(0, 20), c.number(0.001, 30)};
     }},
    {"lowpass", [](Layer& l, Cursor& c) { readFilter(l, Filter::Kind::lowpass, c); }},
    {"highpass", [](Layer& l, Cursor& c) { readFilter(l, Filter::Kind::highpass, c); }},
    {"bandpass", [](Layer& l, Cursor& c) { readFilter(l, Filter::Kind::bandpass, c); }},
    {"resonance", [](Layer& l, Cursor& c) { l.resonance = c.number(0.3, 20); }},
    {"pan", [](Layer& l, Cursor& c) { l.pan = c.number(-1, 1); }},
};

// The first word picks the wave, and options follow in any order. Each one takes its own values
// off the cursor, so the loop meets a name again next. An option given twice keeps the later
// value, and one left out keeps the default of Layer.
Layer readLayer(const Line& line) {
    auto wave = waves.find(line[0].text);
    if (wave == waves.end()) fail(line[0], "unknown wave \"" + line[0].text + "\"");
    Layer layer;
    layer.wave = wave->second;
    Cursor c(line, 1);
    while (!c.atEnd()) {
        const Word& word = c.next("");
        auto option = layerOptions.find(word.text);
        if (option == layerOptions.end()) fail(word, "unknown option \"" + word.text + "\" of a layer");
        option->second(layer, c);
    }
    return layer;
}

// A pitch as written: a note, or a step of the chord that sounds at the time.
struct Pitch {
    bool ofChord = false;
    // Semitones for a note, with C4 as 60, or the number of the step, from 1 to 28, for a chord.
    int value = 0;
    double accent = 1;
};

// The letter with its sharp or flat at the start of `text`, which loses them; C is 0.
std::optional<int> takeLetter(std::string_view& text) {
    // Starts at A, as the index is the distance from 'A'; C comes third with 0. A flat C gives -1
    // and a sharp B gives 12, which lets Cb4 come out as 59, the same as B3.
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

std::optional<Pitch> pitchIn(std::string_view text) {
    if (text.empty()) return {};
    bool ofChord = std::isdigit(static_cast<unsigned char>(text[0]));
    // -100 stands for a missing letter. It can't be mistaken for a real one, as those lie between
    // -1 and 12. takeLetter has to run before from_chars, which needs the digits at the front.
    int letter = ofChord ? 0 : takeLetter(text).value_or(-100);
    int number = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (letter == -100 || error != std::errc() || end != text.data() + text.size()) return {};
    if (number < (ofChord ? 1 : 0) || number > (ofChord ? 28 : 9)) return {};
    // "F#5" has letter 6 and number 5, so it is 12 * 6 + 6 = 78.
    return Pitch{ofChord, ofChord ? number : 12 * (number + 1) + letter};
}

// How loud the "!" or "?" at the end of `text` makes the note; `text` loses it.
double takeAccent(std::string_view& text) {
    const double accent = text.ends_with('!') ? 1.35 : text.ends_with('?') ? 0.6 : 1;
    // Takes one sign only. "C4!?" loses the "?" and keeps the "!", after which pitchIn refuses it.
    if (accent != 1) text.remove_suffix(1);
    return accent;
}

int pitchAt(const Word& word) {
    auto pitch = pitchIn(word.text);
    if (!pitch || pitch->ofChord) fail(word, "\"" + word.text + "\" is no note, as C4, F#5 or Bb3");
    return pitch->value;
}

struct Chord {
    double start = 0;  // in beats
    int root = 0;      // C is 0
    std::array<int, 7> steps{};
};

// The seven steps of each kind of chord over its root. Where it has no seventh, the seventh step is the
// octave.
const std::map<std::string, std::array<int, 7>, std::less<>> chordKinds = {
    {"", {0, 2, 4, 5, 7, 9, 12}},      {"m", {0, 2, 3, 5, 7, 9, 12}},    {"6", {0, 2, 4, 5, 7, 9, 9}},
    {"m6", {0, 2, 3, 5, 7, 9, 9}},     {"7", {0, 2, 4, 5, 7, 9, 10}},    {"m7", {0, 2, 3, 5, 7, 9, 10}},
    {"maj7", {0, 2, 4, 5, 7, 9, 11}},  {"sus4", {0, 2, 5, 5, 7, 9, 12}}, {"sus2", {0, 2, 2, 5, 7, 9, 12}},
    {"7sus4", {0, 2, 5, 5, 7, 9, 10}}, {"add9", {0, 2, 4, 5, 7, 9, 14}}, {"dim", {0, 2, 3, 5, 6, 9, 9}},
};

// "F#m7" splits into root 6 and kind "m7". A "b" after the letter always belongs to the root, so
// "Bb" is B flat with the empty kind, which is major.
Chord chordIn(const Word& word, double start) {
    std::string_view text = word.text;
    auto root = takeLetter(text);
    auto kind = chordKinds.find(text);
    if (!root || kind == chordKinds.end()) fail(word, "unknown chord \"" + word.text + "\"");
    return {start, *root, kind->second};
}

// One line of notes: an instrument, what it plays, how.
struct Part {
    struct Event {
        double start = 0, length = 0;
        std::vector<Pitch> pitches;
    };
    Word name;
    // Points into the library's map, whose elements stay where they are when others are added.
    // Copies of the part in other sections share it.
    const Instrument* instrument = nullptr;
    std::vector<Event> events;
    double end = 0;
    // A hold of 0 means that a note lasts as long as its event; the option itself can't set 0.
    double at = 0, step = 1, hold = 0, level = 1, pan = 0, shift = 0;
    int octave = 4;
    std::optional<int> around;
};

struct Section {
    std::vector<Part> parts;
    std::vector<Chord> chords;
    // Stays 0 without chords; then play takes the length from the parts.
    double length = 0;  // in beats, of the chords
};

// Makes the notes of one sound in two stages. readLine first gathers settings and sections, with
// all times in beats. When the last line is in, play and addNote turn the sections into notes in
// seconds, in the order in which they are heard. The settings, the current section and the random
// numbers live in the members, so each sound needs a reader of its own.
class SoundReader {
  public:
    SoundReader(const Library& library, Sound& sound) : library_(library), sound_(sound) {}

    // `lines` must not be empty, as problems of the whole sound are pinned to its last word;
    // linesOf sees to that.
    void read(const std::vector<Line>& lines) {
        for (const Line& line : lines) readLine(line);
        // The unnamed section may stay empty, because it exists even in a sound that begins with
        // "section".
        for (auto& [name, section] : sections_) {
            if (section.parts.empty() && name != "")
                fail(lines.back().back(), "section " + name + " is empty");
        }
        double start = 0;
        // Without an order, the sections play as written. For sections A of 16 beats and B of 8,
        // the order A B A starts them at 0, 16 and 24 and ends at 40; at tempo 120 that loops
        // after 20 seconds.
        for (const std::string& name : order_.empty() ? written_ : order_)
            start += play(sections_[name], start);
        if (sound_.notes.empty()) fail(lines.back().back(), "the sound has no notes");
        if (loop_) sound_.loopLength = start * 60 / tempo_;
    }

  private:
    // When a setting takes effect depends on who uses it. The meter and the step are used while
    // lines are read, so they count for the lines after them. Tempo, shift and loose are used only
    // when the notes are made, so the last value holds for the whole sound. This is also how a
    // sound overrides settings of the one that it is like.
    void readLine(const Line& line) {
        const std::string& word = line[0].text;
        Cursor c(line, 1);
        if (word == "tempo")
            tempo_ = c.number(20, 400);
        else if (word == "meter")
            meter_ = c.number(1, 16);
        else if (word == "step")
            step_ = c.number(0.001, 16);
        else if (word == "shift")
            shift_ = c.number(-48, 48);
        else if (word == "loose")
            loose_ = c.number(0, 0.1);
        else if (word == "reverb")
            sound_.reverb = {c.number(0, 2), c.number(0.1, 20)};
        else if (word == "echo")
            sound_.echo = {c.number(0.01, 2), c.number(0, 0.9)};
        else if (word == "loudness")
            sound_.loudness = c.number(-40, 6);
        else if (word == "loop")
            loop_ = true;
        else if (word == "section")
            beginSection(c);
        else if (word == "order")
            readOrder(c);
        else if (word == "chords")
            return readChords(line);
        else if (word == "without")
            return leaveOut(line);
        else
            return readPart(line);
        // Only for settings. Chords, "without" and parts go through all their words themselves and
        // have returned by now.
        c.expectEnd();
    }

    // A later order replaces an earlier one, and it can name only sections that stand above it.
    void readOrder(Cursor& c) {
        order_.clear();
        while (!c.atEnd()) {
            const Word& name = c.next("section");
            if (!sections_.contains(name.text)) fail(name, "unknown section \"" + name.text + "\"");
            order_.push_back(name.text);
        }
    }

    void beginSection(Cursor& c) {
        const Word& name = c.next("name");
        if (sections_.contains(name.text)) fail(name, "section " + name.text + " was there before");
        Section section;
        if (!c.atEnd()) {
            if (const Word& like = c.next(""); like.text != "like")
                fail(like, "expected \"like\" and a section");
            const Word& other = c.next("section");
            if (!sections_.contains(other.text)) fail(other, "unknown section \"" + other.text + "\"");
            // A full copy of chords and parts. New chords, further parts or "without" then change
            // this section alone, and later changes to the other one don't reach it.
            section = sections_[other.text];
        }
        section_ = name.text;
        sections_[section_] = section;
        written_.push_back(section_);
    }

    void leaveOut(const Line& line) {
        std::vector<Part>& parts = sections_[section_].parts;
        for (size_t i = 1; i < line.size(); i++) {
            // Removes all parts of that instrument at once. A name that removes nothing is a
            // fault, so naming an instrument twice on the line fails too.
            if (!std::erase_if(parts, [&](const Part& part) { return part.name.text == line[i].text; })) {
                fail(line[i], "\"" + line[i].text + "\" doesn't play here");
            }
        }
    }

    // Replaces the chords that the section had, such as those copied by "like", and leaves its
    // parts. The chords of a bar share it equally: in a meter of 4, "Am F | C" puts Am at 0, F at
    // 2 and C at 4 and makes 8 beats.
    void readChords(const Line& line) {
        Section& section = sections_[section_];
        section.chords.clear();
        section.length = 0;
        std::vector<const Word*> bar;
        auto endBar = [&] {
            for (size_t i = 0; i < bar.size(); i++) {
                section.chords.push_back(chordIn(*bar[i], section.length + i * meter_ / double(bar.size())));
            }
            // An empty bar takes no time, so a "|" at the start or the end of the line changes
            // nothing.
            if (!bar.empty()) section.length += meter_;
            bar.clear();
        };
        for (size_t i = 1; i < line.size(); i++) {
            if (line[i].text == "|")
                endBar();
            else
                bar.push_back(&line[i]);
        }
        endBar();
        if (section.chords.empty()) fail(line[0], "no chords");
    }

    void readPart(const Line& line) {
        Part part;
        part.name = line[0];
        auto instrument = library_.instruments.find(line[0].text);
        if (instrument == library_.instruments.end()) {
            fail(line[0], "\"" + line[0].text + "\" is neither a setting nor an instrument");
        }
        part.instrument = &instrument->second;
        // The usual step goes in before the options, so that "step" on the line can override it.
        part.step = step_;
        static const std::set<std::string, std::less<>> options = {"at",  "step",  "hold",   "level",
                                                                   "pan", "shift", "octave", "around"};
        // The notes reach up to the first word that names an option. From there on, everything has
        // to be an option with its value.
        size_t firstOption = 1;
        while (firstOption < line.size() && !options.contains(line[firstOption].text)) firstOption++;
        Cursor c(line, firstOption);
        while (!c.atEnd()) {
            const Word& word = c.next("");
            if (word.text == "at")
                part.at = c.number(0, 1000);
            else if (word.text == "step")
                part.step = c.number(0.001, 16);
            else if (word.text == "hold")
                part.hold = c.number(0.001, 64);
            else if (word.text == "level")
                part.level = c.number(0, 4);
            else if (word.text == "pan")
                part.pan = c.number(-1, 1);
            else if (word.text == "shift")
                part.shift = c.number(-48, 48);
            else if (word.text == "octave")
                part.octave = int(c.number(0, 8));
            else if (word.text == "around")
                part.around = pitchAt(c.next("note"));
            else
                fail(word, "unknown option \"" + word.text + "\" of a part");
        }
        // Comes after the options because every event takes its length from part.step, though
        // "step" stands behind the notes.
        readEvents(part, line, firstOption);
        sections_[section_].parts.push_back(std::move(part));
    }

    void readEvents(Part& part, const Line& line, size_t end) {
        bool together = false;
        for (size_t i = 1; i < end; i++) {
            const Word& word = line[i];
            std::string_view text = word.text;
            if (text == "|") {
                double bars = part.end / meter_;
                // Compared with a tolerance, since the sum of steps such as 1/3 need not be
                // exactly whole. Halfway through a bar of 4 the reason reads "2 of 4 beats".
                if (std::abs(bars - std::round(bars)) > 1e-6) {
                    std::ostringstream reason;
                    reason << "the bar before \"|\" ends after " << std::fmod(part.end, meter_) << " of "
                           << meter_ << " beats";
                    fail(word, reason.str());
                }
                continue;
            }
            if (text == "-") {
                if (part.events.empty()) fail(word, "\"-\" lengthens the note before, and there is none");
                // With a step of 1, "C4 - D4" makes the C last from 0 to 2 and starts the D at 2.
                part.events.back().length += part.step;
                part.end += part.step;
                continue;
            }
            bool begins = text.starts_with('[');
            if (begins) text.remove_prefix(1);
            // A word opens a new event unless it goes on with an open bracket. So the notes of
            // "[C4 E4 G4]" share one start and take one step of time together.
            if (!together || begins) {
                if (together) fail(word, "\"[\" inside \"[\"");
                part.events.push_back({part.end, part.step, {}});
                part.end += part.step;
                together = begins;
            }
            Part::Event& event = part.events.back();
            // "[C4 E4?]" softens the E, "[C4 E4]?" both.
            double ofAll = takeAccent(text), ofOne = 1;
            const bool ends = text.ends_with(']');
            if (ends) {
                if (!together) fail(word, "\"]\" without \"[\"");
                together = false;
                text.remove_suffix(1);
                ofOne = takeAccent(text);
            } else {
                // The sign at the very end was read as one for all. Without a "]" it belongs to
                // this note alone, so the two change places: "E4?" ends with ofOne 0.6 and ofAll
                // 1.
                std::swap(ofAll, ofOne);
            }
            // A rest. Its event is already there and has moved the time on; with no pitches it
            // makes no note.
            if (text == ".") continue;
            auto pitch = pitchIn(text);
            if (!pitch)
                fail(word, "\"" + word.text + "\" is no note, as C4, F#5, Bb3 or a step of the chord");
            pitch->accent = ofOne;
            event.pitches.push_back(*pitch);
            // Reaches back to the notes read before in the same bracket: after "[C4! E4]?" the C
            // has 1.35 * 0.6 = 0.81 and the E 0.6.
            for (Pitch& each : event.pitches) each.accent *= ofAll;
        }
        if (together) fail(line[end - 1], "\"[\" without \"]\"");
        if (part.events.empty()) fail(line[0], "\"" + line[0].text + "\" has nothing to play");
    }

    // Adds the section's notes and answers its length in beats.
    double play(const Section& section, double start) {
        double length = section.length;
        if (section.chords.empty()) {
            // Without chords, the part that ends last sets the length, its delay included, and
            // each part is played once.
            for (const Part& part : section.parts) length = std::max(length, part.at + part.end);
        }
        for (const Part& part : section.parts) {
            // Over chords, what is shorter than the section is played again until its end.
            int times = section.chords.empty() ? 1 : int(std::lround(length / part.end));
            // In a section of 16 beats, a part of 4 is played 4 times. One of 3 rounds to 5 times,
            // which makes 15 and fails. The division above is sound because readEvents lets no
            // part through without an event, and a step is at least 0.001.
            if (!section.chords.empty() && std::abs(times * part.end - length) > 1e-6) {
                std::ostringstream reason;
                reason << "\"" << part.name.text << "\" has " << part.end
                       << " beats, which don't fill the section's " << length;
                fail(part.name, reason.str());
            }
            for (int i = 0; i < times; i++) {
                for (const Part::Event& event : part.events) {
                    double at = i * part.end + event.start;
                    for (Pitch pitch : event.pitches) addNote(section, part, event, pitch, at, start);
                }
            }
        }
        return length;
    }

    void addNote(const Section& section, const Part& part, const Part::Event& event, Pitch pitch, double at,
                 double sectionStart) {
        Note note;
        note.instrument = part.instrument;
        note.pitch = pitch.value;
        if (pitch.ofChord) {
            if (section.chords.empty()) fail(part.name, "steps of a chord, but the section has no chords");
            // The last chord that has begun by then wins, which needs the chords in order of time,
            // as readChords adds them. The tolerance lets a note right on a change get the new
            // chord. `at` leaves out the delay of the part, so a delayed part keeps the chords of
            // where it is written.
            const Chord* chord = &section.chords[0];
            for (const Chord& each : section.chords) {
                if (each.start <= at + 1e-6) chord = &each;
            }
            int step = pitch.value - 1;
            // Over Am7 in octave 4, step 3 is 60 + 9 + 3 = 72. Step 9 wraps round to the second
            // step an octave up: 60 + 9 + 2 + 12 = 83.
            note.pitch = 12 * (part.octave + 1) + chord->root + chord->steps[step % 7] + 12 * (step / 7);
            // Moves the step by octaves into the twelve semitones from 5 below to 6 above the
            // given note, so exactly one place fits. Around 60 these are 55 to 66: 67 becomes 55,
            // and 54 becomes 66. The octave of the part no longer matters then.
            if (part.around) {
                while (note.pitch > *part.around + 6) note.pitch -= 12;
                while (note.pitch <= *part.around - 6) note.pitch += 12;
            }
        }
        // Added after the search for the nearest octave, which would otherwise undo a shift by 12.
        note.pitch += part.shift + shift_;
        double beat = 60 / tempo_;
        // loose_ is in seconds, as it is added after the beats are converted, and so doesn't grow
        // at a slow tempo. It can pull a note to before the start of the sound, hence the limit at
        // 0.
        note.start = std::max(0.0, (sectionStart + part.at + at) * beat + loose_ * random());
        note.length = (part.hold > 0 ? part.hold : event.length) * beat;
        note.level = part.level;
        // A loose sound also varies in loudness, by up to 12 percent either way.
        note.accent = pitch.accent * (1 + (loose_ > 0 ? 0.12 * random() : 0));
        note.pan = part.pan;
        sound_.notes.push_back(note);
    }

    // A linear congruential generator that wraps at 32 bits, with results from -1 up to but not
    // including 1. It starts from a fixed seed, so the same lines give the same notes each time. A
    // note put in early changes the random values of those after it.
    double random() {
        seed_ = seed_ * 1664525 + 1013904223;
        return double(seed_) / 2147483648.0 - 1;
    }

    const Library& library_;
    Sound& sound_;
    double tempo_ = 60, meter_ = 4, step_ = 1, shift_ = 0, loose_ = 0;
    bool loop_ = false;
    uint32_t seed_ = 1;
    std::string section_;
    std::map<std::string, Section> sections_{{"", {}}};  // what comes before the first "section" has no name
    // Begins with the unnamed section, so that its notes come first. If it is empty, it adds no
    // time.
    std::vector<std::string> written_{""};
    std::vector<std::string> order_;
};

std::vector<Block> readBlocks(const std::filesystem::path& path, std::vector<std::string>& problems) {
    std::vector<Block> blocks;
    std::ifstream file(path);
    std::string text;
    for (int number = 1; std::getline(file, text); number++) {
        std::string place = path.string() + ":" + std::to_string(number);
        Line line;
        std::istringstream words(text);
        // A "#" ends the line only where a word begins, so "F#5" stays whole.
        for (std::string word; words >> word && word[0] != '#';) line.push_back({word, place});
        if (line.empty()) continue;
        bool indented = text[0] == ' ' || text[0] == '\t';
        if (!indented)
            blocks.push_back({line, {}});
        else if (blocks.empty())
            problems.push_back(place + ": expected \"instrument\" or \"sound\"");
        else if (line[0].text == "|" && !blocks.back().lines.empty()) {
            // The "|" that joins the lines is dropped. Without any line before it in the block,
            // such a line is kept as it is.
            Line& before = blocks.back().lines.back();
            before.insert(before.end(), line.begin() + 1, line.end());
        } else
            blocks.back().lines.push_back(line);
    }
    return blocks;
}

// Built from the words, so blanks, comments and the breaking of lines with "|" leave the text the
// same. It goes into the fingerprint of a sound, which then changes only with the words.
std::string textOf(const std::vector<Line>& lines) {
    std::string text;
    for (const Line& line : lines) {
        for (const Word& word : line) text += word.text + ' ';
        text += '\n';
    }
    return text;
}

// The lines of a sound, after those of the one that it is like.
std::vector<Line> linesOf(const Block& block, const std::map<std::string, const Block*>& sounds,
                          int depth = 0) {
    std::vector<Line> lines;
    const Line& head = block.head;
    if (head.size() == 4 && head[2].text == "like") {
        auto other = sounds.find(head[3].text);
        if (other == sounds.end()) fail(head[3], "unknown sound \"" + head[3].text + "\"");
        // Each "like" adds one to the depth, so a circle ends here and not in a stack overflow.
        // Nine links in a row are still allowed.
        if (depth > 8) fail(head[3], "the sounds are like each other in a circle");
        lines = linesOf(*other->second, sounds, depth + 1);
    } else if (head.size() != 2) {
        fail(head[0], "expected \"sound NAME\" or \"sound NAME like OTHER\"");
    }
    // Own lines come last, so their settings override those taken over.
    lines.insert(lines.end(), block.lines.begin(), block.lines.end());
    if (lines.empty()) fail(head[0], "the sound is empty");
    return lines;
}

}  // namespace

// Collects problems and doesn't stop at the first: a faulty block is left out and reading goes on,
// so callers have to look at `problems` before they use the sounds. All instruments and names of
// sounds are gathered first; only then are sounds read, and they may refer to any of them.
Library readLibrary(const std::filesystem::path& folder) {
    Library library;
    std::vector<std::filesystem::path> files;
    for (const auto& entry : std::filesystem::directory_iterator(folder)) {
        if (entry.path().extension() == ".sound") files.push_back(entry.path());
    }
    std::sort(files.begin(), files.end());

    // Has to be complete before the loop below, because `sounds` keeps pointers to its elements,
    // which a growing vector would move.
    std::vector<Block> blocks;
    for (const auto& file : files)
        std::ranges::move(readBlocks(file, library.problems), std::back_inserter(blocks));

    auto guarded = [&](auto action) {
        try {
            action();
        } catch (const BadLine& bad) {
            // Sounds that are like a faulty one share its problem.
            if (!std::ranges::count(library.problems, bad.problem)) library.problems.push_back(bad.problem);
        }
    };

    std::map<std::string, const Block*> sounds;
    for (const Block& block : blocks) {
        guarded([&] {
            const Line& head = block.head;
            if (head.size() < 2) fail(head[0], "missing name after \"" + head[0].text + "\"");
            const std::string& name = head[1].text;
            // The name of a sound becomes that of its file, where a "/" would lead into another
            // folder.
            if (name.find('/') != name.npos) fail(head[1], "a name can't have a \"/\"");
            if (head[0].text == "sound") {
                if (!sounds.emplace(name, &block).second)
                    fail(head[1], "sound " + name + " was there before");
            } else if (head[0].text == "instrument") {
                Cursor(head, 2).expectEnd();
                Instrument instrument{{}, textOf(block.lines)};
                for (const Line& line : block.lines) instrument.layers.push_back(readLayer(line));
                // The layers are read before the name is tested, so a faulty layer in a second
                // instrument of the same name is reported in place of the repeated name.
                if (!library.instruments.emplace(name, instrument).second) {
                    fail(head[1], "instrument " + name + " was there before");
                }
            } else {
                fail(head[0], "expected \"instrument\" or \"sound\", not \"" + head[0].text + "\"");
            }
        });
    }
    for (const auto& [name, block] : sounds) {
        guarded([&, &name = name, &block = block] {
            std::vector<Line> lines = linesOf(*block, sounds);
            Sound sound;
            sound.name = name;
            sound.text = textOf(lines);
            for (const Line& line : lines) {
                auto instrument = library.instruments.find(line[0].text);
                if (instrument != library.instruments.end()) sound.text += instrument->second.text;
            }
            // Throws on a fault, and then the half-made sound is never added to the library.
            SoundReader(library, sound).read(lines);
            library.sounds.push_back(std::move(sound));
        });
    }
    return library;
}

}  // namespace tools::sounds
