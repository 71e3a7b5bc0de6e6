#include "engine/core/asset_pool.h"

#include "engine/core/jewel_pictures.h"
#include "engine/core/picture_by_color.h"
#include "engine/core/power_up_type.h"
#include "platform/drawing/pictures.h"
#include "tests/platform/world_fixture.h"

namespace engine {
namespace {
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
        PieceColor color;
        PowerUpType powerUp;
        bool across;
        std::string_view picture;
    } cases[] = {
        {PieceColor::red, PowerUpType::none, false, "jewels_red"},
        {PieceColor::orange, PowerUpType::missile, false, "rocket_orange"},
        {PieceColor::blue, PowerUpType::line, true, "line2"},
        {PieceColor::blue, PowerUpType::line, false, "line"},
        {PieceColor::pink, PowerUpType::bomb, true, "boom"},
        {PieceColor::yellow, PowerUpType::missile, true, "rocket_yellow"},
        {PieceColor::green, PowerUpType::bubble, false, "change_green"},
        {PieceColor::red, PowerUpType::combinedBomb, false, ""},
    };
    for (const auto& c : cases) {
        const Picture picture = JewelPictures::jewelPicture(c.color, c.powerUp, c.across);
        EXPECT_EQ(picture.name(), c.picture);
        EXPECT_TRUE(!picture || Pictures::shared().has(picture)) << c.picture;
    }
}

TEST_F(Assets, EffectsTakeTheColourOfTheirPiece) {
    Object* glow = clone(makeTemplate("glow", R"(<object name="Glow"><SpriteRenderer/>
        <PictureByColor render="@." sprites="r; g; b; p; y; o"/></object>)"));
    ASSERT_TRUE(glow);
    for (const auto& [color, picture] :
         {std::pair(PieceColor::green, "g"), {PieceColor::orange, "o"}, {PieceColor::colorBomb, "b"}}) {
        glow->get<PictureByColor>()->changeSprite(color);
        EXPECT_EQ(glow->get<SpriteRenderer>()->picture.name(), picture);
    }
}

}  // namespace
}  // namespace engine
