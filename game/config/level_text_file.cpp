#include "game/config/level_text_file.h"

#include <filesystem>

#include "engine/core/hooks.h"
#include "platform/base/text.h"
#include "platform/storage/files.h"

namespace game {

namespace {

std::filesystem::path inWorkFolder(std::string_view file) {
    return std::filesystem::path(engine::KwMapDataDelegate::Instance().getLevelWorkDir()) / file;
}

}  // namespace

std::string readLevelText(std::string_view folder, std::string_view file, bool isEditor) {
    const auto text =
        isEditor ? platform::readFile(inWorkFolder(file))
                 : platform::Files::shared().readApplicationFile(platform::format("{0}/{1}", folder, file));
    return text.value_or("");
}

void writeLevelText(std::string_view file, std::string_view text) {
    platform::replaceFile(inWorkFolder(file), text);
}

bool readNumbers(std::span<const std::string_view> fields, std::span<int> numbers) {
    for (size_t i = 0; i < numbers.size(); ++i) {
        const auto number = platform::parseInt(platform::trim(fields[i]));
        if (!number || *number != int(*number)) return false;
        numbers[i] = int(*number);
    }
    return true;
}

}  // namespace game
