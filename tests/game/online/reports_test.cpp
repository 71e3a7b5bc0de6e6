#include "engine/core/engine_config.h"
#include "engine/core/game_config.h"
#include "engine/core/output_type.h"
#include "engine/core/power_up_type.h"
#include "engine/core/props_type.h"
#include "game/boosters/begin_item_win.h"
#include "game/online/kw_account.h"
#include "game/online/kw_client.h"
#include "game/online/web_records.h"
#include "game/player/level_handle.h"
#include "game/player/user_data_handle.h"
#include "tests/game/started_game.h"

using namespace game;
using namespace platform;
using engine::GameEnum::ConsumeType;
using engine::GameEnum::OutputType;
using engine::GameEnum::propsType;

// The game's server writes down what it is told.
class Reports : public StartedGame {
  protected:
    Reports() {
        engine::GameConfig::Instance().isQA = false;
        auto server = std::make_unique<HttpStandIn>();
        server->respond = [this](const HttpRequest& request) {
            posts.push_back(request.url + " " + request.body);
            return HttpResponse{.status = 200};
        };
        HttpClient::replace(std::move(server));
        Kw_Client::developerUrl = "https://game-server.test";
    }
    ~Reports() override {
        engine::GameConfig::Instance().isQA = true;
        Kw_Client::developerUrl.clear();
    }

    std::vector<std::string> posts;
};

TEST_F(Reports, NameGoodsByTheirNumbers) {
    const auto goods = [](const Json& record) {
        return record["itemId"].get<std::string>() + " " + record["num"].get<std::string>();
    };
    EXPECT_EQ(goods(WebRecords::Output(OutputType::star, 1, 9, 1, 120)), "1008 120");
    EXPECT_EQ(goods(WebRecords::Output(OutputType::star, 1, 3, 2, 0)), "3 2");
    EXPECT_EQ(goods(WebRecords::Output(OutputType::star, 1, 3, 0, 900)), "1003 900");
    EXPECT_EQ(goods(WebRecords::Consume(ConsumeType::level, 1, 9, 1, false)), "1008 1");
    EXPECT_EQ(goods(WebRecords::Consume(ConsumeType::level, 1, 4, 1, true)), "1004 1");
}

TEST_F(Reports, ListWhatThePlayerHolds) {
    player().SavePlayerCoin(250);
    data().SetPropsCount(propsType::hitOne, 2);
    data().ChangePropsCount(propsType::hitOne, 0, 10);  // only boosters before a level report their time
    data().ChangePropsCount(propsType::linePre, 0, 10);
    data().SendUserLoginData(false);
    ASSERT_EQ(posts.size(), 1u);
    EXPECT_NE(posts[0].find("7%2C250%3A8%2C5%3A20%2C5%3A1000%2C10%3A3%2C2%3A%22"), std::string::npos)
        << posts[0];

    Kw_Client::developerUrl = "http://game-server.test";  // where everybody on the way can read along
    data().SendUserLoginData(false);
    EXPECT_EQ(posts.size(), 1u);
}

TEST_F(Reports, CountParticipationAtCertainPoints) {
    std::string numbers;
    for (int award = 1; award <= 30; ++award) {
        posts.clear();
        UserDataHandle::count(UserDataHandle::collectGem);
        if (!posts.empty()) numbers += std::to_string(award) + " ";
    }
    EXPECT_EQ(numbers, "1 10 20 25 ");

    posts.clear();
    UserDataHandle::countPurchase("jewels.discountgift3");
    UserDataHandle::countPurchase("jewels.discountgift3");
    EXPECT_EQ(posts.size(), 1u) << "once a day";
    UserDataHandle::ResetDailyData();
    UserDataHandle::countPurchase("jewels.discountgift3");
    EXPECT_EQ(posts.size(), 1u) << "the same record isn't sent twice in a row";
    UserDataHandle::count(UserDataHandle::collectGem);
    EXPECT_EQ(posts.size(), 2u);
}

TEST_F(Reports, TellOnceThatTheGameWasClosedInALevel) {
    open(5);
    for (int i = 0; i < 600 && engine::GameManager::current->GameMode() != engine::GameEnum::GameModes::Play;
         ++i)
        runFrames(1);
    player().adPayValue = 7;
    posts.clear();
    World::shared().callQuit();
    EXPECT_EQ(
        std::ranges::count_if(posts, [](const std::string& post) { return post.find("Exit") != post.npos; }),
        1);
}

TEST_F(Reports, TellWhatAWonLevelHasBrought) {
    Clock::shared().useFixed(DateTime::of(2024, 1, 12, 12));  // a Friday, on which missiles count
    Kw_Account::Instance().token = "known";
    player().openedLevel = 59;
    const auto told = [this](std::string_view what) {
        return std::ranges::any_of(posts,
                                   [&](const std::string& post) { return post.find(what) != post.npos; });
    };
    for (const int stars : {1, 1, 3}) {
        open(59);
        engine::KwMapData& map = engine::KwMapData::Instance();
        map.canMakePowerUpItem = player().openedLevel == 59;
        for (int i = 0; i < 2; ++i)
            engine::EventSystem::Instance().PushSynchronizationEvent(
                "EVENT_JEWEL_POWERUP", int(engine::GameEnum::powerUpType::MISSILE));
        map.score = stars == 3 ? 999999 : 10;
        const bool better = player().GetLevelStar(59) < stars;
        posts.clear();
        LevelHandle::UpdateDataWhenLevelComplete();
        runSeconds(1);
        EXPECT_EQ(told("setstarcount"), better);
        EXPECT_EQ(told("item10%22%3A%222%22"), map.canMakePowerUpItem);
    }
    Kw_Account::Instance().token.clear();
}

TEST_F(Reports, TellOfMovesThatWereAdded) {
    engine::Engine::Instance().engineConfig.Add("FreeGetMoveLevel", 3.0f);
    for (const int opened : {3, 9}) {
        player().openedLevel = opened;
        open(5);
        runSeconds(6);
        posts.clear();
        BeginItemWinControl::BuyMoveShowItem({{int(propsType::fiveMove), 1}}, {});
        runSeconds(4);
        const auto told = std::ranges::count_if(
            posts, [](const std::string& post) { return post.find("itemId%22%3A%2211%22") != post.npos; });
        EXPECT_EQ(told, opened > 3) << "they are free at first";
    }
}

TEST_F(Reports, TellAwardsByTheirRank) {
    const auto step = [this](void (*send)(int), int rank) {
        posts.clear();
        send(rank);
        const std::string mark = "step%22%3A%22";
        return posts.empty() ? "none" : posts[0].substr(posts[0].find(mark) + mark.size(), 1);
    };
    const struct {
        void (*send)(int);
        int rank;
        const char* step;
    } cases[] = {
        {UserDataHandle::SendKingCupRaceData, 1, "1"},
        {UserDataHandle::SendKingCupRaceData, 4, "4"},
        {UserDataHandle::SendKingCupRaceData, 50, "8"},
        {UserDataHandle::SendKingCupRaceData, 55, "0"},
        {UserDataHandle::SendTurtleRaceRank, 1, "6"},
        {UserDataHandle::SendTurtleRaceRank, 9, "2"},
        {UserDataHandle::SendEndlessTreasureFreeRewardData, 34, "7"},
        {UserDataHandle::SendEndlessTreasureFreeRewardData, 33, "none"},
    };
    for (const auto& row : cases) EXPECT_EQ(step(row.send, row.rank), row.step) << row.rank;
}
