// A note in the middle of a window that goes by itself, such as where a locked good comes from
// (content/templates/keys/widgets/itemOutputTip.xml).
//
//   Object* tip = clone(EngineAssetManager::Instance().GetPrefab("itemOutputTip"), &object());
//   tip->get<HeadTipsControl>()->SetTips("IDS_...", [this] { tipShows_ = false; });
#pragma once

#include <functional>

#include "platform/drawing/text.h"

namespace game {

using namespace platform;

class HeadTipsControl : public Component {
    COMPONENT(HeadTipsControl, Component)
  public:
    using LifeOverCallBackDelegate = std::function<void()>;

    // `callback` once, when its time is over.
    void SetTips(std::string_view tips, LifeOverCallBackDelegate callback = {});

    void onUpdate() override;

  private:
    float duration_ = 2;  // seconds
    Ref<Text> text_;
    LifeOverCallBackDelegate lifeOverCallBack_;
};

}  // namespace game
