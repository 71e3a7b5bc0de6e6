#include "game/config/level_text_file.h"

#include "platform/base/text.h"
#include "platform/storage/files.h"

namespace game {

std::string readLevelText(std::string_view folder, std::string_view file) {
    return platform::Files::shared()
        .readApplicationFile(platform::format("{0}/{1}", folder, file))
        .value_or("");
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
