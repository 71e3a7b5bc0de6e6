#include "engine/level/parts/tally.h"

#include "engine/board/live_level.h"
#include "engine/level/level_controller.h"
#include "engine/level/level_saver.h"
#include "platform/base/clock.h"

namespace engine {

namespace {

LevelRun& run() { return liveLevel().run; }

}  // namespace

void LevelTally::begin() {
    const LevelSaver& saves = LevelSaver::instance();
    const Json* saved = saves.hasSave ? saves.gameValue(savedTime) : nullptr;
    setTime(saved && saved->is_number() ? saved->get<float>() : float(liveLevel().timeLimit));
}

void LevelTally::update() {
    if (!builtBoard() || liveLevel().timeLimit < 1 || mode() != GameEnum::LevelMode::Play) return;
    run().secondsLeft = std::max(0.0f, run().secondsLeft - frameTime);
    // The last target may be met while its piece still flies.
    if (run().secondsLeft == 0 && !controller.winIfComplete()) controller.ending.onTimeUp();
}

void LevelTally::setTime(float seconds) { run().secondsLeft = std::clamp(seconds, 0.0f, 100000.0f); }

void LevelTally::useMove() {
    ++run().movesUsed;
    run().movesLeft = std::max(run().movesLeft - 1, 0);
}

bool LevelTally::countsMoves() const { return builtBoard() && liveLevel().timeLimit < 1; }

void LevelTally::setMoves(int left) {
    if (!countsMoves()) return;
    run().movesLeft = std::max(left, 0);
    if (left < 1) controller.winIfComplete();
}

void LevelTally::addMoves(int more) {
    if (!countsMoves()) return;
    if (run().movesLeft == 0) run().boughtMoves += more;
    setMoves(run().movesLeft + more);
}

void LevelTally::scoreHit(Vec3 place, PieceColor color) {
    if (mode() != GameEnum::LevelMode::Play) return;
    const int points = std::clamp(10 * liveLevel().comboCount, 10, 100);
    addScore(points);
    LevelGame::current().scored(points, place, color);
}

void LevelTally::addScore(int points) { run().score += points; }

void LevelTally::collect(GameEnum::TargetType type, int number) {
    if (LevelTarget* target = findValue(run().targets, type)) target->advance(number);
}

void LevelTally::changeTarget(GameEnum::TargetType type, int collected) {
    LevelTarget* target = findValue(run().targets, type);
    if (!target || target->completed) return;
    target->advance(collected);
    showTarget(*target);
}

void LevelTally::setTarget(GameEnum::TargetType type, int number) {
    LevelTarget* target = findValue(run().targets, type);
    if (!target || target->completed) return;
    target->current = target->countsUp ? std::min(number, target->goal) : number;
    showTarget(*target);
}

void LevelTally::showTarget(LevelTarget& target) {
    target.completed = target.isComplete();
    LevelGame::current().targetChanged(target.targetType);
    if (target.completed) controller.winIfComplete();
}

}  // namespace engine
