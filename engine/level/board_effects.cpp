#include "engine/core/asset_pool.h"
#include "engine/core/event_system.h"
#include "engine/core/play_sound.h"
#include "engine/core/player.h"
#include "engine/level/board_effects.h"
#include "engine/level/cell_highlights.h"
#include "platform/base/clock.h"
#include "platform/drawing/renderer.h"
#include "platform/ui/developer_panels.h"

namespace engine::BoardEffects {

namespace {

EventSystem& events() { return EventSystem::instance(); }

#ifdef JEWELS_QA
const DeveloperPanel panel("Effects", [] {
    int& setting = Player::instance().plainEffects;
    bool hidden = setting == 1;
    if (ImGui::Checkbox("Without decorations", &hidden)) setting = hidden;
});
#endif

// Light adds up to white: where many bombs go off together, only the first ones dazzle.
bool dazzles() {
    constexpr double together = 0.25;  // seconds from one to the next
    constexpr int most = 3;
    static double last = 0;
    static int count = 0;
    const double now = gameClock().now();
    if (now < last || now - last > together) count = 0;
    last = now;
    return ++count <= most;
}

Object* show(std::string_view key, Vec3 position, float rotation = 0, bool light = true) {
    Object* effect = AssetPool::instance().take(key, true);
    if (!effect) return nullptr;
    effect->setActive(false);  // a fresh clone starts anew at its place
    effect->setPosition(position);
    effect->setRotation(rotation);
    const bool plain = Player::instance().plainEffects == 1;
    for (Renderer* part : effect->getAllInChildren<Renderer>(true))
        part->visible = plain ? part->object().name() == "Core" : light || !part->additive;
    effect->setActive(true);
    return effect;
}

void blast(Vec3 position, bool singleBomb) {
    CellHighlights::highlightCells(int(position.x), int(position.y), singleBomb);
    events().sendNow("EVENT_SHAKE_BY_JOLTIXEFFECT", ValueList{});
    vibrate();
}

}  // namespace

void vibrate(int kind) { events().send("EVENT_TRIGGER_PHONE_VIBRATE", kind); }

LineBeam* addLineBeams(Vec3 position, bool isHorizontal, bool soundOn) {
    Object* beam = show("SilverEffectPrefabs", position, isHorizontal ? 0 : 90);
    if (soundOn) playSound("SilverExplodeSound", SoundWay::repeat);
    CellHighlights::highlightLine(int(position.x), int(position.y), isHorizontal);
    vibrate();
    return beam ? beam->get<LineBeam>() : nullptr;
}

Sequence addBombExplosion(Vec3 position) {
    show("BombExplosion", position, 0, dazzles());
    playSound("goldlFuseExplosionSound");
    vibrate();
    co_await seconds(0.5);
    playSound("goldExplosionSound", SoundWay::repeat);
    blast(position, true);
}

void addBlastPicture(Vec3 position) {
    show("BombExplosion_baozha", position, 0, dazzles());
    playSound("goldExplosionSound", SoundWay::repeat);
    blast(position, true);
}

Sequence addCombineBombExplosion(Vec3 position) {
    show("BombExplosion_Combine", position);
    playSound("SpecCompose2Sound");
    for (int i = 0; i < 5; ++i) {
        vibrate();
        co_await seconds(0.25);
    }
    playSound("combinedExplosionSound");
    blast(position, false);
}

}  // namespace engine::BoardEffects
