// Reads the lines of a sound and writes its notes out: chords, repeats and sections become single notes in
// seconds.
#pragma once

#include <functional>

#include "tools/bake/sounds/part.h"

namespace tools::sounds {

class SoundReader {
  public:
    SoundReader(const std::map<std::string, Instrument>& instruments, Sound& sound)
        : instruments_(instruments), sound_(sound) {}

    void read(const std::vector<Line>& lines);

    // Whether a line of a sound that begins with this word is no part.
    static bool isSetting(std::string_view word);

  private:
    struct Section {
        std::vector<Part> parts;
        std::vector<Chord> chords;
        double length = 0;  // in beats, of the chords
    };
    using Setting = std::function<void(SoundReader&, Cursor&)>;
    static const std::map<std::string, Setting, std::less<>> settings;

    void readLine(const Line& line);
    void readSection(Cursor& c);
    void readOrder(Cursor& c);
    void readChords(Cursor& c);
    void readWithout(Cursor& c);
    double play(const Section& section, double start);
    void addNote(const Section& section, const Part& part, const Part::Event& event, Pitch pitch, double at,
                 double sectionStart);
    double random();

    const std::map<std::string, Instrument>& instruments_;
    Sound& sound_;
    double tempo_ = 60, meter_ = 4, step_ = 1, shift_ = 0, loose_ = 0;
    int climb_ = 0;
    bool loop_ = false;
    uint32_t seed_ = 1;
    std::string section_;
    std::map<std::string, Section> sections_{{"", {}}};  // what comes before the first "section" has no name
    std::vector<std::string> written_{""};
    std::vector<std::string> order_;
};

}  // namespace tools::sounds
