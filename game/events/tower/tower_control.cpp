#include "game/events/tower/tower_control.h"

#include "engine/core/configure.h"
#include "engine/core/engine_asset_manager.h"
#include "engine/core/engine_config.h"
#include "engine/core/event_system.h"
#include "engine/core/kw_game_data.h"
#include "engine/core/play_sound.h"
#include "engine/core/switch_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/config/localization.h"
#include "game/events/tower/tower_conf.h"
#include "game/events/tower/tower_data.h"
#include "game/events/tower/tower_next_floor_control.h"
#include "game/home/gift_control.h"
#include "game/home/open_map.h"
#include "game/live/live_event.h"
#include "game/live/switch_runtime_man.h"
#include "game/ui/level_picture.h"
#include "game/ui/popup.h"
#include "game/ui/popup_manager.h"
#include "platform/motion/tween.h"
#include "platform/scene/world.h"
#include "platform/ui/button.h"
#include "platform/ui/layout_rect.h"

namespace game {

DESCRIBE(UITowerLevel) {
    using C = UITowerLevel;
    c.field("background", &C::background_).field("number", &C::number_);
    c.field("shine", &C::shine_).field("done", &C::done_);
}

DESCRIBE(TowerControl) {
    using C = TowerControl;
    c.field("levelBtnPos3", &C::levelBtnPos3_).field("levelBtnPos5", &C::levelBtnPos5_);
    c.field("foot", &C::foot_).field("top", &C::top_).field("steps", &C::steps_).field("levels", &C::levels_);
    c.field("person", &C::person_).field("view", &C::view_).field("skies", &C::skies_);
    c.field("chest", &C::chest_).field("tip", &C::tip_);
    c.field("floorText", &C::floorText_).field("playText", &C::playText_);
    c.field("fireworks", &C::fireworks_).field("dust", &C::dust_).field("below", &C::below_);
    c.operation("PlayClick", &C::PlayClick).operation("ShowAward", &C::ShowAward);
}

namespace {

constexpr auto event = engine::GameEnum::switchType::tower;

TowerData& data() { return TowerData::Instance(); }
engine::EventSystem& bus() { return engine::EventSystem::Instance(); }

}  // namespace

void TowerControl::onUpdate() {
    const Popup* top = PopupManager::Instance().top();
    const bool covered = top && top->hasCounters;
    for (const Ref<Object>& object : below_) object->setActive(!covered);
}

void UITowerLevel::Set(int index, int current) {
    const MAP_LEVEL_STATUS status = index < current    ? MAP_LEVEL_STATUS::OPENED
                                    : index == current ? MAP_LEVEL_STATUS::CURRENT
                                                       : MAP_LEVEL_STATUS::LOCKED;
    background_->picture = levelPicture(status, engine::GameEnum::levelDifficulty::easy);
    number_->setNumber(index);
    shine_->setActive(index == current);
    done_->setActive(index < current);
}

void toggleTowerAward(PreviewBubble& bubble, const Object& chest) {
    const std::vector<engine::GameItemConf>& goods = towerAward(data().curFloorIndex);
    if (bubble.object().active() || goods.empty())
        bubble.Hide();
    else
        bubble.Show(goods, chest.position());
}

void TowerControl::onStart() {
    if (!data().canGoOn())  // testers open it at any time
        if (const LiveEvent* tower = LiveEvent::find(event)) tower->record.newPeriod();
    data().loseLeftLevel();
    SetLevelList();
    UpdateUI();
    start(lead());
}

void TowerControl::SetLevelList() {
    destroyChildren(*levels_);
    destroyChildren(*steps_);
    const int count = data().GetCurFloorLevelCount();
    for (int index = 1; index <= count; ++index) {
        Object& level = *clone(Template("UI/Events/TowerLevel"), levels_.get());
        level.rect()->setAnchoredPosition(placeOf(index));
        level.get<Button>()->clicked.add(*this, [this, index] {
            if (index == data().curLevelIndex) PlayClick();
        });
        clone(Template("UI/Events/TowerLedge"), steps_.get())->rect()->setAnchoredPosition(placeOf(index));
    }
    for (int index = 0; index <= count; ++index) addSteps(placeOf(index), placeOf(index + 1));
    const int floor = data().curFloorIndex;
    floorText_->setText(Localization::With("IDS_TOWER_2", floor));
    for (size_t i = 0; i < skies_.size(); ++i) skies_[i]->setActive(int(i) < floor);
}

void TowerControl::UpdateUI() {
    chest_->picture = Picture(data().gotAward ? "chestOpen" : "chest");
    playText_->setText(data().IsFloorFinish() ? "IDS_UI_CONTINUE" : "IDS_UI_PLAY");
    for (int i = 0; i < levels_->childCount(); ++i)
        levels_->child(i)->get<UITowerLevel>()->Set(i + 1, data().shownLevelIndex());
    place(data().shownLevelIndex());
}

void TowerControl::addSteps(Vec2 from, Vec2 to) {
    constexpr float apart = 66, balcony = 132;  // between stones; from the middle of a balcony to the first
    const Vec2 way = to - from;
    const float length = std::hypot(way.x, way.y) - 2 * balcony;
    const int count = int(std::lround(length / apart));
    for (int i = 0; i <= count; ++i) {
        const float along =
            (balcony + length * float(i) / float(std::max(count, 1))) / (length + 2 * balcony);
        clone(Template("UI/Events/TowerStep"), steps_.get())->rect()->setAnchoredPosition(from + way * along);
    }
}

Vec2 TowerControl::placeOf(int level) const {
    const auto& places =
        data().GetCurFloorLevelCount() > int(levelBtnPos3_.size()) ? levelBtnPos5_ : levelBtnPos3_;
    const int count = std::min(data().GetCurFloorLevelCount(), int(places.size()));
    const Ref<Object>& at = level < 1 ? foot_ : level > count ? top_ : places[size_t(level - 1)];
    return at->rect()->anchoredPosition();
}

void TowerControl::place(int level) { person_->rect()->setAnchoredPosition(placeOf(level)); }

Sequence TowerControl::lead() {
    TowerData& tower = data();
    bool goesOn = std::exchange(tower.goesOn, false);
    if (!goesOn && !tower.lastLevelIndex && !tower.lostLevelIndex && !tower.IsFloorFinish()) co_return;
    leading_ = true;
    co_await seconds(0.5);  // until the window stands
    if (const auto lost = std::exchange(tower.lostLevelIndex, {})) {
        co_await start(tumble(*lost));
        UpdateUI();
        place(0);
        co_await start(walk(0, 1));
        showOpened();
        co_await seconds(0.3);
    }
    if (const auto won = tower.lastLevelIndex) {
        co_await start(walk(*won, *won + 1));
        tower.lastLevelIndex.reset();
        UpdateUI();
        showOpened();
        co_await seconds(0.3);
        goesOn = true;
    }
    leading_ = false;
    if (tower.IsFloorFinish())
        start(finishFloor());
    else if (goesOn)
        AutoNextLevel();
}

Sequence TowerControl::walk(int from, int to) {
    constexpr int hops = 2;
    constexpr float height = 70, stepTime = 0.02f;
    const Vec2 begin = placeOf(from), way = placeOf(to) - begin;
    const int steps =
        std::max(int(engine::Engine::Instance().engineConfig.Get("towerMoveTime") / stepTime / hops), 1);
    const Ref<ClipPlayer> figure = person_->getInChildren<ClipPlayer>();
    for (int hop = 0; hop < hops; ++hop) {
        figure->play("hop");
        engine::playSound(hop ? "MapHop2Sound" : "MapHop1Sound", engine::SoundWay::repeat);
        for (int i = 1; i <= steps; ++i) {
            const float inHop = float(i) / float(steps);
            const float up = height * 4 * inHop * (1 - inHop);
            person_->rect()->setAnchoredPosition(begin + way * ((float(hop) + inHop) / hops) + Vec2{0, up});
            co_await nextFixedStep();
        }
    }
    figure->play("breathe");
}

Sequence TowerControl::tumble(int from) {
    constexpr float height = 90, ledgeTime = 0.24f, stepTime = 0.02f, sits = 0.9f;
    constexpr int turn = 360;
    const Ref<ClipPlayer> figure = person_->getInChildren<ClipPlayer>();
    figure->play("hop");
    engine::playSound("TowerFallSound");
    co_await seconds(0.15);
    for (int ledge = from; ledge > 0; --ledge) {
        const Vec2 begin = placeOf(ledge), way = placeOf(ledge - 1) - begin;
        const int steps = int(ledgeTime / stepTime);
        for (int i = 1; i <= steps; ++i) {
            const float share = float(i) / float(steps), up = height * 4 * share * (1 - share);
            person_->rect()->setAnchoredPosition(begin + way * share + Vec2{0, up});
            person_->setLocalRotation(way.x < 0 ? turn * share : -turn * share);
            co_await nextFixedStep();
        }
    }
    person_->setLocalRotation(0);
    dust_->setPosition(person_->position());
    dust_->setActive(true);
    figure->play("dizzy");
    co_await seconds(sits);
}

void TowerControl::showOpened() {
    Object* level = levels_->child(data().curLevelIndex - 1);
    if (!level) return;
    clone(engine::EngineAssetManager::Instance().GetPrefab("levelOpenEffect"), level);
    engine::playSound("MapLevelOpenSound");
}

// Its chest first, once, and then the way on.
Sequence TowerControl::finishFloor() {
    leading_ = true;
    if (data().hasChest()) {
        data().GetAward();
        co_await until([] { return !GiftControl::anyLeft(); });
        chest_->picture = Picture("chestOpen");
        co_await seconds(0.8);  // the goods still fly
    }
    leading_ = false;
    if (closeWhenOver()) co_return;
    if (data().IsTowerFinish()) {
        fireworks_->setActive(true);
        engine::playSound("TowerTopSound");
    }
    TowerNextFloorControl::Open([self = Ref<TowerControl>(this)] {
        if (!self) return;
        if (data().NextFloor())
            self->start(self->NextFloor());
        else
            self->object().get<Popup>()->Close();
    });
}

Sequence TowerControl::NextFloor() {
    leading_ = true;
    tip_->Hide();
    destroyChildren(*levels_);
    view_->play("Climb");
    engine::playSound("TowerClimbSound");
    co_await seconds(view_->length("Climb"));
    view_->stop();
    SetLevelList();
    UpdateUI();
    place(0);
    co_await seconds(0.3);
    co_await start(walk(0, 1));
    showOpened();
    co_await seconds(0.3);
    leading_ = false;
    data().goesOn = false;
    AutoNextLevel();
}

void TowerControl::PlayClick() {
    if (leading_) return;
    if (data().IsFloorFinish())
        start(finishFloor());
    else
        AutoNextLevel();
}

// Nobody can climb on after the event's time; a chest that waited is taken all the same. What the player
// closed himself leads to nothing more.
bool TowerControl::closeWhenOver() {
    Popup& window = *object().get<Popup>();
    if (!data().IsTowerFinish() && !SwitchRuntimeMan::Instance().IsOpen(event)) window.Close();
    return window.closing();
}

void TowerControl::AutoNextLevel() {
    if (closeWhenOver()) return;
    if (engine::Configure::Instance().goldLife() < 1) return bus().PushEvent("EVENT_OPEN_GOLDLIFESHOP");
    engine::KwGameData::CurrentLevel = data().GetLevelId(data().curLevelIndex);
    if (OpenMap::current) OpenMap::current->ObjectivesButtonClick(engine::GameEnum::levelCategory::tower);
}

void TowerControl::ShowAward() { toggleTowerAward(*tip_, chest_->object()); }

}  // namespace game
