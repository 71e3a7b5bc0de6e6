// Panels for developers, over everything, in QA builds only. F1 shows and hides them, with a list of all. A
// panel registers itself by name and draws with Dear ImGui:
//
//   #ifdef JEWELS_QA
//   const DeveloperPanel coins("Coins", [] {
//       if (ImGui::Button("+1000")) addCoins(1000);
//   });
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
    // `draw` fills the panel's window, once for each picture while it is open.
    DeveloperPanel(std::string_view name, std::function<void()> draw);
    ~DeveloperPanel();
    DeveloperPanel(const DeveloperPanel&) = delete;

    // False when there is no panel of that name.
    static bool open(std::string_view name);
    // Whether F1 shows them now.
    static bool shown();
    // Something over the whole picture that is there without F1, such as an advertisement of a stand-in: one
    // at a time, drawn as panels are; none to end it.
    static void setCover(std::function<void()> draw);

  private:
    friend class PanelScreen;
    std::string name_;
    std::function<void()> draw_;
    mutable bool open_ = false;
};

// Above a group of what a panel has.
inline void panelHeading(const char* text) {
    ImGui::Separator();
    ImGui::TextUnformatted(text);
}

}  // namespace platform

#endif
