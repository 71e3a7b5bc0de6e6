// The layers of the board: a click on a name chooses the one that is edited, its box shows and hides it.
#ifdef JEWELS_QA

#include "tools/editor/board/board_view.h"
#include "tools/editor/panels/parts.h"

namespace tools::panels {

namespace {

const ToolPanel layers("Layers", beside(Side::right, 0.51f, 0.67f), [] {
    constexpr int columns = 4;
    BoardView& view = BoardView::current;
    const float width = ImGui::GetContentRegionAvail().x / columns;
    int count = 0;
    const auto next = [&] {
        if (count % columns)
            ImGui::SameLine(width * float(count % columns) + ImGui::GetStyle().WindowPadding.x);
        ++count;
    };
    for (const auto& [layer, name] : layerNames) {
        next();
        ImGui::PushID(int(layer));
        if (bool shown = view.shows(layer); ImGui::Checkbox("##shown", &shown)) view.show(layer, shown);
        ImGui::SameLine(0, 4);
        if (ImGui::Selectable(name, tool().layer() == layer, 0, {width - 34, 0})) {
            tool().letGo();
            tool().setLayer(layer);
        }
        ImGui::PopID();
    }
    next();
    ImGui::Checkbox("Grid", &view.grid);
});

}  // namespace

}  // namespace tools::panels

#endif
