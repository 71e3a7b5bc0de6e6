#include "game/events/volcano/volcano_data.h"

#include "engine/core/output_type.h"
#include "engine/core/props_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/online/fire_base_warp.h"
#include "game/online/kw_account.h"
#include "game/ui/heads/player_looks.h"
#include "platform/base/log.h"
#include "platform/base/text.h"

namespace game {

using engine::GameEnum::propsType;
using platform::Random;

namespace {

platform::DateTime now() { return platform::Clock::shared().local(); }

// The first day of all when there is none.
platform::DateTime dateOf(const std::string& text) {
    platform::DateTime date;
    return platform::DateTime::parse(text, date) ? date : platform::DateTime();
}

// How many have set out ("_0"), and how far they come.
void report(int level) {
    FireBaseWarp::FireBaseLogEvent(platform::concat(FireBaseWarp::VolcanActivity, "_", level), 0, 0);
}

}  // namespace

VolcanoRun VolcanoData::run() const {
    const auto state = VolcanoRun::ActivityStateEnum(state_.get());
    return VolcanoRun{state, dateOf(nextDay_), dateOf(end_)}.SetLastTime(now());
}

int VolcanoData::lastTime() const { return run().lastTime(now()); }
bool VolcanoData::takesPart() const { return ActivityState() == VolcanoRun::Started && IsLose == 0; }
bool VolcanoData::isInWater() const { return ActivityState() == VolcanoRun::Started && IsLose == 1; }

// The coins wait for their window, however late the map opens.
int VolcanoData::prizeToShow() const {
    const bool unseen = state_ == VolcanoRun::Completed && NowPassLevel < VolcanoRun::levels;
    return unseen ? prize() : 0;
}

bool VolcanoData::isOver() const { return ActivityState() == VolcanoRun::Completed && prizeToShow() == 0; }

bool VolcanoData::lossToShow() const { return isInWater() && PlayerDieAnimPlayed == 0; }

bool VolcanoData::hasNews() const {
    const bool hasWon = takesPart() && NowPassLevel < PassLevel;
    return hasWon || lossToShow() || prizeToShow() > 0 || ActivityState() == VolcanoRun::TimeOut;
}

void VolcanoData::SetResidueTime() {
    Clear();
    const VolcanoRun begun = VolcanoRun::begin(now());
    state_ = begun.state;
    nextDay_ = begun.nextDay.text();
    end_ = begun.end.text();
    EndPeopleCount = VolcanoRun::drawFinishers(Random::shared());
    SetEndHeadIcon();
    IsPlayAppear = true;
    report(0);
}

void VolcanoData::PassOneLevel() {
    const int passed = PassLevel;
    if (state_ != VolcanoRun::Started || IsLose == 1) return;
    RemainPeopleCount = VolcanoRun::crowdAfter(passed, RemainPeopleCount, EndPeopleCount, Random::shared());
    PassLevel = passed + 1;
    report(PassLevel);
    if (PassLevel < VolcanoRun::levels) return;
    state_ = VolcanoRun::Completed;
    engine::VavaraZodadaData::Instance().ItemsUpdate(propsType::gold, engine::GameEnum::OutputType::volcano,
                                                     prize(), {.updateUI = false});
}

void VolcanoData::LoseOneLevel() {
    if (!takesPart()) return;
    IsLose = 1;
    PlayerDieAnimPlayed = 0;
}

void VolcanoData::Revival() {
    IsLose = 0;
    PlayerDieAnimPlayed = 0;
}

void VolcanoData::seeTimeOut() {
    if (ActivityState() == VolcanoRun::TimeOut) Clear();
}

void VolcanoData::Clear() {
    for (engine::Stored<int>* one : {&PassLevel, &IsLose, &EndPeopleCount, &RemainPeopleCount, &NowPassLevel,
                                     &PeopleNum, &PlayerDieAnimPlayed, &state_})
        one->reset();
    for (StoredText* one : {&nextDay_, &end_, &headIcons_, &headFrames_}) one->reset();
    IsPlayAppear = levelIsLate = false;
}

int VolcanoData::drawHead() {
    for (;;) {
        const int head = PlayerLooks::anyOf(PlayerLooks::heads, Random::shared());
        if (head != Kw_Account::Instance().playerInfo.headIconID) return head;
    }
}

// A few of them wear a frame of their own.
void VolcanoData::SetEndHeadIcon() {
    constexpr int framed = 5;
    std::vector<int> icons, frames;
    for (int i = 0; i < VolcanoRun::namedRivals; ++i) {
        icons.push_back(drawHead());
        frames.push_back(i < framed ? PlayerLooks::anyOf(PlayerLooks::frames, Random::shared())
                                    : int(PlayerLooks::frames.front()));
    }
    SaveIntList(icons, headIcons_);
    SaveIntList(frames, headFrames_);
}

std::vector<VolcanoData::Rival> VolcanoData::rivals() const {
    const std::vector<int> icons = LoadIntList(headIcons_), frames = LoadIntList(headFrames_);
    std::vector<Rival> rivals(VolcanoRun::namedRivals,
                              {int(PlayerLooks::heads.front()), int(PlayerLooks::frames.front())});
    for (size_t i = 0; i < rivals.size(); ++i) {
        if (i < icons.size()) rivals[i].headIcon = icons[i];
        if (i < frames.size()) rivals[i].headFrame = frames[i];
    }
    return rivals;
}

void VolcanoData::SaveIntList(const std::vector<int>& list, StoredText& where) {
    std::string text;
    for (int number : list) text += platform::concat(text.empty() ? "" : "|", number);
    where = text;
}

std::vector<int> VolcanoData::LoadIntList(const StoredText& where) {
    const std::string text = where;
    std::vector<int> list;
    for (std::string_view word : platform::split(text, '|'))
        if (const auto number = platform::parseInt(word)) list.push_back(int(*number));
    return list;
}

}  // namespace game
