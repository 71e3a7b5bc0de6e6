#include "platform/drawing/textures.h"

#include <SDL.h>

#include "platform/base/log.h"

namespace platform {

Textures& Textures::shared() {
    static Textures textures;
    return textures;
}

int Textures::add(int width, int height, Pixels pixels) {
    int texture;
    if (free_.empty()) {
        texture = int(entries_.size());
        entries_.emplace_back();
    } else {
        texture = free_.back();
        free_.pop_back();
    }
    entries_[texture] = {width, height, std::move(pixels)};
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
        SDL_UpdateTexture(made, &area, pixels.data(), width * 4);
    }
}

void Textures::setRenderer(SDL_Renderer* renderer) {
    for (Entry& entry : entries_) {
        if (entry.made) SDL_DestroyTexture(entry.made);
        entry.made = nullptr;
    }
    renderer_ = renderer;
}

SDL_Texture* Textures::get(int texture) {
    Entry& entry = entries_[texture];
    if (entry.made || !renderer_ || !entry.pixels) return entry.made;
    const std::vector<uint8_t> pixels = entry.pixels();
    if (pixels.empty()) {
        entry.pixels = nullptr;  // said once; nothing on this texture shows
        return nullptr;
    }
    entry.made = SDL_CreateTexture(renderer_, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, entry.width,
                                   entry.height);
    if (!entry.made) {
        logError("No texture of ", entry.width, " x ", entry.height, ": ", SDL_GetError());
        entry.pixels = nullptr;
        return nullptr;
    }
    SDL_UpdateTexture(entry.made, nullptr, pixels.data(), entry.width * 4);
    SDL_SetTextureScaleMode(entry.made, SDL_ScaleModeLinear);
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

}  // namespace platform
