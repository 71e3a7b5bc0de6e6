#include "tools/bake/sounds/sound_reader.h"

#include <algorithm>
#include <cmath>
#include <sstream>

namespace tools::sounds {

const std::map<std::string, SoundReader::Setting, std::less<>> SoundReader::settings = {
    {"tempo", [](SoundReader& r, Cursor& c) { r.tempo_ = c.number(20, 400); }},
    {"meter", [](SoundReader& r, Cursor& c) { r.meter_ = c.number(1, 16); }},
    {"step", [](SoundReader& r, Cursor& c) { r.step_ = c.number(0.001, 16); }},
    {"shift", [](SoundReader& r, Cursor& c) { r.shift_ = c.number(-48, 48); }},
    {"climb", [](SoundReader& r, Cursor& c) { r.climb_ = int(c.number(-20, 20)); }},
    {"loose", [](SoundReader& r, Cursor& c) { r.loose_ = c.number(0, 0.1); }},
    {"loop", [](SoundReader& r, Cursor&) { r.loop_ = true; }},
    {"reverb",
     [](SoundReader& r, Cursor& c) {
         r.sound_.reverb = {c.number(0, 2), c.number(0.1, 20)};
     }},
    {"echo",
     [](SoundReader& r, Cursor& c) {
         r.sound_.echo = {c.number(0.01, 2), c.number(0, 0.9)};
     }},
    {"loudness", [](SoundReader& r, Cursor& c) { r.sound_.loudness = c.number(-40, 6); }},
    {"section", &SoundReader::readSection},
    {"order", &SoundReader::readOrder},
    {"chords", &SoundReader::readChords},
    {"without", &SoundReader::readWithout},
};

bool SoundReader::isSetting(std::string_view word) { return settings.contains(word); }

void SoundReader::read(const std::vector<Line>& lines) {
    for (const Line& line : lines) readLine(line);
    double start = 0;
    for (const std::string& name : order_.empty() ? written_ : order_) start += play(sections_[name], start);
    if (sound_.notes.empty()) fail(lines.back().back(), "the sound has no notes");
    if (loop_) sound_.loopLength = start * 60 / tempo_;
}

void SoundReader::readLine(const Line& line) {
    if (auto setting = settings.find(line[0].text); setting != settings.end()) {
        Cursor c(line, 1);
        setting->second(*this, c);
        c.expectEnd();
        return;
    }
    auto instrument = instruments_.find(line[0].text);
    if (instrument == instruments_.end()) {
        fail(line[0], "\"" + line[0].text + "\" is neither a setting nor an instrument");
    }
    Part part;
    part.instrument = &instrument->second;
    part.step = step_;
    readPart(part, line, meter_);
    sections_[section_].parts.push_back(std::move(part));
}

void SoundReader::readSection(Cursor& c) {
    const Word& name = c.next("name");
    if (sections_.contains(name.text)) fail(name, "section " + name.text + " was there before");
    Section section;
    if (!c.atEnd()) {
        if (const Word& like = c.next(); like.text != "like") fail(like, "expected \"like\" and a section");
        const Word& other = c.next("section");
        if (!sections_.contains(other.text)) fail(other, "unknown section \"" + other.text + "\"");
        section = sections_[other.text];
    }
    section_ = name.text;
    sections_[section_] = section;
    written_.push_back(section_);
}

void SoundReader::readOrder(Cursor& c) {
    order_.clear();
    while (!c.atEnd()) {
        const Word& name = c.next();
        if (!sections_.contains(name.text)) fail(name, "unknown section \"" + name.text + "\"");
        order_.push_back(name.text);
    }
}

void SoundReader::readChords(Cursor& c) {
    Section& section = sections_[section_];
    section.chords.clear();
    section.length = 0;
    std::vector<const Word*> bar;
    auto endBar = [&] {
        for (size_t i = 0; i < bar.size(); i++) {
            section.chords.push_back(
                chordIn(*bar[i], section.length + double(i) * meter_ / double(bar.size())));
        }
        if (!bar.empty()) section.length += meter_;
        bar.clear();
    };
    bar.push_back(&c.next("chord"));
    if (bar[0]->text == "|") bar.clear();
    while (!c.atEnd()) {
        const Word& word = c.next();
        if (word.text == "|")
            endBar();
        else
            bar.push_back(&word);
    }
    endBar();
}

void SoundReader::readWithout(Cursor& c) {
    while (!c.atEnd()) {
        const Word& name = c.next();
        auto plays = [&](const Part& part) { return part.name.text == name.text; };
        if (!std::erase_if(sections_[section_].parts, plays))
            fail(name, "\"" + name.text + "\" doesn't play here");
    }
}

// Adds the section's notes and answers its length in beats.
double SoundReader::play(const Section& section, double start) {
    const bool overChords = !section.chords.empty();
    double length = section.length;
    if (!overChords) {
        for (const Part& part : section.parts) length = std::max(length, part.at + part.end);
    }
    for (const Part& part : section.parts) {
        // Over chords, what is shorter than the section is played again until its end.
        const int times = overChords ? int(std::lround(length / part.end)) : 1;
        if (overChords && std::abs(times * part.end - length) > 1e-6) {
            std::ostringstream reason;
            reason << "\"" << part.name.text << "\" has " << part.end
                   << " beats, which don't fill the section's " << length;
            fail(part.name, reason.str());
        }
        for (int i = 0; i < times; i++) {
            for (const Part::Event& event : part.events) {
                for (Pitch pitch : event.pitches) {
                    addNote(section, part, event, pitch, i * part.end + event.start, start);
                }
            }
        }
    }
    return length;
}

void SoundReader::addNote(const Section& section, const Part& part, const Part::Event& event, Pitch pitch,
                          double at, double sectionStart) {
    Note note;
    note.instrument = part.instrument;
    note.pitch = pitch.value;
    if (pitch.ofChord) {
        if (section.chords.empty()) fail(part.name, "steps of a chord, but the section has no chords");
        const Chord* chord = &section.chords[0];
        for (const Chord& each : section.chords) {
            if (each.start <= at + 1e-6) chord = &each;
        }
        note.pitch = chord->pitchOf(pitch.value, int(part.octave));
        if (part.around) {
            while (note.pitch > *part.around + 6) note.pitch -= 12;
            while (note.pitch <= *part.around - 6) note.pitch += 12;
        }
    }
    if (climb_ != 0) {
        const std::optional<int> higher = climbed(int(std::lround(note.pitch)), climb_);
        if (!higher) fail(part.name, "only notes of the scale C D E G A can climb");
        note.pitch = *higher;
    }
    note.pitch += part.shift + shift_;
    const double beat = 60 / tempo_;
    note.start = std::max(0.0, (sectionStart + part.at + at) * beat + loose_ * random());
    note.length = (part.hold > 0 ? part.hold : event.length) * beat;
    note.level = part.level;
    note.accent = pitch.accent * (1 + (loose_ > 0 ? 0.12 * random() : 0));
    note.pan = part.pan;
    sound_.notes.push_back(note);
}

double SoundReader::random() {
    seed_ = seed_ * 1664525 + 1013904223;
    return double(seed_) / 2147483648.0 - 1;
}

}  // namespace tools::sounds
