// The levels, with a star beside those that have changes which aren't saved, and what makes, renames and
// deletes them.
#ifdef JEWELS_QA

#include <algorithm>
#include <array>

#include "tools/editor/panels/dialogs.h"
#include "tools/editor/panels/parts.h"

namespace tools::panels {

namespace {

std::string folderOf(const std::string& name) { return std::filesystem::path(name).parent_path(); }
std::string wordOf(const std::string& name) { return std::filesystem::path(name).stem(); }

std::string inFolder(const std::string& folder, std::string_view word) {
    return folder.empty() ? std::string(word) : concat(folder, "/", word);
}

// Where a level goes, and its name there.
class NameFields {
  public:
    NameFields(std::string folder, std::string_view word)
        : folders_(tool().files().folders()), folder_(std::move(folder)) {
        word.copy(word_.data(), word_.size() - 1);
    }

    // True in the frame in which another folder is chosen.
    bool draw() {
        const std::vector<std::string_view> names = [this] {
            std::vector<std::string_view> shown(folders_.begin(), folders_.end());
            shown.front() = "the map";
            return shown;
        }();
        const int chosen = int(std::ranges::find(folders_, folder_) - folders_.begin());
        const auto other = choice("Folder", chosen, names, 260);
        if (other) folder_ = folders_[size_t(*other)];
        ImGui::SetNextItemWidth(260);
        if (ImGui::IsWindowAppearing()) ImGui::SetKeyboardFocusHere();
        ImGui::InputText("Number and name", word_.data(), word_.size());
        return other.has_value();
    }
    const std::string& folder() const { return folder_; }
    std::string name() const { return inFolder(folder_, word_.data()); }

  private:
    std::vector<std::string> folders_;
    std::string folder_;
    std::array<char, 60> word_{};
};

std::string newWord(const std::string& folder) {
    int last = 0;
    for (const std::string& name : tool().files().names())
        if (folderOf(name) == folder) last = std::max(last, levels::LevelFiles::numberOf(name));
    return concat(last + 1, "_new");
}

// The buttons below a dialog's fields. What is wrong stands above them.
void finish(const char* label, const std::function<bool()>& action) {
    ImGui::PushTextWrapPos(420);
    ImGui::TextUnformatted(tool().message().c_str());
    ImGui::PopTextWrapPos();
    const bool agreed = ImGui::Button(label, {120, 0});
    ImGui::SameLine();
    if (ImGui::Button("Cancel", {120, 0}) || (agreed && action())) closeDialog();
}

void openNewLevel() {
    tool().say("");
    const std::string folder = folderOf(tool().name());
    openDialog("New level", [fields = NameFields(folder, newWord(folder)), columns = 9, rows = 9]() mutable {
        if (fields.draw()) fields = NameFields(fields.folder(), newWord(fields.folder()));
        if (const auto number = numberField("columns, 1 to 9", columns)) columns = *number;
        if (const auto number = numberField("rows, 1 to 20", rows)) rows = *number;
        finish("Make it", [&] { return tool().create(fields.name(), {columns, rows}); });
    });
}

void openRename() {
    tool().say("");
    const std::string& name = tool().name();
    openDialog("Rename", [fields = NameFields(folderOf(name), wordOf(name))]() mutable {
        fields.draw();
        finish("Rename", [&] { return tool().rename(fields.name()); });
    });
}

void showNames() {
    static std::vector<std::string> names;
    static int changes = -1;
    static char part[40] = "";
    if (std::exchange(changes, tool().changes()) != tool().changes()) names = tool().files().names();
    ImGui::SetNextItemWidth(-1);
    ImGui::InputTextWithHint("##part", "a number or a part of the name", part, sizeof part);
    ImGui::BeginChild("names");
    static std::string shown;
    for (const std::string& name : names) {
        const bool open = name == tool().name();
        if (!contains(name, part) && !open) continue;
        const std::string label = (tool().isUnsaved(name) ? "* " : "   ") + name.substr(0, name.rfind('.'));
        if (ImGui::Selectable(label.c_str(), open) && !open) tool().open(name);
        if (open && std::exchange(shown, name) != name && !ImGui::IsItemVisible()) ImGui::SetScrollHereY();
    }
    ImGui::EndChild();
}

const ToolPanel list("Levels", beside(Side::left, 0, 0.58f), [] {
    constexpr float buttons = 4;
    const float room = ImGui::GetContentRegionAvail().x + ImGui::GetStyle().ItemSpacing.x;
    const auto button = [width = room / buttons - ImGui::GetStyle().ItemSpacing.x](const char* label,
                                                                                   void (*press)()) {
        if (ImGui::Button(label, {width, 0})) press();
        ImGui::SameLine();
    };
    button("New", openNewLevel);
    button("Rename", openRename);
    button("Delete", [] {
        ask(
            concat("Delete the level ", tool().name(), "?"), [](bool file) { tool().removeLevel(file); },
            "delete its file, too");
    });
    button("Alike", [] { platform::DeveloperPanel::open("Near copies"); });
    ImGui::NewLine();
    showNames();
});

}  // namespace

}  // namespace tools::panels

#endif
