// The picture above a small game's board: a sheep in trouble, a post on safe ground, and a lasso that comes
// nearer with everything that is collected. Each of the games has its own (content/templates/UI/Play), and in
// it two clips: "Progress", of which a moment is shown, and "SheepOut".
#pragma once

#include "platform/scene/object.h"

namespace game {

class MiniScene : public Component {
    COMPONENT(MiniScene, Component)
  public:
    static MiniScene* make(int level, Object& parent);

    void show(float progress);  // from 0 to 1
    float save();               // the seconds that it takes

    Ref<Object> sheep, post;
    Ref<Object> lasso;  // where it is by now
};

}  // namespace game
