// Every effect of content/templates/keys/effects: it takes itself off the board in time, and can be used
// again.
#include <gmock/gmock.h>

#include "engine/core/engine_asset_manager.h"
#include "platform/motion/clip_player.h"
#include "tests/platform/world_fixture.h"

using namespace platform;
using namespace engine;

class EffectsTest : public WorldTest {};

TEST_F(EffectsTest, EndByThemselves) {
    // Those that somebody else ends.
    const std::vector<std::string_view> lasting = {
        "jewelSilverPrefab",      "bombFirePrefab",      "JewelTips",          "orbEffect",
        "orbShooting_TargetGlow", "missileEffectPrefab", "flyTNTEffectPrefab", "dartsFlyEffectPrefab",
        "dyeShootingPrefab",      "dyeEffectPrefab",     "GloveEffect"};
    for (const std::string& name : Files::shared().findApplicationFiles("templates/keys/effects", ".xml")) {
        if (std::ranges::find(lasting, name) != lasting.end()) continue;
        SCOPED_TRACE(name);
        Ref<Object> effect = EngineAssetManager::Instance().GetGameObject(name, true);
        ASSERT_TRUE(effect);
        for (int use = 0; use < 2 && effect; ++use) {
            effect->setActive(false);
            effect->setActive(true);
            if (auto* player = effect->get<ClipPlayer>(); player && !player->playing()) player->play();
            runFrames(2);
            EXPECT_TRUE(effect && effect->activeInTree());
            runSeconds(2.2);
            EXPECT_FALSE(effect && effect->activeInTree());
        }
    }
    EXPECT_THAT(log.lines, testing::IsEmpty());
}
