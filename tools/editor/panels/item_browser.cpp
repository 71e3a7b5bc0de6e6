// All that can be painted, by category, as pictures with their names. A click makes it the tool.
#ifdef JEWELS_QA

#include <algorithm>

#include "engine/board/item_configs.h"
#include "tools/editor/panels/parts.h"

namespace tools::panels {

namespace {

using engine::N_ItemConfig;

struct Category {
    std::string name;
    std::vector<const N_ItemConfig*> items;
};

// Both in the order of the table.
const std::vector<Category>& categories() {
    static const std::vector<Category> all = [] {
        std::vector<Category> found;
        for (const auto& [id, item] : engine::N_ItemConfigs::Instance().itemCofingDict()) {
            if (item->name.empty() || item->IsPlaceHolder() || item->dataType >= LevelTool::Layer::target)
                continue;
            auto category = std::ranges::find(found, item->description, &Category::name);
            if (category == found.end()) category = found.insert(category, {item->description, {}});
            category->items.push_back(item.get());
        }
        return found;
    }();
    return all;
}

void showItems(const std::vector<const N_ItemConfig*>& items) {
    constexpr int columns = 5;
    const ImVec2 size = tileSize(columns);
    int count = 0;
    for (const N_ItemConfig* item : items) {
        if (count++ % columns) ImGui::SameLine();
        const auto picture = [item](float side) { showItem(*item, side); };
        if (pictureTile(item->id, item->name, picture, tool().picked() == item->id, size))
            tool().Pick(item->id);
    }
}

const ToolPanel items("Items", beside(Side::right, 0, 0.52f), [] {
    static size_t open = 2;
    static int picked = -1;  // its category opens
    static char part[40] = "";
    if (ImGui::RadioButton("Eraser", tool().picked() == LevelTool::eraser)) tool().Pick(LevelTool::eraser);
    ImGui::SameLine();
    ImGui::SetNextItemWidth(-1);
    ImGui::InputTextWithHint("##part", "a part of an item's name", part, sizeof part);

    const bool isNew = std::exchange(picked, tool().picked()) != tool().picked();
    std::vector<const N_ItemConfig*> found;
    constexpr int columns = 6;
    const float width = ImGui::GetContentRegionAvail().x / columns;
    for (size_t i = 0; i < categories().size(); ++i) {
        const auto& [name, all] = categories()[i];
        if (isNew && std::ranges::count(all, picked, &N_ItemConfig::id) > 0) open = i;
        if (i % columns) ImGui::SameLine(width * float(i % columns) + ImGui::GetStyle().WindowPadding.x);
        if (ImGui::Selectable(name.c_str(), i == open && !*part, 0, {width - 8, 0})) open = i, *part = '\0';
        std::ranges::copy_if(all, std::back_inserter(found), [&](const N_ItemConfig* item) {
            return *part ? contains(item->name, part) : i == open;
        });
    }
    ImGui::Separator();
    ImGui::BeginChild("items");
    showItems(found);
    ImGui::EndChild();
});

}  // namespace

}  // namespace tools::panels

#endif
