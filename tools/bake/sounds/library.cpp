// Reads the .sound files; docs/content.md describes the format.
#include <algorithm>

#include "tools/bake/sounds/instrument_reader.h"
#include "tools/bake/sounds/sound_reader.h"

namespace tools::sounds {
namespace {

using SoundBlocks = std::map<std::string, const Block*>;

std::vector<Block> readFolder(const std::filesystem::path& folder, std::vector<std::string>& problems) {
    std::vector<std::filesystem::path> files;
    for (const auto& entry : std::filesystem::directory_iterator(folder)) {
        if (entry.path().extension() == ".sound") files.push_back(entry.path());
    }
    // directory_iterator gives the files in no fixed order. Sorted paths make the order of the
    // blocks the same on every run, and with it the order of the problems and which of two equal
    // names counts as the first.
    std::ranges::sort(files);
    std::vector<Block> blocks;
    for (const auto& file : files) std::ranges::move(readBlocks(file, problems), std::back_inserter(blocks));
    return blocks;
}

// The lines of a sound, after those of the one that it is like.
std::vector<Line> linesOf(const Block& block, const SoundBlocks& sounds, int depth = 0) {
    std::vector<Line> lines;
    const Line& head = block.head;
    if (head.size() == 4 && head[2].text == "like") {
        auto other = sounds.find(head[3].text);
        if (other == sounds.end()) fail(head[3], "unknown sound \"" + head[3].text + "\"");
        // Nine "like" in a row still work, since depth 8 may call depth 9, and a tenth fails. A
        // circle never ends by itself, so it always gets here.
        if (depth > 8) fail(head[3], "the sounds are like each other in a circle");
        lines = linesOf(*other->second, sounds, depth + 1);
    } else if (head.size() != 2) {
        fail(head[0], "expected \"sound NAME\" or \"sound NAME like OTHER\"");
    }
    lines.insert(lines.end(), block.lines.begin(), block.lines.end());
    if (lines.empty()) fail(head[0], "the sound is empty");
    return lines;
}

// Files a block under its name. `sounds` gets a pointer to the block, so the caller's vector must
// stay as it is while the map is in use. emplace keeps the first of two equal names, and the
// second becomes a problem.
void enroll(const Block& block, std::map<std::string, Instrument>& instruments, SoundBlocks& sounds) {
    const Line& head = block.head;
    if (head.size() < 2) fail(head[0], "missing name after \"" + head[0].text + "\"");
    const std::string& name = head[1].text;
    bool isNew = true;
    if (head[0].text == "sound") {
        if (name.find('/') != name.npos) fail(head[1], "a sound's name can't have a \"/\"");
        isNew = sounds.emplace(name, &block).second;
    } else if (head[0].text == "instrument") {
        if (SoundReader::isSetting(name)) fail(head[1], "\"" + name + "\" is a setting of sounds");
        isNew = instruments.emplace(name, readInstrument(block)).second;
    } else {
        fail(head[0], "expected \"instrument\" or \"sound\", not \"" + head[0].text + "\"");
    }
    if (!isNew) fail(head[1], head[0].text + " " + name + " was there before");
}

// The text holds what the sound is made from: its lines, and the text of the instruments that
// begin them. So a changed instrument changes the fingerprint that bake takes of it, and the
// sounds that use it are made again.
Sound readSound(const std::string& name, const std::vector<Line>& lines,
                const std::map<std::string, Instrument>& instruments) {
    Sound sound;
    sound.name = name;
    sound.text = textOf(lines);
    for (const Line& line : lines) {
        auto instrument = instruments.find(line[0].text);
        if (instrument != instruments.end()) sound.text += instrument->second.text;
    }
    SoundReader(instruments, sound).read(lines);
    return sound;
}

}  // namespace

Library readLibrary(const std::filesystem::path& folder) {
    Library library;
    const std::vector<Block> blocks = readFolder(folder, library.problems);
    auto guarded = [&](auto action) {
        try {
            action();
        } catch (const BadLine& bad) {
            // Sounds that are like a faulty one share its problem.
            if (!std::ranges::count(library.problems, bad.problem)) library.problems.push_back(bad.problem);
        }
    };
    SoundBlocks sounds;
    // All blocks are enrolled before the first sound is read, so a sound can be like one that
    // stands further down or in a later file.
    for (const Block& block : blocks) guarded([&] { enroll(block, library.instruments, sounds); });
    for (const auto& sound : sounds) {
        guarded([&] {
            library.sounds.push_back(
                readSound(sound.first, linesOf(*sound.second, sounds), library.instruments));
        });
    }
    return library;
}

}  // namespace tools::sounds
