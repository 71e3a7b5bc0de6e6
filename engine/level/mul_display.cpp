#include "engine/level/mul_display.h"

#include "engine/core/engine_config.h"
#include "engine/core/event_system.h"
#include "engine/level/display_size.h"

namespace engine {

void MulDisplay::Init(std::vector<MulDisplayInfo> screens) {
    mulDiaplayInfoList_ = std::move(screens);
    SetCurIndex(0, false);
}

void MulDisplay::SetCurIndex(int index, bool match) {
    if (!exists(index)) return;
    curIndex = index;
    curInfo = mulDiaplayInfoList_[index];
    EventSystem::Instance().PushEvent("UPDATE_MULDISPLAY_INDEX", curInfo.bottom, curInfo.top, match);
}

bool MulDisplay::MoveTo(int index, DisplaySize& display, MoveCallBack callback, float YOffset) {
    if (!exists(index) || !display.uiCamera) {
        callback(false);
        return false;
    }
    const float height = display.GetYMulDisplay(mulDiaplayInfoList_[index].bottom) + YOffset;
    const float seconds = Engine::Instance().engineConfig.Get("mulDisplayMoveTime");
    move_ = moveYTo(display.uiCamera->object(), height, seconds).then([this, index, callback] {
        SetCurIndex(index, true);
        callback(true);
    });
    return true;
}

bool MulDisplay::MoveToFirst(DisplaySize& display, MoveCallBack callback, float YOffset) {
    return MoveTo(int(mulDiaplayInfoList_.size()) - 1, display, std::move(callback), YOffset);
}

bool MulDisplay::MoveNext(DisplaySize& display, MoveCallBack callback, float YOffset) {
    return MoveTo(curIndex - 1, display, std::move(callback), YOffset);
}

}  // namespace engine
