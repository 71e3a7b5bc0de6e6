#include "game/obstacles/ele_crate.h"
#include "game/obstacles/ele_drop_block.h"
#include "tests/game/played_level.h"

using namespace engine;
using namespace game;
using GameEnum::TargetType;

class Obstacles : public PlayedLevel {
  protected:
    EleCrate& put(int item, int column, int row) {
        const auto made = LevelCell::CreateItem(item, column, row, false);
        Block* block = made->block.get();
        controller().level->SetBlockLocation(block, column, row);
        return dynamic_cast<EleCrate&>(*block);
    }
    Kw_Jewel* at(int c, int r) { return controller().level->GetJewel(c, r, false); }
    BlockHit beside(Kw_Jewel* jewel, int powerup = 0) {
        BlockHit hit;
        hit.jewel = jewel;
        hit.neighborHit = true;
        hit.powerup = powerup;
        return hit;
    }
    BlockHit effect(int index, int strike = -1) {
        BlockHit hit;
        hit.powerup = 1;
        hit.effectHit = true;
        hit.effHitIndex = index;
        hit.mortalStrikeIndex = strike;
        return hit;
    }
};

constexpr int crateOfFour = 144, redCrateOfThree = 1030, barrelOfTwo = 1901;

// A kind that fills up again instead of breaking, and that touches open.
class Jar : public EleCrate {
    COMPONENT(Jar, EleCrate)
  public:
    std::string heard;
    void OnHit(const BlockHit& hit) override {
        if (!TakesHit(hit)) return;
        if (HitLives > 1) return LoseLife();
        heard += "full ";
        SetLives(3);
    }

  protected:
    void Init(const ItemConfBase*) override { heard += "begun "; }
};
DESCRIBE(Jar) {}

// A kind of falling obstacle that keeps its last life for the player's touch.
class Nut : public EleDropBlock {
    COMPONENT(Nut, EleDropBlock)
  public:
    std::vector<int> left;
    bool open = false;
    void OnTouchDropBlock() override { open = true; }
    bool CanBeHit(const BeHitInfo&, int) const override { return open || hitPoints() > 1; }
    void OnHitCallBack(int lives, const BeHitInfo&) override { left.push_back(lives); }
    std::string GetTargetString() const override { return "HawaiiNut"; }
};
DESCRIBE(Nut) {}

TEST_F(Obstacles, LoseALifeForEachHitThatCounts) {
    open(9001);
    settle();
    EleCrate& crate = put(crateOfFour, 4, 4);
    EXPECT_EQ(crate.HitLives, 4);
    crate.OnHit(effect(7));
    crate.OnHit(effect(7));
    EXPECT_EQ(crate.HitLives, 3) << "an effect hits once";
    crate.OnHit(beside(nullptr));
    crate.OnHit(beside(nullptr));
    EXPECT_EQ(crate.HitLives, 2) << "a match beside two sides, too";
    runSeconds(0.2);
    crate.createdByRocketGunIndex = 5;
    crate.OnHit(effect(8, 5));
    EXPECT_EQ(crate.HitLives, 2) << "the blow that made it";
    crate.AllowNeighborHit = false;
    crate.OnHit(beside(at(0, 0), 1));
    EXPECT_EQ(crate.HitLives, 2);
    crate.OnHit(effect(9, 6));
    EXPECT_EQ(crate.HitLives, 0) << "a mortal blow";
}

TEST_F(Obstacles, HandHitsToWhatLiesOnThem) {
    open(9001);
    settle();
    EleCrate& crate = put(crateOfFour, 4, 4);
    EleCrate& vine = *dynamic_cast<EleCrate*>(LevelCell::CreateItem(crateOfFour, 4, 4, false)->block.get());
    crate.AddCirrus(&vine, 0);
    crate.OnHit(effect(1));
    EXPECT_EQ(vine.HitLives, 3);
    vine.OnHit(effect(2, 5));
    runFrames(2);
    EXPECT_TRUE(controller().level->GetBlockAtLocation(4, 4)) << "it isn't the vine's cell";
    crate.OnHit(effect(3));
    EXPECT_EQ(crate.HitLives, 3) << "nothing lies on it any more";
}

TEST_F(Obstacles, OfOtherKindsChangeWhatAHitDoes) {
    open(9001);
    settle();
    Jar& jar = createObject("Jar").add<Jar>();
    const N_ItemConfig& item = *N_ItemConfigs::Instance().GetItemConfig(crateOfFour);
    jar.OnItemGetBlock(item, item.itemType);
    jar.SetLocation(4, 4);
    for (int index : {1, 1, 2, 3, 4}) jar.OnHit(effect(index));
    EXPECT_EQ(jar.heard, "begun full ");
    EXPECT_EQ(jar.HitLives, 3);
}

TEST_F(Obstacles, ThatFallLoseLivesAndAreCollected) {
    open(9001);
    settle();
    const auto config = N_ItemConfig::make(GameEnum::itemType::DROPBLOCK);
    config->CopyData(*N_ItemConfigs::Instance().GetItemConfig(barrelOfTwo));
    Nut& nut = createObject("Nut").add<Nut>();
    nut.SetItemConfig(config);
    nut.SetCoordinate(4, 4);
    EXPECT_EQ(nut.hitPoints(), 2);
    EXPECT_FALSE(nut.CanBeHitByNeighbor());
    JewelHit hit;
    hit.is_effect_hit = true;
    nut.OnHit(hit);
    nut.OnHit(hit);
    EXPECT_EQ(nut.left, std::vector{0}) << "it has to be touched first";
    EventSystem::Instance().PushSynchronizationEvent("EVENT_ON_TOUCH", Vec3{4.2f, 3.6f});
    ASSERT_TRUE(nut.open);
    nut.OnHit(hit);
    EXPECT_EQ(nut.left, (std::vector{0, 0}));
    runSeconds(0.5);
    EXPECT_FALSE(nut.IsActive);
}

TEST_F(Obstacles, ThatFallKeepTheirLivesInASave) {
    open(9001);
    settle();
    at(4, 4)->object().setActive(false);
    Kw_Jewel& barrel = *LevelCell::CreateItem(barrelOfTwo, 4, 4, false)->jewel;
    JewelHit hit;
    hit.is_effect_hit = true;
    barrel.OnHit(hit);
    ASSERT_EQ(barrel.hitPoints(), 1);

    LevelSaveDataHandler& save = LevelSaveDataHandler::Instance();
    save.IsEnable = true;
    save.TakeLevelSnapshot(controller());
    const ElementSaveData* saved =
        save.levelSaveData.GetElementSaveData(GameEnum::itemDataType::middileJewel, 4, 4);
    ASSERT_TRUE(saved);
    const LevelCell again = controller().level->levData->CreateBySaveData(4, 4, {nullptr, saved, nullptr});
    EXPECT_EQ(again.GetJewel()->hitPoints(), 1);
}

TEST_F(Obstacles, OfAColourOpenToThatColourAndToPowerUps) {
    open(9001);
    settle();
    EleCrate& crate = put(redCrateOfThree, 4, 4);
    at(0, 0)->color = "blue", at(1, 0)->color = "red";
    crate.OnHit(beside(at(0, 0)));
    EXPECT_EQ(crate.HitLives, 3);
    crate.OnHit(beside(at(1, 0)));
    EXPECT_EQ(crate.HitLives, 2);
    crate.OnHit(effect(1));
    EXPECT_EQ(crate.HitLives, 1);
}

TEST_F(Obstacles, LeaveTheirCellAndCountForTheirTarget) {
    open(15);
    settle();
    LevelTargetInfo& target = KwMapData::Instance().targetInfoDict[TargetType::HardRock];
    const int before = target.GetLastNum();
    Level& level = *controller().level;
    level.GetBlockAtLocation(0, 1)->OnHit(effect(1));
    EXPECT_EQ(target.GetLastNum(), before - 1);
    EXPECT_TRUE(level.IsCellLocked(0, 1) || level.IsExistDelaySetBlock(0, 1)) << "nothing falls in yet";
    settle();
    EXPECT_TRUE(at(0, 1)) << text();
}

TEST_F(Obstacles, BeltsCarryEverythingOnByOneCell) {
    open(9005);
    settle();
    const auto& starts = controller().level->levData->conveyorStartList();
    ASSERT_FALSE(starts.empty());
    std::vector<std::pair<Kw_Jewel*, KwVector2Int>> expected;
    for (const ConveyorInfo* start : starts) {
        const ConveyorInfo* link = start;
        do expected.emplace_back(at(link->col, link->row), link->next->cell());
        while ((link = link->next) != start);
    }
    controller().visiableMove = true;
    controller().StartAutoProcessCo(false);
    runSeconds(0.32);
    for (const auto& [piece, cell] : expected)
        EXPECT_EQ(at(cell.x, cell.y), piece) << cell.x << " " << cell.y;
    settle();
    EXPECT_TRUE(KwMapData::Instance().allowMove);
}

TEST_F(Obstacles, EveryCellOfEveryLevelFillsAgain) {
    for (int number = 1; number <= 20; ++number) {
        SCOPED_TRACE(number);
        restart();
        open(number);
        settle();
        Level& level = *controller().level;
        for (int c = 0; c < level.Columns; ++c)
            for (int r = 0; r < level.Rows; ++r) {
                level.SetBlockLocation(nullptr, c, r);
                for (bool horizontal : {true, false}) KwMapData::Instance().RemoveRope(c, r, horizontal);
                if (Kw_Jewel* piece = at(c, r)) piece->DestroyJewel();
            }
        controller().setIsLanded(false);
        runFrames(5);
        settle();
        for (int c = 0; c < level.Columns; ++c)
            for (int r = KwMapData::Instance().bottom; r <= KwMapData::Instance().top; ++r)
                EXPECT_FALSE(level.IsCellEmpty(c, r)) << c << " " << r << "\n" << text();
    }
}
