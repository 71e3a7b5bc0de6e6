#include "engine/level/parts/part.h"

#include "engine/level/level_controller.h"

namespace engine {

JewelPool& LevelPart::pieces() const { return *liveLevel().pieces; }
SequenceHandle LevelPart::start(Sequence sequence) const { return controller.start(std::move(sequence)); }

}  // namespace engine
