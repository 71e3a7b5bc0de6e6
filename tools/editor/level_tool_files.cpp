// The part of LevelTool that makes, renames and removes levels.
#include <algorithm>

#include "platform/base/log.h"
#include "platform/storage/files.h"
#include "tools/editor/level_tool.h"

namespace tools {

using platform::concat;

namespace {

constexpr std::string_view ending = ".level";

std::string withEnding(const std::string& name) {
    return name.ends_with(ending) ? name : concat(name, ending);
}

std::string emptyLevel(LevelTool::Cell size) {
    std::string text = "moves 60\nstars 1000 2000\n";
    if (const std::string screens = LevelTool::usualScreens(size.y); !screens.empty())
        text += concat("screens ", screens, "\n");
    text += "\nboard\n";
    for (int row = 0; row < size.y; ++row) {
        text += ' ';
        for (int column = 0; column < size.x; ++column) text += " .";
        text += '\n';
    }
    return text;
}

}  // namespace

bool LevelTool::create(const std::string& wanted, Cell size) {
    const std::string name = withEnding(wanted);
    auto names = files_.names();
    names.push_back(name);
    if (const std::string fault = files_.faultOf(names); !fault.empty())
        message_ = "Not made: " + fault;
    else if (!fits(size))
        message_ = "Not made: a board has 1 to 9 columns and 1 to 20 rows";
    else if (!platform::replaceFile(files_.pathOf(name), emptyLevel(size)))
        message_ = concat("Not made: ", files_.pathOf(name).string(), " can't be written");
    else
        return open(name);
    return false;
}

bool LevelTool::renameFile(const std::string& name, const std::string& to) {
    std::error_code error;
    std::filesystem::rename(files_.pathOf(name), files_.pathOf(to), error);
    if (error) message_ = concat(name, " can't be renamed: ", error.message());
    return !error;
}

bool LevelTool::rename(const std::string& wanted) {
    const std::string name = withEnding(wanted), old = name_;
    if (name == old) return true;
    auto names = files_.names();
    std::erase(names, old);
    names.push_back(name);  // behind those whose number it may not take
    if (const std::string fault = files_.faultOf(names); !fault.empty()) {
        message_ = "Not renamed: " + fault;
        return false;
    }
    if (!renameFile(old, name)) return false;
    if (auto kept = unsaved_.extract(old)) {
        kept.key() = name;
        unsaved_.insert(std::move(kept));
        writeUnsaved();
    }
    return open(name);
}

bool LevelTool::removeLevel(bool withFile) {
    const std::string name = name_;
    auto names = files_.names();
    const auto at = std::ranges::find(names, name) - names.begin();
    std::erase(names, name);
    if (const std::string fault = files_.faultOf(names); !fault.empty() || names.empty()) {
        message_ = "Not deleted: " + (fault.empty() ? "it is the only level" : fault);
        return false;
    }
    std::string kept = name + ".off";
    for (int i = 2; std::filesystem::exists(files_.pathOf(kept)); ++i) kept = concat(name, ".off", i);
    if (!renameFile(name, kept)) return false;
    if (withFile) std::filesystem::remove(files_.pathOf(kept));
    unsaved_.erase(name);
    writeUnsaved();
    open(names[std::min(size_t(at), names.size() - 1)]);
    message_ = name + (withFile ? " is deleted" : " is gone; its file is kept as " + kept);
    return true;
}

}  // namespace tools
