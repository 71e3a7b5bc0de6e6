// Reads the player's finger or mouse once a frame and tells the level what it did: pressed, swiped, tapped,
// pressed Back. It stands in the play scene and knows nothing of the board.
#pragma once

#include <optional>

#include "engine/pieces/gesture.h"
#include "platform/scene/component.h"

namespace engine {

class Gestures : public Component {
    COMPONENT(Gestures, Component)
  public:
    // Whether something lies over the board and takes the touches: the game's windows.
    static inline bool (*covered)() = nullptr;

    void onUpdate() override;

  protected:
    virtual void tell(const Gesture& gesture);

  private:
    static constexpr float swipeDistance = 25;  // in pixels of the screen
    static constexpr double doubleTapDelay = 0.3;

    void press(Vec2 position);
    bool move(Vec2 position);  // true when it became a swipe
    void release(Vec2 position);
    void report(GestureKind action);

    Vec2 touchPosition_;   // where the present press began
    int64_t finger_ = -1;  // whose press it is
    double lastTapTime_ = -1;
    bool ended_ = false;  // the present press reports nothing more
    bool mouseMode_ = false, touchMode_ = false;
};

}  // namespace engine
