// Pictures of windows, for whoever makes or changes them. Two lines for driver scripts:
//
//   language NAME            the texts of another language
//   windows FOLDER [PART]    opens each window whose template's name has PART in it over the present scene,
//   as a
//                            player might meet it, and leaves a picture of it in the folder
#include "engine/core/event_system.h"
#include "game/ui/localization.h"
#include "game/ui/popup.h"
#include "game/ui/popup_create.h"
#include "platform/app/application.h"
#include "platform/driver/driver.h"
#include "platform/scene/templates.h"
#include "platform/scene/world.h"
#include "platform/storage/files.h"

namespace tools {

namespace {

using namespace platform;
using namespace game;

// Windows that others fill before they show.
struct Opening {
    std::string_view name;
    void (*open)();
};
constexpr Opening openings[] = {
    {"keys/windows/msgBoxdlg",
     [] {
         const Callback nothing = [] {};
         engine::EventSystem::Instance().PushSynchronizationEvent(
             "EVENT_MSG_BOX_SHOW", "IDS_MSGBOX_TITLE", "IDS_LOAD_SAVE_LEVEL_DATA", "", nothing, nothing);
     }},
};

void openWindow(const std::string& name) {
    for (const Opening& opening : openings)
        if (opening.name == name) return opening.open();
    PopupCreate::OpenPopup(Template(name));
}

void closeAll() {
    for (Popup* popup : findComponents<Popup>()) destroyNow(&popup->object());
}

void takePictures(Driver& driver, const std::filesystem::path& folder, std::string_view part) {
    for (const std::string& name : Files::shared().findApplicationFiles("templates", ".xml")) {
        if (name.starts_with("parts/") || name.find(part) == name.npos) continue;
        const Object* original = Templates::shared().find(Template(name));
        if (!original || !original->get<Popup>()) continue;
        closeAll();
        openWindow(name);
        driver.runSeconds(1.5);
        std::filesystem::create_directories(folder);
        Application::shared().savePicture(folder / (original->name() + ".png"));
    }
    closeAll();
}

const DriverCommand commands[] = {
    {"language", "NAME",
     [](Driver&, const ScriptWords& words) { Localization::SwitchLanguage(words.text(0)); }},
    {"windows", "FOLDER [PART]",
     [](Driver& driver, const ScriptWords& words) {
         takePictures(driver, words.text(0), words.count() > 1 ? words.text(1) : "");
     }},
};

}  // namespace

}  // namespace tools
