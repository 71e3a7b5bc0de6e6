#include "game/ui/rising_notes.h"

#include "engine/core/play_sound.h"
#include "platform/base/clock.h"

namespace game {

std::string_view RisingNotes::next(double now) {
    constexpr double together = 0.08, oneRun = 0.4;
    const double since = heard_ < 0 ? oneRun : now - heard_;
    if (since >= 0 && since < together) return {};
    const size_t higher = note_ + 1 < notes_.size() ? note_ + 1 : note_ - 1;  // at the top it trills
    note_ = since >= 0 && since < oneRun ? higher : 0;
    heard_ = now;
    return notes_[note_];
}

void RisingNotes::play() {
    if (const std::string_view sound = next(platform::gameClock().now()); !sound.empty())
        engine::playSound(sound);
}

RisingNotes& coinNotes() {
    static constexpr std::string_view sounds[] = {"UI_CoinOne",  "UI_CoinOne1", "UI_CoinOne2",
                                                  "UI_CoinOne3", "UI_CoinOne4", "UI_CoinOne5"};
    static RisingNotes notes(sounds);
    return notes;
}

RisingNotes& arrivalNotes() {
    static constexpr std::string_view sounds[] = {"UI_Operate_SUC", "UI_ArrivalSound1", "UI_ArrivalSound2",
                                                  "UI_ArrivalSound3", "UI_ArrivalSound4"};
    static RisingNotes notes(sounds);
    return notes;
}

RisingNotes& targetNotes() {
    static constexpr std::string_view sounds[] = {"collectTarget",  "collectTarget1", "collectTarget2",
                                                  "collectTarget3", "collectTarget4", "collectTarget5"};
    static RisingNotes notes(sounds);
    return notes;
}

}  // namespace game
