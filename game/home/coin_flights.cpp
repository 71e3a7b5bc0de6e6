#include "game/home/coin_flights.h"

#include "engine/core/asset_pool.h"
#include "engine/core/level_start.h"
#include "engine/core/play_sound.h"
#include "engine/core/vibration.h"
#include "game/online/statistics.h"
#include "game/player/ads.h"
#include "game/ui/rising_notes.h"
#include "platform/base/random.h"
#include "platform/base/text.h"
#include "platform/motion/clip_player.h"
#include "platform/scene/world.h"

namespace game {

using namespace engine;

DESCRIBE(CoinFlights) {}

namespace {

// How many coins stand for an amount, and how far they swing out.
struct CoinStream {
    int coins;
    float spread;
};
CoinStream streamOf(int amount) {
    if (amount <= 10) return {amount, 5};
    if (amount <= 100) return {15, 5};
    if (amount <= 1000) return {25, 5};
    return {30, 10};
}

}  // namespace

void CoinFlights::init() {
    interstitialClosed.add(
        *this, [] { Statistics::reportLevelStep(LevelStart::present().number, "intrscloseevent"); });
}

Sequence CoinFlights::flyCoins(Vec3 from, Vec3 to, int amount) {
    const CoinStream stream = streamOf(amount);
    Random& random = Random::shared();
    for (int i = 0; i < stream.coins; ++i) {
        const float down = random.range(0.0f, stream.spread), aside = stream.spread - down;
        const float side = random.range(0, 2) == 1 ? aside : -aside;
        start(flyCoin(from, to, from + Vec3{side, -down, 0}));
        co_await nextFrame();
    }
    co_await seconds(0.85 - 0.016 * stream.coins);
    coinsArrived.sendLater();
    vibrateSoftly();
}

Sequence CoinFlights::flyCoin(Vec3 from, Vec3 to, Vec3 bend) {
    const Ref<Object> coin = AssetPool::instance().take("flyCoinEffect", true);
    if (!coin) co_return;
    coin->setActive(true);
    coin->setRotation(0);
    from.z = to.z = bend.z = 0;
    constexpr float time = 0.85f;
    for (float passed = 0; passed < time && coin; passed += frameTime) {
        coin->setPosition(bezier(from, bend, to, passed / time));
        co_await nextFrame();
    }
    coinNotes().play();
    vibrateSoftly();
    if (!coin) co_return;
    coin->setPosition(to);
    coin->get<ClipPlayer>()->play("Hit");  // it goes out there
}

}  // namespace game
