#include "game/events/turtle_race/turtle_contest_control.h"

#include <algorithm>

#include "engine/core/switch_type.h"
#include "game/events/server_event_process.h"
#include "game/events/server_races.h"
#include "game/events/turtle_race/turtle_data.h"
#include "game/live/places.h"
#include "game/live/switch_runtime_man.h"
#include "game/ui/popup.h"
#include "game/ui/popup_create.h"
#include "platform/base/log.h"
#include "platform/scene/world.h"

namespace game {

using Stand = TurtleData::Stand;

DESCRIBE(TurtleContestControl) {
    using C = TurtleContestControl;
    c.field("lanes", &C::lanes_).field("prizes", &C::prizes_);
    c.field("buttonText", &C::buttonText_).field("time", &C::time_);
    c.operation("OnButtonClick", &C::OnButtonClick);
}

DESCRIBE(TurtleLaneControl) {
    using C = TurtleLaneControl;
    c.field("head", &C::head_).field("nameText", &C::nameText_).field("levelText", &C::levelText_);
    c.field("way", &C::way_).field("turtle", &C::turtle_).field("ground", &C::ground_);
    c.field("place", &C::place_);
}

DESCRIBE(TurtleContestPopupControl) {
    c.field("prizes", &TurtleContestPopupControl::prizes_);
    c.operation("TurtleButtonClick", &TurtleContestPopupControl::TurtleButtonClick);
}

namespace {

TurtleData& race() { return TurtleData::Instance(); }

void showPrizes(Object& row) {
    for (int place = 1; const auto* goods = TurtleData::GetInfo(place); ++place)
        Places::addPrize(row, place, *goods);
}

// Whoever leaves a race that has ended for him is ready for the next one.
void leave(bool) {
    const Stand stand = race().stand();
    if (stand == Stand::over) ServerEventProcess::SendClaimTurtleContestRewardsProgress();
    if (stand == Stand::lost) ServerEventProcess::SendTurtleContestRanking();
}

std::string_view buttonWord() {
    if (race().hasPrize()) return "IDS_COMMON_STARAWARD_WIN_7";
    return race().stand() == Stand::running ? "IDS_UI_PLAY" : "IDS_COMMON_CONFIRM";
}

}  // namespace

const engine::EventTable<TurtleContestControl> TurtleContestControl::events = {
    {"EVENT_CLEASETURTLE_ITEM",
     [](TurtleContestControl& window, const engine::Payload&) {
         if (!window.object().get<Popup>()->closing()) window.show();
     }},
};

void TurtleContestControl::onStart() {
    showPrizes(*prizes_);
    for (size_t lane = 0; lane < TurtleData::lanes; ++lane)
        clone(Template("UI/Events/TurtleLane"), lanes_.get());
    if (race().stand() == Stand::over) time_->showOver();
    object().get<Popup>()->closeCallBack = leave;
    show();
}

void TurtleContestControl::show() {
    const std::vector<Ranked>& turtles = race().turtleRaceRankings;
    for (size_t lane = 0; lane < TurtleData::lanes; ++lane) {
        Object& row = *lanes_->child(int(lane));
        row.setActive(lane < turtles.size());
        if (row.active()) row.get<TurtleLaneControl>()->show(turtles[lane], lane);
    }
    buttonText_->setText(std::string(buttonWord()));
}

void TurtleContestControl::OnButtonClick() {
    const Stand stand = race().stand();
    if (stand == Stand::running) return ServerRaces::play(object());
    if (stand == Stand::won) ServerEventProcess::SendClaimTurtleContestRewardsProgress();
    object().get<Popup>()->Close();
}

void TurtleLaneControl::onCreate() { way_->changed.add(*this, &TurtleLaneControl::showLevels); }

void TurtleLaneControl::showLevels(float levels) {
    levelText_->setText(concat(int(levels + 0.5f), "/", TurtleData::completedRank));
}

void TurtleLaneControl::show(const Ranked& turtle, size_t lane) {
    constexpr std::string_view colours[TurtleData::lanes] = {"pink", "blue", "yellow", "orange", "special"};
    const bool own = lane == 0;
    Places::showPlayer(*head_, *nameText_, own ? Places::self(turtle.count, turtle.rank) : turtle);
    turtle_->picture = Picture(concat("turtle_", colours[lane]));
    ground_->picture = Picture(own ? "shopCard_gold" : "shopCard_neutral");
    place_->setActive(turtle.count > 0);
    Places::show(*place_, turtle.rank);

    const int to = std::clamp(turtle.count, 0, TurtleData::completedRank);
    const int from = std::min(TurtleData::shown(lane), to);
    if (from == to && walking_.running()) return;  // it is on its way there
    walking_.stop();
    way_->setValue(float(from));
    showLevels(float(from));
    if (from < to) walking_ = change(*way_, &Slider::value, &Slider::setValue, float(to), 1).delay(0.6f);
    TurtleData::setShown(lane, to);
}

const engine::EventTable<TurtleContestPopupControl> TurtleContestPopupControl::events = {
    {"EVENT_CLEASETURTLE_ITEM",
     [](TurtleContestPopupControl& window, const engine::Payload&) { window.showRace(); }},
};

void TurtleContestPopupControl::onStart() { showPrizes(*prizes_); }

void TurtleContestPopupControl::TurtleButtonClick() {
    const bool runs = SwitchRuntimeMan::Instance().isInTime(engine::GameEnum::switchType::turtleRace);
    if (runs)
        ServerEventProcess::SendTurtleContestRanking();
    else
        object().get<Popup>()->Close();
}

void TurtleContestPopupControl::showRace() {
    Popup& window = *object().get<Popup>();
    if (race().stand() == Stand::none || window.closing()) return;
    window.Close();
    PopupCreate::OpenOnce(TurtleData::raceWindow, "CanvasH");
}

}  // namespace game
