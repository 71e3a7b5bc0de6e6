// What lies in the chosen cell, layer by layer.
#ifdef JEWELS_QA

#include "tools/editor/panels/parts.h"

namespace tools::panels {

namespace {

const ToolPanel cell("Cell", beside(Side::right, 0.65f, 1), [] {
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
});

}  // namespace

}  // namespace tools::panels

#endif
