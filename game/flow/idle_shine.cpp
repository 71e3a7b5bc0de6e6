// While the board rests and nobody touches it, a few pieces shine every few seconds, in two waves.
#include "engine/board/live_level.h"
#include "engine/core/asset_pool.h"
#include "engine/core/picture_by_color.h"
#include "engine/level/level_controller.h"
#include "game/flow/game_level_controller.h"
#include "game/online/feature_values.h"
#include "platform/base/random.h"

namespace game {

using namespace engine;

namespace {

// What only shines leaves the chances of the game alone.
Random& chance() {
    static Random own(1);
    return own;
}

void shineOnSome(Board& board) {
    constexpr int all = 100;  // a screen has no more
    if (FeatureValues::valueOf(FeatureValues::idleShine) != 1) return;
    std::vector<Jewel*> pieces;
    for (const GoodsTarget& target : board.randomPlainJewels(all, false))
        pieces.push_back(target.jewel.get());
    const int number = int(chance().range(0.1f, 0.2f) * float(pieces.size()));
    for (int i = 0; i < number; ++i) {
        std::swap(pieces[size_t(i)], pieces[size_t(chance().range(i, int(pieces.size())))]);
        const Vec3 place = pieces[size_t(i)]->object().position();
        const bool besideAnother = std::any_of(pieces.begin(), pieces.begin() + i, [&](Jewel* other) {
            const Vec3 way = other->object().position() - place;
            return std::abs(way.x) < 1.5f && std::abs(way.y) < 0.5f;
        });
        if (besideAnother) continue;  // the glint of one would light the other, too
        Object* light = AssetPool::instance().take("jewelShine", true);
        if (!light) return;
        for (auto* shape : light->getAllInChildren<PictureByColor>(true))
            shape->changeSprite(pieces[size_t(i)]->color);
        light->setPosition(place);
        light->setActive(true);
    }
}

}  // namespace

void GameLevelController::onUpdate() {
    constexpr float betweenWaves = 1.5f;
    constexpr int waves = 2;
    LevelController* controller = LevelController::current.get();
    if (!controller || !builtBoard() || !controller->isLanded()) {
        idleTime_ = 0;
        return;
    }
    if (idleTime_ == 0) {
        firstShine_ = chance().range(3.0f, 5.0f);
        shines_ = 0;
    }
    idleTime_ += frameTime;
    if (idleTime_ < firstShine_ + float(shines_) * betweenWaves) return;
    if (shines_++ < waves)
        shineOnSome(liveBoard());
    else
        idleTime_ = 0;
}

}  // namespace game
