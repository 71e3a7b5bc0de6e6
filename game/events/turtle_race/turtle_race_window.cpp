#include "game/events/turtle_race/turtle_race_window.h"

#include <algorithm>

#include "engine/core/feature.h"
#include "game/events/server_races.h"
#include "game/events/server_requests.h"
#include "game/events/turtle_race/turtle_data.h"
#include "game/live/features.h"
#include "game/live/places.h"
#include "game/ui/popup.h"
#include "game/ui/windows.h"
#include "platform/base/log.h"
#include "platform/scene/world.h"

namespace game {

using Stand = TurtleData::Stand;

DESCRIBE(TurtleRaceWindow) {
    using C = TurtleRaceWindow;
    c.field("lanes", &C::lanes_).field("prizes", &C::prizes_);
    c.field("buttonText", &C::buttonText_).field("time", &C::time_);
    c.operation("PlayOrClaim", &C::playOrClaim);
}

DESCRIBE(TurtleLane) {
    using C = TurtleLane;
    c.field("head", &C::head_).field("nameText", &C::nameText_).field("levelText", &C::levelText_);
    c.field("way", &C::way_).field("turtle", &C::turtle_).field("ground", &C::ground_);
    c.field("place", &C::place_);
}

DESCRIBE(TurtleRaceInviteWindow) {
    c.field("prizes", &TurtleRaceInviteWindow::prizes_);
    c.operation("Join", &TurtleRaceInviteWindow::join);
}

namespace {

TurtleData& race() { return TurtleData::instance(); }

void showPrizes(Object& row) {
    for (int place = 1; const auto* goods = TurtleData::prizeOf(place); ++place)
        Places::addPrize(row, place, *goods);
}

// Whoever leaves a race that has ended for him is ready for the next one.
void leave(bool) {
    const Stand stand = race().stand();
    if (stand == Stand::over) ServerRequests::claimTurtleRaceAward();
    if (stand == Stand::lost) ServerRequests::startTurtleRace();
}

std::string_view buttonWord() {
    if (race().hasPrize()) return "IDS_COMMON_STARAWARD_WIN_7";
    return race().stand() == Stand::running ? "IDS_UI_PLAY" : "IDS_COMMON_CONFIRM";
}

}  // namespace

void TurtleRaceWindow::onCreate() {
    turtleRaceCame.add(*this, [this] {
        if (!object().get<Popup>()->closing()) show();
    });
}

void TurtleRaceWindow::onStart() {
    showPrizes(*prizes_);
    for (size_t lane = 0; lane < TurtleData::lanes; ++lane)
        clone(Template("UI/Events/TurtleLane"), lanes_.get());
    if (race().stand() == Stand::over) time_->showOver();
    object().get<Popup>()->onClose = leave;
    show();
}

void TurtleRaceWindow::show() {
    const std::vector<Ranked>& turtles = race().turtleRaceRankings;
    for (size_t lane = 0; lane < TurtleData::lanes; ++lane) {
        Object& row = *lanes_->child(int(lane));
        row.setActive(lane < turtles.size());
        if (row.active()) row.get<TurtleLane>()->show(turtles[lane], lane);
    }
    buttonText_->setText(std::string(buttonWord()));
}

void TurtleRaceWindow::playOrClaim() {
    const Stand stand = race().stand();
    if (stand == Stand::running) return ServerRaces::play(object());
    if (stand == Stand::won) ServerRequests::claimTurtleRaceAward();
    object().get<Popup>()->close();
}

void TurtleLane::onCreate() { way_->changed.add(*this, &TurtleLane::showLevels); }

void TurtleLane::showLevels(float levels) {
    levelText_->setText(concat(int(levels + 0.5f), "/", TurtleData::completedRank));
}

void TurtleLane::show(const Ranked& turtle, size_t lane) {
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

void TurtleRaceInviteWindow::onCreate() { turtleRaceCame.add(*this, &TurtleRaceInviteWindow::showRace); }

void TurtleRaceInviteWindow::onStart() { showPrizes(*prizes_); }

void TurtleRaceInviteWindow::join() {
    const bool runs = Features::instance().isInTime(engine::GameEnum::Feature::turtleRace);
    if (runs)
        ServerRequests::startTurtleRace();
    else
        object().get<Popup>()->close();
}

void TurtleRaceInviteWindow::showRace() {
    Popup& window = *object().get<Popup>();
    if (race().stand() == Stand::none || window.closing()) return;
    window.close();
    Windows::openOnce(TurtleData::raceWindow, "CanvasH");
}

}  // namespace game
