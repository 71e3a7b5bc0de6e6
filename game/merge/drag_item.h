// A thing on the board of the merge game. It answers fingers: it swells when it is pressed, follows a drag,
// and tells where it was dropped or that it was tapped twice (merge_messages.h). What then happens is the
// matter of the window, which owns all things and says where they fly.
#pragma once

#include <optional>

#include "game/merge/merge_cell_view.h"
#include "platform/drawing/image.h"
#include "platform/motion/tween.h"
#include "platform/ui/pointer.h"

namespace game {

class DragItem : public PointerTarget {
    COMPONENT(DragItem, PointerTarget)
  public:
    static DragItem* on(int cell, const Object& things);  // among them

    void init(int cell, const MergeCell& content);
    int cell() const { return cell_; }  // noCell once it leaves
    const MergeCell& content() const { return content_; }

    // To its cell, which may be another one now.
    void moveTo(int cell);                     // from near by
    void flyTo(int cell);                      // back home along a bow, or out of the way
    void arriveFrom(Vec3 place, float delay);  // thrown onto the board

    void become(const MergeCell& content);  // two have merged here
    void give();                            // it has thrown something and stays
    void leave();
    void burst();
    void flyInto(Object& place, float delay, std::function<void()> arrived);  // and is gone

    void onCreate() override;
    void onDisable() override;
    bool onPress(const PointerEvent& event) override;
    void onRelease(const PointerEvent& event) override;
    void onClick(const PointerEvent& event) override;
    bool onDragBegin(const PointerEvent& event) override;
    void onDrag(const PointerEvent& event) override;
    void onDragEnd(const PointerEvent& event) override;

  private:
    void uncover(int cell, float delay);
    void burstBubble(int cell);
    void glowFor(int held, Vec2 place);
    void setCanDrag(bool can) { canDrag_ = can; }
    void show(bool glows);  // the thing in hand merges with it

    void look() const;
    void letGo();
    Sequence tapAlone();  // unless a second one follows
    void refuse();

    static inline Ref<DragItem> held_;  // one finger moves things

    Ref<Object> icon_, cover_, lock_, bubble_, glow_;
    Ref<Object> appearEffect_, mergeEffect_, boxBreakEffect_, burstEffect_;
    int cell_ = 0;
    MergeCell content_;
    std::optional<int64_t> finger_;  // that holds it
    bool mayTap_ = false;            // the latest press took hold of it
    bool canDrag_ = true;
    bool dragging_ = false, dragged_ = false, flying_ = false;
    Vec2 grip_;  // from the finger to its middle
    SequenceHandle firstTap_;
};

}  // namespace game
