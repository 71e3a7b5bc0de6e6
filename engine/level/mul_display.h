// The screens of a level that is taller than one: which one is shown, and the camera's way to the next. Each
// Level has one; in other levels it is empty. Screen 0 is the lowest, and the last to be played.
#pragma once

#include <functional>
#include <vector>

#include "engine/board/level_config.h"
#include "platform/motion/tween.h"

namespace engine {

class DisplaySize;

class MulDisplay {
  public:
    using MoveCallBack = std::function<void(bool arrived)>;  // false: there is no such screen

    MulDisplay() = default;
    ~MulDisplay() { move_.stop(); }
    MulDisplay(const MulDisplay&) = delete;

    int curIndex = -1;  // -1: the level has one screen
    MulDisplayInfo curInfo;

    void Init(std::vector<MulDisplayInfo> screens);
    // Tells the game which rows are in view now; `match` asks for a look at the matches there.
    void SetCurIndex(int index, bool match);
    int GetCurDisplayTop() const { return curIndex < 0 ? -1 : curInfo.top; }
    int GetCurDisplayBottom() const { return curIndex < 0 ? -1 : curInfo.bottom; }

    bool MoveTo(int index, DisplaySize& display, MoveCallBack callback, float YOffset);
    bool MoveToFirst(DisplaySize& display, MoveCallBack callback, float YOffset);  // the highest
    bool MoveNext(DisplaySize& display, MoveCallBack callback, float YOffset);

  private:
    bool exists(int index) const { return index >= 0 && index < int(mulDiaplayInfoList_.size()); }

    std::vector<MulDisplayInfo> mulDiaplayInfoList_;
    platform::TweenHandle move_;
};

}  // namespace engine
