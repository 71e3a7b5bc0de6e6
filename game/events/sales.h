// Packs and treasures for money. They take turns (content/tables/game/Switch.tsv), and while a festival has
// its own things to sell, they rest.
#pragma once

namespace game::Sales {

bool areOn();  // there is a store, and no festival
bool rest();   // for those that also have something for others than buyers

}  // namespace game::Sales
