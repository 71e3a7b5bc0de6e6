#include "engine/level/kw_game_effect.h"

#include "engine/core/engine_asset_manager.h"
#include "engine/core/event_system.h"
#include "engine/core/play_sound.h"
#include "engine/core/vavara_zodada_data.h"
#include "engine/level/cell_highlights.h"
#include "platform/base/clock.h"
#include "platform/drawing/renderer.h"
#include "platform/ui/developer_panels.h"

namespace engine::KwGameEffect {

namespace {

EventSystem& events() { return EventSystem::Instance(); }

#ifdef JEWELS_QA
const DeveloperPanel panel("Effects", [] {
    int& setting = VavaraZodadaData::Instance().GMHide_Effect_currentValue;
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
    Object* effect = EngineAssetManager::Instance().GetGameObject(key, true);
    if (!effect) return nullptr;
    effect->setActive(false);  // a fresh clone starts anew at its place
    effect->setPosition(position);
    effect->setRotation(rotation);
    const bool plain = VavaraZodadaData::Instance().GMHide_Effect_currentValue == 1;
    for (Renderer* part : effect->getAllInChildren<Renderer>(true))
        part->visible = plain ? part->object().name() == "Core" : light || !part->additive;
    effect->setActive(true);
    return effect;
}

void blast(Vec3 position, bool singleBomb) {
    CellHighlights::CellHighlightEffect(int(position.x), int(position.y), singleBomb);
    events().PushSynchronizationEvent("EVENT_SHAKE_BY_JOLTIXEFFECT", ValueList{});
    vibrate();
}

}  // namespace

void vibrate(int kind) { events().PushEvent("EVENT_TRIGGER_PHONE_VIBRATE", kind); }

LineEffectControl* AddSilverBeams(Vec3 position, bool isHorizontal, bool SoundOn) {
    Object* beam = show("SilverEffectPrefabs", position, isHorizontal ? 0 : 90);
    if (SoundOn) playSound("SilverExplodeSound", SoundWay::repeat);
    CellHighlights::AddCellHighlights(int(position.x), int(position.y), isHorizontal);
    vibrate();
    return beam ? beam->get<LineEffectControl>() : nullptr;
}

Sequence AddBombExplosion(Vec3 position) {
    show("BombExplosion", position, 0, dazzles());
    playSound("goldlFuseExplosionSound");
    vibrate();
    co_await seconds(0.5);
    playSound("goldExplosionSound", SoundWay::repeat);
    blast(position, true);
}

void AddBombExplosion_baozha(Vec3 position) {
    show("BombExplosion_baozha", position, 0, dazzles());
    playSound("goldExplosionSound", SoundWay::repeat);
    blast(position, true);
}

Sequence AddCombineBombExplosion(Vec3 position) {
    show("BombExplosion_Combine", position);
    playSound("SpecCompose2Sound");
    for (int i = 0; i < 5; ++i) {
        vibrate();
        co_await seconds(0.25);
    }
    playSound("combinedExplosionSound");
    blast(position, false);
}

}  // namespace engine::KwGameEffect
