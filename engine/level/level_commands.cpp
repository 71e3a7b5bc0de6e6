// What driver scripts can do and ask in a running level.
#include "engine/level/level_commands.h"

#include "engine/board/live_level.h"
#include "engine/core/power_up_type.h"
#include "engine/core/target_type.h"
#include "engine/level/level_controller.h"
#include "engine/level/parts/effects.h"
#include "engine/level/parts/hint.h"
#include "engine/level/play_scene.h"
#include "engine/level/possible_swaps.h"
#include "engine/pieces/jewel.h"
#include "platform/base/clock.h"
#include "platform/base/log.h"
#include "platform/driver/driver.h"
#include "platform/scene/world.h"

namespace engine {

namespace {

LevelController& controller() {
    LevelController* found = LevelController::current.get();
    if (!found || !builtBoard()) throw ScriptError("no level is running");
    return *found;
}

Vec2 onScreen(const ScriptWords& words, int index) {
    const Cell cell{words.integer(index), words.integer(index + 1)};
    const PlayScene* scene = PlayScene::instance();
    if (!liveBoard().onBoard(cell.x, cell.y) || !scene || !scene->gameCamera)
        throw ScriptError(concat("there is no cell ", cell.x, " ", cell.y));
    return scene->gameCamera->worldToScreen({float(cell.x), float(cell.y)});
}

// Matches are looked for a moment after the pieces have landed, so that only a rest of some length counts.
bool rests() {
    constexpr int frames = 20;
    static int64_t asked = 0, restsSince = 0;
    const int64_t now = Clock::shared().frame();
    const bool settled = controller().isPlayersTurn();
    if (!settled || asked + 1 != now) restsSince = now;
    asked = now;
    return settled && now - restsSince >= frames;
}

// Won or lost, or the player is asked whether to buy moves.
bool hasEnded() {
    using enum GameEnum::LevelMode;
    const GameEnum::LevelMode mode = controller().mode();
    const bool outOfMoves = mode == Paused && liveLevel().run.movesLeft < 1;
    return outOfMoves || (mode > Paused && mode != MulDisplayMoveing);
}

bool isTurnOver() { return hasEnded() || rests(); }

}  // namespace

void waitForTurn(Driver& driver) {
    driver.waitUntil(isTurnOver, [] { return "the board doesn't come to rest"; });
}

std::string targetsText() {
    std::string text;
    for (const auto& [type, target] : liveLevel().run.targets) {
        if (!text.empty()) text += ", ";
        text += concat(enumName(type), " ", target.remaining());
    }
    return text;
}

namespace {

// In lines that can be sent back.
std::string swaps() {
    controller();
    std::string text;
    for (const PossibleSwap& swap : possibleSwaps(liveBoard()))
        text += concat("swap ", swap.from.x, " ", swap.from.y, " ", swap.to.x, " ", swap.to.y, "  # ",
                       swap.use, "\n");
    for (const Jewel* piece : controller().hint.findTaps())
        text += concat("tap ", piece->column, " ", piece->row, "  # ", enumName(piece->powerUp()), "\n");
    return text.empty() ? "none" : text.substr(0, text.size() - 1);
}

// The hint points at one where no swap matches.
const Jewel* powerUpToTap() {
    const std::vector<Jewel*> pieces = livePieces()->restingJewels();
    const auto found = std::ranges::find_if(pieces, [](const Jewel* piece) {
        return piece->isMatchable() && !piece->isLocked() && piece->canBeTapped();
    });
    return found == pieces.end() ? nullptr : *found;
}

// As the idle hint would move. Ends with the level.
void playMoves(Driver& driver, const ScriptWords& words) {
    for (int move = 0; move < words.integer(0); ++move) {
        waitForTurn(driver);
        if (hasEnded()) return;
        const std::vector<Match> hints = liveBoard().possibleMoves();
        const Jewel* powerUp = hints.empty() ? powerUpToTap() : nullptr;
        if (hints.empty() && !powerUp) throw ScriptError("there is no move");
        const auto place = [](const Jewel& piece) {
            return PlayScene::instance()->gameCamera->worldToScreen(piece.object().position());
        };
        if (powerUp)
            driver.tap(place(*powerUp));
        else
            driver.drag(place(*hints[0].jewels[0]), place(*hints[0].jewels[1]));
        driver.runFrames(5);
    }
}

const DriverCommand commands[] = {
    {"play", "MOVES", playMoves},
    // As the effect of a power-up would, to see what an obstacle makes of it.
    {"hit", "C R",
     [](Driver&, const ScriptWords& words) {
         onScreen(words, 0);
         controller().effects.hitOneCell(nullptr, words.integer(0), words.integer(1), false,
                                         ++liveLevel().effectIndex);
     }},
    // For creatures that no level brings by itself.
    {"place", "TEMPLATE C R",
     [](Driver&, const ScriptWords& words) {
         controller();
         if (!cloneAt(Template(words.text(0)), {float(words.integer(1)), float(words.integer(2)), 0}))
             throw ScriptError(concat("there is no template \"", words.text(0), '"'));
     }},
    {"swap", "C R C R",
     [](Driver& driver, const ScriptWords& words) {
         controller();
         driver.drag(onScreen(words, 0), onScreen(words, 2));
     }},
    {"tap", "C R",
     [](Driver& driver, const ScriptWords& words) {
         controller();
         driver.tap(onScreen(words, 0));
     }},
};

const DriverCondition conditions[] = {
    {"settled", "", [](const ScriptWords&) { return isTurnOver(); }},
    {"mode", "NAME",
     [](const ScriptWords& words) {
         return LiveLevel::current && enumName(liveLevel().mode()) == words.text(0);
     }},
};

const DriverValue values[] = {
    {"moves", "", [](const ScriptWords&) { return std::to_string(liveLevel().run.movesLeft); }},
    {"score", "", [](const ScriptWords&) { return std::to_string(liveLevel().run.score); }},
    {"mode", "", [](const ScriptWords&) { return std::string(enumName(liveLevel().mode())); }},
    {"targets", "", [](const ScriptWords&) { return targetsText(); }},
    {"swaps", "", [](const ScriptWords&) { return swaps(); }},
};

}  // namespace

}  // namespace engine
