#include "game/ui/board_number.h"
#include "tests/platform/world_fixture.h"

class SpriteFont : public WorldTest {};

TEST_F(SpriteFont, DigitsAreCentredAndUsedAgain) {
    platform::Object& counter = platform::createObject("Counter");
    auto& font = counter.add<game::BoardNumber>();
    const auto shown = [&] {
        std::string text;
        for (const platform::Object* digit : counter.children())
            if (digit->active())
                text += platform::concat(digit->get<platform::SpriteRenderer>()->picture.name(), "@",
                                         int(digit->localPosition().x * 100), " ");
        return text;
    };
    font.displayNumber(305, {});
    EXPECT_EQ(shown(), "digit3@-50 digit0@0 digit5@50 ");
    font.displayNumber(7, {});
    EXPECT_EQ(shown(), "digit7@0 ");
    EXPECT_EQ(counter.childCount(), 3);
}
