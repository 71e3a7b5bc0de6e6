// Panels for developers, over everything, in QA builds only. F1 shows the list of them. A panel registers
// itself by name and draws with Dear ImGui:
//
//   #ifdef JEWELS_QA
//   const DeveloperPanel coins("Coins", [] { if (ImGui::Button("+1000")) addCoins(1000); });
//   #endif
#pragma once

#ifdef JEWELS_QA

#include <imgui.h>

#include <functional>
#include <string>
#include <string_view>

namespace platform {

class DeveloperPanel {
  public:
    // `draw` is called for each picture while the panel is open, between the beginning and the end of its
    // window.
    DeveloperPanel(std::string_view name, std::function<void()> draw);
    ~DeveloperPanel();
    DeveloperPanel(const DeveloperPanel&) = delete;

    const std::string& name() const { return name_; }
    mutable bool open = false;

    // None when there is no panel of that name.
    static const DeveloperPanel* find(std::string_view name);

  private:
    friend class PanelScreen;
    std::string name_;
    std::function<void()> draw_;
};

}  // namespace platform

#endif
