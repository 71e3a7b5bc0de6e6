#include "tools/autoplay/auto_test_display.h"

#include "platform/base/log.h"
#include "tools/autoplay/auto_test_robot.h"

namespace tools {

DESCRIBE(AutoTestDisplay) {
    c.field("time", &AutoTestDisplay::time).field("buttons", &AutoTestDisplay::buttons);
    c.operation("MakeMove", &AutoTestDisplay::makeMove);
    c.operation("GoBack", &AutoTestDisplay::goBack);
}

void AutoTestDisplay::onStart() { buttons->setActive(AutoTestRobot::instance().steps()); }

void AutoTestDisplay::onUpdate() {
    const int seconds = AutoTestRobot::instance().levelSeconds();
    if (std::exchange(shownSeconds_, seconds) == seconds) return;
    time->setText(concat("Cur leve use time:", seconds, "s"));
}

void AutoTestDisplay::makeMove() { AutoTestRobot::instance().step(); }
void AutoTestDisplay::goBack() { AutoTestRobot::instance().quit(); }

}  // namespace tools
