// Finds the SVG sources of all pictures and turns each into complete documents, ready to be drawn: colour
// names are filled in from palette.json, shared parts are copied in, and a picture with variants becomes
// several.
#pragma once

#include <array>
#include <filesystem>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

namespace bake {

// What is wrong with a source, as the one line that the build shows.
struct BadSource : std::runtime_error {
    using std::runtime_error::runtime_error;
};

struct PictureSource {
    std::string name;   // unique; the file's stem, with the variant in it where there are any
    std::string file;   // for messages
    std::string group;  // its folder below the folder of pictures
    std::vector<std::string> otherNames;    // the same picture is found by these too
    std::string svg;                        // the whole document
    std::string page;                       // pictures of one page name share pages
    double width = 0, height = 0;           // SVG units
    double scale = 1;                       // pixels in a unit
    double margin = 0;                      // units around it that the document has for its shadow
    std::array<double, 2> pivot{0.5, 0.5};  // fractions, from the lower left
    std::optional<std::array<double, 4>> slice;
    bool grey = false;  // a grey twin is wanted
    double large = 0;   // and one with so many times the pixels, which follows it
    int set = 0;        // its names end in this digit: shown for those without it, while that set is chosen
};

// All pictures below the folder, by file name. Throws BadSource.
std::vector<PictureSource> readPictureSources(const std::filesystem::path& folder);

// The colour of that name in the folder's palette.json, "#rrggbb". Throws BadSource.
std::string paletteColour(const std::filesystem::path& folder, const std::string& name);

}  // namespace bake
