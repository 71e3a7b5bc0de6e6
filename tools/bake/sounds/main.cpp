// bake_sounds SOURCES OUTPUT MADE: makes NAME.ogg in the folder OUTPUT for every sound that the .sound files
// in the folder SOURCES describe. The file MADE remembers what each was made from, so that only changed
// sounds are made again, and sounds that are gone are deleted.
#include <algorithm>
#include <fstream>
#include <iostream>
#include <iterator>
#include <mutex>

#include "tools/bake/on_all_cores.h"
#include "tools/bake/sounds/encode.h"
#include "tools/bake/sounds/level.h"

namespace tools::sounds {
namespace {

namespace fs = std::filesystem;

uint64_t fingerprint(std::string_view text, uint64_t start = 14695981039346656037u) {
    for (unsigned char c : text) start = (start ^ c) * 1099511628211u;
    return start;
}

uint64_t ownFingerprint() {
    std::ifstream program("/proc/self/exe", std::ios::binary);
    std::string bytes{std::istreambuf_iterator<char>(program), {}};
    return fingerprint(bytes);
}

int bake(const fs::path& sources, const fs::path& output, const fs::path& madeFile) {
    Library library = readLibrary(sources);
    for (const std::string& problem : library.problems) std::cerr << problem << '\n';
    if (!library.problems.empty()) return 1;

    std::map<std::string, uint64_t> before, now;
    std::ifstream madeBefore(madeFile);
    for (std::string name; madeBefore >> name >> before[name];) continue;

    fs::create_directories(output);
    uint64_t own = ownFingerprint();
    std::vector<const Sound*> changed;
    for (const Sound& sound : library.sounds) {
        now[sound.name] = fingerprint(sound.text, own);
        if (before[sound.name] != now[sound.name] || !fs::exists(output / (sound.name + ".ogg"))) {
            changed.push_back(&sound);
        }
    }
    for (const auto& [name, made] : before) {
        if (!name.empty() && !now.contains(name)) fs::remove(output / (name + ".ogg"));
    }

    // The longest first, so that no processor is left alone with a tune at the end.
    std::ranges::sort(changed, std::greater(), [](const Sound* sound) { return sound->notes.size(); });
    bool failed = false;
    std::mutex printing;
    onAllCores(changed.size(), [&](size_t i) {
        try {
            Samples samples = render(*changed[i]);
            level(samples, changed[i]->loudness);
            writeOgg(samples, output / (changed[i]->name + ".ogg"));
        } catch (const std::exception& error) {
            std::lock_guard lock(printing);
            std::cerr << changed[i]->name << ": " << error.what() << '\n';
            failed = true;
        }
    });
    if (failed) return 1;

    std::ofstream made(madeFile);
    for (const auto& [name, print] : now) made << name << ' ' << print << '\n';
    return made.flush() ? 0 : 1;
}

}  // namespace
}  // namespace tools::sounds

int main(int count, char** arguments) {
    if (count != 4) {
        std::cerr << "usage: bake_sounds SOURCES OUTPUT MADE\n";
        return 2;
    }
    return tools::sounds::bake(arguments[1], arguments[2], arguments[3]);
}
