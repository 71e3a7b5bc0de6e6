#include "engine/pieces/kw_jewel.h"

#include "engine/core/event_system.h"
#include "engine/core/game_enum_func.h"
#include "engine/core/item_type.h"
#include "engine/core/power_up_type.h"
#include "engine/level/game_manager.h"
#include "engine/pieces/item_statistics.h"
#include "engine/pieces/kw_jewel_drop_manager.h"
#include "engine/pieces/kw_teleporter.h"
#include "engine/pieces/move_des_data.h"
#include "platform/scene/world.h"

namespace engine {

namespace {

Kw_JewelDropManager* refillPlans() {
    GameManager* controller = GameManager::current.get();
    return controller ? controller->jewelDropManager.get() : nullptr;
}

}  // namespace

DESCRIBE(Kw_Jewel) {
    c.field("JewelPic", &Kw_Jewel::JewelPic);
    c.field("Gold", &Kw_Jewel::Gold);
    c.field("HorizontalSilver", &Kw_Jewel::HorizontalSilver);
    c.field("VerticalSilver", &Kw_Jewel::VerticalSilver);
    c.field("missile", &Kw_Jewel::missile);
    c.field("dyeGo", &Kw_Jewel::dyeGo);
    c.field("dyeStarGo", &Kw_Jewel::dyeStarGo);
    c.field("pow", &Kw_Jewel::pow);
    c.field("darts", &Kw_Jewel::darts);
    c.field("flyTNT", &Kw_Jewel::flyTNT);
    c.field("OrbBarEffect", &Kw_Jewel::OrbBarEffect);
    c.field("Windwill", &Kw_Jewel::Windwill);
    c.field("RandomColorEffect", &Kw_Jewel::RandomColorEffect);
    c.field("IceShell", &Kw_Jewel::IceShell);
    c.field("Tips", &Kw_Jewel::Tips);
    c.field("Twinkle", &Kw_Jewel::Twinkle);
    c.field("JewelTipsAni", &Kw_Jewel::JewelTipsAni);
    c.field("animator", &Kw_Jewel::animator);
    c.field("IsBomb", &Kw_Jewel::IsBomb);
    c.field("IsDirt", &Kw_Jewel::IsDirt);
    c.field("IsFruit", &Kw_Jewel::IsFruit);
    c.field("IsLadybird", &Kw_Jewel::IsLadybird);
    c.field("IsOwl", &Kw_Jewel::IsOwl);
    c.field("IsLilipad", &Kw_Jewel::IsLilipad);
    c.field("IsRandom", &Kw_Jewel::IsRandom);
    c.field("isMysterBox", &Kw_Jewel::isMysterBox);
    c.field("isMysterBoxVoice", &Kw_Jewel::isMysterBoxVoice);
    c.field("isSewageTank", &Kw_Jewel::isSewageTank);
    c.field("IsCutOff", &Kw_Jewel::IsCutOff);
    // What the copy shows that a teleporter leaves behind.
    c.cloned(&Kw_Jewel::isFakeJewel);
    c.cloned(&Kw_Jewel::color);
    c.cloned(&Kw_Jewel::column);
    c.cloned(&Kw_Jewel::row);
    c.cloned(&Kw_Jewel::moveDir);
    c.cloned(&Kw_Jewel::velocity);
    c.cloned(&Kw_Jewel::powerUp_);
    c.cloned(&Kw_Jewel::Horizontal);
}

void Kw_Jewel::onCreate() {
    id = ++counter;
    if (isFakeJewel) return;
    ResetMove();
    color = originalColor_ = object().tag();
    UpdatePic();
    ResetRenderList();
}

void Kw_Jewel::onEnable() {
    IsActive = true;
    if (isFakeJewel) return;  // a copy keeps the look of its original
    EventSystem::Instance().PushSynchronizationEvent("EVENT_JEWEL_ONENABLE", this, column, row);

    inMatch = willBeDestroy = isToghtering = IsPoweruping = IsDestroyed = false;
    IsLanded = IsBouncing = moving = movingAtCell = swiping = false;
    IsButterflyAttack = IsEjecting = beDyeTarget = orbShooting = beingAttackByWindmill_ = false;
    isDyeChanged = collected_ = powerUpDestroy_ = false;
    GenerateByGamemanager = GenerateByTeleporter = false;
    inView_mulDiaply = showCollectMissionEffect = canBeAttackByWindmill = true;
    EjectIndex = 0;
    missileCount = flyTntCount = 1;
    iceShellLevel_ = 0;
    forwardJewel = nullptr;
    ThroughTeleporter = nullptr;
    TeleporterFakeJewel = nullptr;
    JewelBeDestroyEvent.clear();
    for (const Ref<Object>& effect : std::exchange(effects_, {})) destroy(effect.get());
    SetAllowMove(true, true);
    ResetMove();

    powerUp_ = 0;
    if (isColorBomb()) setPowerUp(int(GameEnum::powerUpType::WIND_MILL));
    resetLook();
}

void Kw_Jewel::onDisable() {
    ItemStatistics::RemoveSpecialItemFromList(*this);
    ShowRoot(true);
    SetAllowMove(true, true);
    IsActive = false;
    if (!powerUpDestroy_ && !isFakeJewel)
        EventSystem::Instance().PushSynchronizationEvent("EVENT_JEWEL_ONDISABLE", this, column, row);
    std::erase(JewelLockIds, id);
    MoveDesData::Instance().SetJewelMoveCover(leavingCell_.x, leavingCell_.y, nullptr);
    leavingCell_ = {-1, -1};
    EventSystem::Instance().PushEvent("EVENT_ON_JEWEL_LAND");
    forgetPath();
}

void Kw_Jewel::SetCoordinate(int pCol, int pRow) {
    EventSystem& events = EventSystem::Instance();
    events.PushSynchronizationEvent("EVENT_UPDATE_JEWEL_ARRAY", this, column, row, pCol, pRow);
    // Between the ends of a teleporter it is registered at the exit.
    if (const Kw_Teleporter* exit = ThroughTeleporter.get(); exit && pCol == -1 && pRow == -1)
        events.PushSynchronizationEvent("EVENT_UPDATE_JEWEL_ARRAY", this, exit->Column, exit->Row, pCol,
                                        pRow);
    OnSetCoordinate(column, row, pCol, pRow);
    column = pCol;
    row = pRow;
    // It may have fallen in from the screen above, which is no longer shown.
    const KwMapData& map = KwMapData::Instance();
    if (row >= map.bottom && row <= map.top) inView_mulDiaply = true;

    if (fuuuPath_) {
        const auto place = std::find(fuuuPath_->path.begin(), fuuuPath_->path.end(), GetCurPos());
        if (place == fuuuPath_->path.begin() || place == fuuuPath_->path.end()) forgetPath();
    } else if (Kw_JewelDropManager* plans = refillPlans()) {
        plans->DeleteDropPath(Utils::Coordinate2Int(column, row));
    }
}

void Kw_Jewel::SetFuuuPath(std::shared_ptr<DropPathInfo> info) { fuuuPath_ = std::move(info); }

void Kw_Jewel::forgetPath() {
    if (Kw_JewelDropManager* plans = refillPlans(); plans && fuuuPath_)
        plans->DeleteDropPath(fuuuPath_->pathKey);
    fuuuPath_ = nullptr;
}

void Kw_Jewel::SetItemConfig(std::shared_ptr<N_ItemConfig> config) {
    _itemConfig = std::move(config);
    if (!_itemConfig) return;
    using GameEnum::itemType;
    const itemType type = _itemConfig->itemType;
    if (type == itemType::LILIPAD || IsBlock())
        SetHitPoint(_itemConfig->lev + 1, false);
    else if (type == itemType::SEWAGETANK || type == itemType::MISTERYBOX)
        SetHitPoint(_itemConfig->lev, false);
}

void Kw_Jewel::SetColor(std::string_view colorName) {
    color = colorName;
    object().setTag(colorName);
    if (!_itemConfig || !GameEnumFunc::IsJewelColor(colorName)) return;
    const GameEnum::itemType type = GameEnumFunc::GetItemTypeByColor(colorName);
    if (type == _itemConfig->itemType) return;
    // Others share the configuration.
    const std::shared_ptr<N_ItemConfig> own = N_ItemConfig::make(type);
    own->CopyData(*_itemConfig);
    own->itemType = type;
    _itemConfig = own;
}

bool Kw_Jewel::isNormal() const {
    return GetJewelPowerUp() == GameEnum::powerUpType::NONE &&
           (!_itemConfig || GameEnumFunc::IsJewel(_itemConfig->itemType));
}

bool Kw_Jewel::inView() const { return inView_mulDiaply && !KwMapData::Instance().isHidden(column, row); }

void Kw_Jewel::SetAllowMove(bool allow, bool record) {
    allowMove_ = allow;
    if (record) EventSystem::Instance().PushSynchronizationEvent("EVENT_SET_JEWEL_ALLOWMOVE", allow, this);
}

void Kw_Jewel::setBeingAttackByWindmill(bool value) {
    beingAttackByWindmill_ = value;
    if (value) canBeAttackByWindmill = false;
}

SavedState Kw_Jewel::GetStateData() const {
    SavedState state;
    if (iceShellLevel_ > 0) state.set("IceShellLevel", iceShellLevel_);
    // These have a colour, and match by it, only where a dye has given them one.
    if (IsPowerupCanBeTap() && GameEnumFunc::IsJewelColor(color)) state.set("Color", color);
    return state;
}

void Kw_Jewel::SetStateData(const SavedState& state) {
    SetShellIceLevel(state.getInt("IceShellLevel", iceShellLevel_));
    const Value* dyed = state.find("Color");
    if (!dyed || dyed->kind() != Value::Kind::text || !GameEnumFunc::IsJewelColor(dyed->asText())) return;
    SetColor(dyed->asText());
    UpdatePic();
}

}  // namespace engine
