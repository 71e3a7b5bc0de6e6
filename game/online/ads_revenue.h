// What the game earns with this player, for statistics: every paid advertisement, the sum since the last
// report, and the day on which the sum passes that of the best 50, 40, 30, 20 or 10 per cent of all players.
#pragma once

#include <string_view>

namespace game::AdsRevenue {

// An advertisement was paid for. `adNetwork` is who served it, `precision` how sure the amount is, `level`
// the highest that the player has opened.
void countAd(double value, std::string_view currency, std::string_view precision, std::string_view adNetwork,
             int level);
// The same for the sums alone, which purchases count towards, too. `level` is a padded number.
void countRevenue(double value, std::string_view currency, std::string_view level);

}  // namespace game::AdsRevenue
