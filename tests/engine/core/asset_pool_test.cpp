#include "engine/core/asset_pool.h"
#include "engine/core/change_sprite_by_color.h"
#include "engine/core/jewel_pictures.h"
#include "engine/core/power_up_type.h"
#include "platform/drawing/pictures.h"
#include "tests/platform/world_fixture.h"

namespace engine {
namespace {

using GameEnum::JewelColor;
using GameEnum::PowerUpType;

class Assets : public WorldTest {
  protected:
    AssetPool& assets = AssetPool::instance();
};

TEST_F(Assets, ClonesThatWereSwitchedOffAreUsedAgain) {
    assets.setTemplate("shard", makeTemplate("shard", "<object name='Shard'/>"));
    Object* first = assets.take("shard", true);
    ASSERT_TRUE(first);
    EXPECT_FALSE(first->active()) << "it shows before it is in its place";
    first->setActive(true);
    Object* second = assets.take("shard", true);
    EXPECT_NE(second, first) << "the first is in use";
    first->setActive(false);
    EXPECT_NE(assets.take("shard", false), first) << "a new one was asked for";
    EXPECT_EQ(assets.take("shard", true), first);

    destroy(first);
    EXPECT_NE(assets.take("shard", true), first) << "it is about to go";
    World::shared().clear();
    EXPECT_TRUE(assets.take("shard", true)) << "the clones of another scene are forgotten";
    EXPECT_FALSE(assets.take("nothing like it", true));
}

TEST_F(Assets, PicturesOfPieces) {
    const struct {
        JewelColor color;
        PowerUpType powerUp;
        std::string_view name;
        bool horizontal;
        std::string_view picture;
    } cases[] = {
        {JewelColor::red, PowerUpType::NONE, "", false, "jewels_red"},
        {JewelColor::orange, PowerUpType::MISSILE, "", false, "rocket_orange"},
        {JewelColor::blue, PowerUpType::LINE, "", true, "line2"},
        {JewelColor::blue, PowerUpType::LINE, "", false, "line"},
        {JewelColor::pink, PowerUpType::BOMB, "", false, "boom"},
        {JewelColor::yellow, PowerUpType::MISSILE, "dualrocket", false, "dualrocket_yellow"},
        {JewelColor::green, PowerUpType::DYE, "dyestar", false, "dyestar_green"},
        {JewelColor::green, PowerUpType::CHANGE_COLOR, "change", false, "change_green"},
        {JewelColor::red, PowerUpType::WIND_MILL, "", false, ""},
    };
    for (const auto& c : cases) {
        const Picture picture = JewelPictures::jewelPicture(c.color, c.powerUp, c.name, c.horizontal);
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
        glow->get<ChangeSpriteByColor>()->changeSprite(c.word);
        EXPECT_EQ(glow->get<SpriteRenderer>()->picture.name(), c.picture) << c.word;
        EXPECT_FLOAT_EQ(glow->localRotation(), c.rotation) << c.word;
    }
}

}  // namespace
}  // namespace engine
