// Creatures that scenes may bring onto a board.
#include "engine/board/ghost.h"
#include "engine/board/live_level.h"
#include "engine/core/power_up_type.h"
#include "platform/drawing/sprite_renderer.h"
#include "tests/game/placed_obstacles.h"

using namespace engine;
using namespace game;
using GameEnum::PowerUpType;

class Creatures : public PlacedObstacles {
  protected:
    Object& bring(std::string_view name, int column, int row) {
        return *cloneAt(Template(concat("game/level/creatures/", name)), {float(column), float(row), 0});
    }
    // The number of pieces that are on the board and not as they were.
    int changedPieces(const std::vector<Jewel*>& before) {
        int changed = 0;
        for (size_t i = 0; i < before.size(); ++i) changed += at(int(i) / 8, int(i) % 8) != before[i];
        return changed;
    }
    std::vector<Jewel*> pieces() {
        std::vector<Jewel*> all;
        for (int i = 0; i < 64; ++i) all.push_back(at(i / 8, i % 8));
        return all;
    }
};

TEST_F(Creatures, GhostsHauntTheBoardUntilTheThirdBlow) {
    open(9150);
    settle();
    const Ref<Object> object = &bring("blackGhost", 3, 0);
    runFrames(2);
    const Ref<Ghost> ghost = liveBoard().ghostAt(3, 0);
    ASSERT_TRUE(ghost);
    const std::vector<Jewel*> before = pieces();
    int hops = 0;
    Cell cell{3, 0};
    for (int second = 0; second < 200; ++second) {
        runSeconds(1);
        const Cell now{ghost->column, ghost->row};
        EXPECT_EQ(liveBoard().ghostAt(now.x, now.y), ghost.get());
        if (now != cell) {
            ++hops;
            EXPECT_FALSE(liveBoard().ghostAt(cell.x, cell.y));
        }
        cell = now;
    }
    EXPECT_GT(hops, 3);
    EXPECT_GT(changedPieces(before), 0) << "its scythe cuts some";
    while (cell == Cell{ghost->column, ghost->row}) runFrames();
    cell = {ghost->column, ghost->row};
    runSeconds(1.1);  // it feels nothing while it hops, and now it rests

    const auto hit = [&](PowerUpType kind) {
        if (ghost) ghost->onHit(kind);
    };
    hit(PowerUpType::colorBomb);
    hit(PowerUpType::line);
    hit(PowerUpType::line);  // at once: one blow
    runSeconds(0.5);
    hit(PowerUpType::bomb);
    runSeconds(0.5);
    EXPECT_TRUE(object);
    hit(PowerUpType::bomb);
    runFrames(2);
    EXPECT_FALSE(object);
    EXPECT_FALSE(liveBoard().ghostAt(cell.x, cell.y));
    settle();
}

TEST_F(Creatures, CrocodilesSwallowOnePiece) {
    open(9150);
    settle();
    const std::vector<Jewel*> before = pieces();
    const LifeRef<Jewel> piece = at(4, 0);
    bring("crocodile", 4, 0);
    runFrames(10);
    EXPECT_FALSE(controller().isPlayersTurn());
    runSeconds(0.6);
    EXPECT_FALSE(piece);
    settle();
    EXPECT_TRUE(at(4, 0));
    const std::vector<Jewel*> after = pieces();
    runSeconds(3);
    EXPECT_EQ(changedPieces(after), 0) << "it has had enough";
}

TEST_F(Creatures, TalkingHeadsMoveTheirMouthsWhileTheySpeak) {
    open(9150);
    const auto& mouth = *bring("talkingHead", 4, 4).get<SpriteRenderer>();
    const auto faces = [&](float time) {
        std::set<std::string_view> seen;
        for (int frame = 0; frame < int(time * 60); ++frame) {
            runFrames();
            seen.insert(mouth.picture.name());
        }
        return seen.size();
    };
    EXPECT_EQ(faces(1), 4);
    runSeconds(0.6);
    EXPECT_EQ(faces(1), 1);
    EXPECT_EQ(mouth.picture.name(), "explorer1");
}
