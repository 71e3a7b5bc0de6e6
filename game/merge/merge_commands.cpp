// Lines of driver scripts for the merge game's board, whose cells count from 0 at the upper left, row by row,
// and the panel with which testers lay things there.
#include "game/merge/merge_panel.h"
#include "platform/base/log.h"
#include "platform/drawing/canvas.h"
#include "platform/driver/driver.h"
#include "platform/ui/developer_panels.h"

namespace game {

namespace {

MergePanel& panel() {
    if (!MergePanel::current) throw ScriptError("the merge game isn't open");
    return *MergePanel::current;
}

Vec2 screenPlace(int cell) {
    const Object& cells = panel().board();
    return Canvas::rootOf(cells)->worldToScreen(cells.toWorld(ChequerItem::placeOf(cell)));
}

const DriverCommand merge("merge", "CELL [CELL]", [](Driver& driver, const ScriptWords& words) {
    const Vec2 from = screenPlace(words.integer(0));
    if (words.count() > 1) return driver.drag(from, screenPlace(words.integer(1)));
    driver.tap(from);
    driver.runFrames(3);
    driver.tap(from);
});

const DriverCommand put("garden", "KIND [bubble]", [](Driver&, const ScriptWords& words) {
    const auto kind = engine::enumByName<MergeDragItemType>(words.text(0));
    if (!kind) throw ScriptError(concat("nothing in the garden is called ", words.text(0)));
    panel().put({*kind, false, false, words.count() > 1});
});

#ifdef JEWELS_QA
const DeveloperPanel gardenPanel("Garden", [] {
    if (!MergePanel::current) return ImGui::TextUnformatted("The magic garden isn't open.");
    static bool inBubble = false;
    for (const bool better : {false, true}) {
        if (ImGui::Button(better ? "golden box" : "box")) {
            MergeGame::Instance().addBox(better);
            MessageCenter::Instance().SendMessage(OnRefreshBoxNum);
        }
        ImGui::SameLine();
    }
    ImGui::Checkbox("in a bubble", &inBubble);
    for (int kind = 1; kind < mergeKinds; ++kind) {
        constexpr int inRow = 6;
        if (kind % inRow != 1) ImGui::SameLine();
        const std::string name(engine::enumName(MergeDragItemType(kind)));
        if (ImGui::Button(name.c_str())) panel().put({MergeDragItemType(kind), false, false, inBubble});
    }
});
#endif

}  // namespace

}  // namespace game
