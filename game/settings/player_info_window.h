// The player's profile: a name, and a head in a frame, as others see them. It is stored when the window
// closes, in whatever way.
#pragma once

#include <array>

#include "game/ui/heads/head_choice.h"
#include "game/ui/heads/head_picture.h"
#include "game/ui/heads/passing_note.h"
#include "platform/ui/text_field.h"

namespace game {

class PlayerInfoWindow : public Component {
    COMPONENT(PlayerInfoWindow, Component)
  public:
    void showPage(int page);  // 0 has the heads, 1 the frames

    void onCreate() override;
    void onStart() override;

  private:
    void addCells(int page);
    void refresh();
    void choose(engine::GameEnum::GoodsType good, bool locked);
    void tellWhereFrom(engine::GameEnum::GoodsType good);
    void save() const;

    Ref<TextField> nameInput_;
    Ref<HeadPicture> head_;
    std::vector<Ref<Object>> pages_;
    std::vector<Ref<Image>> tabs_;
    Ref<Object> headTips_;  // one at a time

    int shown_ = 0;
    std::array<engine::GameEnum::GoodsType, 2> chosen_{};
    std::array<std::vector<Ref<HeadChoice>>, 2> cells_;
};

}  // namespace game
