#include "game/hud/fly_go_manager.h"

#include "engine/board/item_configs.h"
#include "engine/board/kw_map_data.h"
#include "engine/core/engine_asset_manager.h"
#include "engine/core/engine_config.h"
#include "engine/core/power_up_type.h"
#include "engine/level/jump_line_util.h"
#include "engine/pieces/kw_jewel.h"
#include "game/hud/header.h"
#include "platform/scene/world.h"

namespace game {

using engine::EventSystem;

DESCRIBE(FlyGoManager) {}

namespace {

// As it looks now: dyes paint over what it was made as.
std::shared_ptr<engine::N_ItemConfig> itemOf(const engine::Kw_Jewel& jewel) {
    const auto plain = jewel.isNormal() ? engine::N_ItemConfigs::Instance().GetJewel(jewel.color) : nullptr;
    return plain ? plain : jewel.itemConfig();
}

}  // namespace

const engine::EventTable<FlyGoManager> FlyGoManager::events = {
    {"EVENT_JEWEL_COLLECT",
     [](FlyGoManager& m, const engine::Payload& p) {
         if (auto* jewel = p[0].as<engine::Kw_Jewel>()) m.JewelCollect(*jewel, p[1].asText());
     }},
    {"EVENT_CREATE_FLYGO_TO_GHOSTWALL",
     [](FlyGoManager& m, const engine::Payload& p) {
         if (const auto item = p[0].as<engine::N_ItemConfig>(); item && ghostWall)
             ghostWall(m, *item, p[1].asVec3());
     }},
};

void FlyGoManager::JewelCollect(engine::Kw_Jewel& jewel, std::string_view obstacleName) {
    if (Header::current &&
        Header::current->UpdateTargetNumber(jewel.object(), {.ObstacleName = obstacleName}))
        return;
    const auto item = jewel.powerUpType() == engine::GameEnum::powerUpType::NONE ? itemOf(jewel) : nullptr;
    if (item && ghostWall && ghostWall(*this, *item, jewel.object().position())) return;
    if (jewel.IsSpecialJewel()) return;
    for (Collector collector : {boss, rocketGun})
        if (collector && collector(*this, jewel)) return;
}

void FlyGoManager::CreateFlyGo(const Component& goal, FlyGoInfo info, float most) {
    auto row = std::ranges::find(rows_, &goal, [](const Row& r) { return r.goal.get(); });
    if (row == rows_.end()) row = rows_.insert(row, {const_cast<Component*>(&goal), most});
    row->waiting.push_back(std::move(info));
}

void FlyGoManager::onUpdate() {
    if (rows_.empty() || engine::KwMapData::Instance().gameMode() == engine::GameEnum::GameModes::Paused)
        return;
    const float gap = engine::Engine::Instance().engineConfig.Get("ghostCollectInterval");
    for (Row& row : rows_) {
        if (row.interval > 0) row.interval -= frameTime;
        if (row.waiting.empty() || row.interval > row.most) continue;
        row.interval += 1.5f * gap;
        FlyGoToTarget(row.waiting.front(), row.interval / 1.5f);
        row.waiting.pop_front();
    }
}

void FlyGoManager::FlyGoToTarget(const FlyGoInfo& info, float FlyTimeInterval) {
    Object& picture = createObject("fly");
    auto& sprite = picture.add<SpriteRenderer>();
    sprite.picture = info.sprite;
    sprite.layer = SortingLayer::Effect;
    sprite.order = 70;
    picture.setPosition(info.startPos);
    EventSystem::Instance().PushSynchronizationEvent("EVENT_COLLECT_ITEMADDSHADOWEFFECT", &picture);
    const auto arrive = [fly = Ref<Object>(&picture), callback = info.callback, held = info.inTheAir] {
        destroy(fly.get());
        if (callback) callback();
    };
    start(engine::JumpLineUtil::MoveGoToTarget(&picture, info.targetPos, FlyTimeInterval + 0.3f, arrive,
                                               info.targetScale));
}

void FlyGoManager::FollowGo(Picture sprite, Vec3 startPos, const Component& goal,
                            std::function<void()> callback) {
    Object* icon = engine::EngineAssetManager::Instance().GetGameObject("flyIcon", false);
    if (!icon) return;
    icon->get<SpriteRenderer>()->picture = sprite;
    icon->setPosition(startPos);
    start(follow(icon, &goal.object(), std::move(callback)));
}

Sequence FlyGoManager::follow(Ref<Object> icon, Ref<Object> goal, std::function<void()> callback) {
    const engine::InTheAir inTheAir;
    constexpr float time = 0.5f;
    co_await start(engine::JumpLineUtil::MoveGoToTarget(icon, goal, time, nullptr));
    destroy(icon.get());
    if (callback) callback();
}

}  // namespace game
