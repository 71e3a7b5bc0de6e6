#include "platform/base/text.h"

#include <charconv>
#include <cmath>

namespace platform {

namespace {

// Without an exponent wherever a person would write none.
template <class T>
std::string shortestText(T value) {
    if (value == 0) return "0";
    const T size = std::abs(value);
    const bool plain = size >= T(1e-5) && size < T(1e15);
    char buffer[64];
    const auto end = plain ? std::to_chars(buffer, buffer + sizeof buffer, value, std::chars_format::fixed)
                           : std::to_chars(buffer, buffer + sizeof buffer, value);
    return {buffer, end.ptr};
}

// Halves are rounded away from zero, as players expect of prices and percentages.
std::string fixedText(double value, int decimals) {
    const double scale = std::pow(10, decimals);
    const double scaled = std::round(value * scale);
    char buffer[512];
    const auto end =
        std::to_chars(buffer, buffer + sizeof buffer, std::isfinite(scaled) ? scaled / scale : value,
                      std::chars_format::fixed, decimals);
    return {buffer, end.ptr};
}

// Adds zeros in front until there are `digits` before the decimal point.
void padDigits(std::string& number, size_t digits) {
    const size_t first = number.starts_with('-') ? 1 : 0;
    const size_t there = std::min(number.find('.'), number.size()) - first;
    if (there < digits) number.insert(first, digits - there, '0');
}

template <class T>
std::string plainText(T value) {
    if constexpr (std::is_same_v<T, int64_t>)
        return std::to_string(value);
    else
        return numberText(value);
}

template <class T>
std::string numberWithFormat(T value, std::string_view form) {
    if (form.starts_with('D')) {
        std::string text = fixedText(double(value), 0);
        if constexpr (std::is_same_v<T, int64_t>) text = std::to_string(value);
        padDigits(text, size_t(std::clamp<int64_t>(parseInt(form.substr(1)).value_or(0), 0, 99)));
        return text;
    }
    if (form == "P") return fixedText(double(value) * 100, 2) + '%';
    if (form.find_first_not_of("0#.") != form.npos) return plainText(value);

    // Zeros are digits that are always written, "#" ones that are left out at the end of a fraction.
    const size_t point = std::min(form.find('.'), form.size());
    const std::string_view whole = form.substr(0, point);
    const std::string_view fraction = form.substr(std::min(point + 1, form.size()));
    std::string text;
    if constexpr (std::is_same_v<T, int64_t>) {
        text = std::to_string(value);
        if (!fraction.empty()) text.append(".").append(fraction.size(), '0');
    } else {
        text = fixedText(value, int(std::min<size_t>(fraction.size(), 15)));
    }
    for (size_t i = fraction.size(); i > 0 && fraction[i - 1] == '#' && text.back() == '0'; --i)
        text.pop_back();
    if (text.back() == '.') text.pop_back();
    padDigits(text, size_t(std::count(whole.begin(), whole.end(), '0')));
    return text;
}

void appendArgument(std::string& result, const FormatArgument& argument, std::string_view form) {
    std::visit(
        [&](const auto& value) {
            if constexpr (std::is_same_v<std::decay_t<decltype(value)>, std::string_view>)
                result += value;
            else
                result += form.empty() ? plainText(value) : numberWithFormat(value, form);
        },
        argument);
}

}  // namespace

std::string formatText(std::string_view pattern, std::span<const FormatArgument> arguments) {
    std::string result;
    result.reserve(pattern.size() + 16);
    while (!pattern.empty()) {
        const size_t open = std::min(pattern.find('{'), pattern.size());
        result += pattern.substr(0, open);
        pattern.remove_prefix(open);
        const size_t close = pattern.find('}');
        if (close == pattern.npos) {
            result += pattern;
            break;
        }
        const std::string_view inside = pattern.substr(1, close - 1);
        const size_t colon = std::min(inside.find(':'), inside.size());
        const auto index = parseInt(inside.substr(0, colon));
        if (index && *index >= 0 && size_t(*index) < arguments.size()) {
            appendArgument(result, arguments[size_t(*index)],
                           inside.substr(std::min(colon + 1, inside.size())));
            pattern.remove_prefix(close + 1);
        } else {
            result += '{';
            pattern.remove_prefix(1);
        }
    }
    return result;
}

std::string numberText(double value) { return shortestText(value); }
std::string numberText(float value) { return shortestText(value); }

std::optional<int64_t> parseInt(std::string_view text) {
    int64_t value = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc{} || end != text.data() + text.size()) return {};
    return value;
}

std::optional<double> parseNumber(std::string_view text) {
    double value = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc{} || end != text.data() + text.size() || !std::isfinite(value)) return {};
    return value;
}

std::vector<std::string_view> split(std::string_view text, char separator) {
    std::vector<std::string_view> parts;
    while (true) {
        const size_t end = text.find(separator);
        parts.push_back(text.substr(0, end));
        if (end == text.npos) return parts;
        text.remove_prefix(end + 1);
    }
}

std::string_view trim(std::string_view text) {
    constexpr std::string_view blanks = " \t\r\n\f\v";
    const size_t first = text.find_first_not_of(blanks);
    if (first == text.npos) return {};
    return text.substr(first, text.find_last_not_of(blanks) - first + 1);
}

}  // namespace platform
