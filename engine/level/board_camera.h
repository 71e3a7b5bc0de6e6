// Sizes and places the camera so that a level's cells fit the screen between the top bar and the bottom bar.
// It stands in the play scene; the game asks for a fit when a level starts and when a banner comes or goes.
#pragma once

#include "engine/core/cell.h"
#include "engine/level/camera_fit.h"
#include "platform/drawing/camera.h"
#include "platform/motion/tween.h"

namespace engine {

class BoardCamera : public Component {
    COMPONENT(BoardCamera, Component)
  public:
    static inline bool test = false;  // the level editor plays a level in a window of its own shape
    static constexpr float tallLevelStartOffset = -0.15f;
    static constexpr float tallLevelTopOffset = 0.16f;
    static constexpr float tallLevelBottomOffset = 0.06f;

    // What stays free for the bars, of the height of a 9:16 screen, and on each side, of the width.
    float topBand = 0.165f, bottomBand = 0.165f;
    float sideBand = 0.02f;
    Ref<Camera> uiCamera;
    float distance = 1;  // more shows the next board that is fitted so much smaller

    // The camera waits at x = -10, with nothing in view, until centreCamera.
    void fitCamera(const CellRect& visibleBox, float offsetY, bool shrinkTall);
    // One screen of a tall level. `keepX` leaves the camera where it stands sideways.
    void fitCameraToTallLevel(int bottom, int top, int columnCount, float offsetY, bool keepX,
                              bool shrinkTall);
    // Over the board's middle; tall levels are centred by their columns.
    void centreCamera(int screenIndex, const CellRect& visibleBox, int columnCount);
    void growIn();  // as the level begins, from the size that the settings name

    float cameraHeightOver(int bottom) const { return heightOverRow(bottom, halfHeight_, usedBands_.bottom); }

    void onCreate() override { measure(); }
    void onUpdate() override;  // the window can change its shape

  private:
    struct Fit {
        int column = 0, row = 0;
        bool shrinkTall = false;
        bool tallLevel = false;
    };

    void measure();
    void changeSize(const Fit& fit);

    ScreenShape shape_;
    Vec2 screen_;
    ScreenBands usedBands_;  // after the last fit
    Fit lastFit_;
    float halfHeight_ = 1;  // half of the view's height
    float currentY_ = 0;
    TweenHandle growing_;
};

}  // namespace engine
