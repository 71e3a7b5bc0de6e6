// A boulder of several cells. When it breaks, a smaller rock lies in each of them.
#include "engine/board/level_data.h"
#include "engine/level/level_controller.h"
#include "game/obstacles/ele_crate.h"

namespace game {

using namespace engine;

class EleBoulder : public EleCrate {
    COMPONENT(EleBoulder, EleCrate)
  public:
    int createItemId = -1;  // of those; none for -1

  protected:
    void remove(int mortalStrikeIndex) override;
};

DESCRIBE(EleBoulder) { c.field("createItemId", &EleBoulder::createItemId); }

// What broke it doesn't hit them, too.
void EleBoulder::remove(int mortalStrikeIndex) {
    EleCrate::remove(mortalStrikeIndex);
    if (createItemId == -1) return;
    for (const auto& part : itemConfig()->footprintCells()) {
        const int c = column + part.column, r = row + part.row;
        const auto made = LevelCell::createItem(createItemId, c, r, false);
        if (!made || !made->block) continue;
        LevelController::current->level->setMiddleBlock(made->block.get(), c, r);
        if (auto* rock = dynamic_cast<EleCrate*>(made->block.get())) {
            rock->createdByRocketGunIndex = mortalStrikeIndex;
            rock->hits = hits;
        }
    }
}

}  // namespace game
