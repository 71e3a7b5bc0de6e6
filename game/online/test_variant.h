// Looks that differ between groups of players in a test: shows one of several objects, or one of several
// pictures on its own object, by the value of the test's key. The first is for the value 0, which also serves
// where there is none for a value.
//
//   <TestVariant testKey="s6_ab_character" objects="@Fox; @Cat"/>
#pragma once

#include <string>
#include <vector>

#include "platform/scene/component.h"

namespace game {

class TestVariant : public Component {
    COMPONENT(TestVariant, Component)
  public:
    std::string testKey;  // see FeatureValues
    std::vector<Ref<Object>> objects;
    std::vector<Picture> pictures;  // of the SpriteRenderer or the Image beside it

    void onCreate() override;
    void onEnable() override;

  private:
    int value_ = -1;  // as it was when the object was made
};

}  // namespace game
