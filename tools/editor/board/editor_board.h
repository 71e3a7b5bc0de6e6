// The board of the level editor on the screen: shows the level of LevelTool, and turns mouse and keys into
// its commands. It stands in the scene "LevelEditor".
#pragma once

#include "engine/board/live_level.h"
#include "platform/scene/object.h"
#include "tools/editor/board/board_view.h"
#include "tools/editor/board/level_display.h"
#include "tools/editor/level_tool.h"

namespace tools {

class EditorBoard : public platform::Component {
    COMPONENT(EditorBoard, platform::Component)
  public:
    void onStart() override;
    void onUpdate() override;

  private:
    using Cell = LevelTool::Cell;

    void show();
    static void scrollTo(int bottom);  // puts the camera over the rows from that one on
    Cell cellUnderMouse() const;       // under the mouse
    void readMouse();
    void readKeys();
    void outline();  // of what is chosen, and of what the tool would change

    std::optional<engine::LiveLevel> empty_;  // answers what the items ask of a level
    LevelDisplay display_;
    int shown_ = -1;  // LevelTool::changes() of what is there
    BoardView shownView_;
    std::optional<Cell> pressed_;
    platform::Ref<platform::Object> outlines_;
};

}  // namespace tools
