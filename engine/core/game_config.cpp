#include "engine/core/game_config.h"

#include <algorithm>
#include <cctype>

#include "platform/base/text.h"
#include "platform/storage/files.h"

namespace engine {

namespace {

struct TextSetting {
    std::string_view name;
    std::string GameConfig::*member;
};
const TextSetting texts[] = {
    {"GooglePlusURL", &GameConfig::storeUrl},
    {"FacebookPageURL", &GameConfig::facebookPageUrl},
    {"PrivacyURL", &GameConfig::privacyUrl},
    {"ServiceURL", &GameConfig::serviceUrl},
    {"Email", &GameConfig::email},
    {"EmailLog", &GameConfig::emailLog},
    {"EmailLevelTest", &GameConfig::emailLevelTest},
};

}  // namespace

GameConfig::GameConfig()
    : GameConfig(Files::shared().readApplicationFile("Data/GameConfig.txt").value_or("")) {}

GameConfig::GameConfig(std::string_view text) {
    for (std::string_view line : split(text, '\n')) {
        const size_t equals = line.find('=');
        if (equals == line.npos) continue;
        const std::string_view name = line.substr(0, equals), value = trim(line.substr(equals + 1));
        if (name == "isQa")
            isQA = std::ranges::equal(trim(value.substr(0, value.find('='))), std::string_view("true"), {},
                                      [](unsigned char c) { return std::tolower(c); });
        for (const TextSetting& setting : texts)
            if (name == setting.name) this->*setting.member = value;
    }
}

}  // namespace engine
