#include "game/home/gift_control.h"

#include <algorithm>

#include "engine/board/kw_map_data.h"
#include "engine/core/gift_packs.h"
#include "engine/core/output_type.h"
#include "engine/core/play_sound.h"
#include "engine/core/props_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "engine/level/level_save_data.h"
#include "game/home/game_event_process.h"
#include "game/home/open_map.h"
#include "game/home/reward_queue.h"
#include "game/hooks.h"
#include "game/player/my_ad_rotator.h"
#include "game/ui/goods/item_icon_control.h"
#include "game/ui/popup.h"
#include "game/ui/popup_create.h"
#include "game/ui/transition.h"
#include "platform/drawing/canvas.h"
#include "platform/motion/clip_player.h"
#include "platform/motion/tween.h"
#include "platform/ui/layout_rect.h"
#include "platform/ui/layouts.h"

namespace game {

using engine::GameItemConf;
using engine::GameEnum::propsType;

DESCRIBE(GiftControl) {
    using C = GiftControl;
    c.field("itemIconGroup", &C::itemIconGroup_).field("PackageObj", &C::PackageObj_);
    c.field("ButtonObj", &C::ButtonObj_).field("DoubleItemButton", &C::DoubleItemButton_);
    c.field("AwardTypeText", &C::AwardTypeText_);
    c.field("lidClosed", &C::lidClosed_);
    c.operation("DoubleGetButtonOnClick", &C::DoubleGetButtonOnClick);
    c.operation("GetActivityGift", &C::GetActivityGift).operation("PlayAniEnd", &C::PlayAniEnd);
}

namespace {

engine::EventSystem& bus() { return engine::EventSystem::Instance(); }

bool isLife(propsType good) { return good == propsType::pointLife || good == propsType::timeLife; }

// Coins and lives come first: they fly elsewhere.
bool isCounted(const GameItemConf& good) { return good.props() == propsType::gold || isLife(good.props()); }

// Moves given within a level are added to it, and aren't kept for another one.
bool goesToLevel(const GameItemConf& good) { return Hooks::levelCounter(good.props()) != nullptr; }

}  // namespace

void GiftControl::Credit(const Reward& reward) {
    const bool onMap = bool(OpenMap::current);
    for (const GameItemConf& good : engine::GiftPacks::Instance().open(reward.goods)) {
        if (good.num <= 0 && good.minute <= 0) continue;
        if (goesToLevel(good))
            for (int i = 0; i < good.num; ++i) engine::LevelSaveDataHandler::Instance().noteComing(good.id);
        else
            engine::VavaraZodadaData::Instance().ItemsUpdate(
                good.id, reward.source.value_or(engine::GameEnum::OutputType::none), good.num,
                {.minutes = good.minute, .waitForEffect = onMap && reward.isShowFly, .updateUI = false});
    }
}

GiftControl* GiftControl::Give(Reward reward) {
    reward.goods = engine::GiftPacks::Instance().open(reward.goods);
    if (!reward.donotUpdateItem) Credit(reward);
    if (curInstance || RewardQueue::holds() || engine::VavaraZodadaData::WaitLoading()) {
        RewardQueue::add(reward);
        return nullptr;
    }
    return open(reward);
}

bool GiftControl::anyLeft() { return curInstance || !RewardQueue::empty(); }

GiftControl* GiftControl::open(const Reward& reward) {
    Object* window = PopupCreate::OpenPopup(Template(reward.window), false, reward.canvas);
    GiftControl* control = window ? window->get<GiftControl>() : nullptr;
    if (control) {
        control->show(reward);
    } else {  // nothing will fly to the counters
        engine::VavaraZodadaData::Instance().GoldAddWait = false;
        bus().PushEvent("EVENT_UPDATE_LIFEANDCOIN");
        if (reward.closed) reward.closed();
    }
    return control;
}

void GiftControl::show(const Reward& reward) {
    curInstance = this;
    pause_.emplace();
    claimed_ = reward.claimed;
    IsShowFly_ = reward.isShowFly;
    SceneName_ = reward.scene;
    offersDouble_ = reward.doubleForVideo;
    onUpdate();
    Popup& popup = *object().get<Popup>();
    popup.closeCallBack = [closed = reward.closed](bool) {
        if (closed) closed();
    };
    popup.replaceClose = [this] { GetActivityGift(); };
    AwardTypeText_->setText(reward.title);

    std::vector<GameItemConf> goods = reward.goods;
    std::erase_if(goods, [](const GameItemConf& good) { return good.num <= 0 && good.minute <= 0; });
    std::stable_partition(goods.begin(), goods.end(), isCounted);
    // As large as there is room for.
    constexpr float place = 220, width = 960, largest = 1.9f;
    float scale = std::clamp(width / (place * float(std::max<size_t>(goods.size(), 1))), 1.0f, largest);
    // Two rows at most, as what a whole season has left over: more would lie over the title.
    constexpr size_t inRow = 4;
    if (const size_t columns = (goods.size() + 1) / 2; columns > inRow) {
        scale = float(inRow) / float(columns);
        itemIconGroup_->rect()->setSize(itemIconGroup_->rect()->size() / scale);
    }
    itemIconGroup_->setLocalScale({scale, scale});
    for (const GameItemConf& good : goods) {
        Object* icon = clone(Template("game/ui/frame/ItemIconInGift"), itemIconGroup_.get());
        icon->get<ItemIconControl>()->SetInfo(good);
        const bool forLevel = !reward.donotUpdateItem && goesToLevel(good);
        icons_.push_back({good, icon, forLevel});
        if (forLevel && !untilArrival_) untilArrival_.emplace();
    }
}

void GiftControl::onStart() { engine::playSound(lidClosed_ ? "chestAppear" : "openGift"); }

// The next video may still be on its way.
void GiftControl::onUpdate() {
    if (DoubleItemButton_)
        DoubleItemButton_->setActive(offersDouble_ && !taken_ && MyAdRotator::current &&
                                     MyAdRotator::current->IsVideoLoaded());
}

void GiftControl::onDestroy() {
    if (curInstance == this) curInstance = nullptr;
}

void GiftControl::openLid() {
    lidClosed_ = appeared_ = false;
    object().get<ClipPlayer>()->play("Chest_Get");
    engine::playSound("openGift");
    bus().PushEvent("EVENT_TRIGGER_PHONE_VIBRATE", 2);
}

void GiftControl::GetActivityGift() {
    if (!appeared_) return;
    if (lidClosed_) return openLid();
    if (std::exchange(taken_, true)) return;
    if (ClipPlayer& clips = *object().get<ClipPlayer>(); clips.has("Chest_Close")) clips.play("Chest_Close");
    ButtonObj_->setActive(false);
    if (Layout* layout = itemIconGroup_->get<Layout>()) layout->setEnabled(false);
    bool packed = false;
    for (const GoodIcon& icon : icons_)
        if (IsShowFly_ || icon.forLevel) packed |= fly(icon);
    if (packed) PackageObj_->setActive(true);
    if (!IsShowFly_) bus().PushEvent("EVENT_UPDATE_LIFEANDCOIN");
    if (!SceneName_.empty()) PlayGame();
    if (claimed_) claimed_();
    start(closeAfterFlights());
}

// What it brings is the coin shop's to give.
void GiftControl::DoubleGetButtonOnClick() {
    if (!MyAdRotator::current || !MyAdRotator::current->IsVideoLoaded()) return;
    offersDouble_ = false;
    engine::VavaraZodadaData::Instance().VideoRequestType = "FreeCoinDouble";
    MyAdRotator::current->ShowVideoFast();
}

// The offer of a booster for a video numbers those chosen before a level in its own way.
void GiftControl::PlayGame() const {
    engine::KwMapData& level = engine::KwMapData::Instance();
    level.beginChooseTwo = 0;
    switch (engine::VavaraZodadaData::Instance().AwardItemId) {
        case 6:
            level.beginChooseOne = 1;
            break;
        case 7:
            level.beginChooseTwo = 1;
            break;
        case 8:
            level.beginChooseThree = 1;
            break;
        default:
            break;
    }
    Transition::LoadLevel(SceneName_);
}

Sequence GiftControl::closeAfterFlights() {
    co_await until([this] { return flying_ == 0 && !object().get<ClipPlayer>()->playing("Chest_Close"); });
    object().get<Popup>()->Close();
}

bool GiftControl::fly(const GoodIcon& shown) {
    const GameItemConf& good = shown.good;
    Object& icon = *shown.icon;
    const Vec3 place = icon.position();
    if (const OpenMap* map = OpenMap::current.get(); map && isCounted(good)) {
        scaleTo(icon, 0, 0.2f).ease(Ease::inQuad);
        if (good.props() == propsType::gold)
            bus().PushEvent("EVENT_SHOW_GOLD_FLY_EFFECT", place, map->TopsGold->position(), 1, good.num);
        else
            bus().PushEvent("EVENT_SHOW_LIFE_FLY_EFFECT", place, map->TopsLife->position(), 1, 1);
        return false;
    }
    if (Object* counter = Hooks::resultCoins(); counter && good.props() == propsType::gold) {
        icon.setActive(false);
        start(flyToResult(place, *counter, good.num));
        return false;
    }
    if (Object* counter = shown.forLevel ? Hooks::levelCounter(good.props()) : nullptr) {
        ++flying_;
        moveTo(icon, counter->position().xy(), 0.6f)
            .onEnd([self = Ref<GiftControl>(this), kind = good.props(), count = good.num] {
                if (self) --self->flying_;
                Hooks::addToLevel(kind, count);
            });
        return false;
    }
    icon.get<ItemIconControl>()->SetInfo(good, false, false);
    constexpr int mostCopies = 5;
    const int copies = icons_.size() == 1 ? std::clamp(good.num, 1, mostCopies) : 1;
    const bool isGold = good.props() == propsType::gold;
    for (int i = 1; i < copies; ++i)
        flyToPackage(*clone(&icon, itemIconGroup_.get()), 0.15f * float(i), isGold);
    flyToPackage(icon, 0, isGold);
    return true;
}

// The window stays until they are counted: another scene may open behind it.
Sequence GiftControl::flyToResult(Vec3 from, Object& counter, int coins) {
    ++flying_;
    const Ref<Canvas> raised = &counter.add<Canvas>();  // over this window
    raised->overrideSorting = true;
    raised->layer = SortingLayer::UILayer;
    raised->order = 202;
    GameEventProcess& flights = GameEventProcess::Instance();
    co_await flights.start(flights.ShowGoldFlyEffectWait(from, counter.position(), coins));
    co_await seconds(0.6);
    destroy(raised.get());
    --flying_;
}

void GiftControl::flyToPackage(Object& flying, float delay, bool isGold) {
    const Vec3 from = flying.position(), to = PackageObj_->position();
    const Vec3 bend = from + Vec3{from.x < to.x ? -1.5f : 1.5f, 1.5f, 0};
    if (const Ref<Object>& tail = flying.get<ItemIconControl>()->tailEffect) tail->setActive(true);
    ++flying_;
    chain()
        .wait(delay)
        .add(moveAlong(flying, bend, to, 0.6f).ease(Ease::inQuad))
        .with(scaleTo(flying, 0.45f, 0.6f))
        .call([this, isGold, icon = Ref<Object>(&flying)] {
            icon->setActive(false);
            if (ClipPlayer* bag = PackageObj_->get<ClipPlayer>()) bag->play("PackageBtn");
            engine::playSound("GoToPackageSound", engine::SoundWay::repeat);
            if (isGold) bus().PushEvent("EVENT_GET_COIN");
        })
        .onEnd([self = Ref<GiftControl>(this)] {
            if (self) --self->flying_;
        });
}

}  // namespace game
