// The boss of a level: a troll that stands over three by three cells and holds all that is below it. Pieces
// of the colours that it wears on its belly fly at it, wherever they are cleared, and power-ups that reach it
// hurt more. After each move of the player it walks to another place. Beaten, it counts for its target.
#include "game/obstacles/covers/boss.h"

#include <cmath>

#include "engine/board/busy_count.h"
#include "engine/board/laid_element.h"
#include "engine/board/live_level.h"
#include "engine/core/asset_pool.h"
#include "engine/core/engine_config.h"
#include "engine/core/jewel_pictures.h"
#include "engine/core/play_sound.h"
#include "engine/core/power_up_type.h"
#include "engine/level/parts/swaps.h"
#include "engine/level/settle_hold.h"
#include "engine/level/tell_level.h"
#include "game/element_rules/elements.h"
#include "game/element_rules/opening_colors.h"
#include "game/element_rules/turn_step.h"
#include "game/hud/collect_flights.h"
#include "game/hud/header.h"
#include "game/obstacles/fly_target.h"
#include "game/obstacles/play_clip.h"
#include "items/boss_type.h"
#include "platform/base/clock.h"
#include "platform/base/random.h"
#include "platform/motion/clip_player.h"
#include "platform/motion/state_machine.h"
#include "platform/scene/world.h"

namespace game {

using namespace engine;
using GameEnum::PowerUpType;

class Boss : public LaidElement {
    COMPONENT(Boss, LaidElement)
  public:
    int maxLife = 40;
    bool red = false, green = false, blue = false, pink = false, yellow = false, orange = false;
    float moveSpeed = 1;      // a walk lasts a second divided by this
    float beDamageCD = 0.2f;  // seconds in which power-ups hurt it once

    void init(int c, int r, std::shared_ptr<ItemConfig> config) override;
    bool isGone() const override { return currentLife_ < 1; }
    Cell currentCell() const override { return cell_; }
    SavedState stateData() const override { return {{"curLife", currentLife_}}; }
    void readState(const SavedState& state) override;

    void showOnBar(int lost = 0) const;
    bool isOnCell(Cell cell) const { return overlaps(cell - cell_, 1); }
    bool isHurtBy(PieceColor color) const;
    void onHit(PieceColor color);
    void onHit(PowerUpType powerUp);

    Cell chooseDestination() const;
    Sequence move(Cell destination);

  private:
    static bool overlaps(Cell distance, int reach) {
        return std::abs(distance.x) <= reach && std::abs(distance.y) <= reach;
    }
    void occupy(Cell cell);
    void showLife();
    void takeDamage(int damage);
    Sequence takePowerUps();
    Sequence die();

    int currentLife_ = 0;
    Cell cell_{-1, -1}, goal_{-1, -1};  // of its middle; it stands there when both are the same
    int maxDamageInLastInterval_ = 0;
    SequenceHandle interval_;
    Ref<StateMachine> machine_;               // with "look", "walk", "Injured" and "die"
    std::vector<Ref<SpriteRenderer>> signs_;  // for the colours that hurt it
    Ref<Object> trophy_;                      // flies to the target
};

DESCRIBE(Boss) {
    using C = Boss;
    c.field("maxLife", &C::maxLife).field("moveSpeed", &C::moveSpeed).field("beDamageCD", &C::beDamageCD);
    c.field("red", &C::red).field("green", &C::green).field("blue", &C::blue);
    c.field("pink", &C::pink).field("yellow", &C::yellow).field("orange", &C::orange);
    c.field("machine", &C::machine_).field("signs", &C::signs_).field("trophy", &C::trophy_);
}

namespace {

constexpr int jewelColors = 6;
constexpr std::string_view damageSettings[jewelColors] = {
    "DamageToBossRedJewel",  "DamageToBossGreenJewel",  "DamageToBossBlueJewel",
    "DamageToBossPinkJewel", "DamageToBossYellowJewel", "DamageToBossOrangeJewel"};

BossLifeBar* lifeBar() { return Header::current ? Header::current->lifeBar() : nullptr; }
int setting(std::string_view name) { return int(Engine::instance().engineConfig.get(name)); }
std::vector<Boss*> bosses() { return Elements::live().all<Boss>(ItemTypes::boss); }

// The first one on the screen that the piece hurts; a picture of the piece follows it.
bool attack(CollectFlights& manager, Jewel& jewel) {
    const PieceColor color = plainOr(jewel.color, PieceColor::blue);
    for (Boss* boss : bosses()) {
        if (!boss->isHurtBy(color) || !liveBoard().isShown(boss->currentCell().y)) continue;
        manager.flyAfter(JewelPictures::jewelPicture(color, PowerUpType::none), jewel.object().position(),
                         *boss, [goal = Ref<Boss>(boss), color] {
                             if (goal) goal->onHit(color);
                         });
        return true;
    }
    return false;
}

bool showFirst() {
    const std::vector<Boss*> all = bosses();
    if (!all.empty()) all.front()->showOnBar();
    return !all.empty();
}

const bool connected = (CollectFlights::boss = attack, BossLifeBar::showFirst = showFirst, true);

const OpeningColors colors(ItemTypes::boss, [](const Element& element) {
    OpeningColors::Colors hurting;
    for (int color = 0; color < jewelColors; ++color)
        if (static_cast<const Boss&>(element).isHurtBy(PieceColor(color)))
            hurting.push_back(PieceColor(color));
    return hurting;
});

// All at once, while nothing else moves: pieces of a match would be covered on their way.
Sequence walkAll(Component&) {
    const SettleHold still;  // what they free may match
    LevelController::current->swaps.someJewelMoved = false;
    const JewelPool& pool = *livePieces();
    co_await until([&] { return pool.haveAllJewelsLanded() && !pool.isDestroyingJewels(); });
    const BusyCount noFalls(&Holds::falls), noSwaps(&Holds::swaps);
    std::vector<SequenceHandle> walks;
    for (Boss* boss : bosses()) walks.push_back(boss->start(boss->move(boss->chooseDestination())));
    for (const SequenceHandle& walk : walks) co_await walk;
}
const TurnStep turn(
    TurnStep::Place::bosses,
    [] { return !bosses().empty() && LevelController::current->swaps.someJewelMoved; }, &walkAll);

}  // namespace

void hitBossAt(Cell cell, PowerUpType powerUp) {
    for (Boss* boss : bosses())
        if (boss->isOnCell(cell)) boss->onHit(powerUp);
}

void Boss::init(int c, int r, std::shared_ptr<ItemConfig> config) {
    LaidElement::init(c, r, std::move(config));
    cell_ = goal_ = {c, r};
    size_t next = 0;
    for (int color = 0; color < jewelColors; ++color)
        if (isHurtBy(PieceColor(color)) && next < signs_.size())
            signs_[next++]->picture = JewelPictures::jewelPicture(PieceColor(color), PowerUpType::none);
    for (; next < signs_.size(); ++next) signs_[next]->object().setActive(false);
    currentLife_ = maxLife;
    readState(itemConfig()->savedState);
    itemConfig()->savedState.clear();
    // The level is still being made.
    tellLevelLater(&Board::setUnderBoss, cell_, itemConfig()->footprintCells(), true);
}

// Nothing could beat one without life any more.
void Boss::readState(const SavedState& state) {
    currentLife_ = std::clamp(state.getInt("curLife", currentLife_), 1, maxLife);
    showLife();
}

void Boss::showLife() {
    constexpr int looks = 3;
    if (machine_) machine_->setInt("look", std::min(looks - 1, looks * currentLife_ / maxLife));
}

void Boss::showOnBar(int lost) const {
    if (BossLifeBar* bar = lifeBar()) bar->showLife({currentLife_ + lost, currentLife_, maxLife});
    // No other one stays lit, also when several are hit at once.
    for (const Boss* boss : bosses())
        if (auto* player = boss->object().get<ClipPlayer>()) player->sample("Light", player->length("Light"));
    playClip(object(), "Light");
}

// --- what hurts it ---

bool Boss::isHurtBy(PieceColor color) const {
    const bool hurts[jewelColors] = {red, green, blue, pink, yellow, orange};
    return int(color) < jewelColors && hurts[int(color)];
}

void Boss::onHit(PieceColor color) { takeDamage(setting(damageSettings[int(color)])); }

void Boss::onHit(PowerUpType powerUp) {
    using enum PowerUpType;
    if (powerUp != line && powerUp != bomb && powerUp != colorBomb && powerUp != missile) return;
    maxDamageInLastInterval_ = std::max(maxDamageInLastInterval_, setting("damageToBossEffect"));
    if (!interval_.running()) interval_ = start(takePowerUps());
}

Sequence Boss::takePowerUps() {
    const SettleHold still;
    co_await seconds(beDamageCD);
    AssetPool::instance().showEffect("bossHit", object().position());
    takeDamage(std::exchange(maxDamageInLastInterval_, 0));
}

void Boss::takeDamage(int damage) {
    if (isGone() || damage < 1) return;
    damage = std::min(damage, currentLife_);
    currentLife_ -= damage;
    showOnBar(damage);
    showLife();
    if (isGone()) {
        start(die());
        return;
    }
    if (machine_) machine_->setTrigger("Injured");
    playSound("BossInjuredSound");
}

Sequence Boss::die() {
    const SettleHold still;
    constexpr float dyingTime = 1;
    if (machine_) machine_->setBool("die", true);
    playSound("BossDieSound");
    co_await seconds(dyingTime);
    AssetPool::instance().showEffect("bossGone", object().position());
    FlyTarget::send(trophy_.get());
    occupy({-1, -1});
    if (BossLifeBar* bar = lifeBar()) bar->show();  // of the next one, if any
    destroy(&object());
}

// --- its ways ---

// The cells below it are free as soon as it has left them. Where two meet, both hold them.
void Boss::occupy(Cell cell) {
    const auto cells = itemConfig()->footprintCells();
    tellLevel(&Board::setUnderBoss, cell_, cells, false);
    cell_ = cell;
    for (const Boss* boss : bosses()) tellLevel(&Board::setUnderBoss, boss->cell_, cells, true);
}

// Somewhere else on the screen that is shown, and clear of other bosses. It stays where there is no such
// place.
Cell Boss::chooseDestination() const {
    const Board& board = liveBoard();
    if (!board.isShown(cell_.y)) return cell_;
    const Cell size = itemConfig()->sizeInCells();
    struct Range {
        int first, last;
    };
    const auto range = [](int from, int length, int taken, int now) {
        return length > taken ? Range{from + 1, from + length - taken} : Range{now, now};
    };
    const Range columns = range(0, board.columns, size.x, cell_.x),
                rows =
                    range(board.bottom, std::min(board.top + 1, board.rows) - board.bottom, size.y, cell_.y);
    const std::vector<Boss*> all = bosses();
    std::vector<Cell> places;
    for (int column = columns.first; column <= columns.last; ++column)
        for (int row = rows.first; row <= rows.last; ++row) {
            const Cell place{column, row};
            const bool taken = std::ranges::any_of(all, [&](const Boss* other) {
                return other == this ? place == cell_ : overlaps(place - other->goal_, size.x - 1);
            });
            if (!taken) places.push_back(place);
        }
    return places.empty() ? cell_ : places[size_t(Random::shared().range(0, int(places.size())))];
}

Sequence Boss::move(Cell destination) {
    if (destination == cell_) co_return;
    goal_ = destination;
    const Vec2 from{float(cell_.x), float(cell_.y)}, to{float(goal_.x), float(goal_.y)};
    playSound("BossMoveSound");
    if (machine_) machine_->setBool("walk", true);
    for (float share = 0; share < 1 && !isGone();) {
        co_await nextFrame();
        share = std::min(1.0f, share + moveSpeed * frameTime);
        const Vec2 place = from + (to - from) * share;
        object().setPosition(place);
        if (const Cell cell = cellAt(place); cell != cell_) occupy(cell);
    }
    if (machine_) machine_->setBool("walk", false);
    goal_ = cell_;
}

}  // namespace game
