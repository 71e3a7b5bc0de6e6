#include "engine/board/live_level.h"
#include "engine/core/engine_config.h"
#include "engine/core/game_config.h"
#include "engine/core/goods_source.h"
#include "engine/core/goods_type.h"
#include "engine/core/power_up_type.h"
#include "engine/level/level_messages.h"
#include "game/boosters/arriving_goods.h"
#include "game/online/player_account.h"
#include "game/online/server_client.h"
#include "game/online/web_records.h"
#include "game/player/level_booking.h"
#include "game/player/player_reports.h"
#include "game/player/usage_reports.h"
#include "tests/game/started_game.h"

using namespace game;
using engine::GameEnum::GoodsSource;
using engine::GameEnum::GoodsType;
using engine::GameEnum::SpendingReason;

// The game's server writes down what it is told.
class Reports : public StartedGame {
  protected:
    Reports() {
        engine::GameConfig::instance().isQA = false;
        auto server = std::make_unique<HttpStandIn>();
        server->respond = [this](const HttpRequest& request) {
            posts.push_back(request.url + " " + request.body);
            return HttpResponse{.status = 200};
        };
        HttpClient::replace(std::move(server));
        ServerClient::developerUrl = "https://game-server.test";
    }
    ~Reports() override {
        engine::GameConfig::instance().isQA = true;
        ServerClient::developerUrl.clear();
    }

    std::vector<std::string> posts;
};

TEST_F(Reports, NameGoodsByTheirNumbers) {
    const auto goods = [](const Json& record) {
        return record["itemId"].get<std::string>() + " " + record["num"].get<std::string>();
    };
    EXPECT_EQ(goods(WebRecords::gainRecord(GoodsSource::star, 1, 9, 1, 120)), "1008 120");
    EXPECT_EQ(goods(WebRecords::gainRecord(GoodsSource::star, 1, 3, 2, 0)), "3 2");
    EXPECT_EQ(goods(WebRecords::gainRecord(GoodsSource::star, 1, 3, 0, 900)), "1003 900");
    EXPECT_EQ(goods(WebRecords::consumeRecord(SpendingReason::level, 1, 9, 1, false)), "1008 1");
    EXPECT_EQ(goods(WebRecords::consumeRecord(SpendingReason::level, 1, 4, 1, true)), "1004 1");
}

TEST_F(Reports, TellOfGoodsThatHaveASource) {
    posts.clear();
    for (const GoodsSource source : {GoodsSource::none, GoodsSource::star})
        player().changeGoods(GoodsType::gold, source, 50);
    player().changeGoods(GoodsType::gold, GoodsSource::star, -50);
    runFrames(2);
    EXPECT_EQ(posts.size(), 1u);
}

TEST_F(Reports, ListWhatThePlayerHolds) {
    player().setCoins(250);
    data().setCount(GoodsType::hitOne, 2);
    data().change(GoodsType::hitOne, 0, 10);  // only boosters before a level report their time
    data().change(GoodsType::linePre, 0, 10);
    PlayerReports::instance().reportLogin(false);
    ASSERT_EQ(posts.size(), 1u);
    EXPECT_NE(posts[0].find("7%2C250%3A8%2C5%3A20%2C5%3A1000%2C10%3A3%2C2%3A%22"), std::string::npos)
        << posts[0];

    ServerClient::developerUrl = "http://game-server.test";  // where everybody on the way can read along
    PlayerReports::instance().reportLogin(false);
    EXPECT_EQ(posts.size(), 1u);
}

TEST_F(Reports, CountParticipationAtCertainPoints) {
    std::string numbers;
    for (int award = 1; award <= 30; ++award) {
        posts.clear();
        UsageReports::count(UsageReports::collectGem);
        if (!posts.empty()) numbers += std::to_string(award) + " ";
    }
    EXPECT_EQ(numbers, "1 10 20 25 ");

    posts.clear();
    UsageReports::countPurchase("jewels.discountgift3");
    UsageReports::countPurchase("jewels.discountgift3");
    EXPECT_EQ(posts.size(), 1u) << "once a day";
    UsageReports::resetDailyData();
    UsageReports::countPurchase("jewels.discountgift3");
    EXPECT_EQ(posts.size(), 1u) << "the same record isn't sent twice in a row";
    UsageReports::count(UsageReports::collectGem);
    EXPECT_EQ(posts.size(), 2u);
}

TEST_F(Reports, TellOnceThatTheGameWasClosedInALevel) {
    open(5);
    for (int i = 0; i < 600 && engine::LevelController::current->mode() != engine::GameEnum::LevelMode::Play;
         ++i)
        runFrames(1);
    posts.clear();
    World::shared().callQuit();
    EXPECT_EQ(
        std::ranges::count_if(posts, [](const std::string& post) { return post.find("Exit") != post.npos; }),
        1);
}

TEST_F(Reports, TellWhatAWonLevelHasBrought) {
    Clock::shared().useFixed(DateTime::of(2024, 1, 12, 12));  // a Friday, on which missiles count
    PlayerAccount::instance().token = "known";
    player().openedLevel = 59;
    const auto told = [this](std::string_view what) {
        return std::ranges::any_of(posts,
                                   [&](const std::string& post) { return post.find(what) != post.npos; });
    };
    for (const int stars : {1, 1, 3}) {
        open(59);
        engine::liveLevel().start.collectsPowerUps = player().openedLevel == 59;
        for (int i = 0; i < 2; ++i) engine::powerUpMade.send(engine::GameEnum::PowerUpType::missile);
        engine::liveLevel().run.score = stars == 3 ? 999999 : 10;
        const bool better = player().starsOf(59) < stars;
        posts.clear();
        LevelBooking::bookWonLevel();
        runSeconds(1);
        EXPECT_EQ(told("setstarcount"), better);
        EXPECT_EQ(told("item10%22%3A%222%22"), engine::liveLevel().start.collectsPowerUps);
    }
    PlayerAccount::instance().token.clear();
}

TEST_F(Reports, TellOfMovesThatWereAdded) {
    engine::Engine::instance().engineConfig.add("FreeGetMoveLevel", 3.0f);
    for (const int opened : {3, 9}) {
        player().openedLevel = opened;
        open(5);
        runSeconds(6);
        posts.clear();
        ArrivingGoods::show({{int(GoodsType::fiveMove), 1}}, {});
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
        {UsageReports::reportKingCupRank, 1, "1"},    {UsageReports::reportKingCupRank, 4, "4"},
        {UsageReports::reportKingCupRank, 50, "8"},   {UsageReports::reportKingCupRank, 55, "0"},
        {UsageReports::reportTurtleRaceRank, 1, "6"}, {UsageReports::reportTurtleRaceRank, 9, "2"},
        {UsageReports::reportTreasureAward, 34, "7"}, {UsageReports::reportTreasureAward, 33, "none"},
    };
    for (const auto& row : cases) EXPECT_EQ(step(row.send, row.rank), row.step) << row.rank;
}
