// What texts on the screen say in the player's language.
#include "game/config/localization.h"

#include "game/config/config_manager.h"
#include "game/ui/time_text.h"
#include "platform/drawing/text.h"
#include "tests/game/started_game.h"

using namespace game;

class Texts : public StartedGame {
  protected:
    ~Texts() override { Localization::SwitchLanguage("en"); }
};

TEST_F(Texts, FollowTheLanguage) {
    Text& label = createObject("Label").add<Text>();
    label.setText(Localization::With("IDS_COMMON_LEVELENDWINDOW_WIN_1", 12));
    Localization::SwitchLanguage("en");
    EXPECT_EQ(label.shownText(), "Level 12");
    const float english = label.preferredWidth();

    Localization::SwitchLanguage("Spain");
    EXPECT_EQ(label.shownText(), "Nivel 12");
    EXPECT_NE(label.preferredWidth(), english) << "what is drawn follows too";
    EXPECT_EQ(player().GetLanguage(), "Spain");

    EXPECT_EQ(Localization::Get("Play"), "Play");
    EXPECT_EQ(Localization::Get(""), "");
    EXPECT_EQ(Localization::Get("IDS_NO_SUCH_KEY"), "IDS_NO_SUCH_KEY");
}

TEST_F(Texts, ExistInEveryLanguage) {
    for (const std::string_view file : LanguageConfMan::languages) {
        std::string language(file);
        std::ranges::replace(language, '_', '-');
        Localization::SwitchLanguage(language);
        EXPECT_NE(Localization::Get("IDS_UI_SETTINGS"), "IDS_UI_SETTINGS") << language;
        EXPECT_EQ(Localization::language(), language);
    }
}

TEST_F(Texts, TellHowLongSomethingLasts) {
    const struct {
        int seconds;
        std::string_view clock, brief, days;
    } cases[] = {
        {0, "00:00", "00:00", "Ended"},   {59, "00:59", "00:59", "00:59"},
        {600, "10:00", "10:00", "10:00"}, {3661, "01:01:01", "1h01", "01:01:01"},
        {86400, "24:00:00", "1d", "1d"},  {90061, "25:01:01", "1d1h", "1d 1h"},
    };
    for (const auto& row : cases) {
        EXPECT_EQ(timeText(row.seconds), row.clock);
        EXPECT_EQ(ConvertSecondsToFormat(row.seconds), row.brief);
        EXPECT_EQ(ChangeTimeToString(row.seconds), row.days);
    }
    Localization::SwitchLanguage("Germany");
    EXPECT_EQ(minutesText(90), "1h30min");
    Localization::SwitchLanguage("Japanese");
    EXPECT_EQ(ConvertSecondsToFormat(3661), "1時間1分");
}
