#include "engine/core/level_start.h"

#include "engine/core/goods_type.h"
#include "engine/core/hooks.h"

namespace engine {

constinit const std::array<LevelStart::Booster, 3> LevelStart::boosters = {{
    {GameEnum::GoodsType::linePre, &LevelStart::line},
    {GameEnum::GoodsType::doubleMissilePre, &LevelStart::bomb},
    {GameEnum::GoodsType::windMillPre, &LevelStart::colorBomb},
}};

void LevelStart::choose(int number, GameEnum::LevelCategory kind) {
    chosen = {.number = number, .kind = kind};
    BoardHooks::instance().completeStart(chosen);
}

bool LevelStart::hasTutorial() const { return BoardHooks::instance().hasLesson(*this); }

}  // namespace engine
