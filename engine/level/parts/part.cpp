#include "engine/level/parts/part.h"

#include "engine/level/level_controller.h"

namespace engine {

Level& LevelPart::level() const { return *controller.level; }
JewelPool& LevelPart::pieces() const { return *controller.jewelPool; }
SequenceHandle LevelPart::start(Sequence sequence) const { return controller.start(std::move(sequence)); }

}  // namespace engine
