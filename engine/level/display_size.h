// Sizes and places the camera so that a level's cells fit the screen between the top bar and the bottom bar.
// It stands in the play scene; the game asks for a fit when a level starts and when a banner comes or goes.
#pragma once

#include "engine/core/cell.h"
#include "engine/level/camera_fit.h"
#include "platform/drawing/camera.h"
#include "platform/motion/tween.h"

namespace engine {

using namespace platform;

class DisplaySize : public Component {
    COMPONENT(DisplaySize, Component)
  public:
    static inline bool test = false;  // the level editor plays a level in a window of its own shape
    static constexpr float Y_OFFSET_MulDisplay_START = -0.15f;
    static constexpr float Y_OFFSET_MulDisplay_MoveToTop = 0.16f;
    static constexpr float Y_OFFSET_MulDisplay_MoveToBottom = 0.06f;

    // What stays free for the bars, of the height of a 9:16 screen, and on each side, of the width.
    float topGirdPercent = 0.165f, bottomGirdPercent = 0.165f;
    float horizontalGirdPercent = 0.02f;
    Ref<Camera> uiCamera;
    float distance = 1;  // more shows the next board that is fitted so much smaller

    // The camera waits at x = -10, with nothing in view, until StartGameCameraMoveIn.
    void ChangeCameraSize(const KwRect& visibleBox, float offsetY, bool modifyWhenRowBiggerThen9);
    // One screen of a tall level. `keepX` leaves the camera where it stands sideways.
    void ChangeCameraSizeMulDisplay(int bottom, int top, int col, float offsetY, bool keepX,
                                    bool modifyWhenRowBiggerThen9);
    // Over the board's middle; tall levels are centred by their columns.
    void StartGameCameraMoveIn(int levelindex, const KwRect& visibleBox, int col);
    void growIn();  // as the level begins, from the size that the settings name

    float GetYMulDisplay(int bottom) const { return heightOverRow(bottom, _size, usedBands_.bottom); }

    void onCreate() override { measure(); }
    void onUpdate() override;  // the window can change its shape

  private:
    struct Fit {
        int col = 0, row = 0;
        bool modify = false;
        bool tallLevel = false;
    };

    void measure();
    void ChangeSize(const Fit& fit);
    void SetMulDisplayMat();

    ScreenShape shape_;
    Vec2 screen_;
    ScreenBands usedBands_;  // after the last fit
    Fit lastFit_;
    float _size = 1;  // half of the view's height
    float _currentY = 0;
    TweenHandle growing_;
};

}  // namespace engine
