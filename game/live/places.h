// How the windows of races and rankings show a player, a place and what there is to win for it.
#pragma once

#include "engine/core/goods_item.h"
#include "game/online/server_game_data.h"
#include "game/ui/heads/head_picture.h"
#include "platform/drawing/text.h"

namespace game::Places {

// On UI/Events/Place: a medal for the first three with the number on it, else the number alone.
void show(Object& mark, int place);
void showPlayer(HeadPicture& head, Text& name, const Ranked& player);
// The player's own name is golden as long as he has the season's pass.
void markOwnName(Text& name);
Ranked self(int count, int rank);  // the player of this device

void showGoods(Object& row, const std::vector<engine::GoodsItem>& goods);
// A field with a place, or several up to `last`, and its prize.
void addPrize(Object& row, int place, const std::vector<engine::GoodsItem>& goods, int last = 0);

}  // namespace game::Places
