// Fixture for interface elements: a canvas as large as the screen, 1080 by 1920, and a finger that goes
// through the game's real input. Places are screen pixels from the middle of the screen, as elements count
// theirs.
#pragma once

#include "platform/drawing/screen.h"
#include "platform/input/input.h"
#include "platform/ui/pointer.h"
#include "tests/platform/world_fixture.h"

class InterfaceTest : public WorldTest {
  protected:
    InterfaceTest() {
        platform::Input::shared().clear();
        platform::Pointers::shared().clear();
        platform::Screen::shared().setWindowSize(1080, 1920);
    }

    // The objects of a canvas, as in a template.
    platform::Object& show(std::string_view objects) {
        platform::clone(
            makeTemplate("interface", platform::concat("<object name='Camera' position='0 0 -9'><Camera/>"
                                                       "<object name='Canvas'><Canvas fills='view'/>",
                                                       objects, "</object></object>")));
        runFrames();
        return *platform::findObject("Canvas");
    }

    void finger(platform::InputEvent::Kind kind, platform::Vec2 at, int id = 0) {
        platform::Input::shared().add({kind, id, at + platform::Vec2{540, 960}});
        runFrames();
    }
    void tap(platform::Vec2 at) {
        finger(platform::InputEvent::Kind::fingerDown, at);
        finger(platform::InputEvent::Kind::fingerUp, at);
    }
    // In steps of a frame each.
    void drag(platform::Vec2 from, platform::Vec2 to, int steps = 10, bool release = true) {
        finger(platform::InputEvent::Kind::fingerDown, from);
        for (int i = 1; i <= steps; ++i)
            finger(platform::InputEvent::Kind::fingerMove, lerp(from, to, float(i) / float(steps)));
        if (release) finger(platform::InputEvent::Kind::fingerUp, to);
    }
};
