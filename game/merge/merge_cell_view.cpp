#include "game/merge/merge_cell_view.h"

#include "game/merge/merge_messages.h"
#include "platform/drawing/image.h"
#include "platform/motion/tween.h"

namespace game {

DESCRIBE(MergeCellView) { c.field("selectFrame", &MergeCellView::selectFrame_); }

Vec3 MergeCellView::placeOf(int cell) {
    const auto column = float(cell % MergeBoard::columns), row = float(cell / MergeBoard::columns);
    return {(column - 0.5f * (MergeBoard::columns - 1)) * size, (0.5f * (MergeBoard::rows - 1) - row) * size,
            0};
}

void MergeCellView::init(int cell) {
    id_ = cell;
    object().setLocalPosition(placeOf(cell));
    const bool odd = (cell / MergeBoard::columns + cell % MergeBoard::columns) % 2 != 0;
    object().get<Image>()->picture = Picture(odd ? "mergeCellB" : "mergeCellA");
}

void MergeCellView::onCreate() { onMergeSelection.add(*this, &MergeCellView::showSelection); }

void MergeCellView::showSelection(int cell) {
    selectFrame_->setActive(cell == id_);
    if (cell != id_) return;
    object().setLastChild();  // the frame lies over its neighbours
    selectFrame_->setLocalScale({0.7f, 0.7f});
    scaleTo(*selectFrame_, 1, 0.3f).ease(Ease::outBack);
}

}  // namespace game
