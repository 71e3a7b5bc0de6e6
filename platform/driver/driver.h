// Plays the real program from a text script: `./play --script FILE`. Each line is a command that goes through
// the same input and the same frames as a player's fingers; the exit status is 0 only when every line held.
// docs/testing.md lists the commands.
//
// Higher layers add commands, and values that scripts print and expect, beside their own code:
//
//   const DriverCommand open("open", "level NUMBER", [](Driver& driver, const ScriptWords& words) { ... });
//   const DriverValue moves("moves", "", [](const ScriptWords&) { return std::to_string(movesLeft()); });
#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <string_view>

#include "platform/driver/script.h"
#include "platform/input/input.h"
#include "platform/scene/object.h"

namespace platform {

class Driver {
  public:
    static Driver& shared();

    // Returns the exit status. "-" is standard input: each line is carried out as it comes, and a wrong one
    // only told.
    int play(const std::filesystem::path& file);

    // For commands; one that can't do its work throws a ScriptError.
    void runFrames(int count = 1);
    void runSeconds(double seconds);  // of game time; of the wall clock while the game is held
    // Asks at once and then once a frame. After `limit` seconds the line fails, with the reason that `why`
    // gives.
    void waitUntil(const std::function<bool()>& holds, const std::function<std::string()>& why,
                   double limit = patience);
    // Fingers, at places in screen pixels.
    void tap(Vec2 screen);
    void drag(Vec2 from, Vec2 to);
    void press(Key key);

    static constexpr double patience = 30;  // seconds, where a line gives no limit
    int framesPerPicture = 1;
    bool ended = false;  // no more lines

  private:
    int playByHand();
    void prepare();
    void run(const Script& script);
    int sincePicture_ = 0;
};

// What a script can do.
class DriverCommand {
  public:
    using Run = std::function<void(Driver&, const ScriptWords&)>;
    // Preparations at the head of a script run before the program starts, so that it finds what they set.
    enum Kind { action, preparation };

    // `usage` shows the words that follow the name, as "C R C R"; those in brackets may be missing, and "..."
    // stands for any number more.
    DriverCommand(std::string_view name, std::string_view usage, Run run, Kind kind = action);
};

// What a script can print, and expect to be so. Several lines for boards and lists.
class DriverValue {
  public:
    using Read = std::function<std::string(const ScriptWords&)>;
    // `usage` shows the words that say which one is meant, as "NAME"; none is optional.
    DriverValue(std::string_view name, std::string_view usage, Read read);
};

// What `wait` waits for: "wait settled".
class DriverCondition {
  public:
    using Test = std::function<bool(const ScriptWords&)>;
    DriverCondition(std::string_view name, std::string_view usage, Test holds);
};

// Runs before a script does: puts a stand-in in the place of an outside service.
class DriverSetup {
  public:
    explicit DriverSetup(void (*run)());
};

}  // namespace platform
