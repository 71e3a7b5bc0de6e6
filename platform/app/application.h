// The program from start to end: command line, folders, window, and the loop that runs frames and draws
// pictures. Higher layers add their options and say what happens at the start; app/main.cpp puts them
// together.
#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

union SDL_Event;

namespace platform {

class Window;

class Application {
  public:
    // `value` names the option's argument in the help text; without one it is a switch and `use` gets an
    // empty text.
    void addOption(std::string_view name, std::string_view value, std::string_view help,
                   std::function<void(std::string_view)> use);

    // Returns the program's exit status.
    int run(int argc, char** argv);

    // Ends the program after the current frame.
    void quit(int status = 0);

    std::string title;
    std::string folderName;  // of the player's data below the user's data folder
    // Set by higher layers, or by options.
    std::function<void()> onStart;                  // folders and window are ready; load the first scene here
    std::function<void(const SDL_Event&)> onEvent;  // every event of the window system: touches, keys
    std::function<void()> onFrame;                  // before each frame of the game
    std::function<void()> onPicture;                // after the world was drawn, before it shows
    int width = 540;                                // of the window
    int height = 960;
    bool headless = false;   // no window at all: frames run as fast as they can
    bool offscreen = false;  // a window that nobody sees
    int speed = 1;           // frames for each picture

    Window* window() const { return window_; }
    static Application& shared();

  private:
    struct Option {
        std::string name, value, help;
        std::function<void(std::string_view)> use;
    };
    std::vector<Option> options_;
    Window* window_ = nullptr;
    bool quitting_ = false;
    int status_ = 0;
};

}  // namespace platform
