#include "engine/board/move_ele.h"

#include <algorithm>

namespace engine {

DESCRIBE(MoveEle) {
    c.field("readyTime", &MoveEle::readyTime);
    c.field("jumpTime", &MoveEle::jumpTime);
    c.field("jumpReadyTimePercent", &MoveEle::jumpReadyTimePercent);
    c.field("jumpMoveEase", &MoveEle::jumpMoveEase, easeChoices());
}

void MoveEle::onCreate() { _animator = object().get<StateMachine>(); }

void MoveEle::Init(std::vector<int> l, int index) {
    _line = std::move(l);
    lineIndex = index;
    UpdateDir(GetDir());
    InitDir();
}

std::span<const int> MoveEle::lastLine() const {
    return std::span(_line).subspan(std::min(size_t(curIndex), _line.size()));
}

SavedState MoveEle::GetStateData() const {
    SavedState state = Block::GetStateData();
    state.set("curIndex", curIndex);
    state.set("lastLine", ValueList(lastLine().begin(), lastLine().end()));
    state.set("lineIndex", lineIndex);
    return state;
}

// Its way is that of its line, on which it stands where the board has it.
void MoveEle::SetStateData(const SavedState& state) {
    Block::SetStateData(state);
    const int cell = Utils::Coordinate2Int(column, row), saved = state.getInt("curIndex", curIndex);
    if (saved >= 0 && saved < int(_line.size()) && _line[size_t(saved)] == cell)
        curIndex = saved;
    else if (const auto here = std::ranges::find(_line, cell); here != _line.end())
        curIndex = int(here - _line.begin());
    InitDir();
}

MoveEle::jumpDir MoveEle::GetDir(Vec3 curPos, Vec3 targetPos) {
    if (curPos.y == targetPos.y) return targetPos.x > curPos.x ? jumpDir::RIGHT : jumpDir::LEFT;
    if (curPos.x != targetPos.x) return jumpDir::RIGHT;
    return targetPos.y > curPos.y ? jumpDir::UP : jumpDir::DOWN;
}

MoveEle::jumpDir MoveEle::dirTo(int cellKey) const {
    const KwVector2Int cell = Utils::Int2Coordinate(cellKey);
    return GetDir({float(column), float(row)}, {float(cell.x), float(cell.y)});
}

MoveEle::jumpDir MoveEle::GetDir() const {
    const int reference = curIndex == 0 ? 1 : curIndex - 1;
    if (_line.size() < 2 || reference < 0 || reference >= int(_line.size())) return jumpDir::RIGHT;
    return dirTo(_line[size_t(reference)]);
}

void MoveEle::InitDir() {
    if (curIndex >= 0 && curIndex + 1 < int(_line.size())) UpdateDir(dirTo(_line[size_t(curIndex) + 1]));
}

void MoveEle::UpdateDir(jumpDir dir) {
    if (dir == jumpDir::NONE) return;
    object().setLocalScale({dir == jumpDir::LEFT ? -1.f : 1.f, 1});
    if (_animator) _animator->setInt("dir", int(dir));
}

Sequence MoveEle::Jump(Vec3 curPos, Vec3 targetPos) {
    const jumpDir dir = GetDir(curPos, targetPos);
    UpdateDir(dir);
    const bool jumping =
        _animator && (_animator->is("jump") || _animator->is("up_jump") || _animator->is("down_jump"));
    if (!jumping) {
        PlayJumpReadyAni(dir);
        co_await seconds(readyTime * _pace);
    }
    PlayJumpAni();
    co_await seconds(jumpTime * _pace * jumpReadyTimePercent);
}

void MoveEle::setPace(float pace) {
    _pace = pace;
    if (_animator) _animator->speed = 1 / pace;
}

void MoveEle::setFlag(std::string_view name, bool value) {
    if (_animator) _animator->setBool(name, value);
}

void MoveEle::PlayJumpReadyAni(jumpDir dir) {
    setFlag("jump_end", false);
    setFlag(dir == jumpDir::DOWN ? "ready_down"
            : dir == jumpDir::UP ? "ready_up"
                                 : "ready_left_or_right",
            true);
}

void MoveEle::PlayJumpAni() { setFlag("jump", true); }

void MoveEle::PlayEndAni(jumpDir dir) {
    for (const char* flag : {"ready_left_or_right", "ready_up", "ready_down", "jump"}) setFlag(flag, false);
    UpdateDir(dir);
    setFlag("jump_end", true);
}

}  // namespace engine
