// The light that power-ups throw on the cells that they reach: all at once under a blast, one after another
// along a beam. One of it stands in the play scene and answers the effects' events; others call it
// themselves.
#pragma once

#include <span>
#include <string_view>

#include "engine/core/cell.h"
#include "engine/core/event_system.h"

namespace engine {

class CellHighlights : public Component {
    COMPONENT(CellHighlights, Component)
  public:
    static inline Ref<CellHighlights> current;

    static void AddCellHighlight(int column, int row, std::string_view ActName);  // cells of the board only
    static void CellHighlightEffect(std::span<const KwVector2Int> posList);
    // From a cell along its row or column, as fast as a line clears it.
    void AddCellHighlights(int column, int row, bool Horizontal) { start(sweep(column, row, Horizontal)); }

    void onCreate() override;
    void onDestroy() override { events.unregisterFor(*this); }

  private:
    Sequence sweep(int column, int row, bool Horizontal);
    void onBeam(const Payload& payload);
    void onBlast(const Payload& payload);
    static const EventTable<CellHighlights> events;
};

}  // namespace engine
