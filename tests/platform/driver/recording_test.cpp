#include "platform/driver/recording.h"

#include <gmock/gmock.h>

#include <sstream>

#include "platform/drawing/camera.h"
#include "platform/drawing/sprite_renderer.h"
#include "platform/drawing/text.h"
#include "platform/services/device.h"
#include "platform/sound/mixer.h"
#include "tests/platform/world_fixture.h"

using namespace platform;
using testing::AllOf;
using testing::HasSubstr;
using testing::Not;

class RecordingTest : public WorldTest {
  protected:
    // Three frames of a small world, with a change after the first. Returns their number, and what was
    // written about the last two.
    std::pair<uint64_t, std::string> record(const std::function<void()>& change) {
        World::shared().clear();
        voice.setClip(Sound("JewelSwapSound"));
        voice.stop();
        clone(makeTemplate("scene", R"(<object>
            <object name="Camera"><Camera halfHeight="8"/>
                <object name="Canvas"><Canvas fills="view"/>
                    <object name="Label" size="200 60"><Text text="3"/></object></object></object>
            <object name="Low"><SpriteRenderer picture="white" size="2 2"/></object>
            <object name="High"><SpriteRenderer picture="white" size="1 1" order="1"/></object>
            <object name="Hidden"><SpriteRenderer picture="white" size="1 1" visible="false"/></object>
            </object>)"));
        std::ostringstream file;
        Recording recording(&file);
        runFrames();
        file.str("");
        change();
        runFrames(2);
        return {recording.number(), file.str()};
    }
    Voice voice;
    static SpriteRenderer& sprite(const char* name) { return *findObject(name)->get<SpriteRenderer>(); }
};

TEST_F(RecordingTest, TellsWhatCanBeSeenOrHeardAndNothingElse) {
    const auto [usual, nothing] = record([] {});
    EXPECT_EQ(nothing, "");
    EXPECT_EQ(record([] {}).first, usual);

    const struct {
        std::function<void()> change;
        testing::Matcher<std::string> written;
    } cases[] = {
        {[] {
             sprite("Low").color = {1, 0, 0, 0.5f};
         },
         AllOf(HasSubstr("Low white at"), HasSubstr("#ff000080"))},
        {[] {
             findObject("High")->setPosition({1, 0, 0});
         },
         AllOf(HasSubstr("High white at 660 960, 120 x 120"), Not(HasSubstr("Low white")))},
        {[] { sprite("Low").order = 2; }, HasSubstr(", over Object(Clone)/High")},
        {[] { findObject("Label")->get<Text>()->setText("8"); }, HasSubstr("Label \"8\" at")},
        {[] { destroy(findObject("High")); }, HasSubstr("gone: Object(Clone)/High")},
        {[] {
             Camera::main()->shake = {0.5f, 0};
         },
         AllOf(HasSubstr("shaken by 0.5 0"), Not(HasSubstr("white")))},
        {[this] { voice.play(); }, HasSubstr("sound JewelSwapSound, volume")},
        {[] { Device::shared().vibrate(25); }, HasSubstr("vibration, 25 ms")},
    };
    for (const auto& c : cases) {
        const auto [number, lines] = record(c.change);
        EXPECT_NE(number, usual) << lines;
        EXPECT_THAT(lines, c.written);
    }
    const auto unseen = record([] {
        findObject("Hidden")->setPosition({1, 0, 0});
        findObject("Low")->setName("Lower");
    });
    EXPECT_EQ(unseen, std::pair(usual, std::string()));
}
