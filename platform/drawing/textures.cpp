#include "platform/drawing/textures.h"

#include <SDL.h>

#include <algorithm>

#include "platform/base/log.h"

namespace platform {
namespace {

// Below this the graphics card would read less than every second pixel.
constexpr float smallWindow = 0.65f;

// The mean of every four pixels.
std::vector<uint8_t> halved(const std::vector<uint8_t>& pixels, int width, int height) {
    const int newWidth = width / 2, newHeight = height / 2;
    std::vector<uint8_t> result(size_t(newWidth) * newHeight * 4);
    for (int y = 0; y < newHeight; ++y) {
        const uint8_t* top = &pixels[size_t(y) * 2 * width * 4];
        const uint8_t* below = top + width * 4;
        uint8_t* to = &result[size_t(y) * newWidth * 4];
        for (int x = 0; x < newWidth; ++x, top += 8, below += 8)
            for (int c = 0; c < 4; ++c)
                *to++ = uint8_t((top[c] + top[c + 4] + below[c] + below[c + 4] + 2) / 4);
    }
    return result;
}

}  // namespace

Textures& Textures::shared() {
    static Textures textures;
    return textures;
}

int Textures::add(int width, int height, Pixels pixels, bool shrinks) {
    int texture;
    if (free_.empty()) {
        texture = int(entries_.size());
        entries_.emplace_back();
    } else {
        texture = free_.back();
        free_.pop_back();
    }
    entries_[texture] = {width, height, std::move(pixels), shrinks};
    return texture;
}

void Textures::remove(int texture) {
    if (entries_[texture].made) SDL_DestroyTexture(entries_[texture].made);
    entries_[texture] = {};
    free_.push_back(texture);
}

void Textures::update(int texture, int x, int y, int width, int height, std::span<const uint8_t> pixels) {
    if (SDL_Texture* made = entries_[texture].made) {
        const SDL_Rect area{x, y, width, height};
        std::vector<uint8_t> changed(pixels.begin(), pixels.end());
        if (straight_) divideByAlpha(changed);
        SDL_UpdateTexture(made, &area, changed.data(), width * 4);
    }
}

void Textures::forget(bool all) {
    for (Entry& entry : entries_) {
        if (all) entry.failed = false;  // another renderer may do better
        if (all || entry.shrinks) entry.ahead = {};
        if (!entry.made || !(all || entry.shrinks)) continue;
        SDL_DestroyTexture(entry.made);
        entry.made = nullptr;
    }
}

void Textures::forgetUnused() {
    constexpr int patience = 3;
    for (Entry& entry : entries_) {
        if ((!entry.made && !entry.ahead.valid()) || ++entry.scenesUnused < patience) continue;
        if (entry.made) SDL_DestroyTexture(entry.made);
        entry.made = nullptr;
        entry.ahead = {};
    }
}

void Textures::setRenderer(SDL_Renderer* renderer) {
    forget(true);
    renderer_ = renderer;
    SDL_RendererInfo info{};
    straight_ = renderer && SDL_GetRendererInfo(renderer, &info) == 0 && (info.flags & SDL_RENDERER_SOFTWARE);
}

void Textures::setPixelScale(float scale) {
    const bool half = scale < smallWindow;
    if (half == half_) return;
    half_ = half;
    forget(false);
}

Textures::Form Textures::formOf(const Entry& entry) const {
    const bool half = half_ && entry.shrinks && entry.width > 1 && entry.height > 1;
    return {entry.width, entry.height, half, straight_};
}

std::vector<uint8_t> Textures::inForm(std::vector<uint8_t> pixels, Form form) {
    if (pixels.empty()) return pixels;
    if (form.half) pixels = halved(pixels, form.width, form.height);
    if (form.straight) divideByAlpha(pixels);
    return pixels;
}

void Textures::makeAhead(int texture) {
    Entry& entry = entries_[texture];
    entry.scenesUnused = 0;
    if (!renderer_ || !entry.pixels || entry.made || entry.failed || entry.ahead.valid()) return;
    entry.ahead = std::async(
        std::launch::async, [pixels = entry.pixels, form = formOf(entry)] { return inForm(pixels(), form); });
}

SDL_Texture* Textures::get(int texture) {
    Entry& entry = entries_[texture];
    entry.scenesUnused = 0;
    if (entry.made || !renderer_ || entry.failed) return entry.made;
    const Form form = formOf(entry);
    const std::vector<uint8_t> pixels = entry.ahead.valid() ? entry.ahead.get()
                                        : entry.pixels      ? inForm(entry.pixels(), form)
                                                            : std::vector<uint8_t>();
    entry.failed = pixels.empty();  // said once; nothing on this texture shows
    if (entry.failed) return nullptr;
    const int width = form.half ? form.width / 2 : form.width;
    const int height = form.half ? form.height / 2 : form.height;
    entry.made =
        SDL_CreateTexture(renderer_, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, width, height);
    if (!entry.made) {
        logError("No texture of ", entry.width, " x ", entry.height, ": ", SDL_GetError());
        entry.failed = true;
        return nullptr;
    }
    SDL_UpdateTexture(entry.made, nullptr, pixels.data(), width * 4);
    SDL_SetTextureScaleMode(entry.made, SDL_ScaleModeLinear);
    if (straight_) return entry.made;  // whoever draws says how
    // Colours are already multiplied by their alpha, so that one call can both cover and add light.
    SDL_SetTextureBlendMode(
        entry.made, SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA,
                                               SDL_BLENDOPERATION_ADD, SDL_BLENDFACTOR_ONE,
                                               SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD));
    return entry.made;
}

void multiplyByAlpha(std::span<uint8_t> pixels) {
    for (size_t i = 0; i + 3 < pixels.size(); i += 4) {
        const int alpha = pixels[i + 3];
        if (alpha == 255) continue;
        for (size_t c = i; c < i + 3; ++c) pixels[c] = uint8_t((pixels[c] * alpha + 127) / 255);
    }
}

void divideByAlpha(std::span<uint8_t> pixels) {
    for (size_t i = 0; i + 3 < pixels.size(); i += 4) {
        const int alpha = pixels[i + 3];
        if (alpha == 0 || alpha == 255) continue;
        for (size_t c = i; c < i + 3; ++c) pixels[c] = uint8_t(std::min(pixels[c] * 255 / alpha, 255));
    }
}

}  // namespace platform
