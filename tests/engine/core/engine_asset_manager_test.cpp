#include "engine/core/engine_asset_manager.h"

#include "engine/core/change_sprite_by_color.h"
#include "engine/core/power_up_type.h"
#include "engine/core/triple_asset_manager.h"
#include "platform/drawing/pictures.h"
#include "tests/platform/world_fixture.h"

namespace engine {
namespace {

using GameEnum::jewelColor;
using GameEnum::powerUpType;

class Assets : public WorldTest {
  protected:
    EngineAssetManager& assets = EngineAssetManager::Instance();
};

TEST_F(Assets, ClonesThatWereSwitchedOffAreUsedAgain) {
    assets.SetPrefab("shard", makeTemplate("shard", "<object name='Shard'/>"));
    Object* first = assets.GetGameObject("shard", true);
    ASSERT_TRUE(first);
    EXPECT_FALSE(first->active()) << "it shows before it is in its place";
    first->setActive(true);
    Object* second = assets.GetGameObject("shard", true);
    EXPECT_NE(second, first) << "the first is in use";
    first->setActive(false);
    EXPECT_NE(assets.GetGameObject("shard", false), first) << "a new one was asked for";
    EXPECT_EQ(assets.GetGameObject("shard", true), first);

    destroy(first);
    EXPECT_NE(assets.GetGameObject("shard", true), first) << "it is about to go";
    World::shared().clear();
    EXPECT_TRUE(assets.GetGameObject("shard", true)) << "the clones of another scene are forgotten";
    EXPECT_FALSE(assets.GetGameObject("nothing like it", true));
}

TEST_F(Assets, PicturesOfPieces) {
    const struct {
        jewelColor color;
        powerUpType powerUp;
        std::string_view name;
        bool horizontal;
        std::string_view picture;
    } cases[] = {
        {jewelColor::red, powerUpType::NONE, "", false, "jewels_red"},
        {jewelColor::orange, powerUpType::MISSILE, "", false, "rocket_orange"},
        {jewelColor::blue, powerUpType::LINE, "", true, "line2"},
        {jewelColor::blue, powerUpType::LINE, "", false, "line"},
        {jewelColor::pink, powerUpType::BOMB, "", false, "boom"},
        {jewelColor::yellow, powerUpType::MISSILE, "dualrocket", false, "dualrocket_yellow"},
        {jewelColor::green, powerUpType::DYE, "dyestar", false, "dyestar_green"},
        {jewelColor::green, powerUpType::CHANGE_COLOR, "change", false, "change_green"},
        {jewelColor::red, powerUpType::WIND_MILL, "", false, ""},
    };
    for (const auto& c : cases) {
        const Picture picture = TripleAssetManager::GetJewelSprite(c.color, c.powerUp, c.name, c.horizontal);
        EXPECT_EQ(picture.name(), c.picture);
        EXPECT_TRUE(!picture || Pictures::shared().has(picture)) << c.picture;
    }
}

TEST_F(Assets, EffectsTakeTheLookOfTheirPiece) {
    Object* glow = clone(makeTemplate("glow", R"(<object name="Glow"><SpriteRenderer/>
        <ChangeSpriteByColor render="@." sprites="r; g; b; p; y; rocket; line"/></object>)"));
    ASSERT_TRUE(glow);
    const struct {
        std::string_view word, picture;
        float rotation;
    } cases[] = {{"missile", "rocket", 315}, {"green", "g", 0}, {"lineH", "line", 90},
                 {"lineV", "line", 0},       {"bomb", "b", 0},  {"orb", "b", 0}};
    for (const auto& c : cases) {
        glow->get<ChangeSpriteByColor>()->ChangeSprite(c.word);
        EXPECT_EQ(glow->get<SpriteRenderer>()->picture.name(), c.picture) << c.word;
        EXPECT_FLOAT_EQ(glow->localRotation(), c.rotation) << c.word;
    }
}

}  // namespace
}  // namespace engine
