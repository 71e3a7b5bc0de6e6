#include "engine/core/play_sound.h"

#include "engine/core/event_system.h"

namespace engine {

void playSound(std::string_view key, SoundWay way) {
    constexpr EventId events[] = {"EVENT_AUDIO_PLAY_BY_KEY", "EVENT_AUDIO_PLAY_BY_KEY_REPEAT",
                                  "EVENT_AUDIO_PLAY_BY_KEY_SOLO", "EVENT_AUDIO_PLAY_BY_KEY_LOOP"};
    EventSystem::instance().send(events[size_t(way)], key);
}

void stopSound(std::string_view key) { EventSystem::instance().send("EVENT_AUDIO_PLAY_BY_KEY_STOP", key); }

}  // namespace engine
