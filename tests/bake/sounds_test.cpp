#include <gmock/gmock.h>
#include <stdlib.h>

#include <fstream>
#include <numeric>

#include "tools/bake/sounds/level.h"

namespace tools::sounds {
namespace {

using testing::ElementsAre;

// A folder with one file of descriptions, deleted with its test.
class Sounds : public testing::Test {
  protected:
    Sounds() {
        std::string name = (std::filesystem::temp_directory_path() / "sounds-XXXXXX").string();
        folder = mkdtemp(name.data());
    }
    ~Sounds() override { std::filesystem::remove_all(folder); }

    // The file begins with an instrument, in lines 1 and 2.
    const Library& read(const std::string& text) {
        std::ofstream(folder / "a.sound") << "instrument bell\n  sine decay 0.3\n" << text;
        return library = readLibrary(folder);
    }
    const Sound& sound(const std::string& name) {
        auto named = std::ranges::find(library.sounds, name, &Sound::name);
        if (named == library.sounds.end()) throw std::runtime_error("no sound " + name);
        return *named;
    }
    std::vector<double> pitches(const std::string& name) {
        std::vector<double> all;
        for (const Note& note : sound(name).notes) all.push_back(note.pitch);
        return all;
    }
    std::vector<double> starts(const std::string& name) {
        std::vector<double> all;
        for (const Note& note : sound(name).notes) all.push_back(note.start);
        return all;
    }

    std::filesystem::path folder;
    Library library;
};

TEST_F(Sounds, FaultsAreNamedWithTheirLine) {
    const struct {
        const char* text;
        const char* problem;
    } cases[] = {
        {"sound a\n  bell C5 H2\n", ":4: \"H2\" is no note, as C4, F#5, Bb3 or a step of the chord"},
        {"sound a\n  bell C4 level\n", ":4: missing number after \"level\""},
        {"sound a\n  bell C4 level loud\n", ":4: \"loud\" is no number"},
        {"sound a\n  climb 1\n  bell F4\n", ":5: only notes of the scale C D E G A can climb"},
        {"sound a\n  bell C4 pan 2\n", ":4: 2 is outside -1 to 1"},
        {"sound a\n  organ C4\n", ":4: \"organ\" is neither a setting nor an instrument"},
        {"sound a\n  bell C4 | D4\n", ":4: the bar before \"|\" ends after 1 of 4 beats"},
        {"sound a\n  chords C | F\n  bell 1 3 5\n",
         ":5: \"bell\" has 3 beats, which don't fill the section's 8"},
        {"sound a\n  bell 1 3\n", ":4: steps of a chord, but the section has no chords"},
        {"sound a\n  bell [C4 E4\n", ":4: \"[\" without \"]\""},
        {"sound a like b\n", ":3: unknown sound \"b\""},
        {"sound a like b\nsound b like a\n", ": the sounds are like each other in a circle"},
        {"sound a\n  bell C4\nsound a\n  bell D4\n", ":5: sound a was there before"},
        {"instrument x\n  sine levl 3\n", ":4: unknown option \"levl\" of a layer"},
        {"instrument loop\n  sine\n", ":3: \"loop\" is a setting of sounds"},
        {"bell C4\n", ":3: expected \"instrument\" or \"sound\", not \"bell\""},
    };
    for (const auto& each : cases) {
        read(each.text);
        ASSERT_GE(library.problems.size(), 1u) << each.text;
        EXPECT_THAT(library.problems[0], testing::EndsWith(each.problem));
    }
}

TEST_F(Sounds, NotesRestsAndLikeness) {
    read(R"(
sound first
  bell C4 . [E4 G4] - Bb4 step 0.1 at 1
sound second like first
  shift 2
sound scale
  bell A4 C5 E5 step 0.1
  climb 1
sound below like scale
  climb -4
)");
    ASSERT_THAT(library.problems, ElementsAre());
    EXPECT_THAT(pitches("first"), ElementsAre(60, 64, 67, 70));
    EXPECT_THAT(pitches("second"), ElementsAre(62, 66, 69, 72));
    EXPECT_THAT(pitches("scale"), ElementsAre(72, 74, 79));
    EXPECT_THAT(pitches("below"), ElementsAre(60, 62, 67));
    const std::vector<Note>& notes = sound("first").notes;
    EXPECT_DOUBLE_EQ(notes[1].start, 1.2);
    EXPECT_DOUBLE_EQ(notes[1].length, 0.2);
    EXPECT_DOUBLE_EQ(notes[3].start, 1.4);
}

TEST_F(Sounds, TuneFollowsItsChordsAndSections) {
    read(R"(
sound tune
  tempo 120
  meter 2
  loop
  section A
    chords | C | F G |
    bell 1 3 octave 4
  section B like A
    without bell
    bell 1 - around C4
  order A B A
)");
    ASSERT_THAT(library.problems, ElementsAre());
    EXPECT_THAT(pitches("tune"), ElementsAre(60, 64, 65, 71, 60, 65, 60, 64, 65, 71));
    EXPECT_THAT(starts("tune"), ElementsAre(0, 0.5, 1, 1.5, 2, 3, 4, 4.5, 5, 5.5));
    EXPECT_DOUBLE_EQ(sound("tune").loopLength, 6);
}

TEST_F(Sounds, AllEquallyLoudBelowOnePeakAndStill) {
    read(R"(
sound soft
  bell C5 level 0.01
sound loud
  bell [C5 E5 G5 C6] level 4
  reverb 0.2 1
sound quieter
  bell C5
  loudness -12
)");
    auto power = [&](const std::string& name) {
        Samples samples = render(sound(name));
        level(samples, sound(name).loudness);
        double highest = 0, sum = 0, total = 0;
        for (float sample : samples.left) {
            highest = std::max(highest, std::abs(double(sample)));
            sum += sample * sample;
            total += sample;
        }
        EXPECT_LE(highest, std::pow(10, highestPeak / 20) * 1.001) << name;
        EXPECT_LT(std::abs(total / double(samples.size())), 0.0005) << name;
        EXPECT_LT(std::abs(samples.left.front()), 0.01) << name;
        EXPECT_LT(std::abs(samples.left.back()), 0.001) << name;
        return 10 * std::log10(sum);
    };
    const double soft = power("soft");
    EXPECT_NEAR(power("loud"), soft, 3);
    EXPECT_NEAR(power("quieter"), soft - 12, 0.5);
}

TEST_F(Sounds, LoopGoesOnWithoutAGap) {
    read(R"(
instrument organ
  sine sustain 1 attack 0.05 release 0.4
sound loop
  loop
  organ A4 hold 1
  organ . E4 step 0.5 hold 0.9
  reverb 0.3 2
)");
    const Samples samples = render(sound("loop"));
    ASSERT_EQ(samples.size(), size_t(sampleRate));
    // The step over the seam is no longer than the steps elsewhere.
    double longest = 0;
    for (size_t i = 1; i < samples.size(); i++) {
        longest = std::max(longest, std::abs(double(samples.left[i] - samples.left[i - 1])));
    }
    EXPECT_LE(std::abs(samples.left.front() - samples.left.back()), longest);
    EXPECT_GT(std::abs(samples.left.front()) + std::abs(samples.left[25]), 0.01);  // the end rings on
}

// Whatever is heard together goes together.
TEST(GameSounds, LieInOneScale) {
    const Library library = readLibrary(SOUND_SOURCES);
    ASSERT_THAT(library.problems, ElementsAre());
    for (const Sound& sound : library.sounds) {
        if (sound.name.find("Music") != sound.name.npos) continue;  // tunes have chords of their own
        for (const Note& note : sound.notes)
            EXPECT_THAT(int(std::lround(note.pitch)) % 12, testing::AnyOf(0, 2, 4, 7, 9)) << sound.name;
    }
}

}  // namespace
}  // namespace tools::sounds
