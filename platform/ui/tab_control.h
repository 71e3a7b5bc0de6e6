// Pages of which one shows, each with the button that chooses it. That can't be pressed while its page shows.
#pragma once

#include <vector>

#include "platform/ui/button.h"

namespace platform {

class TabControl : public Component {
    COMPONENT(TabControl, Component)
  public:
    struct Tab {
        Ref<Button> button;
        Ref<Object> page;
    };
    void setTabs(std::vector<Tab> tabs);  // the first page shows
    void choose(size_t tab);

  private:
    std::vector<Tab> tabs_;
};

}  // namespace platform
