#include "game/events/volcano/volcano_data.h"

#include "engine/core/goods_source.h"
#include "engine/core/goods_type.h"
#include "engine/core/stored_moment.h"
#include "game/online/player_account.h"
#include "game/online/statistics.h"
#include "game/player/player.h"
#include "game/ui/heads/player_looks.h"
#include "platform/base/log.h"
#include "platform/base/text.h"

namespace game {

using engine::GameEnum::GoodsType;
using platform::Random;

namespace {

platform::DateTime now() { return platform::Clock::shared().local(); }

// How many have set out ("_0"), and how far they come.
void report(int level) {
    Statistics::reportEvent(platform::concat(Statistics::volcanoActivity, "_", level), 0, 0);
}

}  // namespace

// Should the clock be behind now, the trip ends a day from now at the latest.
VolcanoRun VolcanoData::run() const {
    const platform::DateTime latest = now().addSeconds(VolcanoRun::longest);
    return VolcanoRun{VolcanoRun::State(state_.get()), engine::noticedSince(end_, latest)}.asOf(now());
}

int VolcanoData::secondsLeft() const { return run().secondsLeft(now()); }
bool VolcanoData::takesPart() const { return state() == VolcanoRun::started && fellInWater == 0; }
bool VolcanoData::isInWater() const { return state() == VolcanoRun::started && fellInWater == 1; }

// The coins wait for their window, however late the map opens.
int VolcanoData::prizeToShow() const {
    const bool unseen = state_ == VolcanoRun::completed && levelsShown < VolcanoRun::levels;
    return unseen ? prize() : 0;
}

bool VolcanoData::isOver() const { return state() == VolcanoRun::completed && prizeToShow() == 0; }

bool VolcanoData::lossToShow() const { return isInWater() && lossWasShown == 0; }

bool VolcanoData::hasNews() const {
    const bool hasWon = takesPart() && levelsShown < levelsWon;
    return hasWon || lossToShow() || prizeToShow() > 0 || state() == VolcanoRun::timedOut;
}

void VolcanoData::start() {
    clear();
    const VolcanoRun begun = VolcanoRun::begin(now());
    state_ = begun.state;
    end_ = begun.end.text();
    finishers = VolcanoRun::drawFinishers(Random::shared());
    drawRivalHeads();
    hasArrivalToShow = true;
    report(0);
}

void VolcanoData::winLevel() {
    const int passed = levelsWon;
    if (state_ != VolcanoRun::started || fellInWater == 1) return;
    playersLeft = VolcanoRun::crowdAfter(passed, playersLeft, finishers, Random::shared());
    levelsWon = passed + 1;
    report(levelsWon);
    if (levelsWon < VolcanoRun::levels) return;
    state_ = VolcanoRun::completed;
    Player::instance().changeGoods(GoodsType::gold, engine::GameEnum::GoodsSource::volcano, prize(),
                                   {.updateUI = false});
}

void VolcanoData::loseLevel() {
    if (!takesPart()) return;
    fellInWater = 1;
    lossWasShown = 0;
}

void VolcanoData::revive() {
    fellInWater = 0;
    lossWasShown = 0;
}

void VolcanoData::seeTimeOut() {
    if (state() == VolcanoRun::timedOut) clear();
}

void VolcanoData::clear() {
    for (engine::Stored<int>* one : {&levelsWon, &fellInWater, &finishers, &playersLeft, &levelsShown,
                                     &playersShown, &lossWasShown, &state_})
        one->reset();
    for (StoredText* one : {&end_, &headIcons_, &headFrames_}) one->reset();
    hasArrivalToShow = levelIsLate = false;
}

int VolcanoData::drawHead() {
    for (;;) {
        const int head = PlayerLooks::anyOf(PlayerLooks::heads, Random::shared());
        if (head != PlayerAccount::instance().playerInfo.headIconID) return head;
    }
}

// A few of them wear a frame of their own.
void VolcanoData::drawRivalHeads() {
    constexpr int framed = 5;
    std::vector<int> icons, frames;
    for (int i = 0; i < VolcanoRun::namedRivals; ++i) {
        icons.push_back(drawHead());
        frames.push_back(i < framed ? PlayerLooks::anyOf(PlayerLooks::frames, Random::shared())
                                    : int(PlayerLooks::frames.front()));
    }
    storeNumbers(icons, headIcons_);
    storeNumbers(frames, headFrames_);
}

std::vector<VolcanoData::Rival> VolcanoData::rivals() const {
    const std::vector<int> icons = numbersIn(headIcons_), frames = numbersIn(headFrames_);
    std::vector<Rival> rivals(VolcanoRun::namedRivals,
                              {int(PlayerLooks::heads.front()), int(PlayerLooks::frames.front())});
    for (size_t i = 0; i < rivals.size(); ++i) {
        if (i < icons.size()) rivals[i].headIcon = icons[i];
        if (i < frames.size()) rivals[i].headFrame = frames[i];
    }
    return rivals;
}

void VolcanoData::storeNumbers(const std::vector<int>& list, StoredText& where) {
    std::string text;
    for (int number : list) text += platform::concat(text.empty() ? "" : "|", number);
    where = text;
}

std::vector<int> VolcanoData::numbersIn(const StoredText& where) {
    const std::string text = where;
    std::vector<int> list;
    for (std::string_view word : platform::split(text, '|'))
        if (const auto number = platform::parseInt(word)) list.push_back(int(*number));
    return list;
}

}  // namespace game
