#include "engine/pieces/jewel.h"

#include "engine/board/jewel_pool.h"
#include "engine/core/enum_facts.h"
#include "engine/core/item_type.h"
#include "engine/core/power_up_kind.h"
#include "engine/core/power_up_type.h"
#include "engine/level/level_controller.h"
#include "engine/level/tell_level.h"
#include "engine/pieces/fall_map.h"
#include "engine/pieces/held_jewels.h"
#include "engine/pieces/power_up_planner.h"
#include "engine/pieces/teleporter.h"
#include "platform/scene/world.h"

namespace engine {

namespace {

PowerUpPlanner* refillPlans() {
    LevelController* controller = LevelController::current.get();
    return controller ? &controller->refill.planner : nullptr;
}

}  // namespace

DESCRIBE(Jewel) {
    c.field("jewelPicture", &Jewel::jewelPicture);
    c.field("powerUpPicture", &Jewel::powerUpPicture);
    c.field("orbBarEffect", &Jewel::orbBarEffect);
    c.field("windmill", &Jewel::windmill);
    c.field("randomColorEffect", &Jewel::randomColorEffect);
    c.field("iceShell", &Jewel::iceShell);
    c.field("hintGlow", &Jewel::hintGlow);
    c.field("twinkleEffect", &Jewel::twinkleEffect);
    c.field("clipPlayer", &Jewel::clipPlayer);
    c.field("animator", &Jewel::animator);
    c.field("isColorBubble", &Jewel::isColorBubble);
    // What the copy shows that a teleporter leaves behind.
    c.cloned(&Jewel::isTeleportCopy);
    c.cloned(&Jewel::color);
    c.cloned(&Jewel::column);
    c.cloned(&Jewel::row);
    c.cloned(&Jewel::moveDir);
    c.cloned(&Jewel::velocity);
    c.cloned(&Jewel::powerUp_);
    c.cloned(&Jewel::isHorizontal);
}

void Jewel::onCreate() {
    id = ++counter;
    if (isTeleportCopy) return;
    resetSpeed();
    color = originalColor_ = colorByName(object().tag());
    updatePicture();
    collectRenderers();
}

void Jewel::onEnable() {
    isActive = true;
    if (isTeleportCopy) return;  // a copy keeps the look of its original
    if (JewelPool* pool = JewelPool::instance()) pool->updateFallMap(*this, column, row);

    inMatch = willBeDestroyed = isGathering = becomesPowerUp = isDestroyed = false;
    isLanded = isBouncing = moving = movingAtCell = swiping = false;
    isButterflyTarget = isEjecting = isDyeTarget = orbShooting = windmillTarget_ = false;
    isDyeChanged = collected_ = powerUpDestroy_ = false;
    comesFromRefill = comesFromTeleporter = false;
    inViewOfTallLevel = showCollectMissionEffect = canBeWindmillTarget = true;
    ejectIndex = 0;
    missileCount = flyTntCount = 1;
    iceShellLevel_ = 0;
    pieceAhead = nullptr;
    teleporterExit = nullptr;
    teleportedCopy = nullptr;
    beforeDestroyed.clear();
    for (const Ref<Object>& effect : std::exchange(effects_, {})) destroy(effect.get());
    setAllowMove(true, true);
    resetSpeed();

    powerUp_ = 0;
    if (isColorBomb()) setPowerUpKind(int(GameEnum::PowerUpType::WIND_MILL));
    resetLook();
}

void Jewel::onDisable() {
    setAllowMove(true, true);
    isActive = false;
    if (JewelPool* pool = JewelPool::instance(); pool && !powerUpDestroy_ && !isTeleportCopy)
        pool->noteGone(*this);
    FallMap::instance().setLeavingJewel(leavingCell_.x, leavingCell_.y, nullptr);
    leavingCell_ = {-1, -1};
    tellLevelLater(&LevelMatches::onJewelLanded);
    forgetPath();
}

void Jewel::setCell(int column, int row) {
    JewelPool* pool = JewelPool::instance();
    if (pool) pool->noteMove(*this, this->column, this->row, column, row);
    // Between the ends of a teleporter it is registered at the exit.
    if (const Teleporter* exit = teleporterExit.get(); pool && exit && column == -1 && row == -1)
        pool->noteMove(*this, exit->column, exit->row, column, row);
    onCellSet(this->column, this->row, column, row);
    this->column = column;
    this->row = row;
    // It may have fallen in from the screen above, which is no longer shown.
    const BoardState& board = BoardState::instance();
    if (this->row >= board.bottom && this->row <= board.top) inViewOfTallLevel = true;

    if (plannedPath_) {
        const auto place = std::find(plannedPath_->path.begin(), plannedPath_->path.end(), currentCell());
        if (place == plannedPath_->path.begin() || place == plannedPath_->path.end()) forgetPath();
    } else if (PowerUpPlanner* plans = refillPlans()) {
        plans->deleteDropPath(CellMath::cellKey(this->column, this->row));
    }
}

void Jewel::setPlannedPath(std::shared_ptr<PlannedPath> info) { plannedPath_ = std::move(info); }

void Jewel::forgetPath() {
    if (PowerUpPlanner* plans = refillPlans(); plans && plannedPath_)
        plans->deleteDropPath(plannedPath_->pathKey);
    plannedPath_ = nullptr;
}

void Jewel::setItemConfig(std::shared_ptr<ItemConfig> config) {
    itemConfig_ = std::move(config);
    if (!itemConfig_) return;
    using GameEnum::ItemType;
    const ItemType type = itemConfig_->itemType;
    if (type == ItemType::LILIPAD || isBlock())
        setHitPoints(itemConfig_->level + 1, false);
    else if (type == ItemType::SEWAGETANK || type == ItemType::MISTERYBOX)
        setHitPoints(itemConfig_->level, false);
}

void Jewel::setColor(PieceColor newColor) {
    color = newColor;
    if (!itemConfig_ || !isPlain(color)) return;
    const GameEnum::ItemType type = itemOf(color);
    if (type == itemConfig_->itemType) return;
    // Others share the configuration.
    const std::shared_ptr<ItemConfig> own = ItemConfig::make(type);
    own->copyFrom(*itemConfig_);
    own->itemType = type;
    itemConfig_ = own;
}

bool Jewel::isNormal() const {
    return effectivePowerUp() == GameEnum::PowerUpType::NONE &&
           (!itemConfig_ || EnumFacts::isJewel(itemConfig_->itemType));
}

bool Jewel::inView() const { return inViewOfTallLevel && !BoardState::instance().isHidden(column, row); }

void Jewel::setAllowMove(bool allow, bool record) {
    allowMove_ = allow;
    if (!record) return;
    HeldJewels& held = HeldJewels::instance();
    allow ? held.remove(*this) : held.add(*this);
}

void Jewel::setWindmillTarget(bool value) {
    windmillTarget_ = value;
    if (value) canBeWindmillTarget = false;
}

SavedState Jewel::stateData() const {
    SavedState state;
    if (iceShellLevel_ > 0) state.set("IceShellLevel", iceShellLevel_);
    // These have a colour, and match by it, only where a dye has given them one.
    if (canBeTapped() && isPlain(color)) state.set("Color", std::string(colorName(color)));
    return state;
}

void Jewel::readState(const SavedState& state) {
    setIceLevel(state.getInt("IceShellLevel", iceShellLevel_));
    const int kind = state.getInt("PowerUp", 0);  // one that has no item
    if (kind > 0 && PowerUpKind::of(GameEnum::PowerUpType(kind)).canBeMade)
        becomePowerUp(kind, state.getInt("Horizontal", 0) > 0, {.appearEffect = false, .spawn = true});
    const Value* dyed = state.find("Color");
    const PieceColor saved =
        dyed && dyed->kind() == Value::Kind::text ? colorByName(dyed->asText()) : PieceColor::none;
    if (!isPlain(saved)) return;
    setColor(saved);
    updatePicture();
}

}  // namespace engine
