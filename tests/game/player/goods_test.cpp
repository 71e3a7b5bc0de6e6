#include "engine/core/configure.h"
#include "engine/core/output_type.h"
#include "engine/core/props_type.h"
#include "game/events/task_manager.h"
#include "game/home/gift_control.h"
#include "game/player/game_watcher.h"
#include "tests/game/started_game.h"

using engine::GameEnum::OutputType;
using engine::GameEnum::propsType;
using State = game::RozozaDoriData::PropsState;

class Goods : public StartedGame {
  protected:
    int held(propsType type) { return data().GetProp(type)->count(); }
    void use(propsType type) { player().ItemsUpdate(type, OutputType::none, -1); }
};

TEST_F(Goods, AreSpentUnlessTheirUseIsFree) {
    player().ItemsUpdate(propsType::hitOne, OutputType::star, 2);
    use(propsType::hitOne);
    EXPECT_EQ(held(propsType::hitOne), 1);
    data().ChangePropsCount(propsType::hitOne, -3, 0);
    EXPECT_EQ(held(propsType::hitOne), 1) << "there are too few";

    player().ItemsUpdate(propsType::hitOne, OutputType::star, 0, {.minutes = 1});
    EXPECT_EQ(data().CheckPropsState(propsType::hitOne), State::limit);
    use(propsType::hitOne);
    EXPECT_EQ(held(propsType::hitOne), 1);

    engine::KwGameData::CurrentLevel = 7;
    EXPECT_EQ(data().CheckPropsState(propsType::linePre), State::free) << "this level teaches it";
    game::GameWatcher::Reset();
    use(propsType::linePre);
    EXPECT_EQ(held(propsType::linePre), 0);
    EXPECT_EQ(game::GameWatcher::usePropCountInLevel[propsType::linePre], 1);
}

TEST_F(Goods, AreFreeForAWhileAlsoWhenTheGameIsClosed) {
    platform::Clock& clock = platform::Clock::shared();
    data().ChangePropsCount(propsType::glove, 0, 10);
    EXPECT_EQ(data().GetProp(propsType::glove)->lastTimeSec(), 600);
    clock.moveWallClock(90);
    EXPECT_EQ(data().GetProp(propsType::glove)->lastTimeSec(), 510);
    // A clock that is set back gives nothing, and the time goes on once the game was in the background.
    clock.moveWallClock(-86400);
    platform::World::shared().callPause(true);
    platform::World::shared().callPause(false);
    EXPECT_LE(data().GetProp(propsType::glove)->lastTimeSec(), 600);
    clock.moveWallClock(600);
    EXPECT_EQ(data().CheckPropsState(propsType::glove), State::normal);
}

TEST_F(Goods, ComeOutOfPacks) {
    constexpr int tools = 10002;  // of game/GiftPack.tsv
    player().ItemsUpdate(tools, OutputType::star, 2);
    EXPECT_EQ(held(propsType::hitCross), 2);
    game::GiftControl::Give({.goods = {{tools, 1}, {int(propsType::gold), 50}}});
    EXPECT_EQ(held(propsType::hitCross), 3);
    EXPECT_EQ(held(propsType::reset), 3);
    EXPECT_EQ(player().playerCoin(), 50);
    player().ItemsUpdate(tools, OutputType::star, 0);
    EXPECT_EQ(held(propsType::reset), 3);
}

TEST_F(Goods, AreStillFreeWithOlderSettings) {
    platform::Settings& settings = platform::Settings::shared();
    const auto secondsLater = [](double time) {
        data().GetProp(propsType::glove)->lastTimeSec();
        platform::Clock::shared().moveWallClock(time);
        return data().GetProp(propsType::glove)->lastTimeSec();
    };
    settings.remove("props_key_last_time_glove");
    settings.setText("props_key_time_glove", platform::Clock::shared().local().addSeconds(90).text());
    EXPECT_EQ(secondsLater(0), 90);
    EXPECT_EQ(settings.getFloat("props_key_last_time_glove"), 90);
    EXPECT_EQ(secondsLater(30), 60);

    settings.setInt("props_key_last_time_glove", 90);
    settings.setText("props_key_time_glove", "0");
    EXPECT_EQ(secondsLater(30), 60);
}

TEST_F(Goods, OfANewGameAreThoseOfANewPlayer) {
    player().ItemsUpdate(propsType::reset, OutputType::star, 5);
    player().PrepareGameDataInit();
    EXPECT_EQ(held(propsType::reset), 0);
    EXPECT_EQ(held(propsType::headIcon1), 1);
    data().SetPropsCount(propsType::headIcon1, 0);  // as records from elsewhere may say
    EXPECT_EQ(held(propsType::headIcon1), 1) << "everybody has it";
}

TEST_F(Goods, AreGivenForVideos) {
    player().AwardItemId = int(propsType::hitCross);
    player().AwardItemNum = 2;
    player().FreeGift = "3#1:7#50";
    const auto watch = [](std::string_view key) {
        engine::EventSystem::Instance().PushSynchronizationEvent("EVENT_AWARD_ADVIDEO_COMPLETE", key);
    };
    watch("Item2");
    EXPECT_EQ(held(propsType::hitCross), 2);
    watch("Freeift");
    EXPECT_EQ(held(propsType::hitOne), 1);
    EXPECT_EQ(player().playerCoin(), 50);
    watch("LifeInfinite1");
    EXPECT_EQ(engine::Configure::Instance().timerInfinite(), 7200);
    watch("AdForItem_5");
    EXPECT_EQ(held(propsType::glove), 1);
    EXPECT_EQ(player().AdForItemGloveCount, 1);
    watch("NobodyKnows");
    watch("FreeCoin");
    EXPECT_EQ(player().playerCoin(), 150) << "whether or not a window can show them";
    EXPECT_FALSE(data().CanWatchAdForGold());
    watch("FreeCoinDouble");
    EXPECT_EQ(player().playerCoin(), 350);
}

TEST_F(Goods, TasksOfTheDayGrowByWhatWasPlayedOnce) {
    auto& [first, second, third] = game::TaskManager::Instance().tasks;
    first.id = second.id = 9;
    third.id = 4;
    player().TasksAddNumList[9] = 2;
    data().AddTasksWithQuit();
    data().AddTasksWithQuit();
    EXPECT_EQ(first.progress, 2);
    EXPECT_EQ(second.progress, 2);
    EXPECT_EQ(third.progress, 0);
}
