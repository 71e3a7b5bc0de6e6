// Power-ups on a piece: how it gets one, shows it and loses it.
#include "engine/board/ask_board.h"
#include "engine/core/asset_pool.h"
#include "engine/core/change_sprite_by_color.h"
#include "engine/core/play_sound.h"
#include "engine/core/switch_type.h"
#include "engine/level/piece_previews.h"
#include "engine/pieces/jewel_shorthands.h"
#include "platform/base/clock.h"
#include "platform/scene/world.h"

namespace engine {

namespace {

bool canBeMade(Kind kind, const Jewel& piece) {
    switch (kind) {
        case Kind::NONE:
        case Kind::LINE:
        case Kind::BOMB:
        case Kind::WIND_MILL:
        case Kind::LASERGUN:
        case Kind::DYE:
        case Kind::MISSILE:
        case Kind::POW:
        case Kind::DARTS:
            return true;
        case Kind::FLYTNT:
            return !piece.isDestroyed && piece.color != "orb";
        default:
            return false;
    }
}

// Pieces of these kinds have a template of their own.
bool isPieceOfItsOwn(Kind kind) { return kind == Kind::WIND_MILL || kind == Kind::LASERGUN; }
bool isWithoutColor(Kind kind) { return kind == Kind::LINE || kind == Kind::BOMB || kind == Kind::MISSILE; }

struct Making {
    Kind kind;
    std::string_view clip, sound;
};
constexpr Making makings[] = {
    {Kind::LINE, "EffectAction_LINE_appear", "createSilverSound"},
    {Kind::BOMB, "EffectAction_BOMB_appear", "createBombSound"},
    {Kind::MISSILE, "EffectAction_MISSILE_appear", "createMissileSound"},
    {Kind::WIND_MILL, "EffectAction_WINDMILL_appear", "createOrbSound"},
    {Kind::DYE, "Appear", "dyeCreationSound"},
};

// A missile counts for the event that collects them; "+1" shows in its cell.
void showCollected(const Jewel& piece) {
    const BoardState& map = BoardState::instance();
    EventGainNote::show(piece.currentCell(), GameEnum::SwitchType::makePowerUpJewelMission,
                        (map.start.collectsTwice ? 2 : 1) * (map.isDoubleMissile() ? 2 : 1),
                        EnumFacts::colorByName(piece.color));
}

}  // namespace

void Jewel::setPowerUpKind(int kind) {
    powerUp_ = kind;
    if (kind > 0) powerUpTime_ = gameClock().now();
}

Kind Jewel::effectivePowerUp() const {
    if (isColorBomb()) return Kind::WIND_MILL;
    if (isBomb) return Kind::TIME_BOMB;
    if (color == "laser") return Kind::LASERGUN;
    if (isColorBubble) return Kind::CHANGE_COLOR;
    return powerUpType();
}

bool Jewel::canBeTapped() const {
    const Kind kind = powerUpType();
    return isWithoutColor(kind) || kind == Kind::WIND_MILL;
}

Jewel* Jewel::setPowerUp(int kind, bool horizontal, const PowerUpMaking& how) {
    if (!isActive) return nullptr;
    leaveMatch(*this);
    if (how.spreadsLeaves) push("EVENT_POWERUP_JEWEL_WITH_SPREAD", column, row);
    if (isDirt || isSpecial()) return nullptr;
    setAllowMove(true, true);
    if (!canBeMade(Kind(kind), *this)) return nullptr;
    queue("EVENT_JEWEL_POWERUP", kind);
    if (Kind(kind) == Kind::MISSILE && BoardState::instance().start.collectsPowerUps) showCollected(*this);

    const bool ownPiece = isPieceOfItsOwn(Kind(kind));
    if (!ownPiece && !isColorBubble && !isBomb && !how.newObject) {
        if (how.collect && kind != powerUp_) collect();
        becomePowerUp(kind, horizontal, how);
        return nullptr;
    }
    Jewel* const made = becomeNewPowerUp(kind, horizontal, how);
    if (!made) return nullptr;
    if (ownPiece)
        made->addEffect("synthesisColorBallJewelEnd", 4);
    else if (how.newObject)
        made->addEffect("synthesisMainJewelEnd", 2);
    isDestroyed = true;
    if (isColorBubble || (!ownPiece && !how.newObject)) addShatterEffect();
    destroyJewel(false, !isBomb);
    return made;
}

Jewel* Jewel::becomeNewPowerUp(int kind, bool horizontal, const PowerUpMaking& how) {
    const std::string_view look = Kind(kind) == Kind::WIND_MILL    ? "orb"
                                  : Kind(kind) == Kind::LASERGUN   ? "laser"
                                  : EnumFacts::isJewelColor(color) ? std::string_view(color)
                                                                   : std::string_view(originalColor_);
    Jewel* const made = askPieces(&JewelPool::takeJewel, look, nullptr);
    if (!made) return nullptr;
    made->object().setActive(true);
    made->setCell(column, row);
    made->object().setPosition({float(column), float(row), object().position().z});
    made->canBeWindmillTarget = canBeWindmillTarget;
    made->becomePowerUp(kind, horizontal, how);
    return made;
}

void Jewel::becomePowerUp(int kind, bool horizontal, const PowerUpMaking& how) {
    setPowerUpKind(kind);
    if (isWithoutColor(Kind(kind))) setColor("powerup");
    isHorizontal = horizontal;
    missileCount = 1;
    showPowerUp();

    for (const Making& making : makings) {
        if (making.kind != Kind(kind)) continue;
        if (how.appearEffect) playClip(making.clip);
        if (!how.spawn && BoardState::instance().gameMode() != GameEnum::GameModes::Spawn)
            playSound(making.sound, SoundWay::repeat);
    }
}

void Jewel::showPowerUp() {
    const Kind kind = powerUpType();
    if (isColorBubble || isBomb || isPieceOfItsOwn(kind) || kind == Kind::COMBIN_BOMB) return;
    hide(jewelPicture);
    show(horizontalLine, kind == Kind::LINE && isHorizontal);
    show(verticalLine, kind == Kind::LINE && !isHorizontal);
    show(bomb, kind == Kind::BOMB);
    show(missile, kind == Kind::MISSILE);
    show(dyeGo, kind == Kind::DYE);
    show(pow, kind == Kind::POW);
    show(darts, kind == Kind::DARTS);
    show(flyTNT, kind == Kind::FLYTNT);
}

void Jewel::removePowerUp() {
    powerUp_ = 0;
    showPowerUp();
    showPicture(true);
}

Object* Jewel::addEffect(std::string_view key, float time) {
    const Template effect = AssetPool::instance().templateOf(key);
    Object* const made = isActive ? clone(effect, &object()) : nullptr;
    if (!made) return nullptr;
    for (auto* picture : made->getAllInChildren<ChangeSpriteByColor>(true)) picture->changeSprite(color);
    destroy(made, time);
    effects_.push_back(made);
    return made;
}

}  // namespace engine
