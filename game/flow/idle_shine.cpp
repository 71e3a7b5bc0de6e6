// While the board rests and nobody touches it, a few pieces shine every few seconds, in two waves.
#include "engine/core/change_sprite_by_color.h"
#include "engine/core/engine_asset_manager.h"
#include "engine/level/game_manager.h"
#include "game/flow/game_manager_split.h"
#include "game/online/fire_base_ab_version.h"
#include "platform/base/random.h"

namespace game {

using namespace engine;

namespace {

// What only shines leaves the chances of the game alone.
Random& chance() {
    static Random own(1);
    return own;
}

void shineOnSome(Level& level) {
    constexpr int all = 100;  // a screen has no more
    if (FireBaseABVersion::GetABValue(FireBaseABVersion::JEWELSHINE_EFFECT) != 1) return;
    std::vector<Kw_Jewel*> pieces;
    for (const PropsTargetJewel& target : level.GetRandomNonePowerUpJewelList(all, false))
        pieces.push_back(target.jewel.get());
    const int number = int(chance().range(0.1f, 0.2f) * float(pieces.size()));
    for (int i = 0; i < number; ++i) {
        std::swap(pieces[size_t(i)], pieces[size_t(chance().range(i, int(pieces.size())))]);
        const Vec3 place = pieces[size_t(i)]->object().position();
        const bool besideAnother = std::any_of(pieces.begin(), pieces.begin() + i, [&](Kw_Jewel* other) {
            const Vec3 way = other->object().position() - place;
            return std::abs(way.x) < 1.5f && std::abs(way.y) < 0.5f;
        });
        if (besideAnother) continue;  // the glint of one would light the other, too
        Object* light = EngineAssetManager::Instance().GetGameObject("jewelShine", true);
        if (!light) return;
        for (auto* shape : light->getAllInChildren<ChangeSpriteByColor>(true))
            shape->ChangeSprite(pieces[size_t(i)]->color);
        light->setPosition(place);
        light->setActive(true);
    }
}

}  // namespace

void GameManagerSplit::onUpdate() {
    constexpr float betweenWaves = 1.5f;
    constexpr int waves = 2;
    GameManager* controller = GameManager::current.get();
    if (!controller || !controller->getLevel() || !controller->IsLanded()) {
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
        shineOnSome(*controller->getLevel());
    else
        idleTime_ = 0;
}

}  // namespace game
