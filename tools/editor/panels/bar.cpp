// Above the board: what is done with the whole level, and what the last command had to say. While a level is
// played, the way back.
#ifdef JEWELS_QA

#include "tools/editor/panels/dialogs.h"
#include "tools/editor/panels/parts.h"
#include "tools/editor/trials/test_play.h"

namespace tools::panels {

namespace {

void showButton(const char* name, const char* key, void (*press)()) {
    if (ImGui::Button(name, {100, 0})) press();
    if (ImGui::IsItemHovered()) ImGui::SetTooltip("%s", key);
    ImGui::SameLine();
}

void save() {
    if (!tool().isChangedByOthers()) return void(tool().save());
    ask("Somebody else has changed the file since you opened it. Write yours over it?",
        [](bool) { tool().save(true); });
}

const ToolPanel bar("Bar", beside(Side::above, 0, 0.085f), [] {
    showButton("Save", "Ctrl+S", save);
    showButton("Undo", "Ctrl+Z", [] { tool().undo(); });
    showButton("Redo", "Ctrl+Y", [] { tool().redo(); });
    showButton("Load again", "from the disk, without the changes since", [] {
        if (!tool().isUnsaved(tool().name())) return void(tool().revert());
        ask("Forget all that was changed since the level was saved?", [](bool) { tool().revert(); });
    });
    showButton("Test", "plays the level", TestPlay::start);
    ImGui::NewLine();
    const bool isTall = tool().level() && tool().level()->rows > 11;
    ImGui::TextWrapped("%s, %s.%s", tool().name().c_str(),
                       tool().isUnsaved(tool().name()) ? "unsaved" : "saved",
                       isTall ? " The keys Up and Down show its other rows." : "");
    const ImVec4 amber{1, 0.8f, 0.3f, 1};
    ImGui::PushStyleColor(ImGuiCol_Text, amber);
    ImGui::TextWrapped("%s", tool().message().c_str());
    ImGui::PopStyleColor();
});

const ToolPanel way(
    "Way back",
    [](Vec2) -> std::optional<Rect> {
        if (!TestPlay::running()) return {};
        return Rect{12, 12, 210, 46};
    },
    [] {
        if (ImGui::Button("Back to the editor", {-1, -1})) TestPlay::backToEditor();
    });

}  // namespace

}  // namespace tools::panels

#endif
