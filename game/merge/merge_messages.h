// What the pieces of the merge game tell one another. Cells are numbers, row by row from the upper left;
// places are the world's.
#pragma once

#include "game/merge/merge_kinds.h"
#include "engine/core/message_center.h"
#include "platform/base/geometry.h"

namespace game {

using namespace platform;
using engine::Message;
using engine::MessageCenter;

constexpr int noCell = -1;

// What the tutorial waits for (merge_hint.cpp).
enum class MergeEvent {
    never,
    next,  // its button
    helpClosed,
    boxOpened,
    dragBegan,
    goalShown,  // the end of the bar, after the first new grade
    coinArrived,
    pairMade,  // something that pays
    collected,
    lastGiftClosed,  // of the last thing
    lastTapped,      // that one, twice
};

// --- from things ---
inline const Message<int> onMergeSelection{"OnMergeChequerSelection"};  // that one, or noCell
inline const Message<int, Vec2> onMergeHold{"OnMergeHold"};  // from this cell, over this place of the board
inline const Message<int, Vec2> onMergeDrop{"OnMergeDrop"};
inline const Message<MergeDragItemType> onMergeRest{"OnMergeRest"};  // it has arrived, or was made
inline const Message<int> onDoubleClickDragItem{"OnDoubleClickDragItem"};
inline const Message<int, Vec3> onMergeBubbleClick{"OnMergeBubbleClick"};

// --- to things ---
inline const Message<int, float> onShowItem{"OnShowItem"};  // it is uncovered, after so many seconds
inline const Message<bool> onMergeMayDrag{"OnMergeMayDrag"};

// --- bubbles ---
inline const Message<int> onOpenBubbleTip{"OnOpenBubbleTip"};  // asks whether to burst it
inline const Message<int> onBreakBubble{"OnBreakBubble"};
inline const Message<int> onBubbleUnlock{"OnBubbleUnLock"};  // what was in it is free

// --- the bar, by grade ---
inline const Message<int> onWayDone{"OnSetSliderValue"};  // the way from it to the next is done
inline const Message<int> onGradeMade{"OnSetIconActive"};

// --- to the window and the tutorial ---
inline const Message<MergeDragItemType, Vec3> openMergePropAwardTip{"OpenMergePropAwardTip"};
inline const Message<> openMergeHelp{"OpenMergeHelp"};
inline const Message<> onBoxCount{"OnRefreshBoxNum"};  // boxes have come while it is open
inline const Message<MergeEvent> onMergeEvent{"OnMergeEvent"};

}  // namespace game
