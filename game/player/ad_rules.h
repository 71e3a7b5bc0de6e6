// Rules for advertisements that concern no goods; those that do are PlayerGoods's.
#pragma once

namespace game {

// Some players see a banner below their levels: from the sixth on, or from where advertisements begin.
bool levelsHaveBanners();

}  // namespace game
