// The window of the merge game (content/templates/UI/Merge/MergeSystem.xml): the bar of the twelve grades,
// the board, boxes and bag. What the player does goes to MergeGame, which answers with steps that have
// happened already; the panel shows them. Its files by topic:
//
//   merge_panel.cpp  creation, buttons, what things report
//   merge_steps.cpp  how each step looks
#pragma once

#include <array>

#include "game/merge/drag_item.h"
#include "game/merge/merge_game.h"
#include "game/merge/preview_bubble.h"
#include "game/merge/slider_data.h"
#include "platform/drawing/text.h"
#include "platform/ui/button.h"
#include "platform/ui/scroll_view.h"

namespace game {

class MergeHint;

class MergePanel : public PointerTarget {
    COMPONENT(MergePanel, PointerTarget)
  public:
    static inline Ref<MergePanel> current;

    static constexpr float cellSize = 100;  // in the board's own units
    static Vec3 placeOf(int cell);          // from the middle of the board

    void onCreate() override;
    void onStart() override;
    void onUpdate() override;
    void onDestroy() override;
    void onPressInside(const PointerEvent& event) override;  // closes the bubble

    void OnClickBoxBtn();
    void OnClickCabinetBtn();
    void OnClickHintBtn();
    void OnClickPlayLevelBtn();

    // --- for the things on the board ---
    bool hold(DragItem& thing);  // false while another one is in hand
    void letGo(const DragItem& thing);
    bool mayDrag() const;
    void glowFor(const DragItem& held);  // those near by with which it merges
    void dragBegan(const DragItem& thing);
    void drop(DragItem& thing);
    void use(DragItem& thing);
    void preview(MergeDragItemType kind, Object& place);  // what it is worth

    // --- for the tutorial and scripts ---
    const Object& board() const { return *board_; }
    DragItem* thing(int cell) const { return things_[size_t(cell)].get(); }
    DragItem* find(MergeDragItemType kind) const;  // one that is free

  private:
    friend class MergeHint;

    void fitBoard();
    void makeCells();
    DragItem* make(int cell);
    void RefreshPanel();
    void showCoins() const;
    float barPosition() const;
    void scrollBar(float position, float time);
    int cellFor(const DragItem& dropped) const;
    void select(int cell);  // none for -1

    // --- merge_steps.cpp ---
    void play(const MergeSteps& steps);
    Vec3 sourceOf(int from) const;
    void showMerge(const MergeStep& step);
    void showPlaced(const MergeStep& step, float delay);
    Sequence flyToBag(Vec3 from, float delay);
    Sequence OpenMergeNewUnLock(int grade, Vec3 from, std::vector<engine::GameItemConf> gift);
    void MergeGetDoubleClickAward(const MergeStep& step);
    void say(std::string_view text, float delay);

    Ref<Object> board_, cells_, itemRoot_, frame_;
    Ref<Button> BoxBtn_, CabinetBtn_, playLevelBtn_;
    Ref<Image> boxPicture_;
    Ref<Text> BoxBtnRedText_, CabinetBtnRedText_, coins_;
    Ref<ScrollView> scrollRect_;
    Ref<PreviewBubble> previewBubble_;
    Ref<Object> NewFlyItem_;  // copied for each new grade
    Ref<Object> Root_;        // over everything else
    Ref<MergeHint> hint_;

    std::array<Ref<DragItem>, MergeBoard::cellCount> things_;
    std::array<Ref<SliderData>, 13> stages_;  // by grade
    Ref<DragItem> held_;
    MergeDragItemType previewed_{}, closedByPress_{};
    bool isLockTipShow_ = false;
};

}  // namespace game
