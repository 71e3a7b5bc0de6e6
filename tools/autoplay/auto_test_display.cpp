#include "tools/autoplay/auto_test_display.h"

#include "platform/base/log.h"
#include "tools/autoplay/auto_test_robot.h"

namespace tools {

DESCRIBE(AutoTestDisplay) {
    c.field("time", &AutoTestDisplay::time).field("buttons", &AutoTestDisplay::buttons);
    c.operation("SwipJewel", &AutoTestDisplay::SwipJewel);
    c.operation("Return", &AutoTestDisplay::Return);
}

void AutoTestDisplay::onStart() { buttons->setActive(AutoTestRobot::Instance().steps()); }

void AutoTestDisplay::onUpdate() {
    const int seconds = AutoTestRobot::Instance().levelSeconds();
    if (std::exchange(shownSeconds_, seconds) == seconds) return;
    time->setText(concat("Cur leve use time:", seconds, "s"));
}

void AutoTestDisplay::SwipJewel() { AutoTestRobot::Instance().step(); }
void AutoTestDisplay::Return() { AutoTestRobot::Instance().Quit(); }

}  // namespace tools
