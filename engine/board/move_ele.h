// An obstacle that walks along one of the level's jump lines by jumping from cell to cell: dogs and jumpers.
// The game's classes decide when it moves and what happens at the end of its way.
#pragma once

#include <span>
#include <vector>

#include "engine/board/block.h"
#include "platform/motion/easing.h"
#include "platform/motion/state_machine.h"

namespace engine {

class MoveEle : public Block {
    COMPONENT(MoveEle, Block)
  public:
    enum class jumpDir { NONE, LEFT, RIGHT, UP, DOWN };

    float readyTime = 0.15f;  // it crouches before a jump
    float jumpTime = 0.4f;
    float jumpReadyTimePercent = 0.5f;  // the part of jumpTime in which it takes off, before it moves
    Ease jumpMoveEase = Ease::outQuint;

    int lineIndex = -1;     // number of its jump line
    int curIndex = 0;       // where on the line it stands
    bool complete = false;  // at the end of its way

    void onCreate() override;
    void Init(std::vector<int> l, int index);
    const std::vector<int>& line() const { return _line; }  // cell keys
    std::span<const int> lastLine() const;                  // what is left of it, from its own cell on
    void SetLives(int lives) { HitLives = lives; }
    void SetItemConfig(std::shared_ptr<N_ItemConfig> c) { _itemConfig = std::move(c); }  // shared, not copied
    bool busing() const { return walk_.running(); }

    // Steps that it still has to walk.
    void AddMoveCount() { ++_moveCount; }
    void SubMoveCount() { --_moveCount; }
    int GetMoveCount() const { return _moveCount; }
    int GetTheNumberOfStepsLeft() const { return int(_line.size()) - 1 - curIndex - _moveCount; }

    void OnHit(const BlockHit&) override {}
    void AddCirrus(Block*, int) override {}
    void SetLocation(int _column, int _row) override { column = _column, row = _row; }
    SavedState GetStateData() const override;
    void SetStateData(const SavedState& state) override;

    static jumpDir GetDir(Vec3 curPos, Vec3 targetPos);

  protected:
    jumpDir GetDir() const;  // at its place on the line
    void UpdateDir(jumpDir dir);
    // The beginning of a jump; whoever starts it moves the object when it has ended.
    Sequence Jump(Vec3 curPos, Vec3 targetPos);
    void setPace(float pace);  // a factor of all its times, for those who have far to go
    float pace() const { return _pace; }
    void PlayJumpReadyAni(jumpDir dir = jumpDir::RIGHT);
    void PlayJumpAni();
    void PlayEndAni(jumpDir dir = jumpDir::NONE);

    Ref<StateMachine> _animator;
    SequenceHandle walk_;

  private:
    void InitDir();
    jumpDir dirTo(int cellKey) const;
    void setFlag(std::string_view name, bool value);

    std::vector<int> _line;
    float _pace = 1;
    int _moveCount = 0;
};

}  // namespace engine
