// What nearly all sources include, of the system and of platform/scene: it is compiled once for all of them.
// A change to a header of ours that is named here builds everything anew.
#pragma once

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <coroutine>
#include <cstdint>
#include <cstring>
#include <deque>
#include <filesystem>
#include <functional>
#include <initializer_list>
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <sstream>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <unordered_map>
#include <utility>
#include <variant>
#include <vector>

#include "platform/scene/object.h"
#include "platform/storage/json.h"

// Nobody calls these: they are what most sources do with the templates of libraries, which so are
// instantiated here and not once more in each source.
namespace platform::precompiled {

inline std::string json(Json value, const std::string& text, int number, float fraction, const char* word) {
    value["number"] = number;
    value["fraction"] = fraction;
    value["text"] = text;
    value["word"] = word;
    value["flag"] = value.contains("other");
    value[text] =
        Json{{"number", number}, {"text", text}, {"list", Json::array()}, {"object", Json::object()}};
    value["list"].push_back(value);
    value["list"].push_back(number);
    for (const Json& one : value.at("list")) number += one.value("number", 0);
    std::string found = value.value("text", text) + value.value("word", word);
    for (const auto& [name, one] : value.items()) found += one.is_string() ? one.get<std::string>() : name;
    if (const auto at = value.find("flag"); at != value.end() && at->get<bool>() && at->get<int>() == number)
        value.erase("flag");
    return found + value.dump();
}

inline std::string containers(std::vector<std::function<void()>> calls, std::unordered_map<int, bool> flags,
                              std::map<int, std::string> names, std::vector<std::shared_ptr<void>> kept) {
    calls.push_back(calls.back());
    kept.push_back(kept.back());
    std::vector<const std::function<void()>*> pointers;
    pointers.push_back(&calls.front());
    const std::function<void()> none = nullptr;
    const std::optional<int> number = int(pointers.size());
    std::optional<std::string> text;
    if (!none) text = "none";
    std::vector<int> numbers{1, 2};
    numbers.push_back(*number);
    std::vector<std::string> words{names[1]};
    words.push_back(names[2]);
    flags[numbers[1]] = true;
    std::ostringstream out;
    out << *text << words.front() << numbers.front() << flags.size() << 0.5f;
    return out.str();
}

}  // namespace platform::precompiled
