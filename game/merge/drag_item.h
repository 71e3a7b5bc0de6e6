// A thing on the board of the merge game. It answers fingers: it swells when it is pressed, follows a drag,
// and tells the panel where it was dropped or that it was tapped twice. What then happens is the panel's
// matter (merge_panel.h), which owns all things and says where they fly.
#pragma once

#include <optional>

#include "game/merge/merge_board.h"
#include "platform/drawing/image.h"
#include "platform/motion/tween.h"
#include "platform/ui/pointer.h"

namespace game {

using namespace platform;

class MergePanel;

class DragItem : public PointerTarget {
    COMPONENT(DragItem, PointerTarget)
  public:
    void Init(int cell, const MergeCell& content);
    int cell() const { return cell_; }
    const MergeCell& content() const { return content_; }

    // To its cell, which may be another one now.
    void moveTo(int cell);                     // from near by
    void flyTo(int cell);                      // back home along a bow, or out of the way
    void arriveFrom(Vec3 place, float delay);  // thrown onto the board

    void become(const MergeCell& content);  // two have merged here
    void uncover(float delay);
    void give();  // it has thrown something and stays
    void leave();
    void Show(bool glows);  // the thing in hand merges with it

    void onDisable() override;
    bool onPress(const PointerEvent& event) override;
    void onRelease(const PointerEvent& event) override;
    void onClick(const PointerEvent& event) override;
    bool onDragBegin(const PointerEvent& event) override;
    void onDrag(const PointerEvent& event) override;
    void onDragEnd(const PointerEvent& event) override;

  private:
    MergePanel& panel() const;
    void look() const;
    void letGo();
    Sequence tapAlone();  // unless a second one follows
    void refuse();

    Ref<Object> icon_, HideGame_, LockGame_, PropLight2_;
    Ref<Object> appearEffect_, mergeEffect_, boxBreakEffect_;
    int cell_ = 0;
    MergeCell content_;
    std::optional<int64_t> finger_;  // that holds it
    bool mayTap_ = false;            // the latest press took hold of it
    bool dragging_ = false, dragged_ = false, flying_ = false;
    Vec2 grip_;  // from the finger to its middle
    SequenceHandle firstTap_;
};

}  // namespace game
