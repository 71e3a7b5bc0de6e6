/*
 * Builds a level from its summary: the shared board state is sized and the random numbers are
 * reseeded before the elements are laid, and the rules and targets follow. The constructor writes
 * to BoardState as well as to the Level, so building one replaces the limits, fruit counts and
 * targets held there. Without a configuration it stops early, with levelData created but not
 * initialised.
 */
#include "engine/board/level.h"

#include "engine/board/level_data.h"
#include "engine/board/level_summary.h"
#include "engine/core/event_system.h"
#include "engine/core/hooks.h"
#include "engine/level/robots.h"
#include "platform/base/clock.h"
#include "platform/base/log.h"
#include "platform/base/random.h"

namespace engine {

Level::Level(int levelNumber, GameEnum::LevelCategory category)
    : levelNumber(levelNumber), levelData(std::make_shared<LevelData>()) {
    LevelSummary summary(levelNumber, category);
    BoardState& map = BoardState::instance();
    levelConfig = map.levelConfig = summary.levelConfig;
    if (!levelConfig) {
        logError("Can't find level confit:", levelNumber);
        return;
    }
    const LevelSettings& base = levelConfig->settings;
    map.init(levelConfig->columns, levelConfig->rows);
    // Only the part below a second, 0 to 999, becomes the seed, so there are at most a thousand
    // different starts.
    const int64_t milliseconds = Clock::shared().local().ticks / (DateTime::perSecond / 1000) % 1000;
    Random::shared().reseed(uint64_t(milliseconds));

    levelData->init(levelNumber, levelConfig);
    if (!BoardHooks::instance().isWithoutController()) levelData->layElements();
    map.top = levelConfig->rows, map.bottom = 0;
    levelData->setRowsInView(map.top, map.bottom);

    columns = realColumns = levelConfig->columns;
    rows = levelConfig->rows;
    cameraShift = base.cameraShift;
    maxMoves = summary.maxMoves;
    if (AutoTest::testing && category == GameEnum::LevelCategory::normal) maxMoves *= 5;
    twoStarScore = summary.twoStarScore;
    threeStarScore = summary.threeStarScore;
    timeLimit = summary.timeLimit;
    // These pointers share ownership of the whole configuration but point at one table inside it,
    // so nothing is copied.
    colorSwitches = {levelConfig, &base.colorSwitches};
    colorWeights = {levelConfig, &base.colorWeights};
    isLesson = hasTutorial();
    needsPuzzles = true;
    map.fruitCount = map.fruitLeft = base.fruitCount;
    map.switchLock = base.switchLock;
    map.run.targets = std::move(summary.targets);
    tallLevel.init(levelConfig->tallLevelScreens);
}

bool Level::hasTutorial() {
    const std::span<const int> levels = BoardHooks::instance().lessonLevels();
    return std::ranges::find(levels, BoardState::instance().start.number) != levels.end();
}

}  // namespace engine
