#include "game/map/ui_level.h"

#include "engine/board/kw_map_data.h"
#include "engine/core/configure.h"
#include "engine/core/kw_game_data.h"
#include "engine/core/play_sound.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/config/config_manager.h"
#include "game/daily/lucky_spin.h"
#include "game/home/gift_control.h"
#include "game/home/map_pages.h"
#include "game/map/award_level_effect.h"
#include "game/map/map_scene.h"
#include "game/player/rozoza_dori_data.h"
#include "game/ui/popup.h"
#include "platform/scene/world.h"

namespace game {

using enum MAP_LEVEL_STATUS;

DESCRIBE(UILevel) {
    using C = UILevel;
    c.field("stars", &C::stars).field("background", &C::background_).field("number", &C::number_);
    c.field("starGroup", &C::starGroup_).field("curLevelEffect", &C::curLevelEffect_);
    c.field("difficultyEffect", &C::difficultyEffect_).field("giftEffect", &C::giftEffect_);
    c.field("anim", &C::anim_);
    c.operation("LevelClick", &C::LevelClick);
}

namespace {

engine::VavaraZodadaData& player() { return engine::VavaraZodadaData::Instance(); }
engine::Configure& configure() { return engine::Configure::Instance(); }

}  // namespace

void UILevel::onStart() {
    const int page = MapScene::instance->page(), opened = player().openedLevel;
    level = MapPages::lastLevel(page - 1) + object().childIndex();
    // The road of the first page begins with no level, and the last page may have fewer than others.
    if (level < 1 || level > MapPages::lastLevel(page)) {
        object().setActive(false);
        return;
    }
    number_->setNumber(level);
    if (const auto* info = ConfigManager::Instance().levelPropertyConfMan.GetInfo(level))
        difficulty_ = info->difficulty;
    difficultyEffect_->setActive(difficulty_ != engine::GameEnum::levelDifficulty::easy);
    show(level > opened ? LOCKED : level == opened ? CURRENT : OPENED);
    if (status == CURRENT) bringPerson();
}

void UILevel::show(MAP_LEVEL_STATUS state) {
    status = state;
    background_->picture = levelPicture(state, difficulty_);
    curLevelEffect_->setActive(false);
    if (state == LOCKED) giftEffect_->setActive(RozozaDoriData::IsShowGiftEffect(level));
    const bool won = state == OPENED ||
                     (state == CURRENT && player().completedLevel >= engine::KwMapData::Instance().maxLevel);
    starGroup_->setActive(won);
    if (won) showStars();
    if (state != LOCKED) IsShowLevelAward();
}

void UILevel::IsShowLevelAward() {
    if (!LuckySpin::hasLevelAward(level) || object().getInChildren<AwardLevelEffcetControl>()) return;
    clone(Template("UI/LevelMap/AwardLevel"), &object())->get<AwardLevelEffcetControl>()->LevelId = level;
}

void UILevel::showStars() {
    const bool justPassed = configure().curPassLevel == level;
    const int count = justPassed ? 0 : player().GetLevelStar(level);
    for (int i = 0; i < int(stars.size()); ++i) stars[i]->setActive(i < count);
    if (!justPassed) return;
    configure().curPassLevel = -1;
    start(ShowStarEffect());
}

void UILevel::SetStarPic(int index) {
    static constexpr std::string_view sounds[] = {"UI_Star1Sound", "UI_Star2Sound", "UI_Star3Sound"};
    if (index < 0 || index >= int(stars.size())) return;
    stars[index]->setActive(true);
    engine::playSound(sounds[index]);
    if (anim_) anim_->play("LevelBtnHit_A");
}

void UILevel::bringPerson() {
    MapScene& map = *MapScene::instance;
    const Vec2 old = configure().OldPos.xy(), here = object().localPosition().xy();
    const bool unknown = old == Vec2{0, 0} || old == Vec2{-1, -1};
    if (!unknown && old != here) {
        player().IsOpenAuto = true;
        start(MovePerson());
        return;
    }
    curLevelEffect_->setActive(difficulty_ == engine::GameEnum::levelDifficulty::easy);
    configure().OldPos = object().localPosition();
    place(object().localPosition());
    map.location->setActive(true);
    start(ProcessClick());
}

void UILevel::place(Vec3 from) {
    MapScene& map = *MapScene::instance;
    map.Person->setActive(true);
    map.Person->setLocalPosition(from + Vec3{0, personHeight, 0});
    map.location->setLocalPosition(from);
}

void UILevel::LevelClick() {
    MapScene& map = *MapScene::instance;
    if (player().WaitLoading() || map.uiLevelInMovingPerson) return;
    if (player().IsOpenAuto) {
        player().IsOpenAuto = false;
        return;
    }
    if (status == LOCKED) {
        engine::playSound("buttonLockClick");
        anim_->play("Locked");
        return;
    }
    map.ShowGuideHandStop();
    configure().level = level;
    player().dataAnalyze.lastLevelId = level;
    engine::playSound("menuOpenClick");
    if (!configure().canPlay()) {
        map.LifeButtonClick();
        return;
    }
    if (level == 1 && player().openedLevel == 1) {
        engine::KwGameData::CurrentLevel = level;
        map.GoToPlayNew();
    } else {
        open();
    }
}

void UILevel::open() {
    configure().level = engine::KwGameData::CurrentLevel = level;
    if (giveGift())
        start(WaitShowGuide());
    else
        openStartWindow();
}

void UILevel::openStartWindow() {
    MapScene::instance->ObjectivesButtonClick();
    MapScene::instance->showGuideForLevelInfoUI();
}

// Levels that teach a booster bring some of it, once.
bool UILevel::giveGift() const {
    static engine::Stored<int> lastGift{"map_gift_level"};
    if (status != CURRENT || level <= lastGift) return false;
    Reward gift{.canvas = "CanvasH2"};
    gift.closed = [] {  // the level's window follows
        if (const auto& window = GiftControl::curInstance) window->object().get<Popup>()->keepDark();
    };
    for (const RozozaDoriData::LevelGift& row : RozozaDoriData::GiftLevelList)
        if (row.level == level) gift.goods.push_back({int(row.good), row.count});
    if (gift.goods.empty()) return false;
    lastGift = level;
    GiftControl::Give(gift);
    return true;
}

}  // namespace game
