#include "engine/level/level_progress.h"

#include "engine/board/live_level.h"

namespace engine {

void LevelProgress::countTargets(Board& board) { Work::live() = workLeft ? workLeft(board) : Work(); }

int LevelProgress::amountLeftOf(GameEnum::TargetType t) {
    const int* left = findValue(Work::live().targets, t);
    return left ? *left : -1;
}

int LevelProgress::amountLeft() {
    if (Board* board = builtBoard()) countTargets(*board);
    int sum = 0;
    for (const auto& [target, left] : Work::live().targets) sum += left;
    for (const auto& [obstacle, left] : Work::live().obstacles) sum += left;
    return sum;
}

void LevelProgress::noteSample(int curMove, int maxMove) {
    LevelRun& run = liveLevel().run;
    if (curMove < 0 || curMove > maxMove || maxMove < 1 || run.boughtMoves > 0) return;
    auto& samples = run.workLeft;
    const float before = float(curMove + 1) / float(maxMove), now = float(curMove) / float(maxMove);
    if (before >= 1) {
        if (samples[0] == -1) samples[0] = amountLeft();
        return;
    }
    const auto passed = [&](float share) { return now <= share && share < before; };
    const int sample = passed(0.8f)   ? 1
                       : passed(0.6f) ? 2
                       : passed(0.4f) ? 3
                       : passed(0.2f) ? 4
                       : curMove == 3 ? 5
                       : curMove == 1 ? 6
                       : curMove == 0 ? 7
                                      : -1;
    if (sample < 0) return;
    const int left = samples[size_t(sample)] = amountLeft();

    bool& toReport = run.wasNearlyWon;
    const bool nearWin = sample == 6 ? left <= 6 : sample == 7 && left <= 3 && !toReport;
    if (nearWin) toReport = true;
}

std::string LevelProgress::samplesText() {
    std::string text;
    for (int sample : liveLevel().run.workLeft) {
        if (!text.empty()) text += ',';
        text += std::to_string(sample);
    }
    return text;
}

}  // namespace engine
