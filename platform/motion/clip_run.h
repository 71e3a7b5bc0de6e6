// One clip being played on an object: where it is, what it shows, which events are due. ClipPlayer has one,
// StateMachine one for each layer.
#pragma once

#include <memory>
#include <vector>

#include "platform/base/clock.h"
#include "platform/motion/clip.h"
#include "platform/motion/track_target.h"

namespace platform {

class ClipRun {
  public:
    float strength = 1;  // of moves, turns and zooms, from the next start on

    enum class Outcome : uint8_t { runs, over, replaced };

    // Shows the clip at `time` at once. With `blend` seconds it takes over bit by bit from what shows now.
    void start(Object& object, std::shared_ptr<const Clip> clip, float time, float blend = 0);
    // Nothing is shown any more; what the clip had added to the objects is taken back.
    void stop();
    bool started() const { return clip_ != nullptr; }
    const Clip* clip() const { return clip_.get(); }

    // In the frame of its start nothing happens. Else the clip moves on, shows, and calls its events, which
    // may start and stop whatever they like: `replaced` tells that this run did not outlive them. `over`
    // comes once, when a clip without loop has reached its end.
    Outcome advance(float speed);
    // Switches the player's own object off, if the clip says so by a track; its end, if that says so.
    void finishFrame(bool over);

    // Seconds since its beginning; in loops those of all rounds, and on after the end.
    double time() const { return time_; }
    void setTime(double time) { time_ = time; }
    void show();
    bool blending() const { return !reached(blended_, blend_); }

  private:
    struct Output {
        TrackTarget target;
        const Track* tracks[4] = {};  // one for each of its numbers, or none
        int parts = 0;
        bool adds = false;        // to what the object has
        bool multiplies = false;  // it
        float own[4] = {};        // what it has
        float written[4] = {};    // with what was added
        float before[4] = {};     // what blends into the clip
    };
    void bind(Object& object);
    void show(Output& output, float time) const;
    static float ownPart(const Output& output, int part, float now);
    static void takeBack(std::vector<Output>& outputs);
    bool callEvents(double from, double to);
    double localTime() const;
    bool atEnd(float speed) const;

    std::shared_ptr<const Clip> clip_;
    Ref<Object> object_;
    std::vector<Output> outputs_;
    std::vector<Output> previous_;
    const Track* ownActive_ = nullptr;  // hides the object itself: done last
    double time_ = 0;
    double blend_ = 0;
    double blended_ = 0;
    int64_t startFrame_ = 0;
    uint32_t starts_ = 0;
    bool fresh_ = false;  // no event was called yet
    bool over_ = false;
};

}  // namespace platform
