// Pages of which one shows, each with the button that chooses it. The owner adds them, then calls Init.
#pragma once

#include <vector>

#include "platform/ui/button.h"

namespace platform {

struct TabControlEntry {
    Ref<Button> Tab;    // can't be pressed while its page shows
    Ref<Object> Panel;  // the page
};

class TabControl : public Component {
    COMPONENT(TabControl, Component)
  public:
    void AddEntry(TabControlEntry entry) { entries.push_back(std::move(entry)); }
    // Makes the buttons work and shows the first page.
    void Init();
    void SelectTab(const TabControlEntry& selectedEntry);

  private:
    std::vector<TabControlEntry> entries;
};

}  // namespace platform
