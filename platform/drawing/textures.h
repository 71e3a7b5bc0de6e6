// Textures by number. Their pixels are made when something on them is first drawn, and again for a new
// window; without a window none are. Pixels are 4 bytes each, red, green and blue multiplied by alpha, rows
// from the top.
#pragma once

#include <cstdint>
#include <functional>
#include <future>
#include <span>
#include <vector>

struct SDL_Renderer;
struct SDL_Texture;

namespace platform {

class Textures {
  public:
    static Textures& shared();

    using Pixels = std::function<std::vector<uint8_t>()>;
    // `shrinks`: made at half the size where the window shows everything so small that pixels would be
    // skipped.
    int add(int width, int height, Pixels pixels, bool shrinks = false);
    void remove(int texture);
    // A part of it has other pixels from now on; `pixels` as given to add() must return them too.
    void update(int texture, int x, int y, int width, int height, std::span<const uint8_t> pixels);

    // Its pixels are made on another thread until somebody draws it.
    void makeAhead(int texture);

    // At a change of scene: those that neither the last two scenes nor this one have shown are made again
    // when they are needed.
    void forgetUnused();

    // For the window: its renderer, or none when it closes; and how many of its pixels one of the screen has.
    void setRenderer(SDL_Renderer* renderer);
    void setPixelScale(float scale);
    // None when it can't be made.
    SDL_Texture* get(int texture);
    // The renderer draws without a graphics card, and mixes colours in the usual ways only: those of its
    // textures aren't multiplied by alpha.
    bool areStraight() const { return straight_; }

  private:
    struct Entry {
        int width = 0, height = 0;
        Pixels pixels;
        bool shrinks = false;
        bool failed = false;
        std::future<std::vector<uint8_t>> ahead;  // pixels that are being made
        SDL_Texture* made = nullptr;
        int scenesUnused = 0;
    };
    // How the renderer wants the pixels of a texture.
    struct Form {
        int width = 0, height = 0;
        bool half = false, straight = false;
    };
    Form formOf(const Entry& entry) const;
    static std::vector<uint8_t> inForm(std::vector<uint8_t> pixels, Form form);
    void forget(bool all);

    std::vector<Entry> entries_;
    std::vector<int> free_;
    SDL_Renderer* renderer_ = nullptr;
    bool half_ = false, straight_ = false;
};

void multiplyByAlpha(std::span<uint8_t> pixels);
void divideByAlpha(std::span<uint8_t> pixels);

}  // namespace platform
