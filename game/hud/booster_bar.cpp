#include "game/hud/booster_bar.h"

#include <cmath>

#include "engine/core/engine_asset_manager.h"
#include "engine/core/play_sound.h"
#include "engine/core/props_type.h"
#include "engine/level/game_manager.h"
#include "game/config/localization.h"
#include "game/player/rozoza_dori_data.h"
#include "game/ui/goods/props_award_ctrl.h"
#include "platform/base/log.h"
#include "platform/drawing/camera.h"
#include "platform/drawing/dimmer.h"
#include "platform/scene/world.h"

namespace game {

using engine::EngineAssetManager;
using engine::EventSystem;
using engine::GameManager;
using engine::KwMapData;
using engine::Payload;
using engine::GameEnum::propsType;
using enum engine::GameEnum::GameModes;

namespace {

EventSystem& bus() { return EventSystem::Instance(); }

struct Booster {
    std::string_view name;
    propsType type;
    int counter;             // of GameManager::UseItemNum
    std::string_view sound;  // when it is armed
};
constexpr Booster boosters[] = {
    {"Lightening", propsType::hitOne, 0, {}},
    {"HVHit", propsType::hitCross, 1, "ItemHVHitClickSound"},
    {"Glove", propsType::glove, 2, "ItemGloveClickSound"},
    {"Storm", propsType::reset, 3, {}},
};
const Booster* find(std::string_view name) {
    const Booster* found = std::ranges::find(boosters, name, &Booster::name);
    return found == std::end(boosters) ? nullptr : found;
}

bool boardRests() {
    const GameManager* controller = GameManager::current.get();
    return controller && controller->IsLanded() && controller->poolManager->AllJewelsLanded();
}

}  // namespace

DESCRIBE(BoosterBar) {
    using C = BoosterBar;
    c.field("icons", &C::icons_).field("MaskBgObj", &C::MaskBgObj_);
    c.field("ItemInfo", &C::ItemInfo_).field("ItemIcon", &C::ItemIcon_);
    c.field("ItemInfoObj", &C::ItemInfoObj_);
}

DESCRIBE(HeaderMaskCtrl) {}

const engine::EventTable<BoosterBar> BoosterBar::events = {
    {"PROPS_ICON_ONCLICK_USE", [](BoosterBar& b, const Payload& p) { b.use(p[0].as<propsType>()); }},
    {"PROPS_ICON_ONCLICK_TIPS",
     [](BoosterBar& b, const Payload& p) {
         if (const PropsIcon* icon = b.GetBoosterDigitsButton(p[0].as<propsType>())) b.showTip(*icon);
     }},
    {"EVENT_PLAYADFORITEM_COMPLETE",
     [](BoosterBar& b, const Payload& p) { b.showAward(p[0].as<propsType>(), 1); }},
    {"EVENT_ON_BUY_PROP",
     [](BoosterBar& b, const Payload& p) { b.showAward(p[0].as<propsType>(), p[1].asInt()); }},
    {"EVENT_CANCEL_BOOSTERS",
     [](BoosterBar& b, const Payload& p) { b.CancelBoosters(p.get(0, std::string())); }},
};

void BoosterBar::onCreate() {
    events.registerFor(*this);
    current = this;
}
void BoosterBar::onDestroy() { events.unregisterFor(*this); }

void BoosterBar::onUpdate() {
    const auto mode = KwMapData::Instance().gameMode();
    if (!ActiveBooster().empty() && mode != Play && mode != Hint) CancelBoosters();
}

const std::string& BoosterBar::ActiveBooster() const { return KwMapData::Instance().activeBooster; }

PropsIcon* BoosterBar::GetBoosterDigitsButton(propsType type) const {
    for (const Ref<PropsIcon>& icon : icons_)
        if (icon->type() == type) return icon.get();
    return nullptr;
}

std::string_view BoosterBar::nameOf(propsType type) {
    const Booster* booster = std::ranges::find(boosters, type, &Booster::type);
    return booster == std::end(boosters) ? std::string_view() : booster->name;
}

void BoosterBar::use(propsType type) {
    const Booster* booster = find(nameOf(type));
    if (!booster) return;
    const auto mode = KwMapData::Instance().gameMode();
    if (mode == Hint && booster->name == AllowedBooster) {
        AllowedBooster.clear();
        ActivateBooster(booster->name);
        bus().PushSynchronizationEvent("EVENT_HINTMAN_SHOWNEXTOK");
    } else if (mode == Play && boardRests()) {
        if (ActiveBooster().empty())
            ActivateBooster(booster->name);
        else
            CancelBoosters();
    }
}

void BoosterBar::ActivateBooster(std::string_view boosterName) {
    const Booster* booster = find(boosterName);
    PropsIcon* icon = booster ? GetBoosterDigitsButton(booster->type) : nullptr;
    if (!icon) return;
    if (boosterName == ActiveBooster()) return CancelBoosters();
    if (boosterName == "Storm") {
        if (!shuffling_.running()) shuffling_ = start(shuffle());
        return;
    }
    ++GameManager::current->UseItemNum[size_t(booster->counter)];
    if (!booster->sound.empty()) engine::playSound(booster->sound);
    KwMapData::Instance().activeBooster = boosterName;

    if (boosterName == "Lightening") {
        hammer_ = EngineAssetManager::Instance().GetGameObject("thunderboltup", true);
        if (hammer_) {
            hammer_->setPosition(icon->object().position() + Vec3{-0.1f, -0.2f});
            hammer_->setActive(true);
            engine::playSound("ItemLightingLoopSound", engine::SoundWay::loop);
        }
    }
    // A tutorial shows by itself what to do.
    if (KwMapData::Instance().gameMode() != Hint) openMask(*icon);
}

void BoosterBar::CancelBoosters(std::string_view UseItem) {
    if (UseItem != "hammer" && hammer_ && hammer_->active()) {
        hammer_->setActive(false);
        engine::stopSound("ItemLightingLoopSound");
    }
    closeMask();
    KwMapData::Instance().activeBooster.clear();
}

void BoosterBar::openMask(const PropsIcon& icon) {
    const engine::Level* level = GameManager::current->getLevel();
    const KwMapData& map = KwMapData::Instance();
    Vec2 low{0, float(map.bottom)}, high{float(map.col), float(map.top + 1)};
    if (!level->IsMulDisplay()) {
        const engine::KwRect& box = level->levConfig->visibleBox;
        low = {box.xMin(), box.yMin()};
        high = low + Vec2{box.width(), box.height()};
    }
    constexpr float border = 0.1f, corner = 0.18f;  // as that of the board
    Object& board = createObject("BoardHole");
    board.setPosition((low + high) / 2 - Vec2{0.5f, 0.5f});
    auto& boardHole = board.add<DimmerHole>();
    boardHole.size = high - low + Vec2{border, border} * 2;
    boardHole.rounding = corner;
    auto& iconHole = icon.object().add<DimmerHole>();
    iconHole.margin = 6, iconHole.rounding = 40;
    holes_ = {&boardHole, &iconHole};

    if (ItemInfo_) ItemInfo_->setText(concat("IDS_COMMON_SHOPPROP_WIN_2_", int(icon.type())));
    if (ItemIcon_)
        ItemIcon_->picture = EngineAssetManager::GetSprite(
            RozozaDoriData::Instance().GetProp(icon.type())->config.GetNormalIcon());
    MaskBgObj_->setActive(true);
}

void BoosterBar::closeMask() {
    MaskBgObj_->setActive(false);
    for (const Ref<Component>& hole : holes_) {
        if (hole && hole->object().name() == "BoardHole")
            destroy(&hole->object());
        else
            destroy(hole.get());
    }
    holes_.clear();
}

void HeaderMaskCtrl::onClick(const PointerEvent& event) {
    if (BoosterBar::current) BoosterBar::current->MaskBeClick(event.pressPosition);
}

// The board sees the same tap and uses the booster on a cell.
void BoosterBar::MaskBeClick(Vec2 screen) {
    const Camera* camera = Camera::main();
    if (!camera) return;
    const Vec3 place = camera->screenToWorld(screen);
    const int column = int(std::floor(place.x + 0.5f)), row = int(std::floor(place.y + 0.5f));
    const KwMapData& map = KwMapData::Instance();
    const bool cell =
        map.onBoard(column, row) && row >= map.bottom && row <= map.top && !map.IsEmpty(column, row);
    if (!cell) CancelBoosters();
}

Sequence BoosterBar::shuffle() {
    const Ref<Object> storm = EngineAssetManager::Instance().GetGameObject("stormEffect", true);
    if (storm) {
        const Camera* camera = Camera::main();
        if (camera) storm->setPosition(Vec3(camera->view().center()));
        storm->setActive(true);
    }
    engine::playSound("ItemResetSound");
    co_await seconds(1.2);
    GameManager& controller = *GameManager::current;
    // The player may have moved meanwhile, or paused the level.
    co_await until([&] { return controller.isPlayersTurn(); });
    controller.processBooster(0, 0, "Storm");
    co_await seconds(0.8);
}

void BoosterBar::showAward(propsType type, int count) {
    if (const PropsIcon* icon = GetBoosterDigitsButton(type)) PropsAwardCtrl::Show(*icon, count);
}

void BoosterBar::showTip(const PropsIcon& icon) {
    ItemInfoObj_->PlayShow(
        Localization::With("IDS_COMMON_SHOPPROP_WIN_2_10", RozozaDoriData::unlockLevel(icon.type())),
        icon.object());
}

}  // namespace game
