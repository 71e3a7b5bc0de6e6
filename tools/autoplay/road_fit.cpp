#include "tools/autoplay/road_fit.h"

#include <cmath>
#include <fstream>
#include <iomanip>
#include <iostream>
#include <map>

#include "engine/core/target_type.h"
#include "engine/level/level_game.h"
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

// --- one level ---

class LevelFit {
  public:
    LevelFit(int level, const levels::LevelFiles& files) : number_(level), symbols_(files.symbols()) {
        path_ = files.sourceOf(level);
        if (path_.empty()) throw levels::Fault(concat("there is no level ", level));
        text_ = platform::readFile(path_).value_or("");
        levels::Faults faults(path_);
        level_ = levels::openLevel(level, text_, symbols_, faults);
        if (!level_) throw levels::Fault(faults.text());
        rhythm_ = levels::rhythmOf(text_, symbols_);
        place_ = placeOnRoad(level, isHard(), isAgainstTime());
        before_ = limitOf(*level_);
        // At first with so many more that the share can be read off.
        limit_ = place_ ? before_ * 8 / 5 : before_;
    }

    // Those that are to be played now.
    void begin(LevelGames& games, int runs) {
        due_ = 0;
        casual_.clear(), good_.clear();
        const int number = look_ == Look::first && place_ ? std::min(runs, firstRuns) : runs;
        for (int run = 1; run <= number; ++run)
            for (const AutoPlayer player : {AutoPlayer::casual, AutoPlayer::good}) {
                const LevelGame game{.level = number_, .run = run, .player = player, .limit = limit_};
                look_ == Look::first ? games.add(game) : games.addNext(game);  // the level is finished first
                ++due_;
            }
    }

    // True when all have been played, and others are to be.
    bool end(const LevelGame& game, const LevelRun& run, int runs) {
        (game.player == AutoPlayer::good ? good_ : casual_).push_back(run);
        if (--due_ > 0) return false;
        if (!place_ || look_ == Look::last) return finish();
        if (look_ == Look::first) {
            const RoadPlace now = placeWith(before_);
            casualBefore_ = now.casual, goodBefore_ = now.good;
        }
        const int best = bestLimit();
        if (look_ == Look::first && runs <= firstRuns) {
            limit_ = best;
            finish();
            result_->stars = {level_->settings.twoStarScore, level_->settings.threeStarScore};
            return false;
        }
        const bool wider = look_ == Look::first || (best == limit_ && limit_ < 2 * before_);
        limit_ = wider ? best + (isAgainstTime() ? 8 : 2) : best;
        look_ = wider ? Look::wide : Look::last;
        return true;
    }

    bool isDone() const { return result_.has_value(); }
    bool isHard() const { return level_->settings.difficulty > 0; }
    RoadPlace result() const { return result_->place; }

    void print() const {
        const engine::LevelSettings& now = level_->settings;
        const auto share = [](int share) { return concat(share, "%"); };
        std::cout << std::setw(5) << number_ << (isHard() ? " hard" : "     ") << std::setw(8)
                  << inUnits(before_) << std::setw(7) << (place_ ? share(casualBefore_) : "") << std::setw(6)
                  << (place_ ? share(goodBefore_) : "") << std::setw(9) << inUnits(result_->limit)
                  << std::setw(7) << share(result_->place.casual) << std::setw(6)
                  << share(result_->place.good) << std::setw(6) << share(result_->place.close) << std::setw(7)
                  << inUnits(result_->wonIn) << std::setw(9) << now.twoStarScore << std::setw(7)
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
    // A few runs say where to look: whoever asks for no more gets what they have found. Then all runs are
    // played with somewhat more moves than needed, so that the best number can be read off, and at last with
    // that number.
    enum class Look { first, wide, last };
    static constexpr int firstRuns = 50;

    struct Result {
        int limit;
        RoadPlace place;
        int wonIn;  // the good player's median win
        StarScores stars;
        std::string remarks;
    };

    static int limitOf(const engine::LevelConfig& level) {
        return level.settings.timeLimit > 0 ? level.settings.timeLimit : level.settings.easyMoves;
    }
    std::string inUnits(int limit) const { return concat(limit, isAgainstTime() ? " s" : ""); }
    bool isAgainstTime() const { return level_->settings.timeLimit > 0; }

    Runs winsWithin(const Runs& runs, int limit) const {
        Runs wins;
        for (LevelRun run : runs) {
            if (!run.won() || run.used() > limit) continue;
            if (run.limit > 0) run.limit = limit;  // it was played with more
            run.secondsLeft = isAgainstTime() ? limit - run.seconds : 0;
            wins.push_back(run);
        }
        return wins;
    }
    RoadPlace placeWith(int limit) const {
        const Runs wins = winsWithin(good_, limit);
        return {percent(int(winsWithin(casual_, limit).size()), int(casual_.size())),
                percent(int(wins.size()), int(good_.size())),
                percent(int(std::ranges::count_if(wins, &LevelRun::isClose)), int(wins.size()))};
    }

    int bestLimit() const {
        const auto square = [](int off) { return double(off) * off; };
        int best = limit_;
        double least = 1e6;
        for (int limit = limit_; limit > 3; --limit) {
            const RoadPlace place = placeWith(limit);
            const double off = square(place.casual - place_->casual) + square(place.good - place_->good) +
                               square(place.close - place_->close) / 2;
            if (off < least) best = limit, least = off;
        }
        if (isAgainstTime()) return best;
        const int inRhythm = std::min({std::max(best, rhythm_.fewest), rhythm_.most, limit_});
        return isBesideCurve(placeWith(inRhythm)) ? inRhythm : best;
    }
    bool isBesideCurve(const RoadPlace& place) const {
        return std::abs(place.casual - place_->casual) <= rhythm_.beside &&
               std::abs(place.good - place_->good) <= rhythm_.beside;
    }

    bool finish() {
        Runs wins = winsWithin(good_, limit_);
        const int wonIn = medianOf(wins);
        std::ranges::copy(winsWithin(casual_, limit_), std::back_inserter(wins));
        result_ = {limit_, placeWith(limit_), wonIn, StarScores::from(wins), remarks(wins, wonIn)};
        return false;
    }

    static int medianOf(const Runs& wins) {
        std::vector<int> used;
        for (const LevelRun& win : wins) used.push_back(win.used());
        return quantile(used, 0.5);
    }

    std::string remarks(const Runs& wins, int wonIn) const {
        std::vector<std::string> all;
        if (!isAgainstTime() && place_ && wonIn < rhythm_.soonest)
            all.push_back("over too soon: give it a second act");
        if (!isAgainstTime() && place_ && limit_ > rhythm_.most) all.push_back("long: ask for less");
        if (!isAgainstTime() && place_ && limit_ < rhythm_.fewest) all.push_back("short: ask for more");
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
    levels::Rhythm rhythm_{};

    int before_ = 0, casualBefore_ = 0, goodBefore_ = 0;
    Look look_ = Look::first;
    int limit_ = 0, due_ = 0;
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

    std::cout << "               now                  then                                  stars now        "
                 "   then\n"
                 "level        moves casual  good    moves casual  good close won in      two  three      "
                 "two  three\n";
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
