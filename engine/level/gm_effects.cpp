// What the level controller shows beside the board's own effects.
#include "engine/core/engine_asset_manager.h"
#include "engine/level/game_manager.h"
#include "engine/level/kw_game_effect.h"
#include "engine/pieces/kw_jewel.h"

namespace engine {

void GameManager::PhoneVibrateInMatch(int kind) { KwGameEffect::vibrate(kind); }

void GameManager::ShowSwipe_Effect(Kw_Jewel& target, int destinationcol, int destinationrow) {
    Object* light = EngineAssetManager::Instance().GetGameObject("SwipEffect", true);
    if (!light) return;
    const Vec2 way{float(destinationcol - target.column), float(destinationrow - target.row)};
    light->setActive(false);
    light->setPosition(target.object().position() + Vec3(way * 0.5f));
    light->setRotation(way.x == 0 ? 90 : 0);
    light->setActive(true);
}

void GameManager::AirWaves(int column, int row, int moveType) {
    static constexpr std::string_view MoveType[] = {"JewelUp_A",        "JewelUpRight_A", "JewelRight_A",
                                                    "JewelRightDown_A", "JewelDown_A",    "JewelLeftDown_A",
                                                    "JewelLeft_A",      "JewelLeftUp_A"};
    const Kw_Jewel* jewel = poolManager->GetJewelAtLocation(column, row);
    if (jewel && jewel->JewelTipsAni) jewel->JewelTipsAni->play(MoveType[moveType]);
}

}  // namespace engine
