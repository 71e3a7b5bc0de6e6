#include "tools/autoplay/road_fit.h"

#include <cmath>
#include <fstream>
#include <iomanip>
#include <iostream>
#include <map>
#include <set>

#include "engine/core/target_type.h"
#include "game/config/item_configs_loader.h"
#include "platform/base/log.h"
#include "platform/base/text.h"
#include "platform/storage/files.h"
#include "tools/autoplay/level_games.h"
#include "tools/autoplay/quantile.h"
#include "tools/autoplay/star_scores.h"
#include "tools/levels/level.h"
#include "tools/levels/level_files.h"
#include "tools/levels/writer.h"

namespace tools {

using platform::concat;
using Runs = std::vector<LevelRun>;

namespace {

constexpr int lastOfCurve = 1000;  // the numbers of levels beside the road are higher

int wonWithin(const Runs& runs, int limit) {
    return int(
        std::ranges::count_if(runs, [&](const LevelRun& run) { return run.won() && run.used() <= limit; }));
}

// --- one level ---

class LevelFit {
  public:
    LevelFit(int level, const levels::LevelFiles& files) : number_(level), symbols_(files.symbols()) {
        const std::string name = files.find(std::to_string(level));
        if (name.empty()) throw levels::Fault(concat("there is no level ", level));
        path_ = files.pathOf(name);
        text_ = platform::readFile(path_).value_or("");
        levels::Faults faults(path_);
        level_ = levels::openLevel(level, text_, symbols_, faults);
        if (!level_) throw levels::Fault(faults.text());
        place_ = placeOnRoad(level, isHard(), isAgainstTime());
        before_ = limitOf(*level_);
        // At first with so many more that the share can be read off.
        limit_ = place_ ? before_ * 8 / 5 : before_;
    }

    // Those that are to be played now.
    void begin(LevelGames& games, int runs) {
        due_ = 0;
        casual_.clear(), good_.clear();
        const int number = place_ && round_ == 0 ? std::min(runs, firstLook) : runs;
        for (int run = 1; run <= number; ++run)
            for (const AutoPlayer player : {AutoPlayer::casual, AutoPlayer::good}) {
                const LevelGame game{.level = number_, .run = run, .player = player, .limit = limit_};
                round_ == 0 ? games.add(game) : games.addNext(game);  // the level is finished first
                ++due_;
            }
    }

    // True when all have been played, and others are to be.
    bool end(const LevelGame& game, const LevelRun& run, int runs) {
        (game.player == AutoPlayer::good ? good_ : casual_).push_back(run);
        if (--due_ > 0) return false;
        if (!place_) {
            keep(0);
            return goOn(limit_);
        }
        if (round_++ == 0) {
            casualBefore_ = percent(wonWithin(casual_, before_), int(casual_.size()));
            goodBefore_ = percent(wonWithin(good_, before_), int(good_.size()));
            limit_ = bestLimit();
            if (runs > firstLook) return true;
            keep(0);
            result_->stars = {level_->settings.twoStarScore, level_->settings.threeStarScore};
            return goOn(limit_);
        }
        // The share that the last moves decide tells how many more or fewer are needed.
        const int window = isAgainstTime() ? 12 : 3;
        const double off = (won(casual_) - place_->casual + won(good_) - place_->good) / 2.0;
        const double each = std::max(2.0, (won(casual_) + won(good_) - wonBy(casual_, limit_ - window) -
                                           wonBy(good_, limit_ - window)) /
                                              2.0 / window);
        if (!result_ || std::abs(off) < std::abs(result_->off)) keep(off);
        const int next = limit_ - int(std::lround(off / each));
        return goOn(round_ > mostRounds ? limit_ : next);
    }

    bool isDone() const { return isDone_; }
    bool isHard() const { return level_->settings.difficulty > 0; }
    RoadPlace result() const { return {result_->casual, result_->good, result_->close}; }

    void print() const {
        const engine::LevelSettings& now = level_->settings;
        const auto share = [](int share) { return concat(share, "%"); };
        std::cout << std::setw(5) << number_ << (isHard() ? " hard" : "     ") << std::setw(8)
                  << inUnits(before_) << std::setw(7) << (place_ ? share(casualBefore_) : "") << std::setw(6)
                  << (place_ ? share(goodBefore_) : "") << std::setw(9) << inUnits(result_->limit)
                  << std::setw(7) << share(result_->casual) << std::setw(6) << share(result_->good)
                  << std::setw(6) << share(result_->close) << std::setw(9) << now.twoStarScore << std::setw(7)
                  << now.threeStarScore << std::setw(9) << result_->stars.two << std::setw(7)
                  << result_->stars.three << (result_->remarks.empty() ? "" : "  ") << result_->remarks
                  << "\n";
    }

    bool write() const {
        engine::LevelSettings& base = level_->settings;
        if (place_ && isAgainstTime()) base.timeLimit = result_->limit;
        if (place_ && !isAgainstTime()) setMoves(base, result_->limit);
        base.twoStarScore = result_->stars.two, base.threeStarScore = result_->stars.three;
        return platform::replaceFile(path_, levels::writeLevel(text_, *level_, symbols_));
    }

  private:
    // Runs of the first look, by which others begin; who asks for no more gets what it has found.
    static constexpr int firstLook = 50;
    static constexpr int mostRounds = 2;

    struct Result {
        int limit, casual, good, close;
        double off;  // per cent that are won too often
        StarScores stars;
        std::string remarks;
    };

    static int limitOf(const engine::LevelConfig& level) {
        return level.settings.timeLimit > 0 ? level.settings.timeLimit : level.settings.easyMoves;
    }
    std::string inUnits(int limit) const { return concat(limit, isAgainstTime() ? " s" : ""); }
    bool isAgainstTime() const { return level_->settings.timeLimit > 0; }
    static int wonBy(const Runs& runs, int limit) {
        return percent(wonWithin(runs, limit), int(runs.size()));
    }
    int won(const Runs& runs) const { return wonBy(runs, limit_); }

    bool goOn(int limit) {
        isDone_ = tried_.contains(limit);
        limit_ = limit;
        return !isDone_;
    }

    int bestLimit() const {
        int best = limit_, least = 1000;
        for (int limit = limit_; limit > 3; --limit) {
            const int off = std::abs(wonBy(casual_, limit) - place_->casual) +
                            std::abs(wonBy(good_, limit) - place_->good);
            if (off < least) best = limit, least = off;
        }
        return best;
    }

    void keep(double off) {
        tried_.insert(limit_);
        Runs wins = winsOf(good_);
        const int close = percent(int(std::ranges::count_if(wins, &LevelRun::isClose)), int(wins.size()));
        std::ranges::copy(winsOf(casual_), std::back_inserter(wins));
        result_ = {limit_, won(casual_), won(good_), close, off, StarScores::from(wins), remarks(wins)};
    }

    Runs winsOf(const Runs& runs) const {
        Runs wins;
        for (LevelRun run : runs) {
            if (!run.won() || run.used() > limit_) continue;
            if (run.limit > 0) run.limit = limit_;  // the first look allows more
            run.secondsLeft = isAgainstTime() ? limit_ - run.seconds : 0;
            wins.push_back(run);
        }
        return wins;
    }

    std::string remarks(const Runs& wins) const {
        std::vector<std::string> all;
        if (!isAgainstTime() && place_ && limit_ > 30) all.push_back("long: ask for less");
        if (!isAgainstTime() && place_ && limit_ < 12) all.push_back("short: ask for more");
        if (StarScores::from(wins).longGamesScore) all.push_back("long games score more");
        std::map<engine::GameEnum::TargetType, std::vector<int>> met;
        for (const LevelRun& win : wins)
            for (const GoalWatch::Met& goal : win.goalsMet)
                met[goal.goal].push_back(percent(goal.move, win.moves));
        for (const auto& [goal, shares] : met)
            if (const int share = quantile(shares, 0.5); share < 50)
                all.push_back(concat(engine::enumName(goal), " is done after ", share, "%"));
        std::string text;
        for (const std::string& remark : all) text += (text.empty() ? "" : "; ") + remark;
        return text;
    }

    int number_;
    const levels::Symbols& symbols_;
    std::filesystem::path path_;
    std::string text_;
    std::shared_ptr<engine::LevelConfig> level_;
    std::optional<RoadPlace> place_;

    int before_ = 0, casualBefore_ = 0, goodBefore_ = 0;
    int limit_ = 0, round_ = 0, due_ = 0;
    std::set<int> tried_;
    bool isDone_ = false;
    Runs casual_, good_;
    std::optional<Result> result_;
};

// Single levels may be off the curve; ten together shouldn't.
void printTens(const std::map<int, LevelFit>& fits) {
    struct Sum {
        int levels = 0, casual = 0, good = 0, close = 0;
    };
    std::map<std::pair<int, bool>, Sum> tens;
    for (const auto& [level, fit] : fits) {
        const bool hard = fit.isHard();
        if (!placeOnRoad(level, hard)) continue;
        Sum& sum = tens[{(level - 1) / 10, hard}];
        const RoadPlace result = fit.result();
        ++sum.levels, sum.casual += result.casual, sum.good += result.good, sum.close += result.close;
    }
    if (!tens.empty()) std::cout << "\nlevels           casual good close  wanted\n";
    for (const auto& [ten, sum] : tens) {
        const int first = 10 * ten.first + 1;
        const RoadPlace wanted = *placeOnRoad(first + 1, ten.second);
        const std::string range = concat(first, "-", first + 9, ten.second ? " hard" : "");
        std::cout << std::left << std::setw(16) << range << std::right << std::setw(6)
                  << sum.casual / sum.levels << "%" << std::setw(4) << sum.good / sum.levels << "%"
                  << std::setw(5) << sum.close / sum.levels << "%  " << wanted.casual << "% " << wanted.good
                  << "% " << wanted.close << "%\n";
    }
}

}  // namespace

std::optional<RoadPlace> placeOnRoad(int level, bool hard, bool againstTime) {
    if (level > lastOfCurve || (level <= 20 && !againstTime)) return {};
    if (level <= 20) return RoadPlace{85, 98, 10};
    if (level <= 80) return hard ? RoadPlace{48, 78, 50} : RoadPlace{78, 95, 20};
    return hard ? RoadPlace{43, 70, 50} : RoadPlace{72, 91, 33};
}

void setMoves(engine::LevelSettings& level, int moves) {
    for (int* others : {&level.normalMoves, &level.hardMoves})
        *others = int(std::lround(double(*others) * moves / level.easyMoves));
    level.easyMoves = moves;
}

int RoadFit::start() const {
    LevelGames games;
    game::ItemConfigsLoader::loadForEditor();  // the names in the levels' sources
    const levels::LevelFiles files(levels::LevelFiles::workFolder());
    std::map<int, LevelFit> fits;
    for (const int level : levels) fits.try_emplace(level, level, files).first->second.begin(games, runs);

    std::cout
        << "               now                  then                           stars now           then\n"
           "level        moves casual  good    moves casual  good close      two  three      two  three\n";
    int faults = 0;
    auto next = fits.begin();
    games.playAll([&](const LevelGame& game, const LevelRun& run, const std::string& complaints) {
        if (!complaints.empty() && ++faults == 1)
            std::cerr << "Level " << game.level << ", run " << game.run << ":\n" << complaints;
        LevelFit& fit = fits.at(game.level);
        if (fit.end(game, run, runs)) fit.begin(games, runs);
        for (; next != fits.end() && next->second.isDone(); ++next) next->second.print();
        std::cout << std::flush;
    });
    printTens(fits);
    if (writes)
        for (const auto& [level, fit] : fits)
            if (!fit.write()) std::cerr << "can't write level " << level << "\n", ++faults;
    return faults > 0 ? 1 : 0;
}

}  // namespace tools
