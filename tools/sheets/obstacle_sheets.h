// Pictures of everything that stands, lies or falls on a board, in each of its states and beside the pieces,
// at the size that it has on a phone. A new item of ItemConfig.tsv is there by itself.
#pragma once

#include <filesystem>
#include <string_view>
#include <vector>

#include "engine/board/element.h"

namespace tools {

// One picture of an item: as it is dealt, or with a saved state.
struct ItemState {
    std::shared_ptr<engine::ItemConfig> item;
    engine::SavedState state;
};

// Makes it in the cell (0, 0). No level is needed, as in the level editor.
engine::Element* showItem(const ItemState& shown);
// All that differ, of items whose template's path contains `part`: with each number of lives, and with each
// yes or no in its save the other way round. Needs the items and a JewelPool.
std::vector<ItemState> statesOfItems(std::string_view part);

// For the command line: answers the exit status.
int takeObstaclePictures(std::string_view part, const std::filesystem::path& folder);

}  // namespace tools
