#include <algorithm>

#include "engine/board/line_jumper.h"

namespace engine {

DESCRIBE(LineJumper) {
    c.field("readyTime", &LineJumper::readyTime);
    c.field("jumpTime", &LineJumper::jumpTime);
    c.field("takeOffShare", &LineJumper::takeOffShare);
    c.field("jumpMoveEase", &LineJumper::jumpMoveEase, easeChoices());
}

void LineJumper::onCreate() { animator_ = object().get<StateMachine>(); }

void LineJumper::init(std::vector<int> l, int index) {
    line_ = std::move(l);
    lineIndex = index;
    face(lookDirection());
    faceNextCell();
}

std::span<const int> LineJumper::restOfLine() const {
    return std::span(line_).subspan(std::min(size_t(placeOnLine), line_.size()));
}

SavedState LineJumper::stateData() const {
    SavedState state = Block::stateData();
    state.set("curIndex", placeOnLine);
    state.set("lastLine", ValueList(restOfLine().begin(), restOfLine().end()));
    state.set("lineIndex", lineIndex);
    return state;
}

// Its way is that of its line, on which it stands where the board has it.
void LineJumper::readState(const SavedState& state) {
    Block::readState(state);
    const int cell = CellMath::cellKey(column, row), saved = state.getInt("curIndex", placeOnLine);
    if (saved >= 0 && saved < int(line_.size()) && line_[size_t(saved)] == cell)
        placeOnLine = saved;
    else if (const auto here = std::ranges::find(line_, cell); here != line_.end())
        placeOnLine = int(here - line_.begin());
    faceNextCell();
}

LineJumper::JumpDirection LineJumper::lookDirection(Vec3 from, Vec3 to) {
    if (from.y == to.y) return to.x > from.x ? JumpDirection::right : JumpDirection::left;
    if (from.x != to.x) return JumpDirection::right;
    return to.y > from.y ? JumpDirection::up : JumpDirection::down;
}

LineJumper::JumpDirection LineJumper::dirTo(int cellKey) const {
    const Cell cell = CellMath::cellOfKey(cellKey);
    return lookDirection({float(column), float(row)}, {float(cell.x), float(cell.y)});
}

LineJumper::JumpDirection LineJumper::lookDirection() const {
    const int reference = placeOnLine == 0 ? 1 : placeOnLine - 1;
    if (line_.size() < 2 || reference < 0 || reference >= int(line_.size())) return JumpDirection::right;
    return dirTo(line_[size_t(reference)]);
}

void LineJumper::faceNextCell() {
    if (placeOnLine >= 0 && placeOnLine + 1 < int(line_.size())) face(dirTo(line_[size_t(placeOnLine) + 1]));
}

void LineJumper::face(JumpDirection dir) {
    if (dir == JumpDirection::none) return;
    object().setLocalScale({dir == JumpDirection::left ? -1.f : 1.f, 1});
    if (animator_) animator_->setInt("dir", int(dir));
}

Sequence LineJumper::jump(Vec3 from, Vec3 to) {
    const JumpDirection dir = lookDirection(from, to);
    face(dir);
    const bool jumping =
        animator_ && (animator_->is("jump") || animator_->is("up_jump") || animator_->is("down_jump"));
    if (!jumping) {
        showCrouch(dir);
        co_await seconds(readyTime * pace_);
    }
    showJump();
    co_await seconds(jumpTime * pace_ * takeOffShare);
}

void LineJumper::setPace(float pace) {
    pace_ = pace;
    if (animator_) animator_->speed = 1 / pace;
}

void LineJumper::setFlag(std::string_view name, bool value) {
    if (animator_) animator_->setBool(name, value);
}

void LineJumper::showCrouch(JumpDirection dir) {
    setFlag("jump_end", false);
    setFlag(dir == JumpDirection::down ? "ready_down"
            : dir == JumpDirection::up ? "ready_up"
                                       : "ready_left_or_right",
            true);
}

void LineJumper::showJump() { setFlag("jump", true); }

void LineJumper::showLanding(JumpDirection dir) {
    for (const char* flag : {"ready_left_or_right", "ready_up", "ready_down", "jump"}) setFlag(flag, false);
    face(dir);
    setFlag("jump_end", true);
}

}  // namespace engine
