#include "game/obstacles/walkers/ele_dog.h"

#include "engine/core/game_enum_func.h"
#include "engine/core/item_type.h"
#include "engine/core/play_sound.h"
#include "engine/core/power_up_type.h"
#include "engine/core/target_type.h"
#include "engine/core/triple_asset_manager.h"
#include "engine/level/game_manager.h"
#include "game/element_rules/ele_manager.h"
#include "game/element_rules/level_event_process.h"
#include "game/element_rules/missile_kind.h"
#include "game/element_rules/remaining_work.h"
#include "game/element_rules/turn_step.h"
#include "game/hud/fly_go_manager.h"

namespace game {

using namespace engine;
using GameEnum::itemType;

DESCRIBE(EleDog) { c.field("dogFoodEffect", &EleDog::dogFoodEffect_); }

namespace {

const RemainingWork work({itemType::DOG}, [](const EleBase& one) { return EleWalker::stepsLeft(one) / 2; });

const TurnStep turn(
    TurnStep::Place::dogs, [] { return EleWalker::anyCanStep(itemType::DOG); },
    [](Component&) { return EleWalker::walkAll(itemType::DOG); });

void sendFood(Vec3 from, const std::string& color) {
    FlyGoManager* flights = FlyGoManager::current.get();
    for (EleDog* dog : EleManager::Instance().all<EleDog>(itemType::DOG))
        if (flights && !KwMapData::Instance().IsGhostWallCover(dog->column, dog->row)) {
            const Picture food = TripleAssetManager::GetJewelSprite(GameEnumFunc::colorStrToEnum(color),
                                                                    GameEnum::powerUpType::POW);
            flights->FollowGo(food, from, *dog, [eater = Ref<EleDog>(dog)] {
                if (eater) eater->feed();
            });
        }
}

const ElementEvents events = {
    {"EVENT_POW_FLYTO_DOG",
     [](LevelEventProcess&, const Payload& p) { sendFood(p[0].asVec3(), p[1].asText()); }},
};

}  // namespace

void EleDog::feed() {
    playSound("SquirrelEatSound");
    EventSystem::Instance().PushEvent("EVENT_TRIGGER_PHONE_VIBRATE", 2);
    if (_animator) _animator->setTrigger("hit");
    if (dogFoodEffect_) dogFoodEffect_->setActive(true);
    earnStep();
}

void EleDog::GetEleTargetNumAndType(int& targetNum, GameEnum::TargetType& targetType) const {
    targetNum = GetTheNumberOfStepsLeft();
    targetType = GameEnum::TargetType::DogEnd;
}

Sequence EleDog::enter(KwVector2Int cell) {
    const Ref<EleCoverBase> cover = KwMapData::Instance().GetEleCoverBaseAtLocation(cell.x, cell.y);
    GameManager& controller = *GameManager::current;
    Kw_Jewel* piece = level().GetJewel(cell.x, cell.y, true);
    if (piece && !piece->IsDestroyed)
        co_await controller.start(controller.SwipBlockAndJewel(this, piece, stepTime(), jumpMoveEase));
    else
        co_await start(moveInto(cell));
    if (cover) cover->OnHit(true);
}

// It looks towards its hoard.
void EleDog::rest() {
    if (line().empty()) return;
    const KwVector2Int end = Utils::Int2Coordinate(line().back());
    UpdateDir(end.x < column ? jumpDir::LEFT : jumpDir::RIGHT);
}

}  // namespace game
