#include "platform/storage/settings.h"

#include <algorithm>
#include <limits>
#include <system_error>

#include "platform/base/clock.h"
#include "platform/base/log.h"
#include "platform/storage/file_writer.h"
#include "platform/storage/files.h"
#include "platform/storage/json.h"
#include "platform/storage/latest_date.h"

namespace platform {

namespace {

namespace fs = std::filesystem;

// Sorted by key: quick to look up in with thousands of keys, and easy to compare.
using SortedJson = nlohmann::json;

fs::path currentFile() { return Files::shared().userFolder() / "settings.json"; }
fs::path copyFile() { return Files::shared().userFolder() / "settings.previous.json"; }

// Why the file can't be used; empty when `result` holds its settings.
std::string readSettings(const fs::path& path, SortedJson& result) {
    const auto text = readFile(path);
    if (!text) return "it can't be read";
    try {
        result = SortedJson::parse(*text);
    } catch (const SortedJson::exception& error) {  // also of numbers too large for any type
        return std::string(reasonOf(error));
    }
    return result.is_object() ? "" : "it holds no settings";
}

void keepAside(const fs::path& path, std::string_view reason) {
    std::string date = Clock::shared().local().text();
    std::replace_if(
        date.begin(), date.end(), [](char c) { return c == '/' || c == ':' || c == ' '; }, '-');
    const fs::path aside = path.parent_path() / concat(path.stem().string(), ".damaged-", date, ".json");
    std::error_code error;
    fs::rename(path, aside, error);
    logError(
        "The settings in ", path.string(), " are damaged: ", reason,
        error ? "; they can't be moved aside: " + error.message() : "; they are kept as " + aside.string());
}

}  // namespace

Settings& Settings::shared() {
    static Settings settings;
    return settings;
}

void Settings::load() {
    values_.clear();
    changed_ = false;
    SortedJson stored = SortedJson::object();
    for (const fs::path& path : {currentFile(), copyFile()}) {
        std::error_code error;
        if (!fs::exists(path, error)) continue;
        const std::string reason = readSettings(path, stored);
        if (reason.empty()) break;
        keepAside(path, reason);
        stored = SortedJson::object();
    }
    for (const auto& [key, value] : stored.items()) {
        if (value.is_number_integer())
            values_[key] = value.get<int64_t>();
        else if (value.is_number_float())
            values_[key] = value.get<double>();
        else if (value.is_string())
            values_[key] = value.get<std::string>();
        else
            logWarning("The setting ", key, " is neither a number nor a text and was left out");
    }
}

int Settings::getInt(std::string_view key, int fallback) const {
    using Limits = std::numeric_limits<int>;
    return int(std::clamp<int64_t>(getInt64(key, fallback), Limits::min(), Limits::max()));
}

int64_t Settings::getInt64(std::string_view key, int64_t fallback) const {
    const auto found = values_.find(key);
    if (found == values_.end()) return fallback;
    if (const auto* whole = std::get_if<int64_t>(&found->second)) return *whole;
    const auto* fraction = std::get_if<double>(&found->second);
    constexpr double limit = 9.2e18;
    return fraction ? int64_t(std::clamp(*fraction, -limit, limit)) : fallback;
}

float Settings::getFloat(std::string_view key, float fallback) const {
    const auto found = values_.find(key);
    if (found == values_.end()) return fallback;
    if (const auto* fraction = std::get_if<double>(&found->second)) return float(*fraction);
    const auto* whole = std::get_if<int64_t>(&found->second);
    return whole ? float(*whole) : fallback;
}

std::string Settings::getText(std::string_view key, std::string_view fallback) const {
    const auto found = values_.find(key);
    const auto* text = found == values_.end() ? nullptr : std::get_if<std::string>(&found->second);
    return text ? *text : std::string(fallback);
}

bool Settings::has(std::string_view key) const { return values_.contains(key); }

void Settings::setInt(std::string_view key, int64_t value) { store(key, value); }
void Settings::setFloat(std::string_view key, float value) { store(key, double(value)); }
void Settings::setText(std::string_view key, std::string_view value) { store(key, std::string(value)); }

void Settings::store(std::string_view key, Stored value) {
    const auto found = values_.find(key);
    if (found == values_.end())
        values_.emplace(key, std::move(value));
    else if (found->second == value)
        return;
    else
        found->second = std::move(value);
    changed_ = true;
}

void Settings::remove(std::string_view key) {
    const auto found = values_.find(key);
    if (found == values_.end()) return;
    values_.erase(found);
    changed_ = true;
}

void Settings::copyTo(Json& record, std::string_view word) const {
    for (const auto& [key, value] : values_)
        if (key.find(word) != key.npos) std::visit([&](const auto& v) { record[key] = v; }, value);
}

void Settings::takeFrom(const Json& record, std::string_view word) {
    changed_ |= std::erase_if(values_, [&](const auto& setting) {
                    return setting.first.find(word) != setting.first.npos;
                }) > 0;
    for (const auto& [key, value] : record.items()) {
        if (key.find(word) == key.npos) continue;
        if (value.is_number_integer()) setInt(key, value.get<int64_t>());
        if (value.is_number_float()) setFloat(key, value.get<float>());
        if (value.is_string()) setText(key, value.get<std::string>());
    }
}

void Settings::clear() {
    changed_ = changed_ || !values_.empty();
    values_.clear();
}

bool Settings::writeIfChanged() {
    // Tests and tools without a user folder keep nothing.
    if (!changed_ || Files::shared().userFolder().empty()) return true;
    const std::string now = Clock::shared().utc().text();
    setText(written, now);
    setText(latestDate, std::max(getText(latestDate), now));
    SortedJson stored = SortedJson::object();
    for (const auto& [key, value] : values_) std::visit([&](const auto& v) { stored[key] = v; }, value);
    std::string text = stored.dump(1, '\t', false, SortedJson::error_handler_t::replace);

    const std::string reason = tryReplaceFile(currentFile(), text, Disk::dontWait);
    // Tried again every frame, but told once.
    if (!reason.empty() && !failed_) logError("Can't write ", currentFile().string(), ": ", reason);
    failed_ = !reason.empty();
    changed_ = failed_;
    // Should the power fail before the file has reached the disk, this one has.
    if (!failed_) FileWriter::shared().write(copyFile(), std::move(text));
    return !failed_;
}

}  // namespace platform
