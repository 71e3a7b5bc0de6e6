// The records that the game sends of each play of a level.
#pragma once

#include "engine/core/piece_color.h"
#include "engine/level/parts/part.h"
#include "engine/level/reports.h"
#include "platform/base/clock.h"

namespace engine {

class LevelReports : public LevelPart {
  public:
    using LevelPart::LevelPart;

    void begin();
    void send(GameEnum::ReportEvent type);
    const std::array<std::string, 4>& startBoosters() const { return startReport.item; }

    LevelStartReport startReport;
    LevelEndReport endReport;
    LevelPauseReport pauseReport;
    DateTime began;      // the level
    int pausedTime = 0;  // seconds
};

}  // namespace engine
