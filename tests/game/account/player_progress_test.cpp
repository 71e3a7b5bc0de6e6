#include "game/account/player_progress.h"

#include "engine/core/goods_type.h"
#include "engine/core/text_codec.h"
#include "game/account/cloud_account.h"
#include "game/account/cloud_progress.h"
#include "game/hooks.h"
#include "game/online/player_account.h"
#include "tests/game/expected_errors.h"
#include "tests/game/started_game.h"

using namespace game;
using engine::GameEnum::GoodsType;

class SavedProgressTest : public StartedGame {
  protected:
    void play() {
        player().openedLevel = 9;
        player().completedLevel = 8;
        player().setCoins(1234);
        player().saveLevelResult(3, 5000, 2, true);
        data().change(GoodsType::hitOne, 4, 0);
        data().change(GoodsType::linePre, 0, 30);
        Settings::shared().setInt("4_ConstructAwardIsGet", 1);
        Settings::shared().setInt("levelaward_5", 1);
        Settings::shared().setFloat("s6_pay_amount", 4.99f);
    }
};

TEST_F(SavedProgressTest, TravelsAsATextAndBack) {
    play();
    const PlayerProgress before = PlayerProgress::ofThisDevice();
    EXPECT_EQ(before.levels.size(), 9u);
    EXPECT_EQ(before.buildingAwards, (std::map<int, bool>{{4, true}, {8, false}}));
    EXPECT_EQ(before.wheelPrizes, std::set{5});
    EXPECT_EQ(before.goods.at(GoodsType::headFrame1).count, 1) << "everybody has it";
    EXPECT_EQ(before.goods.at(GoodsType::linePre).time, 1800);

    const std::optional<PlayerProgress> read = ProgressText::fromJson(ProgressText::toJson(before));
    ASSERT_TRUE(read);
    EXPECT_TRUE(*read == before);

    Settings::shared().clear();
    read->applyToPlayer();
    EXPECT_TRUE(PlayerProgress::ofThisDevice() == before);

    // The record has whole amounts; the player's own sum keeps its cents.
    Settings::shared().setFloat("s6_pay_amount", 4.99f);
    read->applyToPlayer();
    EXPECT_FLOAT_EQ(Settings::shared().getFloat("s6_pay_amount"), 4.99f);
}

TEST_F(SavedProgressTest, IsRefusedAsAWholeWhenDamaged) {
    const ExpectedErrors refusals("the cloud's copy of the player's progress");
    play();
    const std::string good = ProgressText::toJson(PlayerProgress::ofThisDevice());
    const auto with = [&](const char* name, Json value) {
        Json record = Json::parse(good);
        record[name] = std::move(value);
        return record.dump();
    };
    const std::string list = engine::TextCodec::compressText("[1, 2]");
    const std::string words = engine::TextCodec::compressText(R"({"3": {"starNum": "three"}})");
    for (const std::string& damaged :
         {std::string("{"), std::string("[]"), with("saveDataNormal", nullptr),
          with("saveDataNormal", {{"openedLevel", "9"}}), with("props", "no packed text"),
          with("props", list), with("props", 5), with("levelInfo", words), with("otherInfo", good)})
        EXPECT_FALSE(ProgressText::fromJson(damaged)) << damaged;
}

TEST_F(SavedProgressTest, IsBroughtBackIntoItsLimits) {
    Player::instance().mapLevels = 20;
    const std::string props =
        engine::TextCodec::compressText(R"({"hitOne": {"count": -5, "time": 9}, "moonDust": 7})");
    const Json record = {
        {"saveDataNormal",
         {{"openedLevel", 2'000'000'000},
          {"completedLevel", 99},
          {"playerCoin", 5'000'000},
          {"later", true}}},
        {"props", props},
        {"levelInfo", engine::TextCodec::compressText(R"({"5": {"starNum": 8, "score": 7}, "-1": {}})")}};
    const std::optional<PlayerProgress> read = ProgressText::fromJson(record.dump());
    ASSERT_TRUE(read);
    EXPECT_EQ(read->numbers.openedLevel, Player::mostLevels);
    EXPECT_EQ(read->numbers.completedLevel, 99);
    EXPECT_EQ(read->numbers.playerCoin, 999'999);
    EXPECT_EQ(read->goods, (std::map<GoodsType, SavedGoods>{{GoodsType::hitOne, {0, 9}}}));
    EXPECT_EQ(read->levels, (std::map<int, SavedLevel>{{5, {3, 7}}}));
}

TEST_F(SavedProgressTest, ReplacesOnlyWhatIsOlder) {
    const struct {
        int version, opened, cloudVersion, cloudOpened;
        bool cloudWins;
    } cases[] = {{0, 5, 0, 5, false}, {0, 5, 0, 6, true}, {1, 5, 0, 9, false}, {0, 9, 1, 5, true}};
    for (const auto& row : cases) {
        PlayerProgress local, cloud;
        local.numbers.version = row.version;
        local.numbers.openedLevel = row.opened;
        cloud.numbers.version = row.cloudVersion;
        cloud.numbers.openedLevel = row.cloudOpened;
        EXPECT_EQ(PlayerProgress::isBehind(local, cloud), row.cloudWins);
    }
}

// Each change of a linked player reaches his copy in the cloud; lists go once a frame, as they are then.
TEST_F(SavedProgressTest, IsKeptInTheCloudWhileLinked) {
    struct Database : CloudDatabase {
        void write(const std::string& path, const std::string& json) override { written[path] = json; }
        void read(const std::string&, Read done) override { done(Answer::nothing, ""); }
        std::map<std::string, std::string> written;
    } database;
    CloudDatabase::current = &database;
    const auto endFrame = [] { CloudProgress::instance().writeLists(); };

    play();
    endFrame();
    EXPECT_TRUE(database.written.empty()) << "nobody is linked yet";

    CloudAccount::instance().socialUserId = "S";
    CloudAccount::instance().cloudUserId = "C";
    Settings::shared().setInt("ABTests6_facebook", 1);
    player().setCoins(76);
    EXPECT_TRUE(database.written.empty()) << "nobody has read what is there";
    CloudAccount::instance().compareAfterLogin();
    EXPECT_TRUE(database.written.contains("users/S/C"));
    database.written.clear();
    player().setCoins(77);
    data().change(GoodsType::hitOne, 1, 0);
    data().change(GoodsType::hitOne, 1, 0);
    endFrame();
    const PlayerProgress now = PlayerProgress::ofThisDevice();
    const std::string props = Json(ProgressText::packedList(now, "props")).dump();
    EXPECT_EQ(database.written,
              (std::map<std::string, std::string>{{"users/S/C/saveDataNormal/playerCoin", "77"},
                                                  {"users/S/C/props", props}}));

    PlayerAccount::instance().guestID = 5123;
    Hooks::loggedIn();
    EXPECT_EQ(database.written["users/S/C/saveDataNormal/guestID"], "5123");
    World::shared().callPause(true);
    EXPECT_EQ(database.written["messages/C/props_key_last_time_linePre"], "\"1800\"");
    CloudDatabase::current = nullptr;
}
