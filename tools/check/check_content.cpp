#include "tools/check/check_content.h"

#include "platform/base/log.h"
#include "platform/scene/templates.h"
#include "platform/storage/files.h"

namespace tools {

int checkContent(const std::filesystem::path& dataFolder) {
    Files::shared().setApplicationFolder(dataFolder);
    int faults = 0;
    const int listener =
        addLogListener([&](const LogMessage& message) { faults += message.level == LogLevel::error; });

    Templates& templates = Templates::shared();
    templates.forgetAll();
    std::vector<WrittenField> fields;
    templates.onField = [&](const WrittenField& field) { fields.push_back(field); };
    const Files& files = Files::shared();
    for (const std::string& name : files.findApplicationFiles("templates", ".xml"))
        templates.find(Template(name));
    for (const std::string& name : files.findApplicationFiles("scenes", ".xml")) templates.findScene(name);
    templates.onField = nullptr;
    for (const ContentCheck::Check& check : ContentCheck::all()) check(fields);

    removeLogListener(listener);
    return faults;
}

}  // namespace tools
