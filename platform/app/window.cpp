#include "platform/app/window.h"

#include <SDL.h>
#include <X11/Xlib.h>
#include <png.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <span>

#include "platform/base/log.h"
#include "platform/drawing/draw_list.h"
#include "platform/drawing/glyphs.h"
#include "platform/drawing/pictures.h"
#include "platform/drawing/screen.h"
#include "platform/drawing/textures.h"
#include "platform/storage/file_writer.h"

namespace platform {

static_assert(sizeof(DrawVertex) == sizeof(SDL_Vertex));

struct Window::State {
    SDL_Window* window = nullptr;
    SDL_Renderer* renderer = nullptr;
    SurroundingsPainter around;
    bool closed = false, hasCard = true;
    int calls = 0;

    // Scaled by the renderer, which has the picture anyway.
    void showIcon() {
        constexpr int side = 128;
        const Picture name("programIcon");
        if (!Pictures::shared().has(name)) return;
        const PictureInfo& icon = Pictures::shared().info(name);
        SDL_Texture* page = Textures::shared().get(icon.page);
        SDL_Texture* target =
            SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_TARGET, side, side);
        SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, side, side, 32, SDL_PIXELFORMAT_RGBA32);
        int width = 0, height = 0;
        if (page && target && surface && SDL_QueryTexture(page, nullptr, nullptr, &width, &height) == 0) {
            const auto part = [](float place, int whole) { return int(std::lround(place * float(whole))); };
            const SDL_Rect from{part(icon.texture.x, width), part(icon.texture.y, height),
                                part(icon.texture.w, width), part(icon.texture.h, height)};
            SDL_SetRenderTarget(renderer, target);
            SDL_SetRenderDrawColor(renderer, 0, 0, 0, 0);
            SDL_RenderClear(renderer);
            SDL_RenderCopy(renderer, page, &from, nullptr);
            SDL_RenderReadPixels(renderer, nullptr, SDL_PIXELFORMAT_RGBA32, surface->pixels, surface->pitch);
            SDL_SetRenderTarget(renderer, nullptr);
            SDL_SetWindowIcon(window, surface);
        }
        SDL_FreeSurface(surface);
        if (target) SDL_DestroyTexture(target);
    }

    void drawBatch(const DrawBatch& batch) {
        SDL_Texture* texture = batch.indices.empty() ? nullptr : Textures::shared().get(batch.texture);
        if (!texture) return;
        if (Textures::shared().areStraight())
            drawStraight(texture, batch);
        else
            drawTriangles(texture, reinterpret_cast<const SDL_Vertex*>(batch.vertices.data()),
                          int(batch.vertices.size()), batch.indices);
    }

    void drawTriangles(SDL_Texture* texture, const SDL_Vertex* vertices, int count,
                       std::span<const int> indices) {
        SDL_RenderGeometry(renderer, texture, vertices, count, indices.data(), int(indices.size()));
        ++calls;
    }

    // Without a graphics card: triangles that cover and those that add light take turns.
    void drawStraight(SDL_Texture* texture, const DrawBatch& batch) {
        const auto addsLight = [](const DrawVertex& v) {
            return v.alpha == 0 && (v.red > 0 || v.green > 0 || v.blue > 0);
        };
        straight_.resize(batch.vertices.size());
        for (size_t i = 0; i < straight_.size(); ++i) {
            const DrawVertex& v = batch.vertices[i];
            const int alpha = v.alpha == 0 ? 255 : v.alpha;
            const auto part = [alpha](uint8_t c) { return Uint8(std::min(c * 255 / alpha, 255)); };
            straight_[i] = {{v.x, v.y},
                            {part(v.red), part(v.green), part(v.blue), addsLight(v) ? Uint8(255) : v.alpha},
                            {v.u, v.v}};
        }
        const std::span<const int> indices = batch.indices;
        for (size_t from = 0; from < indices.size();) {
            const auto adds = [&](size_t triangle) {
                return std::any_of(&indices[triangle], &indices[triangle] + 3,
                                   [&](int corner) { return addsLight(batch.vertices[size_t(corner)]); });
            };
            const bool light = adds(from);
            size_t to = from + 3;
            while (to < indices.size() && adds(to) == light) to += 3;
            SDL_SetTextureBlendMode(texture, light ? SDL_BLENDMODE_ADD : SDL_BLENDMODE_BLEND);
            drawTriangles(texture, straight_.data(), int(straight_.size()), indices.subspan(from, to - from));
            from = to;
        }
    }
    std::vector<SDL_Vertex> straight_;

    void sizeChanged() {
        int width = 1, height = 1;
        SDL_GetRendererOutputSize(renderer, &width, &height);
        Screen::shared().setWindowSize(width, height);
        Textures::shared().setPixelScale(Screen::shared().windowPixelScale());
        around.forget();
    }
};

// The display went away with the window, as at a logout. The library would end the program from within a
// frame, and closing the window would wait for ever. The frames before this one are kept.
static int endWithoutDisplay(Display*) {
    FileWriter::shared().finish();
    std::_Exit(1);
}

// Remote and virtual displays often have a graphics card that the system emulates.
static bool drawsWithCard(SDL_Renderer* renderer) {
    SDL_RendererInfo info{};
    if (SDL_GetRendererInfo(renderer, &info) != 0 || (info.flags & SDL_RENDERER_SOFTWARE)) return false;
    using GetText = const char* (*)(unsigned);
    const auto getText = reinterpret_cast<GetText>(SDL_GL_GetProcAddress("glGetString"));
    constexpr unsigned cardName = 0x1F01;  // GL_RENDERER
    const char* name = getText && SDL_GL_GetCurrentContext() ? getText(cardName) : nullptr;
    constexpr std::string_view emulated[] = {"llvmpipe", "softpipe", "swrast", "Software Rasterizer"};
    return !name || std::ranges::none_of(emulated, [card = std::string_view(name)](std::string_view part) {
        return card.find(part) != card.npos;
    });
}

static int opened = 0;

Window::Window(std::unique_ptr<State> state) : state_(std::move(state)), number_(++opened) {}

std::unique_ptr<Window> Window::open(const Settings& settings) {
    // Also where the environment names another driver.
    if (settings.offscreen) SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
        logInfo("No window: ", SDL_GetError());
        return nullptr;
    }
    // Without a display the library draws where nobody can see it, or not at all.
    const std::string_view driver = SDL_GetCurrentVideoDriver();
    if (!settings.offscreen && (driver == "offscreen" || driver == "dummy")) {
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        return nullptr;
    }
    XSetIOErrorHandler(endWithoutDisplay);
    int width = settings.width, height = settings.height;
    if (width <= 0 || height <= 0) {
        SDL_Rect room{0, 0, 0, 1080};
        SDL_GetDisplayUsableBounds(0, &room);
        height = room.h * 8 / 9;
        width = height * 9 / 16;
    }
    auto state = std::make_unique<State>();
    state->around.colours = settings.around;
    state->window = SDL_CreateWindow(settings.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                     width, height, SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (state->window) {
        const Uint32 sync = settings.offscreen ? 0 : SDL_RENDERER_PRESENTVSYNC;
        state->renderer = SDL_CreateRenderer(state->window, -1, SDL_RENDERER_ACCELERATED | sync);
        // Remote and virtual displays may have no graphics card.
        if (!state->renderer) state->renderer = SDL_CreateRenderer(state->window, -1, SDL_RENDERER_SOFTWARE);
    }
    if (!state->renderer) {
        logWarning("No window that can be drawn in: ", SDL_GetError());
        if (state->window) SDL_DestroyWindow(state->window);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        return nullptr;
    }
    Textures::shared().setRenderer(state->renderer);
    state->hasCard = drawsWithCard(state->renderer);
    state->sizeChanged();
    if (!settings.offscreen) state->showIcon();
    return std::unique_ptr<Window>(new Window(std::move(state)));
}

Window::~Window() {
    Textures::shared().setRenderer(nullptr);
    state_->around.forget();
    SDL_DestroyRenderer(state_->renderer);
    SDL_DestroyWindow(state_->window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Window::readEvents(const std::function<void(const SDL_Event&)>& handler) {
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        if (event.type == SDL_QUIT) state_->closed = true;
        if (event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED)
            state_->sizeChanged();
        if (event.type == SDL_RENDER_DEVICE_RESET) {
            Textures::shared().setRenderer(state_->renderer);
            state_->around.forget();
        }
        if (handler) handler(event);
    }
}

void Window::draw() {
    tidyGlyphPages();
    SDL_Renderer* renderer = state_->renderer;
    SDL_SetRenderDrawColor(renderer, 0, 0, 0, 255);
    SDL_RenderClear(renderer);
    state_->calls = 0;
    const std::span<const DrawBatch> batches = DrawList::shared().paint();
    state_->around.draw(renderer, [this](const DrawBatch& batch) { state_->drawBatch(batch); });
    const Rect picture = Screen::shared().windowArea();
    const SDL_Rect area{int(picture.x), int(picture.y), int(picture.w), int(picture.h)};
    SDL_RenderSetClipRect(renderer, &area);  // bars reach a little beyond it
    for (const DrawBatch& batch : batches) state_->drawBatch(batch);
    SDL_RenderSetClipRect(renderer, nullptr);
}

void Window::show() { SDL_RenderPresent(state_->renderer); }

bool Window::savePicture(const std::filesystem::path& file) {
    int width = 0, height = 0;
    SDL_GetRendererOutputSize(state_->renderer, &width, &height);
    std::vector<uint8_t> pixels(size_t(width) * height * 3);
    if (SDL_RenderReadPixels(state_->renderer, nullptr, SDL_PIXELFORMAT_RGB24, pixels.data(), width * 3) !=
        0) {
        logError(file.string(), ": the picture can't be read: ", SDL_GetError());
        return false;
    }
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = png_uint_32(width);
    image.height = png_uint_32(height);
    image.format = PNG_FORMAT_RGB;
    if (png_image_write_to_file(&image, file.c_str(), 0, pixels.data(), 0, nullptr)) return true;
    logError(file.string(), ": ", image.message);
    return false;
}

void Window::setSize(int width, int height) {
    SDL_SetWindowSize(state_->window, width, height);
    state_->sizeChanged();
}

int Window::drawCalls() const { return state_->calls; }
bool Window::closed() const { return state_->closed; }

bool Window::readsAstc() const {
    return SDL_GL_GetCurrentContext() && SDL_GL_ExtensionSupported("GL_KHR_texture_compression_astc_ldr");
}

bool Window::hasCard() const { return state_->hasCard; }

SDL_Window* Window::handle() const { return state_->window; }
SDL_Renderer* Window::renderer() const { return state_->renderer; }

}  // namespace platform
