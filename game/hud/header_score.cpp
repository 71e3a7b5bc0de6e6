#include "game/hud/header_score.h"

#include "engine/board/kw_map_data.h"
#include "engine/board/pool_manager.h"
#include "engine/core/engine_asset_manager.h"
#include "engine/core/vavara_zodada_data.h"
#include "engine/level/game_manager.h"
#include "engine/level/level_save_data.h"
#include "game/hud/star_fly_control.h"
#include "game/player/level_look.h"
#include "game/player/mini_games_config.h"

namespace game {

using engine::KwMapData;

DESCRIBE(HeaderScore) {
    using C = HeaderScore;
    c.field("scoreNumber", &C::scoreNumber_).field("progess", &C::progess_).field("Stars", &C::Stars_);
    c.field("starObject", &C::starObject_).field("marks", &C::marks_);
}

float starBarShare(int score, const StarScores& stars, const std::array<float, 3>& marks) {
    constexpr float empty = 0.07f;  // what shows of the bar at 0
    const auto between = [&](int from, int to, float low, float high) {
        return to > from ? low + float(score - from) / float(to - from) * (high - low) : high;
    };
    switch (stars.reached(score)) {
        case 0:
            return between(0, stars.star1, empty, marks[0]);
        case 1:
            return between(stars.star1, stars.star2, marks[0], marks[1]);
        case 2:
            return between(stars.star2, stars.star3, marks[1], marks[2]);
        default:
            return std::min(1.0f, between(stars.star3, stars.star3 + stars.star1 / 2, marks[2], 1));
    }
}

void HeaderScore::onEnable() {
    const engine::GameManager* controller = engine::GameManager::current.get();
    const engine::Level* level = controller ? controller->getLevel() : nullptr;
    if (!level) return;
    scores_ = {level->TargetScore > 0 ? level->TargetScore : level->Score2Star / 2, level->Score2Star,
               level->Score3Star};
    showSlots();
    CurStarNum_ = 0;
    SetBySaveData(KwMapData::Instance().createBySaveData
                      ? engine::LevelSaveDataHandler::Instance().levelSaveData.CurrentScore
                      : 0);
}

void HeaderScore::showSlots() {
    const engine::VavaraZodadaData& player = engine::VavaraZodadaData::Instance();
    if (starObject_) starObject_->setActive(!player.isTowerLevel() && !MiniGamesConfig::IsGamesLevel);
    const std::string shape = player.isLoopLevel() ? "scoreCrown_" : "scoreStar_";
    for (const Ref<Object>& star : Stars_) {
        star->setActive(false);
        star->get<Image>()->picture = Picture(shape + "gold");
        star->parent()->get<Image>()->picture = Picture(shape + "off");
    }
}

void HeaderScore::SetBySaveData(int score) {
    setScore(score);
    displayScore_ = score;
    ShowScore(score);
    const bool tower = engine::VavaraZodadaData::Instance().isTowerLevel();
    for (; !tower && score > 0 && CurStarNum_ < scores_.reached(score); ++CurStarNum_)
        Stars_[CurStarNum_]->setActive(true);
    slide_.stop();
    if (progess_)
        progess_->setValue(score > 0 ? starBarShare(score, scores_, {marks_[0], marks_[1], marks_[2]}) : 0);
}

void HeaderScore::setScore(int score) {
    score_ = score;
    KwMapData::Instance().score = score;
}

void HeaderScore::AddScore(int addition, Vec3 location, bool hidden, std::string_view color,
                           bool IsProcessMatchBomb) {
    const KwMapData& map = KwMapData::Instance();
    if (addition == 0 || IsProcessMatchBomb) return;
    if (map.gameMode() != engine::GameEnum::GameModes::Play) return;
    const int gain = hidden ? addition : std::clamp(10 * map.ComboCount, 10, 100);
    if (!hidden) cleared_.add(gain, location.xy(), color);
    AddBonus(gain, location);
}

void HeaderScore::AddBonus(int addition, Vec3 location) {
    setScore(score_ + addition);
    if (!isGoldLevel()) UpdateProgressBar(location);
}

void HeaderScore::UpdateProgressBar(Vec3 location) {
    if (!object().activeInTree()) return;
    if (!engine::VavaraZodadaData::Instance().isTowerLevel())
        while (CurStarNum_ < scores_.reached(score_)) sendStar(++CurStarNum_, location);
    slide_.stop();
    if (progess_)
        slide_ = change(*progess_, &Slider::value, &Slider::setValue,
                        starBarShare(score_, scores_, {marks_[0], marks_[1], marks_[2]}), 0.5f)
                     .ease(Ease::linear);
}

void HeaderScore::sendStar(int star, Vec3 from) {
    Object& slot = *Stars_[star - 1];
    const std::string_view key =
        engine::VavaraZodadaData::Instance().isLoopLevel() ? "CrownFlyPrefab" : "starFlyPrefab";
    Object* flying = engine::EngineAssetManager::Instance().GetGameObject(key, true);
    StarFlyControl* control = flying ? flying->get<StarFlyControl>() : nullptr;
    if (!control) return slot.setActive(true);
    if (auto* pool = engine::PoolManager::Instance()) pool->AddStarFlyEffect(flying);
    flying->setPosition(from);
    control->Init(star, slot);
}

void HeaderScore::onUpdate() {
    if (displayScore_ >= score_) return;
    displayScore_ += (score_ - displayScore_) / 20 + 1;
    ShowScore(displayScore_);
}

void HeaderScore::ShowScore(int newScore) {
    if (scoreNumber_) scoreNumber_->setText(std::to_string(newScore));
}

}  // namespace game
