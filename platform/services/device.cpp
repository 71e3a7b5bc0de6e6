/*
 * Answers the game's questions about the machine from what the system offers: environment
 * variables, /proc, uname, the network interfaces and the disk. The helpers at the top read these
 * sources, and the methods of Device turn the results into answers, often with a fallback where a
 * source is silent. Amounts of memory and disk space are read afresh on each call, while
 * uniqueId() keeps its result in a member and in the user folder. An address to be opened must
 * pass the check in openAddress() before openWithSystem() hands it to SDL.
 */
#include "platform/services/device.h"

#include <SDL.h>
#include <arpa/inet.h>
#include <curl/curl.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <sys/utsname.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <limits>
#include <random>

#include "platform/base/log.h"
#include "platform/base/text.h"
#include "platform/storage/files.h"

namespace platform {

namespace {

struct Language {
    std::string_view code;
    const char* name;
};
constexpr Language languages[] = {
    {"en", "English"},  {"ru", "Russian"}, {"de", "German"},     {"fr", "French"},
    {"it", "Italian"},  {"es", "Spanish"}, {"pt", "Portuguese"}, {"pl", "Polish"},
    {"ja", "Japanese"}, {"ko", "Korean"},  {"id", "Indonesian"}, {"tr", "Turkish"},
};

// Of a locale such as "de_DE.UTF-8"; none for languages that the game isn't made for.
const char* languageOf(std::string_view locale) {
    // Cuts off region, encoding and variant: "de_DE.UTF-8" leaves "de". Without such a mark the
    // whole text is the code.
    const std::string_view code = locale.substr(0, locale.find_first_of("_.@"));
    if (code == "zh") {
        // Which script is meant depends on the region, so here the whole locale is compared:
        // "zh_TW.UTF-8" is traditional, "zh_CN" or a bare "zh" simplified.
        const bool traditional = std::ranges::any_of(std::array{"zh_TW", "zh_HK", "zh_MO"},
                                                     [&](auto place) { return locale.starts_with(place); });
        return traditional ? "ChineseTraditional" : "ChineseSimplified";
    }
    const auto* found = std::ranges::find(languages, code, &Language::code);
    return found == std::end(languages) ? nullptr : found->name;
}

// What the user wants to read, best first, as all programs take it: LANGUAGE lists several, unless the others
// ask for none. Empty when nothing is said.
std::vector<std::string_view> wantedLocales() {
    const auto read = [](const char* variable) {
        // A string_view can't be made from null, so a variable that isn't set counts as empty.
        const char* value = std::getenv(variable);
        return std::string_view(value ? value : "");
    };
    std::string_view locale;
    // The first one that isn't empty wins, so LC_ALL goes before LC_MESSAGES and that before LANG.
    for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"})
        if (locale.empty()) locale = read(variable);
    // With these two LANGUAGE isn't even read. "C.UTF-8" is milder: it adds no language of its
    // own, but LANGUAGE still counts.
    if (locale == "C" || locale == "POSIX") return {};
    // The views point into the environment itself and hold only until it is changed.
    std::vector<std::string_view> wanted = split(read("LANGUAGE"), ':');
    if (!locale.starts_with("C.")) wanted.push_back(locale);
    // An empty entry left in the list would count as a wish, and language() would say "Unknown" in
    // place of "English" when nothing is set.
    std::erase(wanted, "");
    return wanted;
}

// The rest of the first line of `file` that begins with `key`, without blanks and a colon in front.
std::string systemValue(const char* file, std::string_view key) {
    std::ifstream lines(file);
    for (std::string line; std::getline(lines, line);) {
        if (!line.starts_with(key)) continue;
        // With the key "MemTotal", the line "MemTotal:   16384 kB" gives "16384 kB".
        const size_t start = line.find_first_not_of(" \t:", key.size());
        return start == line.npos ? std::string() : line.substr(start);
    }
    return {};
}

// The system writes its amounts as "1234 kB".
int64_t systemBytes(const char* file, std::string_view key) {
    const std::string value = systemValue(file, key);
    // "16384 kB" is cut at the blank and gives 16384 * 1024 = 16777216. A missing file or key
    // leaves an empty value and so 0.
    return parseInt(std::string_view(value).substr(0, value.find(' '))).value_or(0) * 1024;
}

// Calls `use` with each address of a network interface that is up.
template <class Use>
void forEachAddress(Use use) {
    ifaddrs* list = nullptr;
    if (getifaddrs(&list) != 0) return;
    for (const ifaddrs* entry = list; entry; entry = entry->ifa_next)
        if (entry->ifa_addr && (entry->ifa_flags & IFF_UP)) use(*entry);
    freeifaddrs(list);
}

}  // namespace

std::unique_ptr<Device> Device::makeDefault() { return std::make_unique<Device>(); }

std::string Device::language() const {
    const std::vector<std::string_view> wanted = wantedLocales();
    if (wanted.empty()) return "English";
    // A language that the game lacks is passed over for the next wish: "sv:de" in LANGUAGE gives
    // "German".
    for (const std::string_view locale : wanted)
        if (const char* name = languageOf(locale)) return name;
    return "Unknown";
}

std::string Device::applicationId() const { return "jewels.game"; }

std::string Device::appVersion() const { return JEWELS_VERSION; }

int Device::versionCode() const {
    int64_t code = 0;
    // Each part after the first takes two decimal digits: "1.4.12" goes from 1 to 104 to 10412.
    // The order of versions holds only while those parts stay below 100.
    for (const std::string_view part : split(JEWELS_VERSION, '.'))
        code = code * 100 + parseInt(part).value_or(0);
    return int(code);
}

std::string Device::uniqueId() const {
    constexpr std::string_view file = "device_id";
    // Kept here as well: where nothing can be stored it must at least stay the same until the end.
    if (!id_.empty()) return id_;
    Files& files = Files::shared();
    // A file that can't be read or holds only blanks counts as none, and a new id is made and
    // written below.
    if (files.hasUserFile(file)) id_ = trim(files.readUserFile(file).value_or(""));
    if (!id_.empty()) return id_;
    // Not from the game's generator, which gives the same numbers to everybody with the same seed.
    std::random_device random;
    for (int i = 0; i < 4; ++i) {
        // Room for eight hexadecimal digits and the closing zero. The padding with zeros keeps
        // each part at full length, so a new id has 32 digits.
        char part[9];
        std::snprintf(part, sizeof part, "%08x", random());
        id_ += part;
    }
    files.writeUserFile(file, id_);
    return id_;
}

std::string Device::name() const {
    char name[256] = {};
    // One byte less than the zeroed buffer, so that a name cut short still ends in a zero.
    gethostname(name, sizeof name - 1);
    return name;
}

std::string Device::operatingSystem() const {
    utsname system{};
    uname(&system);
    return concat(system.sysname, " ", system.release);
}

std::string Device::processor() const {
    const std::string model = systemValue("/proc/cpuinfo", "model name");
    if (!model.empty()) return model;
    utsname system{};
    uname(&system);
    return system.machine;
}

int64_t Device::memorySize() const { return systemBytes("/proc/meminfo", "MemTotal"); }
int64_t Device::availableMemory() const { return systemBytes("/proc/meminfo", "MemAvailable"); }
int64_t Device::processMemory() const { return systemBytes("/proc/self/smaps_rollup", "Pss:"); }

int64_t Device::freeDiskSpace() const {
    std::error_code error;
    const auto space = std::filesystem::space(Files::shared().userFolder(), error);
    // An unknown amount counts as plenty, so that a comparison with the space needed doesn't fail
    // for want of an answer.
    return error ? std::numeric_limits<int64_t>::max() : int64_t(space.available);
}

bool Device::networkReachable() const {
    bool reachable = false;
    forEachAddress([&](const ifaddrs& entry) {
        const int family = entry.ifa_addr->sa_family;
        // An IP address on an interface other than the loopback is enough. Nothing is sent, so
        // this doesn't tell whether any server can be reached.
        if ((family == AF_INET || family == AF_INET6) && !(entry.ifa_flags & IFF_LOOPBACK)) reachable = true;
    });
    return reachable;
}

std::string Device::networkAddress() const {
    char text[INET_ADDRSTRLEN] = {};
    forEachAddress([&](const ifaddrs& entry) {
        if (entry.ifa_addr->sa_family != AF_INET) return;
        inet_ntop(AF_INET, &reinterpret_cast<const sockaddr_in*>(entry.ifa_addr)->sin_addr, text,
                  sizeof text);
    });
    return text;
}

std::string mailAddress(std::string_view to, std::string_view subject, std::string_view body) {
    const auto encode = [](std::string_view text) {
        // A blank becomes "%20" and "&" becomes "%26", so that the text can't end its own field.
        // The result belongs to the library, hence the copy before it is freed.
        char* escaped = curl_easy_escape(nullptr, text.data(), int(text.size()));
        const std::string encoded = escaped;
        curl_free(escaped);
        return encoded;
    };
    return concat("mailto:", to, "?subject=", encode(subject), "&body=", encode(body));
}

void Device::vibrate(int milliseconds) {
    lastVibration_ = milliseconds;
    ++vibrations_;
}

bool Device::openAddress(std::string_view address) {
    const bool known = address.starts_with("https://") || address.starts_with("mailto:");
    // Refuses blanks and control characters and, where char is signed, bytes beyond ASCII too, as
    // they are negative. mailAddress() escapes subject and body but not the recipient, which must
    // pass as it is.
    const bool printable =
        std::all_of(address.begin(), address.end(), [](char c) { return c > ' ' && c != 127; });
    if (!known || !printable) {
        logWarning("The address ", address, " is neither a web nor a mail address and isn't opened");
        return false;
    }
    return openWithSystem(std::string(address));
}

bool Device::openWithSystem(const std::string& address) {
    if (SDL_OpenURL(address.c_str()) == 0) return true;
    logWarning("Can't open ", address, ": ", SDL_GetError());
    return false;
}

}  // namespace platform
