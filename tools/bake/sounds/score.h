// What the .sound files say, as data: instruments made of layers, and sounds made of notes for them. The
// reader (library.cpp) fills it, the synthesiser (synth.cpp) turns a sound into samples.
#pragma once

#include <array>
#include <cstdint>
#include <filesystem>
#include <map>
#include <string>
#include <vector>

namespace tools::sounds {

// In hertz, or as a multiple of the note that plays (written "x3").
struct Frequency {
    double value = 0;
    bool ofNote = false;
    double at(double note) const { return ofNote ? value * note : value; }
};

struct Filter {
    enum class Kind : uint8_t { none, lowpass, highpass, bandpass };
    Kind kind = Kind::none;
    Frequency from, to;
    double time = 0;  // seconds on the way from one to the other
};

enum class Wave : uint8_t { sine, triangle, saw, square, noise, pluck };

// One oscillator or noise with its envelope. All times are in seconds, all pitches in semitones.
struct Layer {
    Wave wave = Wave::sine;
    double level = 1;
    Frequency pitch{1, true};
    double detune = 0;  // in hundredths of a semitone
    double after = 0;   // begins this much later than the note
    double attack = 0.003;
    double decay = 0.3;               // to a thousandth, or towards the sustained part
    double sustain = 0;               // 0 rings out whatever the note's length
    double release = 0.1;             // after a sustained note's end
    std::array<double, 2> slide{};    // starts so far from its pitch, and arrives after so long
    std::array<double, 2> vibrato{};  // times a second, depth
    std::array<double, 2> tremolo{};  // times a second, depth from 0 to 1
    std::array<double, 3> fm{};       // the modulating sine's multiple of the pitch, its strength, its decay
    Filter filter;
    double resonance = 0.7;
    double pan = 0;  // -1 is left, 1 is right
};

struct Instrument {
    std::vector<Layer> layers;
    std::string text;  // as written, to see a change
};

struct Note {
    const Instrument* instrument = nullptr;
    double start = 0;
    double length = 0;
    double pitch = 60;  // 60 is the C in the middle, one a semitone
    double level = 1;
    double accent = 1;  // louder and brighter
    double pan = 0;
};

struct Sound {
    std::string name;
    std::vector<Note> notes;
    double loopLength = 0;           // seconds; 0 for a sound that plays once
    std::array<double, 2> reverb{};  // amount, seconds to silence
    std::array<double, 2> echo{};    // seconds between two, strength of each after the one before
    double loudness = 0;             // decibels above or below the common loudness
    std::string text;                // everything that it was made from, to see a change
};

struct Library {
    std::map<std::string, Instrument> instruments;
    std::vector<Sound> sounds;
    std::vector<std::string> problems;  // "file:line: reason"
};

// Reads every .sound file of the folder; what is wrong in them is listed in `problems`.
Library readLibrary(const std::filesystem::path& folder);

}  // namespace tools::sounds
