// Power-ups on a piece: how it gets one, shows it and loses it.
#include "engine/board/ask_board.h"
#include "engine/core/change_sprite_by_color.h"
#include "engine/core/engine_asset_manager.h"
#include "engine/core/play_sound.h"
#include "engine/core/switch_type.h"
#include "engine/level/piece_previews.h"
#include "engine/pieces/item_statistics.h"
#include "engine/pieces/jewel_shorthands.h"
#include "platform/base/clock.h"
#include "platform/scene/world.h"

namespace engine {

namespace {

bool canBeMade(Kind kind, const Kw_Jewel& piece) {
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
            return !piece.IsDestroyed && piece.color != "orb";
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
void showCollected(const Kw_Jewel& piece) {
    const KwMapData& map = KwMapData::Instance();
    CollectGetCtrl::show(piece.GetCurPos(), GameEnum::switchType::makePowerUpJewelMission,
                         (map.doubleCollectItem ? 2 : 1) * (map.isDoubleMissile() ? 2 : 1),
                         GameEnumFunc::colorStrToEnum(piece.color));
}

}  // namespace

void Kw_Jewel::setPowerUp(int kind) {
    powerUp_ = kind;
    if (kind > 0) powerUpTime_ = gameClock().now();
}

Kind Kw_Jewel::GetJewelPowerUp() const {
    if (isColorBomb()) return Kind::WIND_MILL;
    if (IsBomb) return Kind::TIME_BOMB;
    if (color == "laser") return Kind::LASERGUN;
    if (IsRandom) return Kind::CHANGE_COLOR;
    return powerUpType();
}

bool Kw_Jewel::IsPowerupCanBeTap() const {
    const Kind kind = powerUpType();
    return isWithoutColor(kind) || kind == Kind::WIND_MILL;
}

Kw_Jewel* Kw_Jewel::SetPowerUp(int kind, bool horizontal, const PowerUpMaking& how) {
    if (!IsActive) return nullptr;
    leaveMatch(*this);
    if (how.IsLeavesSpread) push("EVENT_POWERUP_JEWEL_WITH_SPREAD", column, row);
    if (IsDirt || IsSpecialJewel()) return nullptr;
    SetAllowMove(true, true);
    if (!canBeMade(Kind(kind), *this)) return nullptr;
    queue("EVENT_JEWEL_POWERUP", kind);
    if (Kind(kind) == Kind::MISSILE && KwMapData::Instance().canMakePowerUpItem) showCollected(*this);

    const bool ownPiece = isPieceOfItsOwn(Kind(kind));
    if (!ownPiece && !IsRandom && !IsBomb && !how.newObject) {
        if (how.collect && kind != powerUp_) Collect();
        PowerUpInCurrentGo(kind, horizontal, how);
        return nullptr;
    }
    Kw_Jewel* const made = PowerUpCreateNewGo(kind, horizontal, how);
    if (!made) return nullptr;
    if (ownPiece)
        made->AddEffect("synthesisColorBallJewelEnd", 4);
    else if (how.newObject)
        made->AddEffect("synthesisMainJewelEnd", 2);
    IsDestroyed = true;
    if (IsRandom || (!ownPiece && !how.newObject)) AddShatterEffect();
    DestroyJewel(false, !IsBomb);
    return made;
}

Kw_Jewel* Kw_Jewel::PowerUpCreateNewGo(int kind, bool horizontal, const PowerUpMaking& how) {
    const std::string_view look = Kind(kind) == Kind::WIND_MILL       ? "orb"
                                  : Kind(kind) == Kind::LASERGUN      ? "laser"
                                  : GameEnumFunc::IsJewelColor(color) ? std::string_view(color)
                                                                      : std::string_view(originalColor_);
    Kw_Jewel* const made = askPieces(&PoolManager::GetPooledJewel, look, nullptr);
    if (!made) return nullptr;
    made->object().setActive(true);
    made->SetCoordinate(column, row);
    made->object().setPosition({float(column), float(row), object().position().z});
    made->canBeAttackByWindmill = canBeAttackByWindmill;
    made->PowerUpInCurrentGo(kind, horizontal, how);
    return made;
}

void Kw_Jewel::PowerUpInCurrentGo(int kind, bool horizontal, const PowerUpMaking& how) {
    ItemStatistics::RemoveSpecialItemFromList(*this);
    setPowerUp(kind);
    if (isWithoutColor(Kind(kind))) SetColor("powerup");
    ItemStatistics::AddSpecialItemToList(*this);
    Horizontal = horizontal;
    missileCount = 1;
    UpdateJewelSprite();

    for (const Making& making : makings) {
        if (making.kind != Kind(kind)) continue;
        if (how.appearEffect) PlayAni(making.clip);
        if (!how.spawn && KwMapData::Instance().gameMode() != GameEnum::GameModes::Spawn)
            playSound(making.sound, SoundWay::repeat);
    }
}

void Kw_Jewel::UpdateJewelSprite() {
    const Kind kind = powerUpType();
    if (IsRandom || IsBomb || isPieceOfItsOwn(kind) || kind == Kind::COMBIN_BOMB) return;
    hide(JewelPic);
    show(HorizontalSilver, kind == Kind::LINE && Horizontal);
    show(VerticalSilver, kind == Kind::LINE && !Horizontal);
    show(Gold, kind == Kind::BOMB);
    show(missile, kind == Kind::MISSILE);
    show(dyeGo, kind == Kind::DYE);
    show(pow, kind == Kind::POW);
    show(darts, kind == Kind::DARTS);
    show(flyTNT, kind == Kind::FLYTNT);
}

void Kw_Jewel::ResetPowerUp() {
    powerUp_ = 0;
    UpdateJewelSprite();
    SetJewelPicVisiable(true);
}

Object* Kw_Jewel::AddEffect(std::string_view key, float time) {
    const Template effect = EngineAssetManager::Instance().GetPrefab(key);
    Object* const made = IsActive ? clone(effect, &object()) : nullptr;
    if (!made) return nullptr;
    for (auto* picture : made->getAllInChildren<ChangeSpriteByColor>(true)) picture->ChangeSprite(color);
    destroy(made, time);
    effects_.push_back(made);
    return made;
}

}  // namespace engine
