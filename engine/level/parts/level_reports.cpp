#include "engine/level/parts/level_reports.h"

#include "engine/board/live_level.h"
#include "engine/level/level_controller.h"
#include "engine/level/level_game.h"
#include "engine/level/level_progress.h"
#include "platform/base/clock.h"

namespace engine {

void LevelReports::begin() {
    const LiveLevel& live = liveLevel();
    began = Clock::shared().local();
    std::string key = began.text();
    for (char& c : key)
        if (c == ':' || c == '/' || c == ' ') c = '.';
    const std::string level = std::to_string(LevelGame::current().reportedLevel());

    startReport.message = startReport.type = enumName(GameEnum::ReportKind::Start);
    startReport.level = level;
    startReport.key = key;
    const auto chosen = [&](int count, size_t slot) {
        return std::to_string(live.start.areFree[slot] ? 0 : count);
    };
    // The second and the third are reported the other way round.
    startReport.item = {chosen(live.start.line, 0), chosen(live.start.colorBomb, 2),
                        chosen(live.start.bomb, 1), live.start.forVideo ? "1" : "0"};
    endReport.message = enumName(GameEnum::ReportKind::Level);
    endReport.level = level;
    pauseReport.message = enumName(GameEnum::ReportKind::Pause);
    pauseReport.level = std::to_string(liveLevel().start.number);
    pauseReport.key = key;
}

void LevelReports::send(GameEnum::ReportEvent type) {
    const int score = std::clamp(liveLevel().run.score, 0, 999999);

    LevelEndReport::Result end;
    end.type = enumName(type);
    end.star = liveLevel().stars();
    end.score = score;
    LevelProgress::countTargets(liveBoard());
    size_t place = 0;
    for (const auto& [target, info] : liveLevel().run.targets) {
        if (place == end.target.size()) break;
        if (type == GameEnum::ReportEvent::Loser && info.isComplete()) continue;  // what was missing
        const int left = LevelProgress::amountLeftOf(target);
        end.target[place++] = left == -1 ? info.current : left;
    }
    if (liveLevel().run.wasNearlyWon) end.nearWinSamples = LevelProgress::samplesText();
    end.item = liveLevel().run.boosterUses;
    end.first = liveLevel().isFirstTry;
    endReport.fill(startBoosters(), end);
    LevelGame::current().sendReport();
}

}  // namespace engine
