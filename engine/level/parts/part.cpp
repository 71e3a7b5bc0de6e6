#include "engine/level/parts/part.h"

#include "engine/level/level_controller.h"

namespace engine {

JewelPool& LevelPart::pieces() const { return *controller.jewelPool; }
SequenceHandle LevelPart::start(Sequence sequence) const { return controller.start(std::move(sequence)); }

}  // namespace engine
