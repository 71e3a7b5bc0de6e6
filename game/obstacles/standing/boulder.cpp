// A boulder of several cells. When it breaks, a smaller rock lies in each of them.
#include "engine/board/level_data.h"
#include "engine/board/live_level.h"
#include "engine/level/level_controller.h"
#include "game/obstacles/crate.h"

namespace game {

using namespace engine;

class Boulder : public Crate {
    COMPONENT(Boulder, Crate)
  public:
    int createItemId = -1;  // of those; none for -1

  protected:
    void remove(int blowIndex) override;
};

DESCRIBE(Boulder) { c.field("createItemId", &Boulder::createItemId); }

// What broke it doesn't hit them, too.
void Boulder::remove(int blowIndex) {
    Crate::remove(blowIndex);
    if (createItemId == -1) return;
    for (const auto& part : itemConfig()->footprintCells()) {
        const int c = column + part.column, r = row + part.row;
        const auto made = LevelCell::createItem(createItemId, c, r, false);
        if (!made || !made->block) continue;
        liveBoard().setMiddleBlock(made->block.get(), c, r);
        if (auto* rock = dynamic_cast<Crate*>(made->block.get())) {
            rock->ownBlowIndex = blowIndex;
            rock->hits = hits;
        }
    }
}

}  // namespace game
