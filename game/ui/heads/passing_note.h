// A note in the middle of a window that goes by itself, such as where a locked good comes from
// (content/templates/keys/widgets/itemOutputTip.xml).
//
//   Object* tip = clone(AssetPool::instance().templateOf("itemOutputTip"), &object());
//   tip->get<PassingNote>()->setText("IDS_...", [this] { tipShows_ = false; });
#pragma once

#include <functional>

#include "platform/drawing/text.h"

namespace game {

class PassingNote : public Component {
    COMPONENT(PassingNote, Component)
  public:
    using WhenOver = std::function<void()>;

    // `callback` once, when its time is over.
    void setText(std::string_view tips, WhenOver callback = {});

    void onUpdate() override;

  private:
    float duration_ = 2;  // seconds
    Ref<Text> text_;
    WhenOver whenOver_;
};

}  // namespace game
