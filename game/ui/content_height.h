// Keeps a window as high as what it holds, where lines are left out on some machines:
//
//   <ContentHeight content="@Content" more="170"/>
#pragma once

#include "platform/scene/component.h"

namespace game {

class ContentHeight : public Component {
    COMPONENT(ContentHeight, Component)
  public:
    Ref<Object> content;
    float more = 0;  // that the window is higher

    void onLateUpdate() override;
};

}  // namespace game
