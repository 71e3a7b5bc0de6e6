// Values that can be changed from outside while the game is with its players. A/B values have a door of their
// own, FeatureValues::valueOf.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace game::RemoteConfig {

// What was set from outside, else the game's own setting for that case, else the caller's.
int64_t numberOf(std::string_view key, int64_t defaultValue);
std::string textOf(std::string_view key, std::string_view defaultValue);

// The newest version of the game that players can get; 0 when nobody has told.
int newestVersion();

// Asks for new values in the background.
void fetch();

}  // namespace game::RemoteConfig
