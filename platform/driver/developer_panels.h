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
#include <optional>
#include <string>
#include <string_view>

#include "platform/assets/asset.h"
#include "platform/base/geometry.h"

namespace platform {

class DeveloperPanel {
  public:
    // `draw` fills the panel's window, once for each picture while it is open.
    DeveloperPanel(std::string_view name, std::function<void()> draw);
    ~DeveloperPanel();
    DeveloperPanel(const DeveloperPanel&) = delete;

    // Shows it without the others and their list. False when there is no panel of that name.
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
    mutable bool open_ = false, alone_ = false;
};

// A panel with a place of its own, which shows without F1: for tools that share the window with the game.
class ToolPanel {
  public:
    // Where it stands in a window of that size, in its pixels with y down; nowhere hides it.
    using Place = std::function<std::optional<Rect>(Vec2 window)>;
    ToolPanel(std::string_view name, Place place, std::function<void()> draw);
    ~ToolPanel();
    ToolPanel(const ToolPanel&) = delete;

  private:
    friend class PanelScreen;
    std::string name_;
    Place place_;
    std::function<void()> draw_;
};

// A picture of the game on a panel, as large as fits a square of that side.
void showPicture(Picture picture, float side);

// Above a group of what a panel has.
inline void panelHeading(const char* text) {
    ImGui::Separator();
    ImGui::TextUnformatted(text);
}

}  // namespace platform

#endif
