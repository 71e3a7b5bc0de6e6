#include "platform/drawing/batches.h"

#include <algorithm>

namespace platform {
namespace {

constexpr int lookBack = 8;
constexpr size_t mostRects = 64;  // more are merged: a coarser answer, never a wrong one

bool overlap(const Rect& a, const Rect& b) {
    return a.x < b.right() && b.x < a.right() && a.y < b.top() && b.y < a.top();
}

Rect around(const Rect& a, const Rect& b) {
    const float x = std::min(a.x, b.x), y = std::min(a.y, b.y);
    return {x, y, std::max(a.right(), b.right()) - x, std::max(a.top(), b.top()) - y};
}

void cover(DrawBatch& batch, const Rect& area) {
    // Neighbours, such as the letters of a word, become one rectangle.
    const Rect both = around(batch.covered.back(), area);
    const Rect& last = batch.covered.back();
    const bool neighbours = both.w * both.h <= 1.25f * (last.w * last.h + area.w * area.h);
    if (neighbours || batch.covered.size() == mostRects)
        batch.covered.back() = both;
    else
        batch.covered.push_back(area);
}

}  // namespace

DrawBatch& BatchList::batchFor(int texture, Rect area) {
    int place = count_;
    for (int i = count_ - 1; i >= std::max(0, count_ - lookBack); --i) {
        DrawBatch& batch = batches_[i];
        if (batch.texture == texture) {
            cover(batch, area);
            return batch;
        }
        if (std::any_of(batch.covered.begin(), batch.covered.end(),
                        [&](const Rect& r) { return overlap(r, area); }))
            break;
        place = i;
    }
    // As early as it can be: what comes next may still join those that now lie above it.
    if (count_ == int(batches_.size())) batches_.emplace_back();
    std::rotate(batches_.begin() + place, batches_.begin() + count_, batches_.begin() + count_ + 1);
    ++count_;
    DrawBatch& batch = batches_[size_t(place)];
    batch.texture = texture;
    batch.vertices.clear();
    batch.indices.clear();
    batch.covered.clear();
    batch.covered.push_back(area);
    return batch;
}

std::span<const DrawBatch> BatchList::batches() const { return {batches_.data(), size_t(count_)}; }

}  // namespace platform
