// What lies under and over the pieces: ice and clouds, and how they come and go.
#include "engine/board/block.h"
#include "game/element_rules/add_ele_playing.h"
#include "game/element_rules/room_for.h"
#include "game/flow/game_level_save_data.h"
#include "game/obstacles/covers/high_cloud_handle.h"
#include "game/obstacles/ground/ice_handle.h"
#include "tests/game/played_level.h"

using namespace engine;
using namespace game;
using GameEnum::itemType;
using GameEnum::TargetType;

class Ground : public PlayedLevel {
  protected:
    Ground() { GameLevelSaveData::Init(); }

    void begin(int number) {
        level = number;
        open(number);
        settle();
    }
    // The game is killed, and its level goes on.
    void resume() {
        LevelSaveDataHandler& save = LevelSaveDataHandler::Instance();
        save.TakeLevelSnapshot(controller());
        save.Save();
        World::shared().clear();
        ASSERT_TRUE(save.Init(false, false));
        open(level);
        settle();
    }
    void hit(int column, int row) {
        CellHit hit;
        hit.column = column, hit.row = row;
        hit.is_effect_hit = true;
        controller().OnHit(hit);
    }
    int left(TargetType target) { return KwMapData::Instance().targetInfoDict[target].GetLastNum(); }

    // A sign for each cell: the layers of its ice, C under a cloud.
    std::string ground() {
        const KwMapData& map = KwMapData::Instance();
        std::string text;
        for (int row = map.row - 1; row >= 0; --row) {
            for (int column = 0; column < map.col; ++column) {
                const UnderGroundEle* below = map.GetUnderGroundAtLocation(column, row);
                text += map.GetEleCoverBaseAtLocation(column, row) ? 'C'
                        : below                                    ? char('0' + below->HitLives)
                                                                   : '.';
            }
            text += '\n';
        }
        return text;
    }

    int level = 0;
};

TEST_F(Ground, IceLosesALayerForEachHitAndCountsWithItsLast) {
    begin(9180);
    const std::string whole =
        ".........\n"
        ".111.....\n"
        ".121.....\n"
        ".121.333.\n"
        ".....333.\n"
        ".22......\n"
        ".22.111..\n"
        ".........\n";
    EXPECT_EQ(ground(), whole);
    EXPECT_EQ(left(TargetType::Ice), 22);
    for (int lives : {2, 1, 0}) {
        hit(5, 4);
        EXPECT_EQ(ground()[3 * 10 + 5], lives ? char('0' + lives) : '.');
        EXPECT_EQ(left(TargetType::Ice), lives ? 22 : 21);
    }
    hit(1, 2);
    EXPECT_EQ(ground()[5 * 10 + 1], '2') << "the crate takes it";
    hit(6, 4);
    const std::string now = ground();
    resume();
    EXPECT_EQ(ground(), now);
    EXPECT_EQ(left(TargetType::Ice), 21);
}

TEST_F(Ground, FreezesAroundACarvingAndInAWaveFromAChest) {
    begin(9180);
    IceHandle::CreateIce(0, 6);
    EXPECT_FALSE(controller().atRest());
    runSeconds(0.2);
    EXPECT_EQ(ground(),
              "222......\n"
              "2221.....\n"
              "2221.....\n"
              ".121.333.\n"
              ".....333.\n"
              ".22......\n"
              ".22.111..\n"
              ".........\n");
    EXPECT_EQ(left(TargetType::Ice), 22 + 5);

    IceHandle::CreateIceAllScreen(8, 0, 0.1f, 0.3f);
    runSeconds(0.35);
    EXPECT_EQ(ground().substr(70), ".......22\n") << "it comes from the lower right";
    runSeconds(1.5);
    EXPECT_EQ(ground().find('.'), std::string::npos) << ground();
    EXPECT_EQ(left(TargetType::Ice), 72) << "every cell of the board";
    settle();
}

TEST_F(Ground, CloudsFreeTheirPieceAtOnceAndComeOutOfJars) {
    begin(9181);
    EXPECT_EQ(left(TargetType::HighCloud), 18);
    const Kw_Jewel& piece = *controller().level->GetJewel(5, 5, true);
    EXPECT_FALSE(piece.IsMatchable());
    hit(5, 5);
    EXPECT_TRUE(piece.IsMatchable());
    EXPECT_EQ(left(TargetType::HighCloud), 17);
    const std::string now = ground();
    resume();
    EXPECT_EQ(ground(), now);

    HighCloudHandle::CreateHighCloud(7, 7);
    runSeconds(0.2);
    EXPECT_EQ(ground().substr(0, 18), "......CC\n.CCC..CC\n");
    EXPECT_EQ(left(TargetType::HighCloud), 17 + 4);
}

TEST_F(Ground, IsMadeByKindAndLevel) {
    begin(9101);
    const struct {
        itemType kind;
        int level, item;
    } cases[] = {{itemType::ICE, 1, 107},      {itemType::ICE, 3, 109},          {itemType::ICE, -1, 0},
                 {itemType::LILIPAD, 2, 1850}, {itemType::HIGH_CLOUND, 1, 2050}, {itemType::WALL, 1, 0}};
    for (const auto& row : cases) {
        if (Kw_Jewel* before = controller().level->GetJewel(4, 4, false)) before->object().setActive(false);
        const Object* made = AddElePlaying::AddPiece(row.kind, 4, 4, row.level);
        ASSERT_EQ(made != nullptr, row.item != 0) << enumName(row.kind) << row.level;
        if (!made) continue;
        EXPECT_EQ(made->get<EleBase>()->itemConfig()->id, row.item);
    }
    settle();
}

TEST_F(Ground, HasRoomWhereNothingElseIs) {
    begin(9180);
    const Level& board = *controller().level;
    const struct {
        itemType substance;
        const char* where;
        int column, row;
        bool room;
    } cases[] = {
        {itemType::ICE, "on ice", 1, 6, true},
        {itemType::SEWAGE, "on ice", 1, 6, false},
        {itemType::SPREAD, "on ice", 1, 6, false},
        {itemType::HIGH_CLOUND, "on ice", 1, 6, true},
        {itemType::SEWAGE, "in the open", 0, 0, true},
        {itemType::SPREAD, "in the open", 0, 0, true},
        {itemType::SPREAD, "under a barrel", 5, 6, false},
        {itemType::ICE, "beside the board", 9, 0, false},
    };
    for (const auto& row : cases)
        EXPECT_EQ(roomFor(row.substance, board, row.column, row.row), row.room)
            << enumName(row.substance) << " " << row.where;
}
