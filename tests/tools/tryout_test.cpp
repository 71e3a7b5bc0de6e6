// What developers try things out with.
#include <gmock/gmock.h>

#include "tests/platform/world_fixture.h"
#include "tools/tryout/random_swipes.h"
#include "tools/tryout/road_arrow.h"

namespace tools {
namespace {

using testing::ElementsAre;

class RoadArrows : public WorldTest {};

TEST_F(RoadArrows, FollowTheirWay) {
    const Vec2 straight[] = {{0, 0}, {0, 3}}, turn[] = {{1, 1}, {1, 2}, {2, 2}};
    const auto& one = *RoadArrow::create(straight, 1, {})->get<MeshRenderer>();
    EXPECT_THAT(one.points, ElementsAre(Vec2{0, 0}, Vec2{1, 0}, Vec2{1, 3}, Vec2{0, 3}));
    EXPECT_THAT(one.texturePoints, ElementsAre(Vec2{1, 1}, Vec2{1, 0}, Vec2{0, 0}, Vec2{0, 1}));
    EXPECT_THAT(one.triangles, ElementsAre(0, 2, 1, 0, 3, 2));
    EXPECT_EQ(RoadArrow::create(std::span(turn), 1, {})->get<MeshRenderer>()->triangles.size(), 15);
    EXPECT_EQ(RoadArrow::create(std::span(turn).first(1), 1, {}), nullptr);
}

TEST_F(RoadArrows, ShowAPartOfTheWay) {
    const Vec2 way[] = {{0, 0}, {0, 5}, {0, 10}};
    Object& object = *RoadArrow::create(way, 1, {});
    const auto alphas = [&] {
        std::vector<float> all;
        for (const Color& color : object.get<MeshRenderer>()->colors) all.push_back(color.a);
        return all;
    };
    EXPECT_THAT(alphas(), testing::Each(1));
    object.get<RoadArrow>()->targetHideUVx = 0.5f;
    runSeconds(1);
    EXPECT_THAT(alphas(),
                ElementsAre(0, 0, testing::FloatNear(0.5f, 0.01f), testing::FloatNear(0.5f, 0.01f),
                            testing::FloatNear(0.5f, 0.01f), testing::FloatNear(0.5f, 0.01f), 1, 1));
}

TEST(RandomSwipes, ReadTheirList) {
    const auto swipes = RandomSwipes::read("3 4 3 5,0  0 1 0");
    ASSERT_TRUE(swipes);
    ASSERT_EQ(swipes->size(), 2u);
    EXPECT_EQ(swipes->front().to, (engine::Cell{3, 5}));
    for (const char* wrong : {"", "3 4 3", "3 4 3 5,", "a 4 3 5", "3 4 3 -5"})
        EXPECT_FALSE(RandomSwipes::read(wrong)) << wrong;
}

}  // namespace
}  // namespace tools
