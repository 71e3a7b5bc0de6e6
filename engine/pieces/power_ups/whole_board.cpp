#include "engine/pieces/power_ups/whole_board.h"

#include "engine/board/ask_board.h"
#include "engine/core/engine_asset_manager.h"
#include "engine/level/game_manager.h"
#include "engine/pieces/jewel_shorthands.h"

namespace engine {

void shakeScreen(bool growing, float longer) {
    struct Shaking {
        float time;
        int swings;
        float strength;
    };
    const Shaking gentle{1.2f + longer, 30, 0.04f}, strong{1, 15, 0.5f};
    const Shaking& one = growing ? gentle : strong;
    const Shaking& two = growing ? strong : gentle;
    push("EVENT_SHAKE_BYJOLTIXEFFECT2", one.time, one.swings, one.strength, one.strength, two.time,
         two.swings, two.strength, two.strength);
}

Object* showPairPreview(Kw_Jewel& first, Kw_Jewel& partner, std::string_view key, std::string_view clip,
                        std::string_view uprightClip) {
    Object* effect = EngineAssetManager::Instance().GetGameObject(key, true);
    if (effect) {
        hide(first.Windwill);
        hide(partner.Windwill);
        effect->setPosition(first.object().position());
        effect->setActive(true);
        const std::string_view played = first.column == partner.column ? uprightClip : clip;
        if (auto* player = effect->get<ClipPlayer>(); player && !played.empty()) player->play(played);
    }
    const KwMapData& map = KwMapData::Instance();
    for (int c = 0; c < map.col; ++c)
        for (int r = map.bottom; r <= map.top; ++r) {
            Kw_Jewel* piece = askPieces(&PoolManager::GetJewelAtLocationInView, c, r);
            if (!piece || piece->powerUpType() == Kind::WIND_MILL || piece->powerUpType() == Kind::DYE)
                continue;
            piece->IsLanded = false;  // no match takes it meanwhile
            if (!piece->IsLocked()) piece->PlayAni("JewelShake_A");
        }
    return effect;
}

Sequence hitWholeBoard(Kw_Jewel& first, LifeRef<Kw_Jewel> target, bool IsLeavesSpread) {
    const int effect = ++KwMapData::Instance().effectHitIndex;
    const KwVector2Int center = target->GetCurPos();
    target->setPowerUp(0);
    JewelHit hit;
    hit.is_effect_hit = true;
    hit.IsLeavesSpread = IsLeavesSpread;
    target->OnHit(hit);
    CellHit own;
    own.column = first.column;
    own.row = first.row;
    own.powerup = first.PowerUp();
    pushCellHit(own);
    GameManager& controller = *GameManager::current;
    controller.start(controller.HitAllCellByDistance(center, IsLeavesSpread, effect));
    co_await nextFrame();
}

}  // namespace engine
