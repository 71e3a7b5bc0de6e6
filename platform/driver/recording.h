// All that a player would see and hear, frame by frame, with or without a window: each picture, text and
// effect, what the cameras do, sounds and vibrations. It becomes a number, which two runs share only when
// they look and sound the same, and lines for people. The level test and scripts use it to tell what a change
// of the code has changed.
#pragma once

#include <cstdint>
#include <ostream>
#include <span>
#include <string>
#include <unordered_map>
#include <vector>

#include "platform/drawing/painter.h"

namespace platform {

class Recording {
  public:
    // Of all frames until it is destroyed; there is one at a time. With a file, what changes from frame to
    // frame is written there.
    explicit Recording(std::ostream* file = nullptr);
    ~Recording();
    Recording(const Recording&) = delete;

    uint64_t number() const { return number_; }  // of all frames so far

    static void look();  // for the frame loop

  private:
    // One thing that shows, or one sound.
    struct Part {
        uint64_t id;  // the same as long as it is the same thing
        uint64_t number = 0;
        bool drawn = false;
        std::string name, look;  // for the file alone
    };
    static void paint(const Renderer& owner, const PictureInfo* picture, std::span<const DrawVertex> corners);
    void see();
    void listen();
    void describe(const Renderer& owner, const PictureInfo* picture, std::span<const DrawVertex> corners);
    void endDescription();
    void write(uint64_t frame);

    std::ostream* file_;
    uint64_t number_ = 0;
    int frames_ = 0, vibrations_ = 0;
    std::vector<Part> parts_, before_;  // of this frame and the last one, from the back to the front
    std::unordered_map<uint64_t, size_t> placesBefore_;

    // Of the part that is being painted.
    Vec2 low_, high_;
    std::vector<std::string> pictures_, colors_;
};

}  // namespace platform
