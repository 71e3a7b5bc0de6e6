#include "tools/check/check_content.h"

#include <gmock/gmock.h>

#include "platform/scene/world.h"
#include "tests/game/expected_errors.h"
#include "tests/platform/log_lines.h"
#include "tests/platform/temp_folder.h"

using namespace platform;

namespace {

class CheckedPart : public Component {
    COMPONENT(CheckedPart, Component)
  public:
    std::vector<Template> parts;
};
DESCRIBE(CheckedPart) { c.field("parts", &CheckedPart::parts); }

}  // namespace

TEST(CheckContent, NamesFileAndLineOfEachFault) {
    TempFolder folder;
    replaceFile(folder.path / "templates/ui/good.xml", "<object name='Good'/>");
    EXPECT_EQ(tools::checkContent(folder.path), 0);

    replaceFile(folder.path / "templates/ui/bad.xml",
                "<object>\n<CheckedPart parts='ui/good; ui/none'/></object>");
    replaceFile(folder.path / "templates/ui/moving.xml",
                "<object><object name='Lid'/>\n<ClipPlayer><clip name='Open'><track on='Lid' alpha='0: 1'/>"
                "<track on='Lit' alpha='0: 1'/></clip></ClipPlayer></object>");
    replaceFile(folder.path / "scenes/Start.xml", "<scene><Unknown/></scene>");
    const ExpectedErrors faults("");
    LogLines log;
    EXPECT_EQ(tools::checkContent(folder.path), 4);
    EXPECT_THAT(log.lines, testing::IsSupersetOf(
                               {"scenes/Start.xml:1: there is no component class Unknown",
                                "templates/ui/bad.xml:2: CheckedPart.parts: there is no template ui/none",
                                "templates/ui/moving.xml:2: ClipPlayer.inside: there is no object Lit"}));
}
