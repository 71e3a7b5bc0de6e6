// Build program: draws all SVG pictures of a folder and writes them as atlas pages, or as contact sheets; or
// one picture as an icon in several sizes, OUTPUT/16.png and so on.
//   bake_pictures SOURCES OUTPUT [--sheets | --icon NAME SIZE...]
#include <algorithm>
#include <exception>
#include <iostream>
#include <string_view>

#include "atlas.h"
#include "bitmap.h"
#include "picture_source.h"
#include "sheets.h"
#include "tools/bake/on_all_cores.h"

namespace {

std::vector<bake::Picture> drawAll(const std::vector<bake::PictureSource>& sources) {
    std::vector<bake::Picture> pictures(sources.size());
    tools::onAllCores(sources.size(), [&](size_t i) { pictures[i] = bake::drawPicture(sources[i]); });
    return pictures;
}

void writeIcon(const std::vector<bake::PictureSource>& sources, std::string_view name, int size,
               const std::filesystem::path& folder) {
    const auto found = std::ranges::find(sources, name, &bake::PictureSource::name);
    if (found == sources.end()) throw bake::BadSource("there is no picture " + std::string(name));
    bake::PictureSource icon = *found;
    icon.scale = size / icon.width;
    bake::writePng(bake::drawWhole(icon), folder / (std::to_string(size) + ".png"));
}

}  // namespace

int main(int argc, char** argv) {
    if (argc < 3) {
        std::cerr << "bake_pictures SOURCES OUTPUT [--sheets | --icon NAME SIZE...]\n";
        return 2;
    }
    const std::filesystem::path folder = argv[1], output = argv[2];
    try {
        const std::vector<bake::PictureSource> sources = bake::readPictureSources(folder);
        std::filesystem::create_directories(output);
        if (argc > 4 && std::string_view(argv[3]) == "--icon") {
            for (int i = 4; i + 1 < argc; i++) writeIcon(sources, argv[4], std::stoi(argv[i + 1]), output);
            return 0;
        }
        std::vector<bake::Picture> pictures = drawAll(sources);
        if (argc > 3 && std::string_view(argv[3]) == "--sheets") {
            bake::writeSheets(pictures, bake::paletteColour(folder, "board"), output);
            return 0;
        }
        for (size_t i = 0, count = pictures.size(); i < count; i++) {
            if (pictures[i].source->grey) pictures.push_back(bake::greyTwin(pictures[i]));
        }
        bake::writeAtlas(pictures, output);
    } catch (const std::exception& error) {
        std::cerr << "error: " << error.what() << '\n';
        return 1;
    }
    return 0;
}
