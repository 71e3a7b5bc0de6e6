// Which scene the player sees next: the first after the launch, and the page of the map for a level.
#pragma once

#include <string>
#include <string_view>

namespace game::FirstScene {

// The level itself for new players, and one that was won before the game was closed; else the map. Chooses
// the map's page and makes up for a next level that was never opened, or that no longer exists.
std::string choose();

// The map's page with the highest opened level, as MapMemory::page from now on.
std::string mapPage();

// To where a level is left: the chosen page, or the map of crown levels where a level beside the road began
// there.
std::string mapOfLevel();

// Changes to the scene. A page of the map that isn't made yet gives way to the level itself.
void open(const std::string& scene);

// A scene of the game has taken the place of the launch scene and its loading picture.
bool isUp();

}  // namespace game::FirstScene
