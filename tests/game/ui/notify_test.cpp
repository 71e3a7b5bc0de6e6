#include <gmock/gmock.h>

#include "game/player/player_lives.h"
#include "game/ui/reminders.h"
#include "platform/services/notifications.h"
#include "tests/game/started_game.h"

using namespace game;

TEST(NotifyRules, NothingComesAtNight) {
    const struct {
        const char *due, *at;
    } cases[] = {
        {"2024/01/01 20:59:59", "2024/01/01 20:59:59"}, {"2024/01/01 21:00:00", "2024/01/02 08:00:00"},
        {"2024/01/31 22:15:00", "2024/02/01 09:15:00"}, {"2024/01/01 23:59:59", "2024/01/02 10:59:59"},
        {"2024/01/01 00:00:00", "2024/01/01 08:00:00"}, {"2024/01/01 03:40:00", "2024/01/01 08:40:00"},
        {"2024/01/01 07:59:00", "2024/01/01 08:59:00"}, {"2024/01/01 08:59:00", "2024/01/01 08:59:00"},
    };
    for (const auto& row : cases) {
        DateTime due;
        ASSERT_TRUE(DateTime::parse(row.due, due));
        EXPECT_EQ(Reminders::daytimeFor(due).text(), row.at) << row.due;
    }
}

// It is noon on the first of January.
class Notify : public StartedGame {
  protected:
    Notify() {
        auto device = std::make_unique<NotificationsStandIn>();
        device_ = device.get();
        Notifications::replace(std::move(device));
    }
    ~Notify() override {
        World::shared().clear();
        Notifications::replace(nullptr);
    }

    static void leave() {
        World::shared().callPause(true);
        World::shared().callPause(false);
    }
    static void loseLives() { PlayerLives::instance().changeLife(-PlayerLives::instance().life()); }
    std::vector<std::string> times() const {
        std::vector<std::string> times;
        for (const auto& one : device_->sent) times.push_back(one.notice.at.text());
        return times;
    }

    NotificationsStandIn* device_;
};

TEST_F(Notify, LeavingTheGameSchedulesEachReminderOnce) {
    const int old = device_->schedule("old", {"Of an earlier run", "", DateTime::of(2024, 1, 5)});
    runFrames(3);
    EXPECT_THAT(device_->sent, testing::IsEmpty()) << old;
    leave();
    const auto away = times();
    EXPECT_THAT(away, testing::SizeIs(8));
    EXPECT_THAT(away.front(), testing::StartsWith("2024/01/02 12:00"));
    EXPECT_THAT(away.back(), testing::StartsWith("2024/01/31 12:00"));
    EXPECT_EQ(device_->sent.front().notice.title, "We miss you!");

    // The notice about lives is replaced however often the player leaves.
    loseLives();
    for (int i = 0; i < 5; ++i) {
        runSeconds(60);
        leave();
    }
    World::shared().callQuit();
    ASSERT_THAT(device_->sent, testing::SizeIs(9));
    EXPECT_EQ(device_->sent.back().notice.title, "Your lives are full!");
    EXPECT_THAT(times().back(), testing::StartsWith("2024/01/01 14:35"));

    // Back in front, what was shown in between is gone.
    Clock::shared().moveWallClock(86400);
    World::shared().callFocus(true);
    EXPECT_THAT(device_->sent, testing::SizeIs(7));
}

TEST_F(Notify, ADateTakesThree) {
    runFrames(3);
    Reminders& notices = Reminders::instance();
    loseLives();
    notices.scheduleFullLivesReminder();
    EXPECT_NE(notices.schedule({"Second", "", 60}), Reminders::none);
    EXPECT_NE(notices.schedule({"Third", "", 60}), Reminders::none);
    EXPECT_EQ(notices.schedule({"Fourth", "", 60}), Reminders::none);
    // One that is replaced makes room on its own date,
    runSeconds(60);
    notices.scheduleFullLivesReminder();
    EXPECT_THAT(times().back(), testing::StartsWith("2024/01/01 14:31"));
    // and stays when the new one finds none on another.
    for (int i = 0; i < 3; ++i) notices.schedule({"Tomorrow", "", 86400});
    const auto before = times();
    Clock::shared().moveWallClock(7 * 3600);
    PlayerLives::instance().updateLives();
    loseLives();
    notices.scheduleFullLivesReminder();
    EXPECT_EQ(times(), before);
}

TEST_F(Notify, NothingIsSentWithoutAnAnswerOrWhenSwitchedOff) {
    device_->control.answer = StandInAnswer::hang;
    runFrames(3);
    leave();
    EXPECT_THAT(device_->sent, testing::IsEmpty());
    device_->control.answer = StandInAnswer::fail;  // the device decides what it shows
    runFrames(3);
    leave();
    EXPECT_THAT(device_->sent, testing::SizeIs(8));

    Reminders::instance().setOn(false);
    leave();
    EXPECT_THAT(device_->sent, testing::IsEmpty());
    Reminders::instance().setOn(true);
    EXPECT_THAT(device_->sent, testing::IsEmpty());
    leave();
    EXPECT_THAT(device_->sent, testing::SizeIs(8));
}
