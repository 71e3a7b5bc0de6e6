// Reminders that the device shows while the game is closed: that the lives are full again, and that the
// player was away for days. They are sent when the game is left (game/start/game_main.h), never for the
// night, and few for one date. Each start of the game begins with none.
#pragma once

#include <span>
#include <string>
#include <vector>

#include "engine/core/singleton_component.h"
#include "platform/base/clock.h"

namespace game {

struct Reminder {
    std::string title, text;  // in the player's language
    double seconds = 0;       // from now
};

class Reminders : public engine::SingletonComponent<Reminders> {
    COMPONENT(Reminders, SingletonComponentBase)
  public:
    static constexpr int none = -1;

    // The notice's id, or none: the player or a remote value has switched notices off, the player's
    // permission isn't answered yet, or the date is full. An accepted notice takes the place of `replaced`.
    int schedule(const Reminder& info, int replaced = none);

    void scheduleFullLivesReminder();  // only for a player without lives
    void scheduleAwayReminders();      // once in a run

    // The player's switch, and whether there is one. Switching off cancels everything that is scheduled.
    static bool isOffered();
    static bool isOn();
    void setOn(bool open);

    // The rules.
    struct Accepted {
        int id;
        DateTime at;
    };
    // The time itself, or the next morning's for one between 21:00 and 08:00.
    static DateTime daytimeFor(DateTime due);
    // Whether there are three already, not counting `replaced`.
    static bool isDayFull(std::span<const Accepted> notices, DateTime at, int replaced);

    void onStart() override;
    void onFocus(bool focus) override;

  private:
    Sequence prepare();
    bool canSend() const { return prepared_ && isOffered() && isOn(); }

    bool prepared_ = false;
    std::vector<Accepted> accepted_;
    int fullLivesNotice_ = none;
    bool awayNotified_ = false;
};

}  // namespace game
