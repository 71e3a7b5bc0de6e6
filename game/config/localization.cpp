#include "game/config/localization.h"

#include <algorithm>
#include <optional>
#include <set>

#include "engine/core/stored_value.h"
#include "game/config/tables.h"
#include "platform/base/log.h"
#include "platform/drawing/fonts.h"
#include "platform/drawing/text.h"
#include "platform/drawing/text_layout.h"
#include "platform/services/device.h"

namespace game::Localization {

namespace {

constexpr std::string_view prefix = "IDS_";

engine::Stored<std::string> chosenLanguage{"Language_1_8_6"};

struct Language {
    std::string_view system, name;
};
constexpr Language languages[] = {
    {"ChineseSimplified", "zh-Hans"},
    {"Chinese", "zh-Hans"},
    {"ChineseTraditional", "Tzh-Hans"},
    {"English", "en"},
    {"Russian", "Russia"},
    {"German", "Germany"},
    {"French", "France"},
    {"Italian", "Italy"},
    {"Spanish", "Spain"},
    {"Portuguese", "Portugal"},
    {"Polish", "Polish"},
    {"Japanese", "Japanese"},
    {"Korean", "Korean"},
    {"Indonesian", "Indonesian"},
    {"Turkish", "Turkish"},
};

struct LanguageFont {
    std::string_view language, font;
};
// The others are written in "round".
constexpr LanguageFont fonts[] = {
    {"zh-Hans", "simplified"}, {"Tzh-Hans", "traditional"}, {"Japanese", "japanese"}, {"Korean", "korean"}};

// The texts of the current language; none before the first question.
std::optional<TextDict>& dictionary() {
    static std::optional<TextDict> texts;
    return texts;
}

OtherKeys& otherKeys() {
    static OtherKeys keys;
    return keys;
}

// A language without a file leaves the texts as they are.
void load(std::string_view language) {
    std::string file(language);
    std::ranges::replace(file, '-', '_');
    std::optional<TextDict> texts = Tables::instance().loadLanguage(file);
    if (texts) dictionary() = std::move(texts);
    if (!dictionary()) dictionary().emplace();
    const auto* own = std::ranges::find(fonts, language, &LanguageFont::language);
    const auto words = dictionary()->find("IDS_WHOLE_WORDS");
    platform::setWholeWords(words == dictionary()->end() ? "" : words->second);
    platform::setDefaultFont(platform::FontName(own == std::end(fonts) ? "round" : own->font));
}

const std::string* find(std::string_view key) {
    if (!dictionary()) load(language());
    const TextDict& texts = *dictionary();
    const auto other = otherKeys().find(key);
    const std::string text(other == otherKeys().end() ? key : other->second);
    if (const auto mobile = texts.find(text + " Mobile"); mobile != texts.end()) return &mobile->second;
    const auto found = texts.find(text);
    return found != texts.end() ? &found->second : nullptr;
}

// Of an unknown one the player sees the key itself.
std::string lookUp(std::string_view key) {
    if (const std::string* text = find(key)) return *text;
    static std::set<std::string, std::less<>> reported;
    if (!reported.contains(key)) platform::logWarning("No text \"", *reported.emplace(key).first, "\"");
    return std::string(key);
}

// "1 star to go", where the language has a text of its own for that.
std::string lookUpForOne(std::string_view key) {
    const std::string* own = find(std::string(key) + " One");
    return own ? *own : lookUp(key);
}

[[maybe_unused]] const bool shown = (platform::setTextTranslation(&translate), true);

}  // namespace

std::string translate(std::string_view key) {
    if (!key.starts_with(prefix)) return std::string(key);
    const std::vector<std::string_view> parts = platform::split(key, '\x1f');
    if (parts.size() == 1) return lookUp(parts[0]);
    const std::string text = parts[1] == "1" ? lookUpForOne(parts[0]) : lookUp(parts[0]);

    std::vector<std::string> words;
    for (size_t i = 1; i < parts.size(); ++i) words.push_back(translate(parts[i]));
    std::vector<platform::FormatArgument> arguments;
    for (const std::string& word : words) {
        const auto number = platform::parseInt(word);
        arguments.push_back(number ? platform::FormatArgument(*number) : std::string_view(word));
    }
    return platform::formatText(text, arguments);
}

void replaceKeys(OtherKeys others) {
    if (others == otherKeys()) return;
    otherKeys() = std::move(others);
    platform::setTextTranslation(&translate);
}

std::string language() {
    if (std::ranges::find(languages, chosenLanguage.get(), &Language::name) == std::end(languages)) {
        const std::string system = platform::Device::shared().language();
        const auto* known = std::ranges::find(languages, system, &Language::system);
        chosenLanguage = std::string(known == std::end(languages) ? "en" : known->name);
    }
    return chosenLanguage;
}

void switchLanguage(std::string_view language) {
    load(language);
    chosenLanguage = std::string(language);
    platform::setTextTranslation(&translate);
}

}  // namespace game::Localization
