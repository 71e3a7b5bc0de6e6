// Every window in every language: its texts fit.
#include <gmock/gmock.h>

#include "game/config/language_conf.h"
#include "game/ui/localization.h"
#include "tests/game/ads.h"
#include "tests/game/started_game.h"
#include "tools/windows/all_windows.h"

class AllWindows : public StartedGame {};

TEST_F(AllWindows, HaveRoomForEveryLanguage) {
    player().openedLevel = 22;
    player().firstLoading = 1;
    const Ads ads;
    const Store store;  // with all that windows offer
    platform::loadScene("LevelMap 1");
    runFrames(2);
    int windows = 0;
    for (const std::string_view file : game::LanguageConfMan::languages) {
        std::string language(file);
        std::ranges::replace(language, '_', '-');
        game::Localization::SwitchLanguage(language);
        tools::openWindows("", [&](const std::string& name) {
            runFrames(2);
            ++windows;
            EXPECT_THAT(tools::crampedTexts(), testing::IsEmpty()) << name << " in " << language;
        });
    }
    EXPECT_GT(windows, 14);
    game::Localization::SwitchLanguage("en");
}
