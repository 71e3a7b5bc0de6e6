#include <algorithm>

#include "engine/core/table_file.h"
#include "game/config/language_table.h"
#include "platform/scene/content_check.h"
#include "tables/Language_generated.h"

namespace game {

namespace {

// Texts that templates and scenes ask for.
const platform::ContentCheck keys([](std::span<const platform::WrittenField> fields) {
    std::optional<TextDict> english;
    for (const platform::WrittenField& field : fields) {
        if (!field.text.starts_with("IDS_")) continue;
        if (!english) english = LanguageTable().load("en", engine::TableFile::read("GameData/en.data"));
        if (!english->contains(field.text)) field.fault("there is no text of that key");
    }
});

// The tables write a line break as a backslash and an n.
std::string withLineBreaks(std::string_view text) {
    std::string broken;
    for (size_t end; (end = text.find("\\n")) != text.npos; text.remove_prefix(end + 2))
        broken.append(text.substr(0, end)).push_back('\n');
    return broken.append(text);
}

}  // namespace

TextDict LanguageTable::load(std::string_view language, const engine::TableFile& file) const {
    if (std::ranges::find(languages, language) == std::end(languages)) return {};
    auto rows = file.rows<LanguageListFlatBuf>([](const LanguageFlatBuf& row) {
        return std::pair(engine::tableText(row.ID()), withLineBreaks(engine::tableText(row.Localiztion())));
    });
    TextDict texts;
    for (auto& [key, text] : rows)
        if (!key.empty()) texts.emplace(std::move(key), std::move(text));  // the first of a key stays
    return texts;
}

}  // namespace game
