#include "atlas.h"

#include <algorithm>
#include <cmath>
#include <fstream>
#include <map>
#include <nlohmann/json.hpp>

#define STB_RECT_PACK_IMPLEMENTATION
#include <stb/stb_rect_pack.h>

#include "tools/bake/on_all_cores.h"

namespace bake {
namespace {

constexpr int pageSize = 2048;
constexpr int padding = 2;  // around each picture, filled with its border pixels

// Copies the picture to its place; the padding repeats its border, as if the texture were held at its edges.
void place(const Picture& picture, Bitmap& page) {
    const Bitmap& from = picture.bitmap;
    for (int y = -padding; y < from.height + padding; y++) {
        for (int x = -padding; x < from.width + padding; x++) {
            page.at(picture.x + x, picture.y + y) =
                from.at(std::clamp(x, 0, from.width - 1), std::clamp(y, 0, from.height - 1));
        }
    }
}

struct PageSize {
    int width = 0, height = 0;
};

// Gives each picture its place; returns the pages needed, as large as they are used.
std::vector<PageSize> pack(const std::vector<Picture*>& pictures, int firstPage) {
    std::vector<stbrp_rect> open;
    for (size_t i = 0; i < pictures.size(); i++) {
        const Bitmap& bitmap = pictures[i]->bitmap;
        const int width = bitmap.width + 2 * padding, height = bitmap.height + 2 * padding;
        if (width > pageSize || height > pageSize) {
            throw BadSource(pictures[i]->source->file + ": larger than a page of " +
                            std::to_string(pageSize) + " pixels; lower its data-scale");
        }
        open.push_back({static_cast<int>(i), width, height, 0, 0, 0});
    }
    std::vector<PageSize> pages;
    while (!open.empty()) {
        std::vector<stbrp_node> nodes(pageSize);
        stbrp_context context;
        stbrp_init_target(&context, pageSize, pageSize, nodes.data(), static_cast<int>(nodes.size()));
        stbrp_pack_rects(&context, open.data(), static_cast<int>(open.size()));
        PageSize used;
        std::vector<stbrp_rect> left;
        for (const stbrp_rect& rect : open) {
            if (!rect.was_packed) {
                left.push_back(rect);
                continue;
            }
            Picture& picture = *pictures[rect.id];
            picture.page = firstPage + static_cast<int>(pages.size());
            picture.x = rect.x + padding;
            picture.y = rect.y + padding;
            used.width = std::max(used.width, rect.x + rect.w);
            used.height = std::max(used.height, rect.y + rect.h);
        }
        // Even, so that pages of half the size for small windows show all of it in its place.
        pages.push_back({used.width + used.width % 2, used.height + used.height % 2});
        open = std::move(left);
    }
    return pages;
}

nlohmann::ordered_json entry(const Picture& picture) {
    const PictureSource& source = *picture.source;
    const double unit = 1 / source.scale;
    nlohmann::ordered_json result = {{"page", picture.page},
                                     {"x", picture.x},
                                     {"y", picture.y},
                                     {"w", picture.bitmap.width},
                                     {"h", picture.bitmap.height},
                                     {"size", {source.width, source.height}},
                                     {"trim",
                                      {picture.left * unit, picture.top * unit, picture.bitmap.width * unit,
                                       picture.bitmap.height * unit}},
                                     {"pivot", source.pivot}};
    if (source.slice) result["slice"] = *source.slice;
    if (source.set > 0) result["set"] = source.set;
    return result;
}

}  // namespace

void writeAtlas(std::vector<Picture>& pictures, const std::filesystem::path& folder) {
    std::map<std::string, std::vector<Picture*>> byPage;
    for (Picture& picture : pictures) byPage[picture.source->page].push_back(&picture);

    for (const auto& old : std::filesystem::directory_iterator(folder)) {
        if (old.path().extension() == ".png") std::filesystem::remove(old.path());
    }
    std::vector<PageSize> sizes;
    for (const auto& [name, members] : byPage)
        std::ranges::copy(pack(members, int(sizes.size())), std::back_inserter(sizes));
    std::vector<std::vector<const Picture*>> onPage(sizes.size());
    for (const Picture& picture : pictures) onPage[picture.page].push_back(&picture);

    const auto fileOf = [](size_t page) { return "page" + std::to_string(page) + ".png"; };
    tools::onAllCores(sizes.size(), [&](size_t i) {
        Bitmap page(sizes[i].width, sizes[i].height);
        for (const Picture* picture : onPage[i]) place(*picture, page);
        writePng(page, folder / fileOf(i));
    });
    nlohmann::ordered_json pages = nlohmann::json::array();
    for (size_t i = 0; i < sizes.size(); i++)
        pages.push_back({{"file", fileOf(i)}, {"width", sizes[i].width}, {"height", sizes[i].height}});
    nlohmann::ordered_json table;
    for (const Picture& picture : pictures) {
        std::vector<std::string> names = picture.source->otherNames;
        names.insert(names.begin(), picture.source->name);
        for (const std::string& name : names) {
            // A grey twin is found beside its picture, and by a name of its own, as tables give it.
            if (picture.isGrey)
                table[name + "#grey"] = table[name + "_gray"] = entry(picture);
            else
                table[name] = entry(picture);
        }
    }
    std::ofstream out(folder / "atlas.json");
    out << nlohmann::ordered_json{{"pages", pages}, {"pictures", table}}.dump(1) << '\n';
    if (!out.flush()) throw std::runtime_error((folder / "atlas.json").string() + ": can't be written");
}

}  // namespace bake
