// What texts on the screen say in the player's language.
#include "game/config/localization.h"

#include "game/config/language_table.h"
#include "game/config/tables.h"
#include "game/ui/time_text.h"
#include "platform/drawing/text.h"
#include "tests/game/started_game.h"

using namespace game;

class Texts : public StartedGame {
  protected:
    ~Texts() override { Localization::switchLanguage("en"); }
};

TEST_F(Texts, FollowTheLanguage) {
    Text& label = createObject("Label").add<Text>();
    label.setText(Localization::with("IDS_COMMON_LEVELENDWINDOW_WIN_1", 12));
    Localization::switchLanguage("en");
    EXPECT_EQ(label.shownText(), "Level 12");
    const float english = label.preferredWidth();

    Localization::switchLanguage("Spain");
    EXPECT_EQ(label.shownText(), "Nivel 12");
    EXPECT_NE(label.preferredWidth(), english) << "what is drawn follows too";
    EXPECT_EQ(Localization::language(), "Spain");

    EXPECT_EQ(Localization::translate("Play"), "Play");
    EXPECT_EQ(Localization::translate(""), "");
    EXPECT_EQ(Localization::translate("IDS_NO_SUCH_KEY"), "IDS_NO_SUCH_KEY");
}

TEST_F(Texts, ExistInEveryLanguage) {
    for (const std::string_view file : LanguageTable::languages) {
        std::string language(file);
        std::ranges::replace(language, '_', '-');
        Localization::switchLanguage(language);
        EXPECT_NE(Localization::translate("IDS_UI_SETTINGS"), "IDS_UI_SETTINGS") << language;
        EXPECT_EQ(Localization::language(), language);
    }
}

TEST_F(Texts, AreInTheDevicesLanguageUntilThePlayerChooses) {
    const struct {
        std::string system, language;
    } cases[] = {{"Turkish", "Turkish"}, {"ChineseTraditional", "Tzh-Hans"}, {"Swedish", "en"}};
    for (const auto& c : cases) {
        auto device = std::make_unique<ScriptedDevice>();
        device->languageName = c.system;
        Device::replace(std::move(device));
        for (const std::string_view stored : {"", "Frnace"}) {
            Settings::shared().setText("Language_1_8_6", stored);
            EXPECT_EQ(Localization::language(), c.language);
        }
    }
    Settings::shared().setText("Language_1_8_6", "France");
    EXPECT_EQ(Localization::language(), "France");
}

TEST_F(Texts, TellHowLongSomethingLasts) {
    const struct {
        int seconds;
        std::string_view clock, brief, days;
    } cases[] = {
        {0, "00:00", "00:00", "Ended"},   {59, "00:59", "00:59", "00:59"},
        {600, "10:00", "10:00", "10:00"}, {3661, "01:01:01", "1h01m", "01:01:01"},
        {86400, "24:00:00", "1d", "1d"},  {90061, "25:01:01", "1d1h", "1d 1h"},
    };
    for (const auto& row : cases) {
        EXPECT_EQ(timeText(row.seconds), row.clock);
        EXPECT_EQ(shortTimeText(row.seconds), row.brief);
        EXPECT_EQ(timeAsText(row.seconds), row.days);
    }
    Localization::switchLanguage("Germany");
    EXPECT_EQ(minutesText(90), "1h30min");
    Localization::switchLanguage("Japanese");
    EXPECT_EQ(shortTimeText(3661), "1時間1分");
}
