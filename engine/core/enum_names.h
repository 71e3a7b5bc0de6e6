// Names and lists of enumeration members, for stored keys, reports, tables and the log. An enumeration takes
// part by a function enumMembersText(E) with its members as they stand in the source, "a = 0, b = 1"; every
// member has its number written out.
#pragma once

#include <algorithm>
#include <array>
#include <optional>
#include <string>
#include <string_view>

// An enumeration whose members can be listed and named at run time.
#define GAME_ENUM(name, ...)               \
    enum class name : int { __VA_ARGS__ }; \
    constexpr std::string_view enumMembersText(name) { return #__VA_ARGS__; }

namespace engine {

template <class E>
struct EnumMember {
    E value;
    std::string_view name;
};

namespace detail {

template <class E>
constexpr auto readEnumMembers() {
    constexpr std::string_view text = enumMembersText(E{});
    std::array<EnumMember<E>, size_t(std::count(text.begin(), text.end(), ',') + 1)> members{};
    size_t at = 0;
    for (auto& member : members) {
        const size_t equals = text.find(" = ", at);
        member.name = text.substr(at, equals - at);
        int value = 0;
        for (at = equals + 3; at < text.size() && text[at] != ','; ++at)
            value = value * 10 + (text[at] - '0');
        member.value = E(value);
        at += 2;  // ", "
    }
    return members;
}

}  // namespace detail

// The members in ascending order of their numbers.
template <class E>
inline constexpr auto enumMembers = detail::readEnumMembers<E>();

// The member's name; empty for a number without a member.
template <class E>
constexpr std::string_view enumName(E value) {
    for (const auto& member : enumMembers<E>)
        if (member.value == value) return member.name;
    return {};
}

// The member of exactly that name.
template <class E>
constexpr std::optional<E> enumByName(std::string_view name) {
    for (const auto& member : enumMembers<E>)
        if (member.name == name) return member.value;
    return std::nullopt;
}

}  // namespace engine
