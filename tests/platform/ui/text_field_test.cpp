// A line that the player writes.
#include "platform/ui/text_field.h"

#include <gmock/gmock.h>

#include "tests/platform/interface_fixture.h"

using namespace platform;

// Builds a field of at most 6 letters with its text and caret, and a button elsewhere to tap.
class TextFieldTest : public InterfaceTest {
  protected:
    TextFieldTest() {
        show(
            "<object name='Field' size='500 90'><Image/><TextField label='@Text' caret='@Caret' longest='6'/>"
            "<object name='Text' size='460 70'><Text align='left'/></object>"
            "<object name='Caret' size='4 56'><Image/></object></object>"
            "<object name='Other' position='0 300' size='500 90'><Image/><Button/></object>");
        field = findObject("Field")->get<TextField>();
    }
    void type(std::string text) {
        Input::shared().add({InputEvent::Kind::typed, 0, {}, std::move(text)});
        runFrames();
    }
    void key(const char* name) {
        // The name must be one that keyNamed knows, since its result is used unchecked.
        Input::shared().add({InputEvent::Kind::keyDown, int64_t(*keyNamed(name)), {}});
        Input::shared().add({InputEvent::Kind::keyUp, int64_t(*keyNamed(name)), {}});
        runFrames(2);
    }
    TextField* field;
};

TEST_F(TextFieldTest, TakesWhatIsTypedWhileItIsWritten) {
    type("no");
    EXPECT_EQ(field->text(), "") << "nobody pressed it";
    tap({0, 0});
    type("Zoë");
    // Left puts the caret before the ë, Backspace takes the whole o, and é goes in its place: Zéë.
    key("Left");
    key("Backspace");
    type("é");
    EXPECT_EQ(field->text(), "Zéë");
    // The field is 500 wide, so -249 is just inside its left edge.
    tap({-249, 0});  // before the first letter
    type("¡");
    EXPECT_EQ(field->text(), "¡Zéë");
    EXPECT_GT(findObject("Caret")->position().x, findObject("Field")->position().x - 4);

    // A tap on something else ends the writing, and what is typed afterwards is lost.
    tap({0, 300});
    EXPECT_FALSE(field->writing());
    type("x");
    EXPECT_EQ(field->text(), "¡Zéë");
}

TEST_F(TextFieldTest, GivesASampleUpForWhatIsTyped) {
    field->setText("Player");
    field->isSample = true;
    tap({0, 0});
    EXPECT_EQ(field->text(), "Player");
    // The first letter replaces the whole sample; the next ones are added as usual.
    type("A");
    type("da");
    EXPECT_EQ(field->text(), "Ada");
}

TEST_F(TextFieldTest, KeepsToLettersAndItsLength) {
    // The limit counts letters, not bytes: six Japanese letters are kept although they take 18
    // bytes. Tabs, line breaks and other control marks are dropped.
    const std::pair<std::string, std::string> cases[] = {
        {"a\tb\nc\x7f", "abc"},
        {"abcdefgh", "abcdef"},
        {"日本語日本語日", "日本語日本語"},
        {"a\u202eb\u2028c", "abc"},  // marks that would turn the text around or break it
    };
    for (const auto& [written, kept] : cases) {
        field->setText(written);
        EXPECT_EQ(field->text(), kept);
    }
}
