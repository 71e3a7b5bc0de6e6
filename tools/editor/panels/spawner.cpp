#include "tools/editor/panels/spawner.h"

#ifdef JEWELS_QA

#include <algorithm>

#include "tools/editor/panels/dialogs.h"
#include "tools/editor/panels/parts.h"

namespace tools::panels {

using engine::SpawnConfig;

namespace {

// Items one after the other: a click changes one, a right click takes it away.
void showList(const SpawnConfig& spawn, std::vector<int> SpawnConfig::*list) {
    const std::vector<int>& items = spawn.*list;
    const auto change = [spawn, list](size_t at) {
        chooseItem(true, [=](int item) {
            SpawnConfig changed = spawn;
            std::vector<int>& ids = changed.*list;
            ids.resize(std::max(ids.size(), at + 1));
            ids[at] = item;
            tool().setSpawner(changed);
        });
    };
    constexpr size_t inRow = 12;
    std::optional<size_t> unwanted;
    for (size_t i = 0; i < items.size(); ++i) {
        if (i % inRow) ImGui::SameLine(0, 3);
        if (itemButton(concat(i).c_str(), items[i])) change(i);
        if (ImGui::IsItemHovered() && ImGui::IsMouseReleased(ImGuiMouseButton_Right)) unwanted = i;
    }
    if (items.size() % inRow) ImGui::SameLine(0, 3);
    if (ImGui::Button("+", {30, 30})) change(items.size());
    if (!unwanted) return;
    SpawnConfig changed = spawn;
    (changed.*list).erase((changed.*list).begin() + long(*unwanted));
    tool().setSpawner(changed);
}

enum class PickChange { none, changed, unwanted };

// A row of the table; changes of the numbers go to `spawn`.
PickChange showPick(SpawnConfig& spawn, size_t at) {
    engine::SpawnPick& pick = spawn.picks[at];
    ImGui::TableNextColumn();
    if (itemButton("item", pick.itemId))
        chooseItem(true, [spawn, at](int item) {
            SpawnConfig other = spawn;
            other.picks[at].itemId = item;
            tool().setSpawner(other);
        });
    PickChange change = PickChange::none;
    const auto number = [&](const char* id, int& value, int least, int most) {
        ImGui::TableNextColumn();
        const auto typed = numberField(id, value, 56);
        if (!typed) return;
        value = std::clamp(*typed, least, most);
        change = PickChange::changed;
    };
    number("##weight", pick.chance, 1, 100);
    number("##board", pick.boardLimit, 0, 999);
    number("##level", pick.levelLimit, 0, 999);
    number("##ice", pick.iceShellLevel, 0, 2);
    ImGui::TableNextColumn();
    return ImGui::Button("x") ? PickChange::unwanted : change;
}

void showPickTable(const SpawnConfig& spawn) {
    ImGui::AlignTextToFramePadding();
    ImGui::Text("Then by chance, after each");
    ImGui::SameLine();
    SpawnConfig changed = spawn;
    bool isChanged = false;
    if (const auto number = numberField("plain pieces", spawn.interval, 40))
        changed.interval = std::clamp(*number, 0, 99), isChanged = true;
    if (ImGui::BeginTable("picks", 6, ImGuiTableFlags_SizingFixedFit)) {
        for (const char* title : {"", "%", "on board", "in level", "ice", ""}) ImGui::TableSetupColumn(title);
        ImGui::TableHeadersRow();
        std::optional<size_t> unwanted;
        for (size_t i = 0; i < spawn.picks.size(); ++i) {
            ImGui::PushID(int(i));
            const PickChange change = showPick(changed, i);
            if (change == PickChange::unwanted) unwanted = i;
            isChanged |= change != PickChange::none;
            ImGui::PopID();
        }
        ImGui::EndTable();
        if (unwanted) changed.picks.erase(changed.picks.begin() + long(*unwanted));
    }
    if (isChanged) tool().setSpawner(changed);
}

void showPicks(const SpawnConfig& spawn) {
    if (!spawn.picks.empty()) showPickTable(spawn);
    if (ImGui::Button("Add something that comes by chance"))
        chooseItem(true, [spawn](int item) {
            SpawnConfig more = spawn;
            more.picks.push_back({.chance = 30, .itemId = item});
            tool().setSpawner(more);
        });
}

}  // namespace

void showSpawner(const SpawnConfig& spawn) {
    const auto set = [&](auto change) {
        SpawnConfig changed = spawn;
        change(changed);
        tool().setSpawner(changed);
    };
    ImGui::TextUnformatted("First, in this order:");
    ImGui::PushID("first");
    showList(spawn, &SpawnConfig::itemIds);
    ImGui::PopID();
    if (!spawn.itemIds.empty()) {
        if (bool loop = spawn.loop; ImGui::Checkbox("again and again", &loop))
            set([=](SpawnConfig& changed) { changed.loop = loop, changed.loopTimes = 0; });
        ImGui::SameLine();
        if (!spawn.loop)
            if (const auto times = numberField("more times", spawn.loopTimes, 40))
                set([=](SpawnConfig& changed) { changed.loopTimes = std::clamp(*times, 0, 999); });
        if (spawn.loop) ImGui::NewLine();
    }
    showPicks(spawn);
    if (bool show = spawn.show; ImGui::Checkbox("can be seen, with pictures of:", &show))
        set([=](SpawnConfig& changed) {
            changed.show = show;
            if (!show) changed.previewIds.clear();
        });
    if (!spawn.show) return;
    ImGui::PushID("shown");
    showList(spawn, &SpawnConfig::previewIds);
    ImGui::PopID();
}

}  // namespace tools::panels

#endif
