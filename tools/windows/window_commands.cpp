// Lines of driver scripts for whoever makes or changes windows, as tools/windows/pictures.script.
//
//   language NAME            the texts of another language
//   window TEMPLATE          opens one, which stays
//   windows FOLDER [PART]    a picture of each window, or of those whose template's name has PART in it
#include <algorithm>

#include "game/config/localization.h"
#include "game/ui/windows.h"
#include "platform/app/application.h"
#include "platform/base/log.h"
#include "platform/driver/driver.h"
#include "platform/storage/files.h"
#include "tools/windows/all_windows.h"

namespace tools {

namespace {

void takePictures(Driver& driver, const ScriptWords& words) {
    const std::filesystem::path folder = words.text(0);
    std::filesystem::create_directories(folder);
    openWindows(words.count() > 1 ? words.text(1) : "", [&](const std::string& name) {
        driver.runSeconds(1.5);
        Application::shared().savePicture(folder / (name + ".png"));
    });
}

const DriverCommand commands[] = {
    {"language", "NAME",
     [](Driver&, const ScriptWords& words) {
         std::string table = words.text(0);
         std::ranges::replace(table, '-', '_');
         if (!Files::shared().hasApplicationFile(concat("GameData/", table, ".data")))
             throw ScriptError("there is no such language");
         game::Localization::switchLanguage(words.text(0));
     }},
    {"window", "TEMPLATE",
     [](Driver& driver, const ScriptWords& words) {
         if (!game::Windows::open(Template(words.text(0)), true, "CanvasH"))
             throw ScriptError("there is no such window");
         driver.runFrames(2);
     }},
    {"windows", "FOLDER [PART]", &takePictures},
};

}  // namespace

}  // namespace tools
