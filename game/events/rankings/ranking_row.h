// A player in a ranking: place, head, name, how many he has, and what his place wins. Rankings have two kinds
// of rows, UI/Events/RankingRow and, for the player of this device, RankingOwnRow.
#pragma once

#include "engine/core/goods_item.h"
#include "game/online/server_game_data.h"
#include "game/ui/heads/head_picture.h"
#include "platform/drawing/text.h"

namespace game {

class GoodsIcon;

// What is ranked.
struct RankingKind {
    std::string_view thing;  // that is counted, a picture
    const std::vector<engine::GoodsItem>* (*prize)(int place) = nullptr;
};

class RankingRow : public Component {
    COMPONENT(RankingRow, Component)
  public:
    void show(const Ranked& player, const RankingKind& kind);

  private:
    Ref<HeadPicture> head_;
    Ref<Text> nickNameText_, countText_;
    Ref<Image> thing_;
    Ref<Object> place_, goods_;
    Ref<Object> editPlayerInfoIcon_;     // on the player's own row, until he has chosen a name or a head
    std::vector<Ref<GoodsIcon>> icons_;  // rows are used again, and so are these
};

}  // namespace game
