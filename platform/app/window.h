// The program's window, and the picture in it. Without a display it can draw offscreen, so that tests and
// tools take pictures all the same. Its icon is the picture "programIcon", if there is one.
#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <string>

#include "platform/app/surroundings.h"

struct SDL_Renderer;
struct SDL_Window;
union SDL_Event;

namespace platform {

class Window {
  public:
    struct Settings {
        std::string title;
        int width = 0;  // in window pixels; 0 for a tall window that fits the display
        int height = 0;
        bool offscreen = false;
        Surroundings around;
    };

    // None, with one log line, when there is neither a display nor a way to draw without one.
    static std::unique_ptr<Window> open(const Settings& settings);
    ~Window();

    // Hands every waiting event to `handler`, after the window has taken what concerns itself.
    void readEvents(const std::function<void(const SDL_Event&)>& handler);
    // Draws the world; more can be drawn over it until it is shown.
    void draw();
    void show();
    // What was drawn, before it is shown, as a PNG file; false, with one log line, when it can't be written.
    bool savePicture(const std::filesystem::path& file);

    void setSize(int width, int height);
    int drawCalls() const;   // of the last picture
    bool closed() const;     // the player asked to end the program
    bool readsAstc() const;  // the graphics card takes pictures compressed that way
    bool hasCard() const;    // a graphics card draws; else the processor does

    // For what draws over the world by itself.
    SDL_Window* handle() const;
    SDL_Renderer* renderer() const;
    int number() const { return number_; }  // another one for each window since the program began

  private:
    struct State;
    std::unique_ptr<State> state_;
    int number_;
    explicit Window(std::unique_ptr<State> state);
};

}  // namespace platform
