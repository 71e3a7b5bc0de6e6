// The program from start to end: command line, folders, window, and the loop that runs frames and draws
// pictures. Higher layers add their options and say what happens at the start; app/main.cpp puts them
// together.
#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/app/window.h"

namespace platform {

class Application {
  public:
    static Application& shared();

    std::string title;           // of the window
    Surroundings around;         // of the picture in the window
    std::string name;            // of the folder with the player's data
    std::string alreadyRunning;  // said to whoever starts the program twice with the same data; may be a key
    std::string firstScene;      // loaded after onStart
    std::function<void()> onStart;  // folders and window are there
    // Every event of the window system; true keeps touches and keys from the game.
    std::function<bool(const SDL_Event&)> onEvent;
    std::function<void()> onPicture;  // the world was drawn and isn't shown yet: more can be drawn over it
    // There is no display and no script, so nobody can play. At first: some seconds pass, a picture is left,
    // the end.
    std::function<void()> onAlone;
    // Runs the program in place of its own loop: calls start() and then runFrame() for as long as it likes,
    // and returns the exit status. Touches and keys of the window are left out.
    std::function<int()> drive;
    // What it stores is gone with it, unless it is given a folder or this is set.
    // Several that keep theirs may run at the same time; of others, each folder has one.
    bool keepsData = false;

    // `value` names the option's argument in the help text; without one it is a switch, and `use` gets an
    // empty text.
    void addOption(std::string_view name, std::string_view value, std::string_view help,
                   std::function<void(std::string_view)> use);
    // Returns the program's exit status.
    int run(int argc, const char* const* argv);
    // Ends the program after the current frame.
    void quit(int status = 0);

    // Without a window frames run as fast as they can and nothing is drawn, until somebody wants a picture.
    bool headless = false;
    int pictureRate = 0;  // pictures a second at most; 0 for as many as the display shows

    // Draws the world as it is now into a PNG file, with a window or without; false, with one log line, when
    // it can't.
    bool savePicture(const std::filesystem::path& file);
    // For `drive`: the first scene, once; and a frame, with its picture if there is a window to show it in.
    void start();
    void runFrame(bool withPicture = true);
    // Or the loop of a window, at its usual pace, until that holds or the window is closed.
    void runWithWindow(const std::function<bool()>& done);
    bool running() const { return running_; }
    Window* window() const { return window_.get(); }  // none without pictures
    // The game stands still while something else covers it.
    void setInBackground(bool background);
    // For the frame loop.
    void showPicture();
    // The window's shape in its own pixels; also that of pictures without a window.
    void setWindowSize(int width, int height);

  private:
    struct Option {
        std::string name, value, help;
        std::function<void(std::string_view)> use;
    };
    void addOwnOptions();
    bool readOptions(int argc, const char* const* argv);
    void showHelp() const;
    void chooseUserFolder();
    void tellRunning() const;
    void openWindow();
    void drawWorld();
    void handleEvent(const SDL_Event& event);
    void play();
    void end();
    void runAlone();

    std::vector<Option> options_;
    std::unique_ptr<Window> window_;
    std::filesystem::path userFolder_;  // as asked for; else one is chosen
    bool temporaryFolder_ = false;
    bool started_ = false;
    int width_ = 0, height_ = 0;  // of the window; 0 for what suits
    bool running_ = false;
    int status_ = 0;
};

}  // namespace platform
