#include "engine/pieces/power_up_planner.h"

#include <algorithm>

#include "engine/board/jewel_pool.h"
#include "engine/board/live_level.h"
#include "engine/core/power_up_type.h"
#include "engine/pieces/drop_shapes.h"
#include "engine/pieces/planned_match.h"
#include "engine/pieces/settled_board.h"
#include "platform/base/random.h"

namespace engine {

void PowerUpPlanner::owePowerUp(Kind kind) {
    if (!owes(kind)) owed_.push_back(kind);
}

bool PowerUpPlanner::owes(Kind kind) const { return std::ranges::find(owed_, kind) != owed_.end(); }

// Not while pieces are being cleared, nor when those that fall will match: what comes in would fall further.
void PowerUpPlanner::planPowerUps() {
    if (owed_.empty() || !queues_.empty() || liveLevel().mode() != GameEnum::LevelMode::Play ||
        livePieces()->isDestroyingJewels())
        return;
    SettledBoard& settled = SettledBoard::live();
    settled.refresh();
    if (settled.hasMatch()) return;
    std::vector<Shape> shapes;
    for (const Kind kind : owed_)
        if (auto shape = findShape(kind)) shapes.push_back(std::move(*shape));
    if (shapes.empty()) return;
    auto chosen = std::ranges::find(shapes, Kind::colorBomb, &Shape::kind);
    if (chosen == shapes.end()) chosen = shapes.begin() + Random::shared().range(0, int(shapes.size()));
    if (chosen->color == Color::none)
        if (const JewelPool::Colors pool = livePieces()->colorsToDrawFrom({}, true); !pool.empty())
            chosen->color = pool.front();

    const auto match = std::make_shared<PlannedMatch>(chosen->places.size());
    for (const auto& [entry, rest] : settled.arrivals()) {
        const bool planned = std::ranges::find(chosen->places, rest) != chosen->places.end();
        queues_[CellMath::cellKey(entry)].push_back(planned ? PlannedPiece{chosen->color, match}
                                                            : PlannedPiece());
    }
    lastPaid_ = chosen->kind;
    clearOwedPowerUps();
}

// Of new pieces alone, whose colour is chosen later; else together with pieces of the board.
std::optional<PowerUpPlanner::Shape> PowerUpPlanner::findShape(Kind kind) const {
    const SettledBoard& settled = SettledBoard::live();
    const auto isNew = [&](Cell cell) { return settled.willCome(cell); };
    for (const auto& [entry, anchor] : settled.arrivals()) {
        if (!isNew(anchor)) continue;
        for (Color color : {Color::none, Color::red, Color::green, Color::blue, Color::pink, Color::yellow}) {
            const auto cells = findDropShape(kind, anchor, [&](Cell cell) {
                return isNew(cell) || (color != Color::none && settled.colorAt(cell) == color);
            });
            if (cells.empty()) continue;
            Shape shape{kind, color, {}};
            std::ranges::copy_if(cells, std::back_inserter(shape.places), isNew);
            return shape;
        }
    }
    return std::nullopt;
}

PowerUpPlanner::PlannedPiece PowerUpPlanner::takeNext(Cell entry) {
    const int key = CellMath::cellKey(entry);
    std::vector<PlannedPiece>* queue = findValue(queues_, key);
    if (!queue) return {};
    PlannedPiece next = std::move(queue->front());
    queue->erase(queue->begin());
    if (queue->empty()) queues_.erase(key);
    return next;
}

void PowerUpPlanner::countSameColorInRow(int column, int row, Color color) {
    const Run last = runs_.get(column, row);
    const bool goesOn = color != Color::none && color == last.color;
    runs_.set(column, row, {color, goesOn ? last.length + 1 : 1});
}

PowerUpPlanner::Color PowerUpPlanner::colorOfLongRun(int column, int row) const {
    const Run run = runs_.get(column, row);
    return run.length >= 5 ? run.color : Color::none;
}

}  // namespace engine
