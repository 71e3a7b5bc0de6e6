// "--level 25" begins the game as a player who has come so far, with data of its own; and the panel
// "Account", for what happens to such a player's data in the cloud.
#include <iostream>

#include "engine/core/game_config.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/account/fire_base_database_handle.h"
#include "game/account/third_part_login.h"
#include "platform/app/application.h"
#include "platform/base/text.h"
#include "platform/services/device.h"
#include "platform/ui/developer_panels.h"

namespace tools {

namespace {

using platform::Application;

engine::VavaraZodadaData& player() { return engine::VavaraZodadaData::Instance(); }

const bool offered = [] {
    Application::shared().addOption("level", "NUMBER", "begin as a player who has come so far",
                                    [](std::string_view text) {
                                        Application& application = Application::shared();
                                        const int level = int(platform::parseInt(text).value_or(0));
                                        if (level < 1) {
                                            std::cerr << "\"" << text << "\" is no level\n";
                                            return application.quit(2);
                                        }
                                        application.name += "-edit";
                                        application.onStart = [before = application.onStart, level] {
                                            before();
                                            player().firstLoading = 1;
                                            player().completedLevel = level - 1;
                                            player().SaveOpendedLevel(level);
                                        };
                                    });
    return true;
}();

#ifdef JEWELS_QA
const platform::DeveloperPanel panel("Account", [] {
    game::ThirdPartLogin& account = game::ThirdPartLogin::Instance();
    if (!game::ThirdPartLogin::isOffered())
        return ImGui::TextUnformatted("There is no login. The panel \"Services\" makes one.");
    ImGui::Text("%s",
                account.IsFacebookLogin() ? account.firebaseUserName.get().c_str() : "Nobody is logged in.");
    if (!account.IsFacebookLogin()) {
        if (ImGui::Button("Log in")) account.LoginThirdPart();
        return;
    }
    if (ImGui::Button("Log out")) account.Logout();
    if (ImGui::Button("Compare with the cloud")) account.GetGameDataFromFirebase();
    ImGui::SameLine();
    if (ImGui::Button("Write to the cloud"))
        game::FirebaseDatabaseHandle::Instance().LocalSaveData2Firebase();
    if (ImGui::Button("As a new player, on this device")) player().PrepareGameDataInit();
});
#endif

}  // namespace

}  // namespace tools
