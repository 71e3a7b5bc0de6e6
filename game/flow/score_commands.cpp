// Lets scripts restore results in the form of older versions, and look at them.
#include "game/flow/old_results.h"
#include "platform/base/log.h"
#include "platform/driver/driver.h"

namespace game {

namespace {

const DriverCommand restoring("oldresults", "TEXT", [](Driver&, const ScriptWords& words) {
    logInfo(OldResults::restoreProgress(words.text(0)), " results were better");
});
const DriverValue result("oldresult", "LEVEL", [](const ScriptWords& words) {
    const int level = words.integer(0);
    return concat(OldResults::starsOf(level), " stars, ", OldResults::bestScore(level));
});

}  // namespace

}  // namespace game
