// What most sources that know JSON do with it. Nobody calls this: it is precompiled, so that the library's templates are
// instantiated once, and not again in each source.
#pragma once

#include "platform/storage/json.h"

namespace platform {

inline std::string usesOfJson(Json value, const std::string& text, int number, float fraction, const char* word)
{
    value["number"] = number;
    value["fraction"] = fraction;
    value["text"] = text;
    value["word"] = word;
    value["flag"] = value.contains("other");
    value[text] = Json{{"number", number}, {"text", text}, {"list", Json::array()}, {"object", Json::object()}};
    value["list"].push_back(value);
    value["list"].push_back(number);
    for (const Json& one : value.at("list"))
        number += one.value("number", 0);
    std::string found = value.value("text", text) + value.value("word", word);
    for (const auto& [name, one] : value.items())
        found += one.is_string() ? one.get<std::string>() : name;
    if (const auto at = value.find("flag"); at != value.end() && at->get<bool>() && at->get<int>() == number)
        value.erase("flag");
    return found + value.dump();
}

}  // namespace platform
