// Rocket guns and drills collect pieces of their colour from anywhere on the board. When one has as many as
// it needs, it shoots along its direction, breaks everything up to the edge, and is gone. Nothing can hit
// one.
#include "engine/board/busy_count.h"
#include "engine/core/engine_asset_manager.h"
#include "engine/core/engine_config.h"
#include "engine/core/game_enum_func.h"
#include "engine/core/item_type.h"
#include "engine/core/play_sound.h"
#include "engine/core/power_up_type.h"
#include "engine/core/triple_asset_manager.h"
#include "engine/level/game_manager.h"
#include "engine/level/settle_hold.h"
#include "game/config/item_records.h"
#include "game/element_rules/ele_manager.h"
#include "game/element_rules/opening_colors.h"
#include "game/element_rules/remaining_work.h"
#include "game/hud/fly_go_manager.h"
#include "game/obstacles/ele_crate.h"
#include "game/obstacles/ground/lawn_handle.h"
#include "game/obstacles/play_clip.h"
#include "game/ui/sprite_font_renderer.h"
#include "platform/motion/tween.h"
#include "platform/scene/world.h"

namespace game {

using namespace engine;
using GameEnum::jewelColor;
using GameEnum::powerUpType;

class EleRocketGun : public EleCrate {
    COMPONENT(EleRocketGun, EleCrate)
  public:
    std::string look;          // its pictures are called so, with the colour,
    std::string shotLook;      // and so those of what it shoots, if that has colours
    Ref<Object> body;          // points upwards, and is turned
    Ref<SpriteRenderer> load;  // moves out of the body while it is charged,
    Vec2 loadWay;              // from and to this height
    Ref<SpriteRenderer> sign;  // of the colour that it collects
    Ref<SpriteFontRenderer> counter;
    Ref<Object> shot;                // crosses the board
    float hitJewelInterval = 0.05f;  // seconds from cell to cell

    int number() const { return number_; }  // in the order of their making
    jewelColor collectColor() const { return collectColor_; }
    int GetLastNum() const { return std::max(targetNum_ - assigned_, 0); }
    bool takes(const Kw_Jewel& piece) const;
    void take(FlyGoManager& manager, const Kw_Jewel& piece);

    void OnHit(const BlockHit&) override {}
    void AddCirrus(Block*, int) override {}  // nothing grows on it
    SavedState GetStateData() const override;
    void SetStateData(const SavedState& state) override;

  protected:
    void Init(const ItemConfBase* dynamic) override;

  private:
    void turn(int direction);
    void showCharge();
    void arrive();
    Sequence PlayFull();
    std::vector<KwVector2Int> way() const;
    static void strike(KwVector2Int cell, int blow, bool& lawn);

    static inline int lastBlow = 0;  // so that something of several cells knows it again
    static inline int lastNumber = 0;

    jewelColor collectColor_ = jewelColor::red;
    int number_ = 0;
    KwVector2Int step_{0, 1};
    int targetNum_ = 6;
    int assigned_ = 0;  // pieces that are here or on their way
    int arrived_ = 0;
};

DESCRIBE(EleRocketGun) {
    using C = EleRocketGun;
    c.field("look", &C::look).field("shotLook", &C::shotLook).field("body", &C::body);
    c.field("load", &C::load).field("loadWay", &C::loadWay);
    c.field("sign", &C::sign).field("counter", &C::counter).field("shot", &C::shot);
    c.field("hitJewelInterval", &C::hitJewelInterval);
}

namespace {

EventSystem& bus() { return EventSystem::Instance(); }
KwMapData& map() { return KwMapData::Instance(); }
void vibrate() { bus().PushEvent("EVENT_TRIGGER_PHONE_VIBRATE", 2); }

constexpr GameEnum::itemType kinds[] = {GameEnum::itemType::ROCKETGUN, GameEnum::itemType::Drill};

// The oldest one that still needs it.
bool collectPiece(FlyGoManager& manager, Kw_Jewel& piece) {
    EleRocketGun* oldest = nullptr;
    for (GameEnum::itemType kind : kinds)
        for (EleRocketGun* gun : EleManager::Instance().all<EleRocketGun>(kind))
            if ((!oldest || gun->number() < oldest->number()) && gun->takes(piece)) oldest = gun;
    if (oldest) oldest->take(manager, piece);
    return oldest;
}
const bool connected = (FlyGoManager::rocketGun = collectPiece, true);

OpeningColors::Colors missingColor(const EleBase& element) {
    const auto* gun = dynamic_cast<const EleRocketGun*>(&element);
    return gun && gun->GetLastNum() > 0 ? OpeningColors::Colors{gun->collectColor()}
                                        : OpeningColors::Colors();
}
int lacks(const EleBase& element) { return static_cast<const EleRocketGun&>(element).GetLastNum(); }
const OpeningColors colors[] = {{kinds[0], missingColor, OpeningColors::Way::collects, lacks},
                                {kinds[1], missingColor, OpeningColors::Way::collects, lacks}};
const RemainingWork work({kinds[0], kinds[1]}, [](const EleBase& element) { return lacks(element) / 2; });

}  // namespace

// --- as it is made ---

void EleRocketGun::Init(const ItemConfBase* dynamic) {
    number_ = ++lastNumber;
    collectColor_ = jewelColor(itemConfig()->externdValue);
    int direction = 1;
    if (const auto* gun = dynamic_cast<const RocketGunItemConf*>(dynamic))
        direction = gun->dir, targetNum_ = gun->targetNum;
    if (const auto* drill = dynamic_cast<const DrillDynamicConf*>(dynamic))
        direction = drill->dir, targetNum_ = drill->targetNum, collectColor_ = drill->jewelColor;

    const std::string_view color = GameEnumFunc::colorEnumToStr(collectColor_);
    if (spriteRenderer_) spriteRenderer_->picture = Picture(concat(look, "_", color));
    if (!shotLook.empty())
        for (SpriteRenderer* sprite : {load.get(), shot->getInChildren<SpriteRenderer>(true)})
            sprite->picture = Picture(concat(shotLook, "_", color));
    if (sign) sign->picture = Picture(concat("gunSign_", color));
    turn(direction);
    showCharge();
}

void EleRocketGun::turn(int direction) {
    struct Way {
        KwVector2Int step;
        float rotation;
    };
    constexpr Way up{{0, 1}, 0}, others[] = {{{0, -1}, 180}, {{-1, 0}, 90}, {{1, 0}, -90}};
    const Way& way = direction >= 2 && direction <= 4 ? others[direction - 2] : up;
    step_ = way.step;
    body->setLocalRotation(way.rotation);
    shot->setLocalRotation(way.rotation);
    constexpr float back = 0.19f;  // from the middle of the cell to that of its body
    if (sign) sign->object().setLocalPosition(Vec2{float(-step_.x), float(-step_.y)} * back);
}

void EleRocketGun::showCharge() {
    if (counter) counter->DisplayNumber(std::max(targetNum_ - arrived_, 0), Color());
    const float share = std::min(float(arrived_) / float(targetNum_), 1.0f);
    if (load) load->object().setLocalPosition(Vec2{0, loadWay.x + (loadWay.y - loadWay.x) * share});
}

// --- while it is charged ---

bool EleRocketGun::takes(const Kw_Jewel& piece) const {
    return GetLastNum() > 0 && inView() && piece.color == GameEnumFunc::colorEnumToStr(collectColor_) &&
           !map().GetTopBlockAtLocationInView(column, row) &&
           !GameManager::current->level->IsBeCover(column, row) &&
           !map().GetEleCoverBaseAtLocation(column, row);
}

void EleRocketGun::take(FlyGoManager& manager, const Kw_Jewel& piece) {
    ++assigned_;
    manager.CreateFlyGo(*this,
                        {.sprite = TripleAssetManager::GetJewelSprite(collectColor_, powerUpType::NONE),
                         .startPos = piece.object().position(),
                         .targetPos = object().position(),
                         .targetScale = {0.7f, 0.7f},
                         .callback = [gun = Ref<EleRocketGun>(this)] {
                             if (gun) gun->arrive();
                         }});
}

void EleRocketGun::arrive() {
    ++arrived_;
    showCharge();
    EngineAssetManager::Instance().ShowEffect("gunCollectEffect", object().position());
    vibrate();
    if (HitLives > 0 && arrived_ >= targetNum_) {
        start(PlayFull());
        return;
    }
    playClip(object(), "RocketGun_collect");
    playSound("RocketGunHitSound", SoundWay::solo);
}

SavedState EleRocketGun::GetStateData() const {
    SavedState state = EleCrate::GetStateData();
    state.set("showCollect", arrived_);
    return state;
}

void EleRocketGun::SetStateData(const SavedState& state) {
    // A full one would never shoot.
    arrived_ = assigned_ = std::clamp(state.getInt("showCollect", 0), 0, targetNum_ - 1);
    showCharge();
}

// --- the shot ---

std::vector<KwVector2Int> EleRocketGun::way() const {
    std::vector<KwVector2Int> cells;
    for (KwVector2Int cell = GetCurPos() + step_;
         map().onBoard(cell.x, cell.y) && cell.y >= map().bottom && cell.y <= map().top; cell = cell + step_)
        cells.push_back(cell);
    return cells;
}

Sequence EleRocketGun::PlayFull() {
    const SettleHold still;
    BusyCount noFalls(&KwMapData::eventCountSkipJewelUpdate);
    HitLives = 0;
    const int blow = ++lastBlow;
    playClip(object(), "RocketGun_shoot");
    playSound("RocketGunLaunchSound", SoundWay::solo);
    co_await seconds(0.1f);
    vibrate();
    leaveCells();
    EngineAssetManager::Instance().ShowEffect("gunShotEffect", object().position());
    bus().PushEvent("EVENT_SHAKE_SCREEN", 1.2f, 24, 0.3f, 0.3f);
    co_await seconds(Engine::Instance().engineConfig.Get("rocketGunWait"));

    const std::vector<KwVector2Int> cells = way();
    const float interval = hitJewelInterval > 0 ? hitJewelInterval : 0.1f;
    const float beyond = float(cells.size()) + 2;
    shot->setActive(true);
    moveTo(*shot, object().position().xy() + Vec2{float(step_.x), float(step_.y)} * beyond, interval * beyond)
        .ease(Ease::linear)
        .then([shot = shot] { shot->setActive(false); });
    bool lawn = false;
    for (KwVector2Int cell : cells) {
        strike(cell, blow, lawn);
        vibrate();
        co_await seconds(interval);
    }
    noFalls.release();
    bus().PushSynchronizationEvent("EVENT_GAMEMANAGER_ONJEWELMOVE");
    bus().PushSynchronizationEvent("PROCESS_MATCH");
    destroy(&object(), 1);
}

// From the first lawn on it spreads along, as far as there are open pieces.
void EleRocketGun::strike(KwVector2Int cell, int blow, bool& lawn) {
    GameManager& controller = *GameManager::current;
    const Level& level = *controller.level;
    lawn = (lawn && level.GetJewelInView(cell.x, cell.y) && !level.IsBeCover(cell.x, cell.y)) ||
           LawnHandle::GetLeavesSpreadAtLocation(level, cell.x, cell.y);
    CellHit hit;
    hit.column = cell.x, hit.row = cell.y;
    hit.powerup = int(powerUpType::CHANGE_COLOR);
    hit.is_effect_hit = true;
    hit.IsLeavesSpread = lawn;
    hit.mortalStrikeIndex = blow;
    controller.OnHit(hit);
}

}  // namespace game
