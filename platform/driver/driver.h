// Plays the real program from a text script: `./play --script FILE`. One command a line goes through the same
// input and the same frames as a player's fingers; the program's exit status is 0 only when every line held.
// Which commands there are, and how to write scripts, is in docs/testing.md.
//
// Higher layers add commands, and values to print and expect, beside their own code:
//
//   const DriverCommand open("open", "level N", [](Driver& driver, const ScriptWords& words) { ... });
//   const DriverValue moves("moves", "", [](const ScriptWords&) { return std::to_string(movesLeft()); });
#pragma once

#include <filesystem>
#include <functional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "platform/scene/object.h"

namespace platform {

// Ends the script; the message names file and line.
struct ScriptError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// What follows a command's name in its line.
class ScriptWords {
  public:
    ScriptWords() = default;
    explicit ScriptWords(std::vector<std::string> words) : words_(std::move(words)) {}

    int count() const { return int(words_.size()); }
    // These throw a ScriptError when the word is missing or of another kind.
    const std::string& text(int index) const;
    double number(int index) const;
    int64_t integer(int index) const;
    // The words from here on, with single spaces.
    std::string rest(int index) const;
    ScriptWords from(int index) const;
    ScriptWords first(int count) const;

  private:
    std::vector<std::string> words_;
};

class Driver {
  public:
    static Driver& shared();

    // For commands. Each throws a ScriptError when the line can't hold.
    void runFrames(int count = 1);
    void runSeconds(double seconds);
    // Asks once a frame; `what` ends the message "... didn't come within 30 s".
    void waitUntil(const std::function<bool()>& condition, std::string_view what, double limit = patience);
    void tap(Vec2 screen);
    void drag(Vec2 from, Vec2 to, float seconds = 0.2f);

    // Seconds of game time that a wait takes at most, when a line gives no other limit.
    static constexpr double patience = 30;

    int framesPerPicture = 1;

    // Returns the exit status.
    int play(const std::filesystem::path& script);

  private:
    struct Line;
    std::vector<Line> read(const std::filesystem::path& script) const;
    void run(const Line& line);
};

// When a command may run: those of the first kind, at the head of a script, come before the program starts,
// so that it finds what they set.
enum class ScriptMoment { anytime, started };

class DriverCommand {
  public:
    using Run = std::function<void(Driver&, const ScriptWords&)>;
    // `usage` shows the words that follow, as "C R C R"; those in brackets may be missing, and "..." stands
    // for any number.
    DriverCommand(std::string_view name, std::string_view usage, Run run,
                  ScriptMoment moment = ScriptMoment::started);
};

class DriverValue {
  public:
    using Read = std::function<std::string(const ScriptWords&)>;
    // `usage` shows the words that the value needs, as "NAME". One line, or several for boards and lists.
    DriverValue(std::string_view name, std::string_view usage, Read read);
};

// Puts a stand-in in the place of an outside service before a scripted run starts.
class DriverSetup {
  public:
    explicit DriverSetup(void (*setUp)());
};

}  // namespace platform
