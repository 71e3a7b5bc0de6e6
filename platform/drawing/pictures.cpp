#include "platform/drawing/pictures.h"

#include <png.h>

#include <algorithm>
#include <cstring>
#include <deque>
#include <unordered_map>

#include "platform/base/log.h"
#include "platform/drawing/textures.h"
#include "platform/scene/content_check.h"
#include "platform/storage/files.h"
#include "platform/storage/json.h"

namespace platform {
namespace {

constexpr const char* atlasFile = "pictures/atlas.json";
const ContentCheck names(AssetKind::picture, "picture",
                         [](std::string_view name) { return Pictures::shared().has(Picture(name)); });

constexpr unsigned mostPixels = 4096;  // on a side

struct Decoded {
    int width = 0, height = 0;
    std::vector<uint8_t> pixels;
};

// None, with the reason, when the bytes are no PNG file.
Decoded decodePng(std::span<const uint8_t> bytes, std::string& error) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    Decoded result;
    if (png_image_begin_read_from_memory(&image, bytes.data(), bytes.size())) {
        if (image.width > mostPixels || image.height > mostPixels) {
            error = "larger than a texture can be";
            png_image_free(&image);
            return {};
        }
        image.format = PNG_FORMAT_RGBA;
        result.pixels.resize(PNG_IMAGE_SIZE(image));
        if (png_image_finish_read(&image, nullptr, result.pixels.data(), 0, nullptr)) {
            result.width = int(image.width);
            result.height = int(image.height);
            return result;
        }
    }
    error = image.message;
    png_image_free(&image);
    return {};
}

std::vector<uint8_t> readPage(const std::string& file, int width, int height) {
    const auto bytes = Files::shared().readApplicationFile(file);
    if (!bytes) return {};
    std::string error;
    Decoded page = decodePng({reinterpret_cast<const uint8_t*>(bytes->data()), bytes->size()}, error);
    if (page.pixels.empty()) {
        logError(file, ": ", error);
    } else if (page.width != width || page.height != height) {
        logError(file, ": is ", page.width, " x ", page.height, ", but ", atlasFile, " says ", width, " x ",
                 height);
        return {};
    }
    multiplyByAlpha(page.pixels);
    return std::move(page.pixels);
}

// A picture that fills its whole texture.
PictureInfo wholeTexture(int texture, float width, float height) {
    PictureInfo info;
    info.page = texture;
    info.size = {width, height};
    info.trim = {0, 0, width, height};
    info.texture = {0, 0, 1, 1};
    return info;
}

}  // namespace

struct Pictures::State {
    std::deque<PictureInfo> infos;     // never move, so that references stay good
    std::vector<PictureInfo*> byName;  // by the name's number; none for names nobody asked for
    std::vector<int> pages;            // textures of the atlas
    PictureInfo white, missing;
    bool loaded = false;

    struct OfSet {
        uint32_t name;  // that shows it
        int set;
        PictureInfo* info;
    };
    std::vector<OfSet> sets;  // the first one of each name before the others
    int chosenSet = 0;

    PictureInfo*& slot(uint32_t name) {
        if (name >= byName.size()) byName.resize(name + 256);
        return byName[name];
    }
    PictureInfo& set(uint32_t name, const PictureInfo& info) {
        PictureInfo*& place = slot(name);
        if (!place) place = &infos.emplace_back();
        *place = info;
        place->name = place->grey = name;
        return *place;
    }
    void showChosenSet() {
        for (const OfSet& picture : sets)
            if (picture.set == 0 || picture.set == chosenSet) byName[picture.name] = picture.info;
    }
    void read(const Json& atlas);
};

void Pictures::State::read(const Json& atlas) {
    std::vector<Vec2> sizes;
    for (const Json& page : atlas.at("pages")) {
        const int width = page.at("width"), height = page.at("height");
        const std::string file = "pictures/" + page.at("file").get<std::string>();
        pages.push_back(Textures::shared().add(
            width, height, [file, width, height] { return readPage(file, width, height); }, true));
        sizes.push_back({float(width), float(height)});
    }
    for (const auto& [name, entry] : atlas.at("pictures").items()) {
        const size_t page = entry.at("page");
        const Vec2 pageSize = sizes.at(page);
        const Json &size = entry.at("size"), &trim = entry.at("trim"), &pivot = entry.at("pivot");
        PictureInfo info;
        info.page = pages[page];
        info.size = {size.at(0), size.at(1)};
        info.pivot = {pivot.at(0), pivot.at(1)};
        const float top = trim.at(1), height = trim.at(3);
        info.trim = {trim.at(0), info.size.y - top - height, trim.at(2), height};
        info.texture = {entry.at("x").get<float>() / pageSize.x, entry.at("y").get<float>() / pageSize.y,
                        entry.at("w").get<float>() / pageSize.x, entry.at("h").get<float>() / pageSize.y};
        if (const auto slice = entry.find("slice"); slice != entry.end()) {
            info.left = slice->at(0);
            info.top = slice->at(1);
            info.right = slice->at(2);
            info.bottom = slice->at(3);
        }
        set(internName(name), info);
    }
    for (const auto& [name, entry] : atlas.at("pictures").items()) {
        const int set = entry.value("set", 0);
        const uint32_t first = set > 0 ? internName(name.substr(0, name.size() - 1)) : 0;
        if (set == 0 || !slot(first)) continue;
        if (std::ranges::find(sets, first, &OfSet::name) == sets.end())
            sets.push_back({first, 0, slot(first)});
        sets.push_back({first, set, slot(internName(name))});
    }
    for (const auto& [name, entry] : atlas.at("pictures").items()) {
        constexpr std::string_view mark = "#large";
        constexpr float blurred = 1.25f;  // a pixel of the page is so many on the screen
        if (!name.ends_with(mark)) continue;
        PictureInfo* picture = slot(internName(name.substr(0, name.size() - mark.size())));
        const Json& own = atlas.at("pictures").at(name.substr(0, name.size() - mark.size()));
        PictureInfo* large = slot(internName(name));
        large->name = picture->name;
        picture->large = large;
        picture->largeFrom = blurred * own.at("w").get<float>() / picture->trim.w;
    }
    showChosenSet();
    for (const auto& [name, entry] : atlas.at("pictures").items())
        if (const uint32_t grey = internName(name + "#grey"); slot(grey)) slot(internName(name))->grey = grey;
}

Pictures::Pictures() : state_(*new State) {}

Pictures& Pictures::shared() {
    static Pictures pictures;
    return pictures;
}

void Pictures::load() {
    state_.loaded = true;
    for (const int page : state_.pages) Textures::shared().remove(page);
    state_.pages.clear();
    state_.byName.clear();
    state_.sets.clear();
    state_.infos.clear();

    if (const auto text = Files::shared().readApplicationFile(atlasFile)) {
        if (const auto atlas = parseJson(*text, atlasFile)) {
            try {
                state_.read(*atlas);
            } catch (const std::exception& error) {
                logError(atlasFile, ": ", error.what());
            }
        }
    }

    // What needs no file: a white spot, and a grey box for pictures that don't exist.
    static const int plain = Textures::shared().add(2, 2, [] { return std::vector<uint8_t>(16, 255); });
    static const int box = Textures::shared().add(32, 32, [] {
        std::vector<uint8_t> pixels(32 * 32 * 4);
        for (int y = 0; y < 32; ++y) {
            for (int x = 0; x < 32; ++x) {
                const bool border = x < 2 || y < 2 || x > 29 || y > 29;
                const uint8_t values[] = {uint8_t(border ? 120 : 150), uint8_t(border ? 110 : 145),
                                          uint8_t(border ? 130 : 160), 255};
                std::memcpy(&pixels[(y * 32 + x) * 4], values, 4);
            }
        }
        return pixels;
    });
    state_.white = wholeTexture(plain, 1, 1);
    if (const PictureInfo* white = state_.slot(internName("white"))) {
        // On the page of everything else, so that plain colours need no call of their own.
        state_.white.page = white->page;
        state_.white.texture = {white->texture.x + white->texture.w / 2,
                                white->texture.y + white->texture.h / 2, 0, 0};
    }
    state_.missing = wholeTexture(box, 100, 100);
    state_.missing.missing = true;
}

bool Pictures::has(Picture picture) const {
    if (!state_.loaded) shared().load();
    const PictureInfo* info = state_.slot(picture.id());
    return info && !info->missing;
}

const PictureInfo& Pictures::info(Picture picture) {
    if (!state_.loaded) load();
    if (picture.id() < state_.byName.size())
        if (const PictureInfo* info = state_.byName[picture.id()]) return *info;
    if (!picture) return state_.missing;
    logWarning("No picture \"", picture.name(), "\"");
    return state_.set(picture.id(), state_.missing);
}

void Pictures::readAhead(Picture picture) {
    if (has(picture)) Textures::shared().makeAhead(info(picture).page);
}

void Pictures::chooseSet(int set) {
    state_.chosenSet = set;
    state_.showChosenSet();
}

const PictureInfo& Pictures::white() {
    if (!state_.loaded) load();
    return state_.white;
}

Picture Pictures::make(std::string_view name, int width, int height, std::span<const uint8_t> pixels) {
    if (!state_.loaded) load();
    const Picture picture(name);
    remove(picture);
    std::vector<uint8_t> kept(pixels.begin(), pixels.end());
    kept.resize(size_t(width) * height * 4);
    multiplyByAlpha(kept);
    const int texture = Textures::shared().add(width, height, [kept = std::move(kept)] { return kept; });
    state_.set(picture.id(), wholeTexture(texture, float(width), float(height))).ownTexture = true;
    return picture;
}

void Pictures::remove(Picture picture) {
    if (picture.id() >= state_.byName.size()) return;
    PictureInfo*& info = state_.byName[picture.id()];
    if (info && info->ownTexture) Textures::shared().remove(info->page);
    info = nullptr;
}

}  // namespace platform
