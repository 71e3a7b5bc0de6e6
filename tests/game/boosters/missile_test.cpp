#include "engine/board/block.h"
#include "engine/board/live_level.h"
#include "engine/core/power_up_type.h"
#include "engine/core/target_type.h"
#include "engine/level/level_messages.h"
#include "game/boosters/missile_course.h"
#include "game/boosters/missile_targets.h"
#include "game/element_rules/elements.h"
#include "game/flow/game_level_controller.h"
#include "items/largeWindmill_type.h"
#include "tests/engine/hearing.h"
#include "tests/game/played_level.h"

using namespace engine;
using namespace game;
using Kind = GameEnum::PowerUpType;

namespace {

struct Flown {
    int steps = 0;
    float left = 0, right = 0;  // how far it went
};
Flown fly(Vec2 from, Vec2 target, int changeAt = -1, Vec2 other = {}) {
    MissileCourse course;
    course.position = from;
    Flown flown;
    for (; course.state != MissileCourse::State::arrived; ++flown.steps) {
        if (flown.steps == changeAt) {
            target = other;
            course.changeTarget();
        }
        course.step(target, 9, 8);
        flown.left = std::min(flown.left, course.position.x);
        flown.right = std::max(flown.right, course.position.x);
    }
    EXPECT_LE((course.position - target).length(), 0.4f) << "from " << from.x << " " << from.y;
    return flown;
}

}  // namespace

TEST(MissileCourse, FindsEveryCellInGoodTimeAndStaysInThePicture) {
    for (int fromX = 0; fromX < 9; ++fromX)
        for (int fromY = 0; fromY < 9; fromY += 4)
            for (int x = 0; x < 9; ++x)
                for (int y = 0; y < 9; ++y) {
                    const Flown flown = fly({float(fromX), float(fromY)}, {float(x), float(y)});
                    const auto way = concat(fromX, " ", fromY, " to ", x, " ", y);
                    EXPECT_LT(flown.steps, 130) << way;
                    EXPECT_GT(flown.left, -0.2f) << way;
                    EXPECT_LT(flown.right, 8.2f) << way;
                }
}

TEST(MissileCourse, TurnsToAnotherTargetInTheMiddleOfItsFlight) {
    for (int step = 5; step < 60; step += 5) fly({4, 0}, {0, 8}, step, {8, 2});
}

class Missiles : public PlayedLevel {
  protected:
    MissileTargets& chooser() { return GameLevelController::current->missileTarget; }
    Jewel* at(int c, int r) { return liveBoard().openJewelAt(c, r); }
    // What a plain missile may choose.
    std::set<int> targets() {
        std::set<int> cells;
        for (int i = 0; i < 200; ++i)
            if (const auto target = chooser().findTarget(false))
                cells.insert(CellMath::cellKey(target->cell));
        return cells;
    }
};

TEST_F(Missiles, ChooseWhatTheLevelWants) {
    openWithOneYellow();
    EXPECT_EQ(targets().size(), 30u) << "any piece";
    constexpr int birdCage = 170;
    liveBoard().addBlock(birdCage, 0, 0);
    EXPECT_EQ(targets(), std::set{0}) << "rather than a piece";
    liveLevel().run.targets[GameEnum::TargetType::yellow] = LevelTarget(GameEnum::TargetType::yellow, 1);
    EXPECT_EQ(targets(), std::set{202});
    at(4, 4)->setIceLevel(1);
    EXPECT_EQ(targets(), (std::set{202, 404}));

    chooser().addInFlight(*at(2, 2));
    EXPECT_EQ(targets(), std::set{404}) << "another one flies there";
    chooser().removeInFlight(at(2, 2));

    MissileInfo line;
    line.type = GameEnum::MissileType::line;
    line.horizontal = true;
    at(0, 4)->setIceLevel(1);
    for (int i = 0; i < 20; ++i)
        EXPECT_EQ(chooser().findTarget(false, line)->cell.y, 4) << "two of them are in that row";
}

TEST_F(Missiles, ChargeTheLastBatteryOfAWindmillFirst) {
    open(9203);
    settle();
    Block& windmill = *Elements::live().all<Block>(ItemTypes::largeWindmill).front();
    liveLevel().run.targets[GameEnum::TargetType::red] = LevelTarget(GameEnum::TargetType::red, 5);
    const auto wants = [&] {
        int count = 0;
        for (const int cell : targets()) {
            const Cell place = CellMath::cellOfKey(cell);
            count += liveBoard().middleBlockAt(place.x, place.y) != &windmill;
        }
        return count;
    };
    BlockHit hit;
    hit.byEffect = true;
    for (; windmill.livesLeft > 1; ++hit.effectIndex) {
        EXPECT_GT(wants(), 0) << windmill.livesLeft << " are left";
        windmill.onHit(hit);
        runSeconds(0.25);
    }
    EXPECT_EQ(wants(), 0);
}

TEST_F(Missiles, LeaveALauncherOneAfterTheOther) {
    open(9101);
    settle();
    int gone = 0;
    const Hearing hearing(pieceCleared, [&](const Jewel*) { ++gone; });
    LevelGame::current().launchMissiles(std::vector<Ref<Object>>(3, &createObject("Missile")));
    EXPECT_EQ(liveLevel().holds.missiles, 3);
    runFrames(2);
    EXPECT_TRUE(findObject("missileEffectPrefab(Clone)"));
    settle();
    EXPECT_GE(gone, 3);
    EXPECT_EQ(liveLevel().holds.missiles, 0);
}

TEST_F(Missiles, FlyOnWhenTheirTargetIsGone) {
    openWithOneYellow();
    liveLevel().run.targets[GameEnum::TargetType::yellow] = LevelTarget(GameEnum::TargetType::yellow, 1);
    Jewel* missile = at(0, 0)->setPowerUp(Kind::missile, true);
    runSeconds(0.5);
    (missile ? missile : at(0, 0))->onHit(JewelHit());
    for (int frame = 0; frame < 120 && !at(2, 2)->claims.missile; ++frame) runFrames();
    Jewel* yellow = at(2, 2);
    ASSERT_TRUE(yellow->claims.missile) << "it is aimed at";
    EXPECT_EQ(liveLevel().holds.missiles, 1);
    yellow->destroyJewel();
    runFrames(2);
    EXPECT_EQ(liveLevel().holds.missiles, 1) << "the missile looks for another one";
    settle();
    EXPECT_EQ(liveLevel().holds.missiles, 0);
    for (Jewel* piece : livePieces()->allJewels()) EXPECT_FALSE(piece->acting() && piece->claims.missile);
}
