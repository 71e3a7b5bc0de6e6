// Rocket guns and drills collect pieces of their colour from anywhere on the board. When one has as many as
// it needs, it shoots along its direction, breaks everything up to the edge, and is gone. Nothing can hit
// one.
#include "engine/board/busy_count.h"
#include "engine/board/live_level.h"
#include "engine/core/asset_pool.h"
#include "engine/core/engine_config.h"
#include "engine/core/jewel_pictures.h"
#include "engine/core/play_sound.h"
#include "engine/core/power_up_type.h"
#include "engine/core/vibration.h"
#include "engine/level/camera_shake.h"
#include "engine/level/level_controller.h"
#include "engine/level/parts/hits.h"
#include "engine/level/parts/matches.h"
#include "engine/level/settle_hold.h"
#include "engine/level/tell_level.h"
#include "engine/pieces/jewel.h"
#include "game/config/item_records.h"
#include "game/element_rules/elements.h"
#include "game/element_rules/opening_colors.h"
#include "game/element_rules/remaining_work.h"
#include "game/hud/collect_flights.h"
#include "game/obstacles/crate.h"
#include "game/obstacles/ground/lawns.h"
#include "game/obstacles/play_clip.h"
#include "game/ui/board_number.h"
#include "items/drill_type.h"
#include "items/gun_type.h"
#include "platform/motion/tween.h"
#include "platform/scene/world.h"

namespace game {

using namespace engine;
using GameEnum::PowerUpType;

class RocketGun : public Crate {
    COMPONENT(RocketGun, Crate)
  public:
    std::string look;          // its pictures are called so, with the colour,
    std::string shotLook;      // and so those of what it shoots, if that has colours
    Ref<Object> body;          // points upwards, and is turned
    Ref<SpriteRenderer> load;  // moves out of the body while it is charged,
    Vec2 loadWay;              // from and to this height
    Ref<SpriteRenderer> sign;  // of the colour that it collects
    Ref<BoardNumber> counter;
    Ref<Object> shot;                // crosses the board
    float hitJewelInterval = 0.05f;  // seconds from cell to cell

    int number() const { return number_; }  // in the order of their making
    PieceColor collectColor() const { return collectColor_; }
    int remaining() const { return std::max(targetNum_ - assigned_, 0); }
    bool takes(const Jewel& piece) const;
    void take(CollectFlights& manager, const Jewel& piece);

    void onHit(const BlockHit&) override {}
    void addVine(Block*, int) override {}  // nothing grows on it
    SavedState stateData() const override;
    void readState(const SavedState& state) override;

  protected:
    void init(const ItemRecord* dynamic) override;

  private:
    void turn(int direction);
    void showCharge();
    void arrive();
    Sequence fire();
    std::vector<Cell> way() const;
    static void strike(Cell cell, int blow, bool& lawn);

    static inline int lastBlow = 0;  // so that something of several cells knows it again
    static inline int lastNumber = 0;

    PieceColor collectColor_ = PieceColor::red;
    int number_ = 0;
    Cell step_{0, 1};
    int targetNum_ = 6;
    int assigned_ = 0;  // pieces that are here or on their way
    int arrived_ = 0;
};

DESCRIBE(RocketGun) {
    using C = RocketGun;
    c.field("look", &C::look).field("shotLook", &C::shotLook).field("body", &C::body);
    c.field("load", &C::load).field("loadWay", &C::loadWay);
    c.field("sign", &C::sign).field("counter", &C::counter).field("shot", &C::shot);
    c.field("hitJewelInterval", &C::hitJewelInterval);
}

namespace {

constexpr GameEnum::ItemType kinds[] = {ItemTypes::gun, ItemTypes::drill};

// The oldest one that still needs it.
bool collectPiece(CollectFlights& manager, Jewel& piece) {
    RocketGun* oldest = nullptr;
    for (GameEnum::ItemType kind : kinds)
        for (RocketGun* gun : Elements::live().all<RocketGun>(kind))
            if ((!oldest || gun->number() < oldest->number()) && gun->takes(piece)) oldest = gun;
    if (oldest) oldest->take(manager, piece);
    return oldest;
}
const bool connected = (CollectFlights::rocketGun = collectPiece, true);

OpeningColors::Colors missingColor(const Element& element) {
    const auto* gun = dynamic_cast<const RocketGun*>(&element);
    return gun && gun->remaining() > 0 ? OpeningColors::Colors{gun->collectColor()} : OpeningColors::Colors();
}
int lacks(const Element& element) { return static_cast<const RocketGun&>(element).remaining(); }
const OpeningColors colors[] = {{kinds[0], missingColor, OpeningColors::Way::collects, lacks},
                                {kinds[1], missingColor, OpeningColors::Way::collects, lacks}};
const RemainingWork work({kinds[0], kinds[1]}, [](const Element& element) { return lacks(element) / 2; });

}  // namespace

// --- as it is made ---

void RocketGun::init(const ItemRecord* dynamic) {
    number_ = ++lastNumber;
    collectColor_ = PieceColor(itemConfig()->variant);
    int direction = 1;
    if (const auto* gun = dynamic_cast<const RocketGunRecord*>(dynamic))
        direction = gun->dir, targetNum_ = gun->targetNum;
    if (const auto* drill = dynamic_cast<const DrillRecord*>(dynamic))
        direction = drill->dir, targetNum_ = drill->targetNum, collectColor_ = drill->jewelColor;

    const std::string_view color = colorName(collectColor_);
    if (spriteRenderer_) spriteRenderer_->picture = Picture(concat(look, "_", color));
    if (!shotLook.empty())
        for (SpriteRenderer* sprite : {load.get(), shot->getInChildren<SpriteRenderer>(true)})
            sprite->picture = Picture(concat(shotLook, "_", color));
    if (sign) sign->picture = Picture(concat("gunSign_", color));
    turn(direction);
    showCharge();
}

void RocketGun::turn(int direction) {
    struct Way {
        Cell step;
        float rotation;
    };
    constexpr Way up{{0, 1}, 0}, others[] = {{{0, -1}, 180}, {{-1, 0}, 90}, {{1, 0}, -90}};
    const Way& way = direction >= 2 && direction <= 4 ? others[direction - 2] : up;
    step_ = way.step;
    body->setLocalRotation(way.rotation);
    shot->setLocalRotation(way.rotation);
    // On its foot, and beside the number, which lies at the lower right.
    constexpr float back = 0.3f, aside = -0.2f;
    const Vec2 foot = Vec2{float(-step_.x), float(-step_.y)} * back;
    if (sign) sign->object().setLocalPosition(foot + Vec2{step_.y > 0 ? aside : 0, 0});
}

void RocketGun::showCharge() {
    if (counter) counter->displayNumber(std::max(targetNum_ - arrived_, 0), Color());
    const float share = std::min(float(arrived_) / float(targetNum_), 1.0f);
    if (load) load->object().setLocalPosition(Vec2{0, loadWay.x + (loadWay.y - loadWay.x) * share});
}

// --- while it is charged ---

bool RocketGun::takes(const Jewel& piece) const {
    return remaining() > 0 && inView() && piece.color == collectColor_ &&
           !liveBoard().topBlockInViewAt(column, row) && !liveBoard().isCovered(column, row) &&
           !liveBoard().coverAt(column, row);
}

void RocketGun::take(CollectFlights& manager, const Jewel& piece) {
    ++assigned_;
    manager.queueFlight(*this, {.sprite = JewelPictures::jewelPicture(collectColor_, PowerUpType::none),
                                .startPosition = piece.object().position(),
                                .targetPosition = object().position(),
                                .targetScale = {0.7f, 0.7f},
                                .callback = [gun = Ref<RocketGun>(this)] {
                                    if (gun) gun->arrive();
                                }});
}

void RocketGun::arrive() {
    ++arrived_;
    showCharge();
    AssetPool::instance().showEffect("gunCollectEffect", object().position());
    vibrate();
    if (livesLeft > 0 && arrived_ >= targetNum_) {
        start(fire());
        return;
    }
    playClip(object(), "RocketGun_collect");
    playSound("RocketGunHitSound", SoundWay::solo);
}

SavedState RocketGun::stateData() const {
    SavedState state = Crate::stateData();
    state.set("showCollect", arrived_);
    return state;
}

void RocketGun::readState(const SavedState& state) {
    // A full one would never shoot.
    arrived_ = assigned_ = std::clamp(state.getInt("showCollect", 0), 0, targetNum_ - 1);
    showCharge();
}

// --- the shot ---

std::vector<Cell> RocketGun::way() const {
    std::vector<Cell> cells;
    for (Cell cell = currentCell() + step_;
         liveBoard().onBoard(cell.x, cell.y) && cell.y >= liveBoard().bottom && cell.y <= liveBoard().top;
         cell = cell + step_)
        cells.push_back(cell);
    return cells;
}

Sequence RocketGun::fire() {
    const SettleHold still;
    BusyCount noFalls(&Holds::falls);
    livesLeft = 0;
    const int blow = ++lastBlow;
    playClip(object(), "RocketGun_shoot");
    playSound("RocketGunLaunchSound", SoundWay::solo);
    co_await seconds(0.1f);
    vibrate();
    leaveCells();
    AssetPool::instance().showEffect("gunShotEffect", object().position());
    CameraShake::tremble({1.2f, {0.3f, 0.3f}, 24});
    co_await seconds(Engine::instance().engineConfig.get("rocketGunWait"));

    const std::vector<Cell> cells = way();
    const float interval = hitJewelInterval > 0 ? hitJewelInterval : 0.1f;
    const float beyond = float(cells.size()) + 2;
    shot->setActive(true);
    moveTo(*shot, object().position().xy() + Vec2{float(step_.x), float(step_.y)} * beyond, interval * beyond)
        .ease(Ease::linear)
        .then([shot = shot] { shot->setActive(false); });
    bool lawn = false;
    for (Cell cell : cells) {
        strike(cell, blow, lawn);
        vibrate();
        co_await seconds(interval);
    }
    noFalls.release();
    tellLevel(&LevelController::onJewelMoved);
    tellLevel(&LevelMatches::resolveBest);
    destroy(&object(), 1);
}

// From the first lawn on it spreads along, as far as there are open pieces.
void RocketGun::strike(Cell cell, int blow, bool& lawn) {
    LevelController& controller = *LevelController::current;
    const Board& board = liveBoard();
    lawn = (lawn && board.openJewelInViewAt(cell.x, cell.y) && !board.isCovered(cell.x, cell.y)) ||
           Lawns::leavesSpreadAt(board, cell.x, cell.y);
    CellHit hit = effectHit(cell, PowerUpType::bubble, lawn);
    hit.blowIndex = blow;
    controller.hits.hitCell(hit);
}

}  // namespace game
