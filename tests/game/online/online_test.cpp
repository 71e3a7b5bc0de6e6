// Values and answers from outside.
#include <gmock/gmock.h>

#include "engine/level/level_saver.h"
#include "game/ads/open_interstitial.h"
#include "game/online/ads_revenue.h"
#include "game/online/cloud_services.h"
#include "game/online/feature_values.h"
#include "game/online/server_fields.h"
#include "game/online/statistics.h"
#include "game/online/test_variant.h"
#include "tests/game/expected_errors.h"
#include "tests/game/started_game.h"

using namespace game;

class Online : public StartedGame {};

TEST_F(Online, ObjectsDifferBetweenGroupsOfPlayers) {
    for (const auto& [value, shown] : {std::pair(0, 0), std::pair(1, 1), std::pair(5, 0)}) {
        Settings::shared().setInt("ABTests6_ab_character", value);
        Object& holder = createObject("Holder");
        holder.setActive(false);
        auto& version = holder.add<TestVariant>();
        version.testKey = FeatureValues::character;
        version.objects = {&createObject("Old", &holder), &createObject("New", &holder)};
        holder.setActive(true);
        for (int i : {0, 1}) EXPECT_EQ(version.objects[size_t(i)]->active(), i == shown) << value;
    }
}

TEST_F(Online, AnswersOfTheServerAreReadWithCare) {
    using namespace ServerFields;
    const Json answer = Json::parse(R"({"id": 5123, "large": 4294967297, "name": "Ann", "none": null,
        "time": "2024/05/01 12:00:00", "version": "1.20", "list": [1, 2]})");
    int id = -1;
    EXPECT_FALSE(readInt("missing", answer, id));
    EXPECT_EQ(id, -1);
    EXPECT_TRUE(readInt("id", answer, id));
    EXPECT_EQ(id, 5123);
    EXPECT_TRUE(readInt("large", answer, id));
    EXPECT_EQ(id, std::numeric_limits<int>::max());
    EXPECT_TRUE(readAmount("large", answer, id));
    EXPECT_EQ(id, 1'000'000);
    EXPECT_THROW(readInt("name", answer, id), std::exception);
    EXPECT_THROW(findList("name", answer), std::exception);
    EXPECT_EQ(findList("none", answer), nullptr);
    EXPECT_EQ(findList("list", answer)->size(), 2u);

    std::vector<int> version{0, 0, 0};
    EXPECT_FALSE(readIntArray("name", answer, version));
    EXPECT_EQ(version.size(), 3u);
    EXPECT_TRUE(readIntArray("version", answer, version));
    EXPECT_EQ(version, (std::vector{1, 20}));
    DateTime time;
    EXPECT_FALSE(readDateTime("name", answer, time));
    EXPECT_TRUE(readDateTime("time", answer, time));
    EXPECT_EQ(time, DateTime::of(2024, 5, 1, 12));
}

namespace {

class Listener : public CloudStandIn {
  public:
    explicit Listener(std::vector<std::string>& events) : events_(events) {}
    void logEvent(std::string_view name, const Parameters&) override { events_.emplace_back(name); }

  private:
    std::vector<std::string>& events_;
};

}  // namespace

TEST_F(Online, EarningsAreReportedInSumsAndOnceADay) {
    std::vector<std::string> events;
    auto cloud = std::make_unique<Listener>(events);
    cloud->values = {{"s6_adsltv_top50", "0.02"}, {"s6_adsltv_top40", "0.05"}};
    Cloud::replace(std::move(cloud));
    const auto earn = [&events](double value) {
        events.clear();
        AdsRevenue::countRevenue(value, "USD", "00007");
        return events;
    };
    const std::string sum = "s6_total_ads_revenue_001", best50 = "s6_adsltv_top50_oneday";
    EXPECT_THAT(earn(0.006), testing::IsEmpty());
    EXPECT_THAT(earn(0.006), testing::ElementsAre(sum));
    EXPECT_THAT(earn(0.02), testing::ElementsAre(sum, best50));
    EXPECT_THAT(earn(0.006), testing::IsEmpty());
    Clock::shared().moveWallClock(86400);
    EXPECT_THAT(earn(0.025), testing::ElementsAre(sum, best50));
}

namespace {

struct StepListener : CloudStandIn {
    std::vector<std::string> steps;  // of levels
    std::vector<int64_t> faults;
    void logEvent(std::string_view name, const Parameters& parameters) override {
        if (name == Statistics::exception) faults.push_back(std::get<int64_t>(parameters.front().second));
        if (name == Statistics::levelActionOperation)
            steps.push_back(std::get<std::string>(parameters.back().second));
    }
};

}  // namespace

TEST_F(Online, TheNextStartReportsAnAdvertisementInWhichThePlayerLeft) {
    auto cloud = std::make_unique<StepListener>();
    std::vector<std::string>& steps = cloud->steps;
    Cloud::replace(std::move(cloud));
    CloudServices::instance().startCloudServices([](bool) {});
    runSeconds(1);
    steps.clear();

    OpenInterstitial::level = 7;
    OpenInterstitial::adapter = "net";
    const auto reports = std::ranges::find(GameMain::steps(), "reports", &GameMain::Step::name);
    for (int start : {1, 2}) {
        reports->run();
        EXPECT_THAT(steps, testing::ElementsAre("intrsnotcomplete", "intrsnotcomplete-net")) << start;
    }
}

TEST_F(Online, HearsOfSavesThatCannotBeRead) {
    const ExpectedErrors refusals("The save of a level was refused");
    auto cloud = std::make_unique<StepListener>();
    const std::vector<int64_t>& faults = cloud->faults;
    Cloud::replace(std::move(cloud));
    engine::LevelSaver& save = engine::LevelSaver::instance();
    save.isEnabled = true;
    save.init(false, false);
    EXPECT_THAT(faults, testing::IsEmpty()) << "there is none";
    Settings::shared().setText("level_save", "[3]");
    save.init(false, false);
    EXPECT_THAT(faults, testing::ElementsAre(16));
}
