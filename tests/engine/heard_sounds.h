// The keys of all sounds that are asked for while it lives.
#pragma once

#include <string>
#include <vector>

#include "engine/core/play_sound.h"

struct HeardSounds {
    HeardSounds() {
        engine::soundWasAsked = [this](std::string_view key) { keys.emplace_back(key); };
    }
    ~HeardSounds() { engine::soundWasAsked = nullptr; }

    std::vector<std::string> keys;
};
