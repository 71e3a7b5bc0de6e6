#include "engine/board/board.h"
#include "engine/core/game_config.h"
#include "game/home/first_scene.h"
#include "platform/drawing/pictures.h"
#include "tests/game/started_game.h"

using namespace game;

namespace {

// Counts the scenes that are opened.
class SceneCounter : public Component {
    COMPONENT(SceneCounter, Component)
  public:
    std::vector<std::string> opened;
    void onSceneLoaded(std::string_view name) override { opened.emplace_back(name); }
};
DESCRIBE(SceneCounter) {}

}  // namespace

class Launch : public StartedGame {};

TEST_F(Launch, OpensTheFirstSceneOnceWhateverTheServicesDo) {
    for (const char* service : {"cloud", "http", "network"})
        for (StandInAnswer answer : {StandInAnswer::ok, StandInAnswer::fail, StandInAnswer::hang}) {
            SCOPED_TRACE(concat(service, " ", int(answer)));
            startAgain();
            StandInControl::find(service)->answer = answer;
            Object& watcher = createObject("Watcher");
            keepAcrossScenes(watcher);
            SceneCounter& counter = watcher.add<SceneCounter>();
            loadScene("Splash");
            runSeconds(8);
            EXPECT_EQ(counter.opened, (std::vector<std::string>{"Splash", "PlayNew"}));
        }
}

TEST_F(Launch, ChoosesTheSceneOfThePlayersProgress) {
    const struct {
        int opened, scoreOfOpened, firstLoading;
        const char* scene;
        int openedAfter;
    } cases[] = {
        {1, 0, 1, "PlayNew", 1},      // until the first level is won
        {7, 0, 0, "PlayNew", 7},      // the first start of all
        {7, 0, 1, "LevelMap 1", 7},   //
        {7, 50, 1, "LevelMap 1", 8},  // won, but the program ended before the next one opened
        {20, 50, 1, "LevelMap 1", 20}, {900, 0, 1, "LevelMap 1", 20},  // levels of a newer version
    };
    Player::instance().setMapLevels(20);
    for (const auto& row : cases) {
        SCOPED_TRACE(row.opened);
        Settings::shared().clear();
        player().openedLevel = row.opened;
        player().hasPlayed = row.firstLoading;
        if (row.scoreOfOpened) player().saveLevelResult(row.opened, row.scoreOfOpened, 1, true);
        EXPECT_EQ(FirstScene::choose(), row.scene);
        EXPECT_EQ(player().openedLevel, row.openedAfter);
    }
    // Without a table of levels nothing is known, and nothing may be lost.
    Player::instance().mapLevels = 0;
    player().openedLevel = 15;
    FirstScene::choose();
    EXPECT_EQ(player().openedLevel, 15);
}

// What is set from outside comes when the first scene has begun.
TEST_F(Launch, ShowsPlayersWhoTakePartInATestTheirPieces) {
    engine::GameConfig::instance().isQA = false;
    auto cloud = std::make_unique<CloudStandIn>();
    cloud->values["s6_ab_jewelsprite"] = "1";
    Cloud::replace(std::move(cloud));
    const auto red = [] { return &Pictures::shared().info(Picture("jewels_red")); };
    const PictureInfo* usual = red();
    loadScene("Splash");
    runSeconds(8);
    EXPECT_NE(red(), usual);
    engine::GameConfig::instance().isQA = true;
    Pictures::shared().chooseSet(0);
}
