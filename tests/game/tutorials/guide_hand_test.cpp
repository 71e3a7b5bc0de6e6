#include "game/tutorials/guide_hand.h"

#include <gmock/gmock.h>

#include "engine/board/live_level.h"
#include "engine/level/parts/hint.h"
#include "engine/level/play_scene.h"
#include "tests/game/played_level.h"

using namespace engine;

class HintHandTest : public PlayedLevel {
  protected:
    HintHandTest() {
        open(
            "r g b p r g\n"
            "b p r g b p\n"
            "r g b p r g\n"
            "b p r g b p\n");
        settle();
        runFrames(2);
        settle();  // this board has no move and is dealt again
        hand = PlayScene::instance()->guideHand.get();
        hand->setActive(true);
    }
    ~HintHandTest() override { game::GuideHand::tutorial = nullptr; }

    Match match(std::initializer_list<Cell> cells) {
        Match match;
        for (Cell cell : cells) match.jewels.emplace_back(liveBoard().openJewelAt(cell.x, cell.y));
        match.length = int(cells.size());
        return match;
    }
    void showIdle(const Match& match) {
        controller().hint.begin();  // no other hint comes between
        hand->get<game::GuideHand>()->showIdleHint(match);
    }
    int edges() {
        int count = 0;
        for (const Object* child : hand->children())
            count += !child->isDestroying() && child->name() == "MatchHintTips(Clone)";
        return count;
    }
    Object* hand;
};

TEST_F(HintHandTest, OutlinesTheMatchForAsLongAsItShows) {
    const struct {
        Match match;
        int edges;
    } cases[] = {
        {match({{1, 1}, {2, 1}, {3, 1}}), 8},
        {match({{1, 1}, {1, 2}, {2, 1}, {3, 1}, {0, 0}}), 14},
        {match({{1, 1}, {2, 1}, {1, 2}, {2, 2}}), 0},  // a square says enough by itself
    };
    for (const auto& row : cases) {
        hand->setActive(true);
        showIdle(row.match);
        runFrames();
        EXPECT_EQ(edges(), row.edges) << row.match.length;
        runSeconds(2.4);
        EXPECT_TRUE(hand->active());
        runSeconds(0.2);
        EXPECT_FALSE(hand->active());
        EXPECT_EQ(edges(), 0);
    }
}

TEST_F(HintHandTest, OnlyTutorialsShowTheHandItself) {
    const Object* picture = hand->child("Hand");
    const Match up = match({{1, 1}, {1, 2}});
    game::GuideHand::current->showHint(up, false, false, true);
    EXPECT_FALSE(picture->active());

    game::GuideHand::tutorial = &controller();
    game::GuideHand::current->showHint(up, false, false, true);
    EXPECT_TRUE(picture->active());
    EXPECT_EQ(hand->position(), (Vec3{1, 1}));
    EXPECT_EQ(hand->rotation(), 270);
    hand->setPosition({5, 5});
    runSeconds(2.6);
    EXPECT_EQ(hand->position(), (Vec3{1, 1})) << "it repeats";
    game::GuideHand::current->stopLoop();
    hand->setPosition({5, 5});
    runSeconds(2.6);
    EXPECT_EQ(hand->position(), (Vec3{5, 5}));
}
