#include "tools/autoplay/level_test.h"

#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <deque>
#include <fstream>
#include <iomanip>
#include <iostream>
#include <limits>
#include <map>
#include <optional>
#include <set>
#include <sstream>
#include <thread>

#include "engine/core/hooks.h"
#include "engine/core/target_type.h"
#include "engine/level/board_text.h"
#include "platform/app/application.h"
#include "platform/base/clock.h"
#include "platform/base/log.h"
#include "platform/base/text.h"
#include "platform/drawing/pictures.h"
#include "platform/scene/templates.h"
#include "platform/services/cloud.h"
#include "platform/services/http.h"
#include "platform/services/scripted_device.h"
#include "platform/sound/mixer.h"
#include "platform/storage/files.h"
#include "platform/storage/settings.h"
#include "tools/autoplay/auto_test_ids.h"
#include "tools/autoplay/forks.h"

namespace tools {

using namespace platform;
using End = LevelRun::End;

namespace {

constexpr unsigned longestRun = 300;                   // seconds of real time
constexpr std::string_view resultMark = "run ended:";  // all other lines are complaints

struct LevelSummary {
    int won = 0, lost = 0, stuck = 0, errors = 0;
    std::vector<int> moves, movesLeft, scores;  // of those that were won
    std::vector<int> emptyCells;
    int stars[3] = {};
    int close = 0;             // wins
    int played = 0, idle = 0;  // moves of all runs, and those that brought nothing
    std::map<engine::GameEnum::TargetType, std::vector<int>> goalsMet;  // after per cent of the moves needed
};

// The value that a share of the list lies below.
int quantile(std::vector<int> values, double share) {
    if (values.empty()) return 0;
    const auto place = values.begin() + std::ptrdiff_t(double(values.size() - 1) * share);
    std::ranges::nth_element(values, place);
    return *place;
}

int percent(int part, int all) { return all > 0 ? int(100.0 * part / all + 0.5) : 0; }

// "Crate 45%, red 100%" of the moves that the half of the wins needed.
std::string goalsOf(const LevelSummary& level) {
    std::string text;
    for (const auto& [goal, shares] : level.goalsMet)
        text += concat(text.empty() ? "" : ", ", engine::enumName(goal), " ", quantile(shares, 0.5), "%");
    return text;
}

// What a run prints for the process that asked for it.
std::string textOf(const LevelRun& run) {
    std::string text = concat(int(run.end), " ", run.moves, " ", run.limit, " ", run.levelScore, " ",
                              run.score, " ", run.stars, " ", run.seconds, " ", run.emptyCells, " ",
                              run.frames, " ", run.trace, " ", run.timeFor, " ", run.idleMoves);
    for (const GoalWatch::Met& met : run.goalsMet) text += concat(" ", int(met.goal), " ", met.move);
    return text;
}

LevelRun readRun(const std::string& text) {
    LevelRun run;
    int end = 0;
    std::istringstream words(text);
    words >> end >> run.moves >> run.limit >> run.levelScore >> run.score >> run.stars >> run.seconds >>
        run.emptyCells >> run.frames >> run.trace >> run.timeFor >> run.idleMoves;
    for (int goal = 0, move = 0; words >> goal >> move;)
        run.goalsMet.push_back({engine::GameEnum::TargetType(goal), move});
    run.end = End(end);
    return run;
}

// What all runs of the test came to.
class Summary {
  public:
    // Of the runs of a level that complain, the first to end is shown.
    LevelRun read(int level, int run, const std::string& output, int status) {
        LevelSummary& summary = levels_[level];
        std::optional<LevelRun> result;
        std::string complaints;
        std::set<std::string> errors;  // the same one may come with every piece
        std::istringstream lines(output);
        for (std::string line; std::getline(lines, line);) {
            if (line.starts_with(resultMark))
                result = readRun(line.substr(resultMark.size()));
            else if (!line.starts_with("error:") || errors.insert(line).second)
                complaints += line + "\n";
        }
        if (!result)
            complaints += WIFSIGNALED(status) && WTERMSIG(status) == SIGALRM
                              ? "it hung\n"
                              : concat("it ended with status ", status, "\n");
        if (!complaints.empty() && ++summary.errors == 1)
            std::cout << "Level " << level << ", run " << run << ":\n" << complaints << std::flush;
        return result.value_or(LevelRun());
    }

    void add(int level, const LevelRun& run, int retry, bool last) {
        report_.add(level, run, retry, last);
        if (!last && !run.won()) return;
        LevelSummary& summary = levels_[level];
        if (run.end == End::lost) ++summary.lost;
        if (run.end == End::stuck) ++summary.stuck;
        summary.emptyCells.push_back(run.emptyCells);
        summary.played += run.moves;
        summary.idle += run.idleMoves;
        if (!run.won()) return;
        ++summary.won;
        summary.moves.push_back(run.moves);
        summary.movesLeft.push_back(run.movesLeft());
        summary.scores.push_back(run.score);
        summary.close += run.isClose();
        for (const GoalWatch::Met& met : run.goalsMet)
            summary.goalsMet[met.goal].push_back(100 * met.move / std::max(1, run.moves));
        ++summary.stars[std::clamp(run.stars, 1, 3) - 1];
    }

    int print(double seconds) {
        std::cout << "level    won   lost  stuck errors   moves left   45, 75, 90% by   median  best fifth"
                     "    2 and 3 stars  close  idle  goals met after\n";
        int faults = 0;
        for (const auto& [level, l] : levels_) {
            const int all = std::max(1, l.won + l.lost + l.stuck);
            const auto part = [&](int number) { return percent(number, all); };
            // The number of moves within which so many of all runs were won.
            const auto wonBy = [&](double share) {
                return share * all > l.won ? std::string("-")
                                           : concat(quantile(l.moves, share * all / l.won));
            };
            std::cout << std::setw(5) << level << std::setw(6) << part(l.won) << "%" << std::setw(6)
                      << part(l.lost) << "%" << std::setw(7) << l.stuck << std::setw(7) << l.errors
                      << std::setw(8) << quantile(l.movesLeft, 0.5) << std::setw(11) << wonBy(0.45)
                      << std::setw(4) << wonBy(0.75) << std::setw(4) << wonBy(0.9) << std::setw(12)
                      << quantile(l.scores, 0.5) << std::setw(12) << quantile(l.scores, 0.8) << std::setw(9)
                      << part(l.stars[1] + l.stars[2]) << "%" << std::setw(4) << part(l.stars[2]) << "%"
                      << std::setw(6) << percent(l.close, l.won) << "%" << std::setw(5)
                      << percent(l.idle, l.played) << "%  " << goalsOf(l) << "\n";
            faults += l.stuck + l.errors;
        }
        printStarved();
        std::cout << report_.close(int(levels_.size()), seconds);
        return faults > 0 || !report_.neverWon().empty() ? 1 : 0;
    }

  private:
    // A few are lost below anything wide; more leave too little to play with.
    void printStarved() const {
        constexpr int many = 6;
        for (const auto& [level, l] : levels_)
            if (const int empty = quantile(l.emptyCells, 0.5); empty >= many)
                std::cout << "In level " << level << ", " << empty << " cells stay empty for long.\n";
    }

    std::map<int, LevelSummary> levels_;
    TestReport report_;
};

// Loads the game for a player without any progress, but begins no scene.
void loadGame() {
    setLogLevel(LogLevel::error);
    Settings::shared().clear();
    Device::replace(std::make_unique<ScriptedDevice>());
    HttpClient::replace(std::make_unique<HttpStandIn>());
    Cloud::replace(std::make_unique<CloudStandIn>());
    Application::shared().firstScene.clear();
    Application::shared().start();
}

// Reads in advance what every run would read.
void loadContent() {
    const Files& files = Files::shared();
    for (const std::string& name : files.findApplicationFiles("templates", ".xml"))
        Templates::shared().find(Template(name));
    Templates::shared().findScene("PlayNew");
    for (const std::string& name : files.findApplicationFiles("sounds", ".ogg")) mixer().length(Sound(name));
    Pictures::shared().load();
}

// As for the first run of the program: each has the same player at the same time, whatever was played before.
void openAnew(AutoTestType type, int level) {
    static const Clock beginning = gameClock();
    gameClock() = beginning;
    Settings::shared().clear();
    AutoTestRobot::load(type, level);
}

// What the next of several runs printed, to its result; all that is left when it has none.
std::string takeRun(std::string& output) {
    const size_t end = output.find('\n', output.find(resultMark));
    std::string run = output.substr(0, end == output.npos ? end : end + 1);
    output.erase(0, run.size());
    return run;
}

int cores() { return std::max(1, int(std::thread::hardware_concurrency())); }

// Those that are still to be made, and what came of the others.
class Attempts {
  public:
    struct Attempt {
        int level, run, retry;
    };
    // Of one level, for one copy of the process.
    using Batch = std::vector<Attempt>;

    explicit Attempts(const LevelTest& test) : runs_(test.runs), retries_(retriesOf(test.type)) {
        for (const int level : test.levels)
            for (int run = 0; run < runs_; ++run) due_.push_back({level, test.firstRun + run, 0});
        // A new copy costs as much as a run, so that each plays some; all end at about the same time. Games
        // that are traced have a copy of their own, as what was played before may reach a tall level.
        together_ = test.trace.empty() ? std::clamp(int(due_.size()) / (4 * cores()), 1, 25) : 1;
    }

    bool areDue() const { return !due_.empty(); }
    Batch take() {
        Batch batch;
        while (!due_.empty() && std::ssize(batch) < together_ &&
               (batch.empty() || due_.front().level == batch.front().level)) {
            batch.push_back(due_.front());
            due_.pop_front();
        }
        return batch;
    }
    // Another game each time.
    int numberOf(const Attempt& attempt) const { return attempt.run + attempt.retry * runs_; }

    void ended(const Batch& batch, std::string output, int status) {
        for (auto next = batch.begin(); next != batch.end(); ++next) {
            const std::string own = takeRun(output);
            const LevelRun result = summary_.read(next->level, numberOf(*next), own, status);
            summary_.add(next->level, result, next->retry, next->retry == retries_);
            traces_[{next->level, numberOf(*next)}] = concat(result.frames, " ", result.trace);
            if (!result.won() && next->retry < retries_)
                due_.push_back({next->level, next->run, next->retry + 1});
            if (own.find(resultMark) != own.npos) continue;
            due_.insert(due_.end(), next + 1, batch.end());  // they didn't come to their turn
            return;
        }
    }
    int print(double seconds) { return summary_.print(seconds); }
    // A line for each game, in the order of levels and runs.
    void writeTraces(const std::filesystem::path& file) const {
        std::string text;
        for (const auto& [game, trace] : traces_)
            text += concat(game.first, ":", game.second, " ", trace, "\n");
        if (!(std::ofstream(file) << text).flush()) std::cerr << "can't write " << file.string() << "\n";
    }

  private:
    int runs_, retries_, together_;
    std::deque<Attempt> due_;
    std::map<std::pair<int, int>, std::string> traces_;
    Summary summary_;
};

}  // namespace

static int lastOfKind(int level, const std::set<int>& known) {
    constexpr int farthest = 50;
    for (auto next = known.upper_bound(level); next != known.end() && *next - level < farthest; ++next)
        level = *next;
    return level;
}

std::vector<int> readLevels(std::string_view text, const std::set<int>& known) {
    std::vector<int> levels;
    for (const std::string_view part : split(text, ',')) {
        const size_t dash = part.find('-');
        const auto first = parseInt(part.substr(0, dash));
        if (!first || *first < 1) return {};
        if (dash == part.npos) {
            levels.push_back(int(*first));
            continue;
        }
        const bool open = dash + 1 == part.size();
        const auto last = open ? lastOfKind(int(*first), known) : parseInt(part.substr(dash + 1));
        if (!last || *last < *first) return {};
        const std::vector<int> list(known.begin(), known.end());
        const std::vector<int> between = levelsToTest(int(*first), int(*last), list, true, 1);
        levels.insert(levels.end(), between.begin(), between.end());
    }
    return levels;
}

int LevelTest::start() const {
    const auto began = std::chrono::steady_clock::now();
    LevelTest test = *this;
    if (test.pictures.empty() && type == AutoTestType::pass)
        test.pictures = Files::shared().userFolder() / errorPictures;
    loadGame();
    loadContent();
    Attempts attempts(test);
    int loaded = 0;
    for (Forks forks; attempts.areDue() || forks.running() > 0;) {
        if (!attempts.areDue() || forks.running() == cores()) {
            forks.wait();
            continue;
        }
        const Attempts::Batch batch = attempts.take();
        const bool alone = !trace.empty();
        if (!alone && loaded != batch.front().level) openAnew(type, loaded = batch.front().level);
        const auto work = [&, batch] {
            Files::shared().setUserFolder({});  // what these games would store is nobody's
            for (size_t i = 0; i < batch.size(); ++i) {
                if (i > 0 || alone) openAnew(type, batch[i].level);
                test.play(batch[i].level, attempts.numberOf(batch[i]));
            }
            return 0;
        };
        forks.start(work, [&, batch](const std::string& output, int status) {
            attempts.ended(batch, output, status);
        });
    }
    if (!trace.empty()) attempts.writeTraces(trace);
    return attempts.print(std::chrono::duration<double>(std::chrono::steady_clock::now() - began).count());
}

int LevelTest::playRun(int level, int run) const {
    loadGame();
    openAnew(type, level);
    AutoTestRobot::instance().tellStory();
    std::ofstream file;
    if (!trace.empty()) file.open(trace);
    play(level, run, [&file](const GameTrace& game) {
        file << game.frames() << " " << game.number() << "\n";
        if (const engine::Level* played = engine::BoardHooks::instance().level())
            file << boardText(*played) << "\n";
    });
    return 0;
}

void LevelTest::play(int level, int run, const std::function<void(const GameTrace&)>& afterFrame) const {
    alarm(longestRun);
    GameTrace game;
    const auto look = [&] {
        if (trace.empty()) return;
        game.look();
        if (afterFrame) afterFrame(game);
    };
    LevelRun result = AutoTestRobot::play(type, level, run, player, look);
    result.frames = game.frames(), result.trace = game.number();
    if (!result.reason.empty()) std::cout << result.reason << "\n";
    if (!result.won() && !pictures.empty()) {
        std::filesystem::create_directories(pictures);
        Application::shared().savePicture(pictures / concat(level, "_", run, ".png"));
    }
    std::cout << resultMark << " " << textOf(result) << std::endl;
}

}  // namespace tools
