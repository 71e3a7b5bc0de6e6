#include "game/account/save_data.h"

#include "engine/core/props_type.h"
#include "engine/core/text_codec.h"
#include "game/account/fire_base_database_handle.h"
#include "game/account/third_part_login.h"
#include "game/online/kw_account.h"
#include "tests/game/started_game.h"

using namespace game;
using namespace platform;
using engine::GameEnum::propsType;

class SavedProgress : public StartedGame {
  protected:
    void play() {
        player().openedLevel = 9;
        player().completedLevel = 8;
        player().SavePlayerCoin(1234);
        player().SaveLevelStatistics(3, 5000, 2, true);
        data().ChangePropsCount(propsType::hitOne, 4, 0);
        data().ChangePropsCount(propsType::linePre, 0, 30);
        Settings::shared().setInt("4_ConstructAwardIsGet", 1);
        Settings::shared().setFloat("s6_pay_amount", 4.99f);
    }
};

TEST_F(SavedProgress, TravelsAsATextAndBack) {
    play();
    const SaveData before = SaveData::GetSaveDataFromPlayerPrefs();
    EXPECT_EQ(before.levelInfoDict.size(), 9u);
    EXPECT_EQ(before.conAwardInfoDict, (std::map<int, bool>{{4, true}, {8, false}}));
    EXPECT_EQ(before.propsDict.at(propsType::headFrame1).count, 1) << "everybody has it";
    EXPECT_EQ(before.propsDict.at(propsType::linePre).time, 1800);

    const std::optional<SaveData> read = SaveDataForFirebase::FromJson(SaveDataForFirebase::ToJson(before));
    ASSERT_TRUE(read);
    EXPECT_TRUE(*read == before);

    Settings::shared().clear();
    read->SaveToPlayerPrefs();
    EXPECT_TRUE(SaveData::GetSaveDataFromPlayerPrefs() == before);

    // The record has whole amounts; the player's own sum keeps its cents.
    Settings::shared().setFloat("s6_pay_amount", 4.99f);
    read->SaveToPlayerPrefs();
    EXPECT_FLOAT_EQ(Settings::shared().getFloat("s6_pay_amount"), 4.99f);
}

TEST_F(SavedProgress, IsRefusedAsAWholeWhenDamaged) {
    play();
    const std::string good = SaveDataForFirebase::ToJson(SaveData::GetSaveDataFromPlayerPrefs());
    const auto with = [&](const char* name, Json value) {
        Json record = Json::parse(good);
        record[name] = std::move(value);
        return record.dump();
    };
    const std::string list = engine::DataZip::CompressString2String("[1, 2]");
    const std::string words = engine::DataZip::CompressString2String(R"({"3": {"starNum": "three"}})");
    for (const std::string& damaged :
         {std::string("{"), std::string("[]"), with("saveDataNormal", nullptr),
          with("saveDataNormal", {{"openedLevel", "9"}}), with("props", "no packed text"),
          with("props", list), with("props", 5), with("levelInfo", words), with("otherInfo", good)})
        EXPECT_FALSE(SaveDataForFirebase::FromJson(damaged)) << damaged;
}

TEST_F(SavedProgress, IsBroughtBackIntoItsLimits) {
    engine::KwMapData::Instance().maxLevel = 20;
    const std::string props =
        engine::DataZip::CompressString2String(R"({"hitOne": {"count": -5, "time": 9}, "moonDust": 7})");
    const Json record = {{"saveDataNormal",
                          {{"openedLevel", 2'000'000'000},
                           {"completedLevel", 99},
                           {"playerCoin", 5'000'000},
                           {"later", true}}},
                         {"props", props},
                         {"levelInfo", engine::DataZip::CompressString2String(
                                           R"({"5": {"starNum": 8, "score": 7}, "-1": {}})")}};
    const std::optional<SaveData> read = SaveDataForFirebase::FromJson(record.dump());
    ASSERT_TRUE(read);
    EXPECT_EQ(read->saveDataNormal.openedLevel, 20);
    EXPECT_EQ(read->saveDataNormal.completedLevel, 20);
    EXPECT_EQ(read->saveDataNormal.playerCoin, 999'999);
    EXPECT_EQ(read->propsDict, (std::map<propsType, SDPropData>{{propsType::hitOne, {0, 9}}}));
    EXPECT_EQ(read->levelInfoDict, (std::map<int, SDLevelInfo>{{5, {3, 7}}}));
}

TEST_F(SavedProgress, ReplacesOnlyWhatIsOlder) {
    const struct {
        int version, opened, cloudVersion, cloudOpened;
        bool cloudWins;
    } cases[] = {{0, 5, 0, 5, false}, {0, 5, 0, 6, true}, {1, 5, 0, 9, false}, {0, 9, 1, 5, true}};
    for (const auto& row : cases) {
        SaveData local, cloud;
        local.saveDataNormal.version = row.version;
        local.saveDataNormal.openedLevel = row.opened;
        cloud.saveDataNormal.version = row.cloudVersion;
        cloud.saveDataNormal.openedLevel = row.cloudOpened;
        EXPECT_EQ(SaveData::Compare(local, cloud), row.cloudWins);
    }
}

// Each change of a linked player reaches his copy in the cloud; lists go once a frame, as they are then.
TEST_F(SavedProgress, IsKeptInTheCloudWhileLinked) {
    struct Database : CloudDatabase {
        void write(const std::string& path, const std::string& json) override { written[path] = json; }
        void read(const std::string&, Read done) override { done(Answer::nothing, ""); }
        std::map<std::string, std::string> written;
    } database;
    CloudDatabase::current = &database;
    const auto endFrame = [] { FirebaseDatabaseHandle::Instance().writeLists(); };

    play();
    endFrame();
    EXPECT_TRUE(database.written.empty()) << "nobody is linked yet";

    ThirdPartLogin::Instance().facebookUserId = "S";
    ThirdPartLogin::Instance().firebaseUserId = "C";
    Settings::shared().setInt("ABTests6_facebook", 1);
    player().SavePlayerCoin(76);
    EXPECT_TRUE(database.written.empty()) << "nobody has read what is there";
    ThirdPartLogin::Instance().GetGameDataFromFirebase();
    EXPECT_TRUE(database.written.contains("users/S/C"));
    database.written.clear();
    player().SavePlayerCoin(77);
    data().ChangePropsCount(propsType::hitOne, 1, 0);
    data().ChangePropsCount(propsType::hitOne, 1, 0);
    endFrame();
    const SaveData now = SaveData::GetSaveDataFromPlayerPrefs();
    const std::string props = Json(SaveDataForFirebase::PackedList(now, "props")).dump();
    EXPECT_EQ(database.written,
              (std::map<std::string, std::string>{{"users/S/C/saveDataNormal/playerCoin", "77"},
                                                  {"users/S/C/props", props}}));

    Kw_Account::Instance().guestID = 5123;
    engine::KwMapDataDelegate::Instance().LoginGameSuccessCallback();
    EXPECT_EQ(database.written["users/S/C/saveDataNormal/guestID"], "5123");
    World::shared().callPause(true);
    EXPECT_EQ(database.written["messages/C/props_key_last_time_linePre"], "\"1800\"");
    CloudDatabase::current = nullptr;
}
