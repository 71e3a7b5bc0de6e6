// What the pieces of the merge game tell one another. Cells are numbers, row by row from the upper left;
// places are the world's.
#pragma once

#include "game/merge/merge_kinds.h"
#include "game/merge/message_center.h"
#include "platform/base/geometry.h"

namespace game {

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
inline const Message<int> OnMergeChequerSelection{"OnMergeChequerSelection"};  // that one, or noCell
inline const Message<int, Vec2> OnMergeHold{"OnMergeHold"};  // from this cell, over this place of the board
inline const Message<int, Vec2> OnMergeDrop{"OnMergeDrop"};
inline const Message<MergeDragItemType> OnMergeRest{"OnMergeRest"};  // it has arrived, or was made
inline const Message<int> OnDoubleClickDragItem{"OnDoubleClickDragItem"};
inline const Message<int, Vec3> OnMergeBubbleClick{"OnMergeBubbleClick"};

// --- to things ---
inline const Message<int, float> OnShowItem{"OnShowItem"};  // it is uncovered, after so many seconds
inline const Message<bool> OnMergeMayDrag{"OnMergeMayDrag"};

// --- bubbles ---
inline const Message<int> OnOpenBubbleTip{"OnOpenBubbleTip"};  // asks whether to burst it
inline const Message<int> OnBreakBubble{"OnBreakBubble"};
inline const Message<int> OnBubbleUnLock{"OnBubbleUnLock"};  // what was in it is free

// --- the bar, by grade ---
inline const Message<int> OnSetSliderValue{"OnSetSliderValue"};  // the way from it to the next is done
inline const Message<int> OnSetIconActive{"OnSetIconActive"};

// --- to the window and the tutorial ---
inline const Message<MergeDragItemType, Vec3> OpenMergePropAwardTip{"OpenMergePropAwardTip"};
inline const Message<> OpenMergeHelp{"OpenMergeHelp"};
inline const Message<> OnRefreshBoxNum{"OnRefreshBoxNum"};  // boxes have come while it is open
inline const Message<MergeEvent> OnMergeEvent{"OnMergeEvent"};

}  // namespace game
