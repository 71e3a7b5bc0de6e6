// Texts: numbered formats as the tables and languages write them, numbers in one fixed form, splitting.
#pragma once

#include <concepts>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace platform {

using FormatArgument = std::variant<int64_t, double, float, std::string_view>;

// Replaces "{0}", "{1:00}", "{0:0.0}", "{0:D2}", "{0:P}" (12.34%) by the arguments. An index without an
// argument stays as it stands.
std::string formatText(std::string_view pattern, std::span<const FormatArgument> arguments);

template <class... Args>
std::string format(std::string_view pattern, const Args&... args) {
    auto wrap = [](const auto& value) -> FormatArgument {
        using T = std::decay_t<decltype(value)>;
        if constexpr (std::is_floating_point_v<T>)
            return value;
        else if constexpr (std::is_integral_v<T> || std::is_enum_v<T>)
            return int64_t(value);
        else
            return std::string_view(value);
    };
    const FormatArgument list[] = {wrap(args)..., FormatArgument{int64_t(0)}};
    return formatText(pattern, {list, sizeof...(args)});
}

// The shortest text that reads back as the same number: 4.99 -> "4.99", 10 -> "10".
std::string numberText(double value);
std::string numberText(float value);

// Whole-text parsers, independent of the language; none when anything is left over or out of range.
std::optional<int64_t> parseInt(std::string_view text);
std::optional<double> parseNumber(std::string_view text);

// The parts point into `text`, which therefore can't be a temporary.
std::vector<std::string_view> split(std::string_view text, char separator);
template <std::same_as<std::string> T>
void split(T&& text, char separator) = delete;
std::string_view trim(std::string_view text);

}  // namespace platform
