#include "tools/autoplay/level_test.h"

#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <chrono>
#include <cstdio>
#include <iomanip>
#include <iostream>
#include <limits>
#include <map>
#include <mutex>
#include <optional>
#include <set>
#include <sstream>
#include <thread>

#include "platform/app/application.h"
#include "platform/base/log.h"
#include "platform/base/text.h"
#include "platform/services/cloud.h"
#include "platform/services/http.h"
#include "platform/services/scripted_device.h"
#include "platform/storage/files.h"

namespace tools {

using namespace platform;
using End = LevelRun::End;

namespace {

constexpr unsigned longestRun = 300;                   // seconds of real time
constexpr std::string_view resultMark = "run ended:";  // all other lines are complaints

struct LevelSummary {
    int won = 0, lost = 0, stuck = 0, errors = 0;
    std::vector<int> movesLeft, scores;  // of those that were won
    int stars[3] = {};
};

// The value that a share of the list lies below.
int quantile(std::vector<int> values, double share) {
    if (values.empty()) return 0;
    const auto place = values.begin() + std::ptrdiff_t(double(values.size() - 1) * share);
    std::ranges::nth_element(values, place);
    return *place;
}

// What a run prints for the process that asked for it.
std::string textOf(const LevelRun& run) {
    return concat(int(run.end), " ", run.moves, " ", run.limit, " ", run.levelScore, " ", run.score, " ",
                  run.stars, " ", run.seconds);
}

LevelRun readRun(const std::string& text) {
    LevelRun run;
    int end = 0;
    std::istringstream(text) >> end >> run.moves >> run.limit >> run.levelScore >> run.score >> run.stars >>
        run.seconds;
    run.end = End(end);
    return run;
}

// What all runs of the test came to; they end in several threads.
class Summary {
  public:
    // Of the runs of a level that complain, the first to end is shown.
    LevelRun read(int level, int run, const std::string& output, int status) {
        const std::lock_guard guard(mutex_);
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
        const std::lock_guard guard(mutex_);
        report_.add(level, run, retry, last);
        if (!last && !run.won()) return;
        LevelSummary& summary = levels_[level];
        if (run.end == End::lost) ++summary.lost;
        if (run.end == End::stuck) ++summary.stuck;
        if (!run.won()) return;
        ++summary.won;
        summary.movesLeft.push_back(run.movesLeft());
        summary.scores.push_back(run.score);
        ++summary.stars[std::clamp(run.stars, 1, 3) - 1];
    }

    int print(double seconds) {
        std::cout << "level    won   lost  stuck errors   moves left   median    2 and 3 stars\n";
        int faults = 0;
        for (const auto& [level, l] : levels_) {
            const double all = std::max(1, l.won + l.lost + l.stuck);
            const auto part = [&](int number) { return int(100 * number / all + 0.5); };
            std::cout << std::setw(5) << level << std::setw(6) << part(l.won) << "%" << std::setw(6)
                      << part(l.lost) << "%" << std::setw(7) << l.stuck << std::setw(7) << l.errors
                      << std::setw(8) << quantile(l.movesLeft, 0.5) << std::setw(14)
                      << quantile(l.scores, 0.5) << std::setw(9) << part(l.stars[1] + l.stars[2]) << "%"
                      << std::setw(4) << part(l.stars[2]) << "%\n";
            faults += l.stuck + l.errors;
        }
        std::cout << report_.close(int(levels_.size()), seconds);
        return faults > 0 || !report_.errList().empty() ? 1 : 0;
    }

  private:
    std::mutex mutex_;
    std::map<int, LevelSummary> levels_;
    TestReport report_;
};

std::string quoted(const std::string& word) {
    std::string text = "'";
    for (char letter : word) text += letter == '\'' ? std::string("'\\''") : std::string(1, letter);
    return text + "'";
}

std::pair<std::string, int> outputOf(const std::string& command) {
    FILE* pipe = popen(command.c_str(), "r");
    if (!pipe) return {"it can't be started\n", -1};
    std::string text;
    char part[4096];
    while (const size_t size = fread(part, 1, sizeof part, pipe)) text.append(part, size);
    return {text, pclose(pipe)};
}

}  // namespace

std::vector<int> readLevels(std::string_view text, const std::vector<int>& known) {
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
        const auto last = open ? std::numeric_limits<int64_t>::max() : parseInt(part.substr(dash + 1));
        if (!last || *last < *first) return {};
        std::ranges::copy_if(known, std::back_inserter(levels),
                             [&](int level) { return level >= *first && level <= *last; });
    }
    return levels;
}

int LevelTest::start() const {
    const auto began = std::chrono::steady_clock::now();
    const std::string program = std::filesystem::read_symlink("/proc/self/exe").string();
    std::string command = "exec " + quoted(program);
    if (type == autoTestType::pass) command += " --test-pass";
    const std::filesystem::path folder = pictures.empty() && type == autoTestType::pass
                                             ? Files::shared().userFolder() / errorPictures
                                             : pictures;
    if (!folder.empty()) command += " --pictures " + quoted(std::filesystem::absolute(folder).string());

    Summary summary;
    std::atomic<int> next = 0;
    const int jobs = int(levels.size()) * runs, retries = retriesOf(type);
    const auto play = [&](int level, int run) {
        LevelRun result;
        for (int retry = 0; retry <= retries && !result.won(); ++retry) {
            const int number = run + retry * runs;  // another game each time
            const auto [text, status] =
                outputOf(concat(command, " --play-run ", level, ":", number, " 2>&1"));
            result = summary.read(level, number, text, status);
            summary.add(level, result, retry, retry == retries);
        }
    };
    const auto work = [&] {
        // Run by run over all levels, so that the slow ones don't come last.
        for (int job = next++; job < jobs; job = next++)
            play(levels[size_t(job) % levels.size()], firstRun + job / int(levels.size()));
    };
    {
        std::vector<std::jthread> workers;
        for (unsigned i = std::max(1u, std::thread::hardware_concurrency()); i > 0; --i)
            workers.emplace_back(work);
    }
    return summary.print(std::chrono::duration<double>(std::chrono::steady_clock::now() - began).count());
}

int LevelTest::playRun(int level, int run) const {
    alarm(longestRun);
    setLogLevel(LogLevel::error);
    Device::replace(std::make_unique<ScriptedDevice>());
    HttpClient::replace(std::make_unique<HttpStandIn>());
    Cloud::replace(std::make_unique<CloudStandIn>());
    AutoTestRobot::prepare(run);
    Application& application = Application::shared();
    application.firstScene.clear();
    application.start();

    const LevelRun result = AutoTestRobot::play(type, level, run);
    if (!result.reason.empty()) std::cout << result.reason << "\n";
    if (!result.won() && !pictures.empty()) {
        std::filesystem::create_directories(pictures);
        application.savePicture(pictures / concat(level, "_", run, ".png"));
    }
    std::cout << resultMark << " " << textOf(result) << std::endl;
    return 0;
}

}  // namespace tools
