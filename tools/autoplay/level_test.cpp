#include "tools/autoplay/level_test.h"

#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <chrono>
#include <cstdio>
#include <iomanip>
#include <iostream>
#include <map>
#include <mutex>
#include <set>
#include <sstream>
#include <thread>

#include "platform/app/application.h"
#include "platform/base/log.h"
#include "platform/base/text.h"
#include "platform/services/cloud.h"
#include "platform/services/http.h"
#include "platform/services/scripted_device.h"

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

class Report {
  public:
    // Of the runs of a level that complain, the first to end is shown.
    void add(int level, int run, const std::string& output, int status) {
        const std::lock_guard guard(mutex_);
        LevelSummary& summary = levels_[level];
        bool ended = false;
        std::string complaints;
        std::set<std::string> errors;  // the same one may come with every piece
        std::istringstream lines(output);
        for (std::string line; std::getline(lines, line);) {
            if (line.starts_with(resultMark)) {
                ended = true;
                note(summary, line.substr(resultMark.size()));
            } else if (!line.starts_with("error:") || errors.insert(line).second) {
                complaints += line + "\n";
            }
        }
        if (!ended) {
            ++summary.stuck;
            complaints += WIFSIGNALED(status) && WTERMSIG(status) == SIGALRM
                              ? "it hung\n"
                              : concat("it ended with status ", status, "\n");
        }
        if (!complaints.empty() && ++summary.errors == 1)
            std::cout << "Level " << level << ", run " << run << ":\n" << complaints << std::flush;
    }

    int print(double seconds) const {
        std::cout << "level    won   lost  stuck errors   moves left   median    2 and 3 stars\n";
        std::string never;
        int failed = 0, faults = 0;
        for (const auto& [level, l] : levels_) {
            const double all = std::max(1, l.won + l.lost + l.stuck);
            const auto part = [&](int number) { return int(100 * number / all + 0.5); };
            std::cout << std::setw(5) << level << std::setw(6) << part(l.won) << "%" << std::setw(6)
                      << part(l.lost) << "%" << std::setw(7) << l.stuck << std::setw(7) << l.errors
                      << std::setw(8) << quantile(l.movesLeft, 0.5) << std::setw(14)
                      << quantile(l.scores, 0.5) << std::setw(9) << part(l.stars[1] + l.stars[2]) << "%"
                      << std::setw(4) << part(l.stars[2]) << "%\n";
            faults += l.stuck + l.errors;
            if (l.won > 0) continue;
            ++failed;
            never += std::to_string(level) + ",";
        }
        std::cout << "Check " << levels_.size() << " levels,  use " << int(seconds)
                  << " s. failed count is:" << failed << "\nErrList:" << never << "\n";
        return failed || faults ? 1 : 0;
    }

  private:
    static void note(LevelSummary& summary, const std::string& text) {
        std::istringstream values(text);
        int end = 0, moves = 0, limit = 0, score = 0, stars = 0;
        values >> end >> moves >> limit >> score >> stars;
        if (End(end) == End::lost) ++summary.lost;
        if (End(end) == End::stuck) ++summary.stuck;
        if (End(end) != End::won) return;
        ++summary.won;
        summary.movesLeft.push_back(std::max(0, limit - moves));
        summary.scores.push_back(score);
        ++summary.stars[std::clamp(stars, 1, 3) - 1];
    }

    std::mutex mutex_;
    std::map<int, LevelSummary> levels_;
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

std::vector<int> readLevels(std::string_view text) {
    std::vector<int> levels;
    for (const std::string_view part : split(text, ',')) {
        const size_t dash = part.find('-');
        const auto first = parseInt(part.substr(0, dash));
        const auto last = dash == part.npos ? first : parseInt(part.substr(dash + 1));
        if (!first || !last || *first < 1 || *last < *first) return {};
        for (int level = int(*first); level <= int(*last); ++level) levels.push_back(level);
    }
    return levels;
}

int LevelTest::start() const {
    const auto began = std::chrono::steady_clock::now();
    const std::string program = std::filesystem::read_symlink("/proc/self/exe").string();
    std::string command = "exec " + quoted(program);
    if (type == autoTestType::pass) command += " --test-pass";
    if (!pictures.empty()) command += " --pictures " + quoted(std::filesystem::absolute(pictures).string());

    Report report;
    std::atomic<int> next = 0;
    const int jobs = int(levels.size()) * runs;
    const auto work = [&] {
        // Run by run over all levels, so that the slow ones don't come last.
        for (int job = next++; job < jobs; job = next++) {
            const int level = levels[size_t(job) % levels.size()], run = firstRun + job / int(levels.size());
            const auto [text, status] = outputOf(concat(command, " --play-run ", level, ":", run, " 2>&1"));
            report.add(level, run, text, status);
        }
    };
    {
        std::vector<std::jthread> workers;
        for (unsigned i = std::max(1u, std::thread::hardware_concurrency()); i > 0; --i)
            workers.emplace_back(work);
    }
    return report.print(std::chrono::duration<double>(std::chrono::steady_clock::now() - began).count());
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

    const LevelRun result = AutoTestRobot(type).play(level, run);
    if (!result.reason.empty()) std::cout << result.reason << "\n";
    if (result.end != End::won && !pictures.empty()) {
        std::filesystem::create_directories(pictures);
        application.savePicture(pictures / concat(level, "_", run, ".png"));
    }
    std::cout << resultMark << " " << int(result.end) << " " << result.moves << " " << result.limit << " "
              << result.score << " " << result.stars << " " << result.seconds << std::endl;
    return 0;
}

}  // namespace tools
