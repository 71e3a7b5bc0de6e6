#include "tools/levels/level_files.h"

#include <algorithm>

#include "platform/base/text.h"
#include "platform/storage/files.h"

namespace tools::levels {

namespace fs = std::filesystem;

fs::path LevelFiles::workFolder() {
    const std::string settings = platform::Files::shared().readApplicationFile("conf.ini").value_or("");
    constexpr std::string_view key = "WorkDir=";
    for (const std::string_view line : platform::split(settings, '\n'))
        if (line.starts_with(key) && fs::is_directory(platform::trim(line.substr(key.size()))))
            return platform::trim(line.substr(key.size()));
    throw Fault("the folder with the levels' sources, which data/conf.ini names as WorkDir, isn't there");
}

LevelFiles::LevelFiles(fs::path folder) : folder_(std::move(folder)) {
    for (const Statement& line : readSource(folder_ / "symbols.txt")) symbols_.define(line.head.text);
}

int LevelFiles::numberOf(std::string_view name) {
    name.remove_prefix(name.rfind('/') + 1);
    return int(platform::parseInt(name.substr(0, name.find_first_of("_."))).value_or(0));
}

std::vector<std::string> LevelFiles::names() const {
    std::vector<std::string> names;
    for (const auto& entry : fs::recursive_directory_iterator(folder_))
        if (entry.path().extension() == ".level") names.push_back(entry.path().lexically_relative(folder_));
    std::ranges::sort(names, {}, [](const std::string& name) {
        return std::tuple(fs::path(name).parent_path(), numberOf(name), name);
    });
    return names;
}

std::string LevelFiles::find(std::string_view wanted) const {
    const std::vector<std::string> all = names();
    const auto number = platform::parseInt(wanted);
    std::string found;
    for (const std::string& name : all) {
        const bool onMap = name.find('/') == name.npos;
        if (wanted == "last" ? onMap : number ? numberOf(name) == *number : name.find(wanted) != name.npos)
            found = name;
        if (!found.empty() && wanted != "last") break;
    }
    return found;
}

}  // namespace tools::levels
