// The targets in the top bar, and what becomes of everything that is collected for them.
#include "engine/board/block.h"
#include "engine/board/kw_obstacle_collect.h"
#include "engine/board/level.h"
#include "engine/core/engine_asset_manager.h"
#include "engine/core/game_enum_func.h"
#include "engine/core/kw_game_data.h"
#include "engine/core/play_sound.h"
#include "engine/core/power_up_type.h"
#include "engine/core/target_type.h"
#include "engine/level/game_manager.h"
#include "game/hud/fly_target_control.h"
#include "game/hud/header.h"
#include "game/player/mini_games_config.h"
#include "platform/base/clock.h"
#include "platform/ui/layouts.h"

namespace game {

using engine::EventSystem;
using engine::GameManager;
using engine::KwMapData;
using engine::LevelTargetInfo;
using engine::Payload;
using engine::GameEnum::TargetType;

LevelTargetInfo* HeaderTarget::targetInfo() const {
    return engine::findValue(KwMapData::Instance().targetInfoDict, type);
}

const HeaderTarget* Header::GetHeaderTarget(TargetType t) const {
    const auto found = std::ranges::find(htArray_, t, &HeaderTarget::type);
    return t == TargetType::None || found == htArray_.end() ? nullptr : &*found;
}

void Header::ShowTarget() {
    setLevelNumber(engine::KwGameData::CurrentLevel);
    const auto& targets = KwMapData::Instance().targetInfoDict;
    if (targetFlowLayoutGroup_) {
        // Three and more stand closer.
        constexpr float spacing = 16, closer = -2;
        targetFlowLayoutGroup_->setLocalScale(Vec2{1, 1} * (targets.size() < 3 ? 1 : 0.82f));
        if (auto* row = targetFlowLayoutGroup_->get<RowLayout>())
            row->spacing.x = targets.size() < 4 ? spacing : closer;
    }
    auto target = targets.begin();
    for (HeaderTarget& slot : htArray_) {
        const bool used = target != targets.end();
        slot.type = used ? target->first : TargetType::None;
        for (const Ref<FruitCounter>& counter : {slot.topFruitCounter, slot.bannerFruitCounter}) {
            counter->object().setActive(used);
            if (used) counter->SetObstacleName(target->second);
        }
        // The bar counts from 0; the card at the start tells how much there is to win.
        if (slot.type == TargetType::Gold) slot.bannerFruitCounter->SetCount(target->second.targetNum);
        if (used) ++target;
    }
    // It takes the targets' place at the end, and counts from the start.
    if (blocksGoldCounter_) blocksGoldCounter_->SetObstacleName(LevelTargetInfo(TargetType::Gold, 0));
    if (MiniGamesConfig::IsGamesLevel) beginMiniGame();
    if (GameManager::current && GameManager::current->testMode) GameManager::current->SetTestModeHintDelay();
}

void Header::greetTargets() {
    for (const HeaderTarget& slot : htArray_)
        if (Object* place = slot.topGo(); place && place->activeInTree())
            if (auto* player = place->get<ClipPlayer>()) player->play("TargetBlock");
}

void Header::changeTargetsToGold() {
    for (const HeaderTarget& slot : htArray_) slot.topGo()->setActive(false);
    if (BlocksGoldObj_) BlocksGoldObj_->setActive(true);
}

void Header::UpdateTargetNumberByObject(const Payload& p) {
    Object* item = p[0].asObject();
    if (!item) return;
    const std::string name = p.get(2, std::string()), clip = p.get(7, std::string());
    if (p.get(1, false)) {
        start(collectLeaves(item->position(), name));
        return;
    }
    UpdateTargetNumber(*item, {.ObstacleName = name,
                               .AddNum = p.get(3, 1),
                               .exValue = p.get(4, 0),
                               .scale = p.get(5, false),
                               .initialScale = p.get(6, 1.0f),
                               .aniName = clip});
}

bool Header::UpdateTargetNumber(Object& item, const Collected& collected) {
    const TargetType type = engine::GameEnumFunc::strToTargetType(collected.ObstacleName);
    const HeaderTarget* slot = GetHeaderTarget(type);
    LevelTargetInfo* target = slot ? slot->targetInfo() : nullptr;
    if (!target) return false;
    if (MiniGamesConfig::IsGamesLevel) {
        start(collectForMiniGame(item.position()));
        return false;
    }

    const CollectStyle& style = collectStyle(type);
    Vec3 place = item.position();
    if (engine::GameEnumFunc::IsJewelColor(collected.ObstacleName)) {
        // A power-up doesn't count for its colour. Pieces that came too late stay where they are.
        const auto* piece = item.get<engine::Kw_Jewel>();
        if (target->currentNum < 1 || (piece && piece->powerUpType() != engine::GameEnum::powerUpType::NONE))
            return false;
        if (piece) place = {float(piece->column), float(piece->row), place.z};
    }

    Flight flight{nullptr, *slot, collected.AddNum, collected.scale, std::string(collected.aniName)};
    if (style.path != CollectStyle::Path::none)
        flight.item = style.picture.empty() ? &item : makePicture(style, place, collected);
    if (type == TargetType::Tortoise) {
        // Those that leave together hurry after one another.
        const double now = Clock::shared().now();
        tortoiseCount_ = tortoiseTimer_ >= 0 && now - tortoiseTimer_ < 1 ? tortoiseCount_ + 1 : 0;
        if (tortoiseCount_ == 0) tortoiseTimer_ = now;
        flight.haste = std::max(1 - 0.01f * float(tortoiseCount_), 0.75f);
    }
    start(fly(std::move(flight)));
    if (!style.countsLate) target->UpdateCurrentNum(collected.AddNum);
    return !target->IsComplete();
}

bool Header::fetches(TargetType t) const {
    const CollectStyle& style = collectStyle(t);
    return GetHeaderTarget(t) && !MiniGamesConfig::IsGamesLevel && style.picture.empty() &&
           style.path != CollectStyle::Path::none;
}

Object* Header::makePicture(const CollectStyle& style, Vec3 place, const Collected& collected) const {
    engine::PoolManager* pool = engine::PoolManager::Instance();
    Object* picture = style.destroyed || !pool
                          ? engine::EngineAssetManager::Instance().GetGameObject(style.picture, false)
                          : pool->GetFlyTargetEffect(style.picture);
    if (!picture) return nullptr;
    if (auto* control = picture->get<FlyTargetControl>())
        control->SetTargetPic(collected.ObstacleName, collected.exValue);
    const float scale = (collected.initialScale != 0 ? collected.initialScale : 1) * style.pictureScale;
    picture->setLocalScale({scale, scale});
    picture->setPosition(place);
    picture->setActive(true);
    return picture;
}

// Leaves are still spreading when they tell; they count one by one.
Sequence Header::collectLeaves(Vec3 place, std::string name) {
    co_await nextFrame();
    const HeaderTarget* slot = GetHeaderTarget(engine::GameEnumFunc::strToTargetType(name));
    LevelTargetInfo* target = slot ? slot->targetInfo() : nullptr;
    if (!target) co_return;
    target->UpdateCurrentNum(1);
    start(fly({makePicture(collectStyle(slot->type), place, {.ObstacleName = name}), *slot}));
}

void Header::setTargetNumber(TargetType type, int number, bool change) {
    const HeaderTarget* slot = GetHeaderTarget(type);
    LevelTargetInfo* target = slot ? slot->targetInfo() : nullptr;
    if (!target || target->completed) return;
    if (MiniGamesConfig::IsGamesLevel && !change) {
        start(collectForMiniGame(std::nullopt));
        return;
    }
    if (change)
        target->UpdateCurrentNum(number);
    else
        target->currentNum = target->isAdd ? std::min(number, target->targetNum) : number;
    target->completed = target->IsComplete();
    slot->topFruitCounter->OnDrop3();
}

void Header::IsFireTargetUpdate() {
    const HeaderTarget* slot = GetHeaderTarget(TargetType::Fire);
    const engine::Level* level = GameManager::current ? GameManager::current->getLevel() : nullptr;
    if (!slot || !slot->targetInfo() || !level) return;
    int fires = 0;
    const KwMapData& map = KwMapData::Instance();
    for (int column = 0; column < map.col; ++column)
        for (int row = 0; row < map.row; ++row) {
            const engine::Block* block = level->GetBlockAtLocation(column, row);
            const auto* sign = block ? block->object().get<engine::Kw_ObstacleCollect>() : nullptr;
            fires += sign && sign->ObstacleName == "Fire";
        }
    slot->targetInfo()->currentNum = fires;
    slot->topFruitCounter->SetCount(fires);
}

void Header::OnBananaDrop(Object& piece) {
    EventSystem& bus = EventSystem::Instance();
    const auto* fruit = piece.get<engine::Kw_Jewel>();
    const bool ladybird = fruit && fruit->IsLadybird;
    const TargetType type = ladybird ? TargetType::Ladybird : TargetType::Dragon;
    if (ladybird) engine::playSound("BlocLadebitdDieSound", engine::SoundWay::solo);
    if (GetHeaderTarget(type)) bus.PushEvent("EVENT_TRIGGER_PHONE_VIBRATE", 2);
    UpdateTargetNumber(piece, {.ObstacleName = engine::enumName(type)});
    if (ladybird) bus.PushSynchronizationEvent("EVENT_SET_MAP_BLOCK", nullptr, fruit->column, fruit->row);
}

}  // namespace game
