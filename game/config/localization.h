// The words of the player's language. Code and templates write the key of a text, which begins with "IDS_",
// and every Text on the screen shows what the language has for it, also after a switch:
//
//   label->setText("IDS_UI_PLAY");
//   label->setText(Localization::with("IDS_COMMON_LEVELENDWINDOW_WIN_1", level));  // "Level {0}"
//
// The texts stand in content/tables/texts.
#pragma once

#include <concepts>
#include <map>
#include <string>
#include <string_view>

#include "platform/base/text.h"

namespace game::Localization {

// The text of a key. Whatever is no key, or a key that the language doesn't have, comes back as it is.
std::string translate(std::string_view key);

// From now on these keys read as others do: live events have a second name for some time of the year.
using OtherKeys = std::map<std::string, std::string, std::less<>>;
void replaceKeys(OtherKeys others);

// A key together with what stands in the places {0}, {1}... of its text: a key again, that is, which follows
// the language. The values may be keys themselves.
template <class... Values>
std::string with(std::string_view key, const Values&... values) {
    std::string whole(key);
    const auto add = [&whole](const auto& value) {
        whole += '\x1f';
        if constexpr (std::is_arithmetic_v<std::decay_t<decltype(value)>>)
            whole += platform::numberText(double(value));
        else
            whole += std::string_view(value);
    };
    (add(values), ...);
    return whole;
}

// "en", "zh-Hans", "France"...: the player's choice, or at first that of the device.
std::string language();
void switchLanguage(std::string_view language);

}  // namespace game::Localization
