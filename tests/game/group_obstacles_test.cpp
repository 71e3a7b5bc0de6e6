// Obstacles that belong together over several cells.
#include "tests/game/placed_obstacles.h"

using namespace engine;
using namespace game;
using GameEnum::TargetType;

class GroupObstacles : public PlacedObstacles {
  protected:
    void begin(int number) {
        open(number);
        settle();
    }
    EleCrate& block(int column, int row) {
        return dynamic_cast<EleCrate&>(*controller().level->GetMiddleBlockAtLocation(column, row));
    }
    void hit(int column, int row) {
        BlockHit hit = effect(++hits_);
        hit.column = column, hit.row = row;
        block(column, row).OnHit(hit);
    }
    int left(TargetType target) { return KwMapData::Instance().targetInfoDict[target].GetLastNum(); }

  private:
    int hits_ = 1000;
};

TEST_F(GroupObstacles, LetterBoxesGiveLettersUntilTheLevelHasThemAll) {
    begin(9150);
    const int asked = left(TargetType::Envelope);
    hit(1, 5);
    hit(1, 5);
    EXPECT_FALSE(controller().atRest()) << "a letter is coming";
    runSeconds(0.2);
    EXPECT_EQ(left(TargetType::Envelope), asked - 2);
    EXPECT_EQ(livesAfter(block(1, 5), "meEsS"), "1 1 1 1 1") << "nothing breaks it";
    runSeconds(0.2);
    EXPECT_EQ(left(TargetType::Envelope), asked - 7);

    const auto picture = [&] {
        return std::string(
            block(6, 4).object().child("Box")->get<platform::SpriteRenderer>()->picture.name());
    };
    EXPECT_EQ(picture().find("Empty"), std::string::npos);
    for (int i = 7; i < asked; ++i) hit(1, 5);
    runSeconds(0.3);
    EXPECT_EQ(left(TargetType::Envelope), 0);
    EXPECT_NE(picture().find("Empty"), std::string::npos) << "others close, too";
}
