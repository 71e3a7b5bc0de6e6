#include "tools/check/check_content.h"

#include <algorithm>

#include "platform/base/log.h"
#include "platform/scene/templates.h"
#include "platform/storage/files.h"

namespace tools {

using namespace platform;

namespace {

// The paths of all XML files in the folder and below it, without their ending; sorted.
std::vector<std::string> filesIn(const std::filesystem::path& folder) {
    std::vector<std::string> names;
    std::error_code error;  // a folder that isn't there has no files
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder, error))
        if (entry.path().extension() == ".xml")
            names.push_back(entry.path().lexically_relative(folder).replace_extension().string());
    std::sort(names.begin(), names.end());
    return names;
}

}  // namespace

int checkContent(const std::filesystem::path& dataFolder) {
    Files::shared().setApplicationFolder(dataFolder);
    int faults = 0;
    const int listener =
        addLogListener([&](const LogMessage& message) { faults += message.level == LogLevel::error; });

    Templates& templates = Templates::shared();
    templates.forgetAll();
    std::vector<WrittenField> fields;
    templates.onField = [&](const WrittenField& field) { fields.push_back(field); };
    for (const std::string& name : filesIn(dataFolder / "templates")) templates.find(Template(name));
    for (const std::string& name : filesIn(dataFolder / "scenes")) templates.findScene(name);
    templates.onField = nullptr;
    for (const ContentCheck::Check& check : ContentCheck::all()) check(fields);

    removeLogListener(listener);
    return faults;
}

}  // namespace tools
