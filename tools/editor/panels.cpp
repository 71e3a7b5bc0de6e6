// What stands around the board in the level editor: the levels on the left, items and the chosen cell on the
// right, and a bar above the board.
#ifdef JEWELS_QA

#include "engine/board/item_configs.h"
#include "engine/core/enum_names.h"
#include "platform/drawing/screen.h"
#include "platform/scene/world.h"
#include "platform/ui/developer_panels.h"
#include "tools/editor/level_tool.h"
#include "tools/editor/test_play.h"
#include "tools/editor/tool_game_display.h"

namespace tools {

namespace {

using namespace platform;
using engine::N_ItemConfigs;

constexpr float barHeight = 84;

bool editing() { return currentScene() == "LevelEditor"; }
LevelTool& tool() { return LevelTool::Instance(); }

bool contains(std::string_view text, std::string_view part) {
    const auto same = [](char a, char b) { return std::tolower(a) == std::tolower(b); };
    return std::ranges::search(text, part, same).begin() != text.end() || part.empty();
}

// --- left ---

const ToolPanel levelList(
    "Levels",
    [](Vec2 window) -> std::optional<Rect> {
        if (!editing()) return {};
        return Rect{0, 0, Screen::shared().windowArea().x, window.y};
    },
    [] {
        static std::vector<std::string> names;
        static int changes = -1;
        static char part[40] = "";
        if (std::exchange(changes, tool().changes()) != tool().changes()) names = tool().files().names();
        ImGui::TextUnformatted("Levels");
        ImGui::SetNextItemWidth(-1);
        ImGui::InputTextWithHint("##part", "a part of the name", part, sizeof part);
        ImGui::BeginChild("names");
        for (const std::string& name : names) {
            if (!contains(name, part)) continue;
            const std::string label =
                (tool().isUnsaved(name) ? "* " : "   ") + name.substr(0, name.rfind('.'));
            const bool open = name == tool().name();
            if (open && ImGui::IsWindowAppearing()) ImGui::SetScrollHereY();
            if (ImGui::Selectable(label.c_str(), open) && !open) tool().Open(name);
        }
        ImGui::EndChild();
    });

// --- right ---

void showTool(int id, const char* name, Picture picture) {
    constexpr float side = 34;
    ImGui::PushID(id);
    const ImVec2 at = ImGui::GetCursorPos();
    if (ImGui::Selectable("##tool", tool().picked() == id, 0, {0, side})) tool().Pick(id);
    const ImVec2 next = ImGui::GetCursorPos();
    ImGui::SetCursorPos({at.x + 4, at.y});
    if (picture) showPicture(picture, side);
    ImGui::SetCursorPos({at.x + side + 16, at.y + (side - ImGui::GetTextLineHeight()) / 2});
    ImGui::TextUnformatted(name);
    ImGui::SetCursorPos(next);
    ImGui::PopID();
}

void showItems() {
    static char part[40] = "";
    ImGui::SetNextItemWidth(-1);
    ImGui::InputTextWithHint("##part", "a part of the name", part, sizeof part);
    ImGui::BeginChild("items", {0, ImGui::GetContentRegionAvail().y - 250});
    showTool(LevelTool::eraser, "Eraser", {});
    // By category, each in the order of the table.
    std::vector<std::pair<std::string, std::vector<const engine::N_ItemConfig*>>> categories;
    for (const auto& [id, item] : N_ItemConfigs::Instance().itemCofingDict()) {
        if (item->name.empty() || item->IsPlaceHolder() || item->dataType >= LevelTool::Layer::target)
            continue;
        if (!contains(item->name, part)) continue;
        auto category =
            std::ranges::find(categories, item->description, &decltype(categories)::value_type::first);
        if (category == categories.end()) category = categories.insert(category, {item->description, {}});
        category->second.push_back(item.get());
    }
    static int picked = -1;  // its category opens
    const bool isNew = std::exchange(picked, tool().picked()) != tool().picked();
    for (const auto& [name, items] : categories) {
        const bool hasPicked = isNew && std::ranges::count(items, picked, &engine::N_ItemConfig::id) > 0;
        if (*part || hasPicked) ImGui::SetNextItemOpen(true);
        if (!ImGui::CollapsingHeader(name.c_str())) continue;
        for (const engine::N_ItemConfig* item : items)
            showTool(item->id, item->name.c_str(), pictureOf(*item));
    }
    ImGui::EndChild();
}

// Layer by layer; a click chooses the one that Delete and the eraser act on.
void showCell() {
    ImGui::Separator();
    const auto cell = tool().selected();
    if (!cell) return ImGui::TextWrapped("A click on a cell without a tool shows what lies there.");
    ImGui::Text("Cell %d,%d", cell->x, cell->y);
    for (int layer = 0; layer < engine::N_LevelConfig::layerCount; ++layer) {
        const auto kind = LevelTool::Layer(layer);
        const auto& item = tool().level()->GetItemConfigInGird(kind, cell->x, cell->y);
        if (!item) continue;
        const std::string label = item->name + "##" + std::to_string(layer);
        if (ImGui::Selectable(label.c_str(), tool().layer() == kind)) tool().setLayer(kind);
    }
}

const ToolPanel items(
    "Items",
    [](Vec2 window) -> std::optional<Rect> {
        if (!editing()) return {};
        const Rect board = Screen::shared().windowArea();
        return Rect{board.right(), 0, window.x - board.right(), window.y};
    },
    [] {
        ImGui::TextUnformatted("Items");
        showItems();
        showCell();
    });

// --- above the board ---

void showButton(const char* name, const char* key, void (*press)()) {
    if (ImGui::Button(name, {100, 0})) press();
    if (key && ImGui::IsItemHovered()) ImGui::SetTooltip("%s", key);
    ImGui::SameLine();
}

const ToolPanel bar(
    "Bar",
    [](Vec2) -> std::optional<Rect> {
        if (!editing()) return {};
        const Rect board = Screen::shared().windowArea();
        return Rect{board.x, 0, board.w, barHeight};
    },
    [] {
        showButton("Save", "Ctrl+S", [] { tool().Save(); });
        showButton("Undo", "Ctrl+Z", [] { tool().Undo(); });
        showButton("Redo", "Ctrl+Y", [] { tool().Do(); });
        showButton("Load again", "from the disk, without the changes since", [] { tool().LoadAgain(); });
        showButton("Test", "plays the level", TestPlay::Start);
        ImGui::NewLine();
        const std::string state = tool().isUnsaved(tool().name()) ? "unsaved" : "saved";
        const bool isTall = tool().level() && tool().level()->row > 11;
        ImGui::TextWrapped("%s, %s.%s %s", tool().name().c_str(), state.c_str(),
                           isTall ? " The keys Up and Down show its other rows." : "",
                           tool().message().c_str());
    });

const ToolPanel way(
    "Way back",
    [](Vec2) -> std::optional<Rect> {
        if (!TestPlay::running()) return {};
        return Rect{12, 12, 210, 46};
    },
    [] {
        if (ImGui::Button("Back to the editor", {-1, -1})) TestPlay::Back();
    });

}  // namespace

}  // namespace tools

#endif
