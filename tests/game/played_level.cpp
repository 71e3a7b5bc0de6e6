#include "tests/game/played_level.h"

DESCRIBE(JudgedLevel) {}

void JudgedLevel::takeOver() {
    platform::Object& manager = current->object();
    destroy(current.get());
    manager.add<JudgedLevel>();
}
