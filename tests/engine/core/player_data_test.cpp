#include <gmock/gmock.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include "engine/core/configure.h"
#include "engine/core/hooks.h"
#include "engine/core/kw_game_data.h"
#include "engine/core/output_type.h"
#include "engine/core/props_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "platform/services/scripted_device.h"
#include "platform/storage/json.h"
#include "tests/platform/temp_folder.h"
#include "tests/platform/world_fixture.h"

namespace engine {
namespace {

using GameEnum::ITEM_ID;
using GameEnum::OutputType;
using GameEnum::propsType;
using testing::ElementsAre;
using testing::IsEmpty;

// Writes down what the player's data tell the rest of the game.
class Ears {
  public:
    explicit Ears(std::initializer_list<EventId> ids) {
        for (EventId id : ids) EventSystem::Instance().RegisterEventHandle(id, {*this, &Ears::hear});
    }
    ~Ears() { EventSystem::Instance().Clear(); }

    std::vector<std::string> heard() {
        EventSystem::Instance().Tick();
        return std::exchange(heard_, {});
    }

  private:
    void hear(EventId id, const Payload& payload) {
        std::string line(id.text());
        for (const Value& value : payload.all())
            if (value.isNumber())
                line += concat(' ', value.asInt64());
            else if (value.kind() == Value::Kind::text && !value.asText().empty())
                line += ' ' + value.asText();
        heard_.push_back(line);
    }
    std::vector<std::string> heard_;
};

class PlayerData : public WorldTest {
  protected:
    PlayerData() { restart(); }

    // As after a kill: only what has been written is still there.
    static void restart() { Settings::shared().load(); }

    TempFolder folder;
    VavaraZodadaData& player = VavaraZodadaData::Instance();
    Configure& configure = Configure::Instance();
};

TEST_F(PlayerData, GoodsChangeAndAreAnnounced) {
    Ears ears{"EVENT_END_USER_OUTPUTDATA",       "EVENT_UPDATE_COIN", "EVENT_UPDATE_LIFE_UI",
              "EVENT_UPDATE_TOWER_LIFE",         "EVENT_REMOVE_ADS",  "EVENT_SET_DATAT_TO_FIREBASE",
              "EVENT_ROZOZADORIDATA_CHANGEPROPS"};
    struct Counts {
        int coins, buildCoins, lives, minutes, goldLives;
        bool operator==(const Counts&) const = default;
    };
    auto counts = [&] {
        return Counts{player.playerCoin(), player.buildCoin(), configure.life(),
                      int(configure.timerInfinite() / 60), configure.goldLife()};
    };
    EXPECT_EQ(counts(), (Counts{0, 10, 5, 0, 5}));

    const struct {
        int id;
        OutputType source;
        int number;
        ItemsOptions options;
        Counts counts;
        std::vector<std::string> events;
    } cases[] = {
        {int(ITEM_ID::Gold),
         OutputType::star,
         50,
         {},
         {50, 10, 5, 0, 5},
         {"EVENT_SET_DATAT_TO_FIREBASE playerCoin 50", "EVENT_END_USER_OUTPUTDATA 5 7 50 0",
          "EVENT_UPDATE_COIN 50"}},
        {int(ITEM_ID::Gold),
         OutputType::star,
         -60,
         {.updateUI = false},
         {0, 10, 5, 0, 5},
         {"EVENT_SET_DATAT_TO_FIREBASE playerCoin 0"}},
        {int(ITEM_ID::Gold),
         OutputType::none,
         1000001,
         {},
         {999999, 10, 5, 0, 5},
         {"EVENT_SET_DATAT_TO_FIREBASE playerCoin 999999", "EVENT_UPDATE_COIN 999999"}},
        {int(ITEM_ID::PointLife), OutputType::none, -1, {}, {999999, 10, 4, 0, 5}, {"EVENT_UPDATE_LIFE_UI"}},
        {int(ITEM_ID::TimeLife),
         OutputType::level,
         0,
         {.minutes = 30},
         {999999, 10, 4, 30, 5},
         {"EVENT_END_USER_OUTPUTDATA 18 9 0 30", "EVENT_UPDATE_LIFE_UI"}},
        {int(ITEM_ID::PointLife), OutputType::none, -1, {}, {999999, 10, 4, 30, 5}, {}},  // not while
                                                                                          // unlimited
        {int(ITEM_ID::PointLife), OutputType::none, 3, {}, {999999, 10, 7, 30, 5}, {"EVENT_UPDATE_LIFE_UI"}},
        {int(ITEM_ID::PointGoldLife),
         OutputType::none,
         -2,
         {},
         {999999, 10, 7, 30, 3},
         {"EVENT_UPDATE_TOWER_LIFE"}},
        {int(ITEM_ID::BuildCoin), OutputType::none, 5, {}, {999999, 15, 7, 30, 3}, {}},
        {int(propsType::hitOne),
         OutputType::none,
         -1,
         {},
         {999999, 15, 7, 30, 3},
         {"EVENT_ROZOZADORIDATA_CHANGEPROPS 3 -1 0"}},
        {int(propsType::hideAd), OutputType::none, 1, {}, {999999, 15, 7, 30, 3}, {"EVENT_REMOVE_ADS"}},
    };
    for (const auto& c : cases) {
        player.ItemsUpdate(c.id, c.source, c.number, c.options);
        EXPECT_EQ(counts(), c.counts) << "good " << c.id << ", " << c.number;
        EXPECT_EQ(ears.heard(), c.events) << "good " << c.id << ", " << c.number;
    }
    EXPECT_EQ(player.removeAd, 1);
}

TEST_F(PlayerData, LevelsAndTheirBestResults) {
    player.SaveOpendedLevel(10);
    EXPECT_EQ(player.GetLevelStar(4), 3) << "below the opened level without a result";
    EXPECT_EQ(player.GetLevelStar(10), 0);
    EXPECT_EQ(player.StarAllNumber(), 27);

    EXPECT_EQ(player.SaveLevelStatistics(10, 500, 2, true), 0);
    EXPECT_EQ(player.SaveLevelStatistics(10, 900, 1, false), 2) << "answers the stars it had";
    EXPECT_EQ(player.GetLevelStar(10), 2);
    EXPECT_EQ(player.GetLevelScore(10), 900);
    EXPECT_EQ(player.SaveLevelStatistics(10, 700, 1, true), 2) << "opened and won again after a jump back";
    EXPECT_EQ(player.GetLevelStar(10), 2);
    EXPECT_EQ(player.GetLevelScore(10), 900);
    player.openedLevel = 11;
    EXPECT_EQ(player.SaveLevelStatistics(10, 100, 3, false), 2);
    EXPECT_EQ(player.StarAllNumber(), 30);

    player.completedLevel = 10;
    player.SaveOpendedLevel(5);
    EXPECT_EQ(player.completedLevel, 4) << "a level that is opened again isn't completed";
    Settings::shared().setInt("max_level_key", 5);
    player.completedLevel = 5;
    player.SaveOpendedLevel(5);
    EXPECT_EQ(player.completedLevel, 5) << "after the last level of the map";

    configure.curMaxLevelFail = 3;
    configure.OneLevelFailCur = 1;
    KwGameData::CurrentLevel = 5;
    EXPECT_EQ(KwGameData::GetLevelFaildCount(), 3);
    KwGameData::CurrentLevel = 2;
    EXPECT_EQ(KwGameData::GetLevelFaildCount(), 1);
}

TEST_F(PlayerData, ARecordBringsEverythingBack) {
    GameDelegate::Instance().appendInfoDict = [](Json& record) { record["moon"] = 7; };
    player.SavePlayerCoin(120);
    player.SaveOpendedLevel(3);
    player.SaveLevelStatistics(2, 700, 2, true);
    Json record = player.SetBasicParameters();
    EXPECT_EQ(record["player_coin"], "120");
    EXPECT_EQ(record["moon"], 7);

    Ears ears{"EVENT_ROZOZADORIDATA_RESETPROPS", "EVENT_ACTVITY_RESET",
              "EVENT_ROZOZADORIDATA_RESETPROPS_DICT"};
    player.PrepareGameDataInit();
    EXPECT_THAT(ears.heard(), ElementsAre("EVENT_ROZOZADORIDATA_RESETPROPS", "EVENT_ACTVITY_RESET"));
    EXPECT_EQ(player.playerCoin(), 0);
    EXPECT_EQ(player.buildCoin(), 10);
    EXPECT_EQ(player.openedLevel, 1);
    EXPECT_EQ(player.GetLevelStar(2), 0);

    record["build_coin"] = "many";
    record["level_statistics"].push_back({{"level_number", 0}, {"level_star", 3}});
    record["level_statistics"].push_back({{"level_number", 3}, {"level_star", 99999999999}});
    record["level_statistics"].push_back("nonsense");
    player.RestData(record);
    EXPECT_THAT(ears.heard(), ElementsAre("EVENT_ROZOZADORIDATA_RESETPROPS_DICT"));
    EXPECT_EQ(player.playerCoin(), 120);
    EXPECT_EQ(player.buildCoin(), 10);
    EXPECT_EQ(player.openedLevel, 3);
    EXPECT_EQ(player.GetLevelStar(2), 2);
    EXPECT_EQ(player.GetLevelStar(3), 0);
    GameDelegate::Instance().appendInfoDict = nullptr;
}

TEST_F(PlayerData, TheLanguageIsTheDevicesUntilThePlayerChooses) {
    const struct {
        std::string system, language;
    } cases[] = {{"Turkish", "Turkish"}, {"ChineseTraditional", "Tzh-Hans"}, {"Swedish", "en"}};
    for (const auto& c : cases) {
        auto device = std::make_unique<ScriptedDevice>();
        device->languageName = c.system;
        Device::replace(std::move(device));
        for (const std::string_view stored : {"", "Frnace"}) {
            VavaraZodadaData::SetLanguage(stored);
            EXPECT_EQ(VavaraZodadaData::GetLanguage(), c.language);
        }
    }
    VavaraZodadaData::SetLanguage("France");
    EXPECT_EQ(VavaraZodadaData::GetLanguage(), "France");
    Device::replace(nullptr);
}

// A program that buys build coins frame by frame is killed at any moment: the last frame that it finished is
// there, and none is there in part.
TEST_F(PlayerData, SurviveAKillAtAnyMoment) {
    constexpr int price = 7;
    player.SavePlayerCoin(900000);
    player.SaveBuildCoin(0);
    Settings::shared().writeIfChanged();
    for (int round = 0; round < 12; ++round) {
        int pipes[2];
        ASSERT_EQ(pipe(pipes), 0);
        const pid_t program = fork();
        if (program == 0) {
            while (true) {
                player.ItemsUpdate(ITEM_ID::Gold, OutputType::none, -price);
                player.ItemsUpdate(ITEM_ID::BuildCoin, OutputType::none, 1);
                player.SaveLevelStatistics(1, player.buildCoin(), 1, false);
                Settings::shared().writeIfChanged();
                const int finished = player.buildCoin();
                if (write(pipes[1], &finished, sizeof finished) < 0) _exit(1);
            }
        }
        close(pipes[1]);
        int finished = 0;
        ASSERT_GT(read(pipes[0], &finished, sizeof finished), 0);  // it runs
        usleep(useconds_t(1500 * round));
        kill(program, SIGKILL);
        waitpid(program, nullptr, 0);
        for (int next; read(pipes[0], &next, sizeof next) == sizeof next;) finished = next;
        close(pipes[0]);

        restart();
        EXPECT_GE(player.buildCoin(), finished);
        EXPECT_EQ(player.playerCoin(), 900000 - price * player.buildCoin());
        EXPECT_EQ(player.GetLevelScore(1), player.buildCoin());
    }
    EXPECT_GT(player.buildCoin(), 0);
    EXPECT_THAT(log.lines, IsEmpty());
}

}  // namespace
}  // namespace engine
