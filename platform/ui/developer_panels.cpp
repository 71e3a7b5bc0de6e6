#include "platform/ui/developer_panels.h"

#ifdef JEWELS_QA

#include <SDL.h>
#include <backends/imgui_impl_sdl.h>
#include <backends/imgui_impl_sdlrenderer.h>

#include <algorithm>
#include <vector>

#include "platform/app/application.h"
#include "platform/app/frame_loop.h"
#include "platform/app/window.h"
#include "platform/base/log.h"
#include "platform/driver/driver.h"
#include "platform/input/input.h"

namespace platform {
namespace {

std::vector<const DeveloperPanel*>& panels() {
    static std::vector<const DeveloperPanel*> all;
    return all;
}

}  // namespace

// Brings the library, the window and the panels together.
class PanelScreen {
  public:
    PanelScreen() {
        Application& application = Application::shared();
        application.onEvent = [this](const SDL_Event& event) { return take(event); };
        application.onPicture = [this] { draw(); };
    }

    std::function<void()> cover;  // drawn whether panels are shown or not

    void toggle() { shown_ = !shown_; }
    bool shown() const { return shown_; }

    bool open(std::string_view name) {
        for (const DeveloperPanel* panel : panels())
            if (panel->name_ == name) return shown_ = panel->open_ = true;
        return false;
    }

  private:
    void connect(Window& window) {
        const Uint32 id = SDL_GetWindowID(window.handle());
        if (window_ == id) return;
        if (ImGui::GetCurrentContext()) ImGui::DestroyContext();
        window_ = id;
        ImGui::CreateContext();
        ImGui::GetIO().IniFilename = nullptr;
        ImGui_ImplSDL2_InitForSDLRenderer(window.handle());
        ImGui_ImplSDLRenderer_Init(window.renderer());
    }

    // Presses on panels aren't meant for the game. It ignores releases of what it never saw pressed.
    bool take(const SDL_Event& event) {
        if ((!shown_ && !cover) || !window_) return false;
        ImGui_ImplSDL2_ProcessEvent(&event);
        const ImGuiIO& io = ImGui::GetIO();
        if (event.type == SDL_MOUSEBUTTONDOWN || event.type == SDL_FINGERDOWN) return io.WantCaptureMouse;
        return event.type == SDL_KEYDOWN && io.WantCaptureKeyboard;
    }

    void draw() {
        Window* window = Application::shared().window();
        if ((!shown_ && !cover) || !window) return;
        connect(*window);
        ImGui_ImplSDLRenderer_NewFrame();
        ImGui_ImplSDL2_NewFrame();
        ImGui::NewFrame();
        if (shown_) drawPanels();
        if (cover) cover();
        ImGui::Render();
        ImGui_ImplSDLRenderer_RenderDrawData(ImGui::GetDrawData());
    }

    void drawPanels() {
        if (ImGui::BeginMainMenuBar()) {
            for (const DeveloperPanel* panel : panels())
                ImGui::MenuItem(panel->name_.c_str(), nullptr, &panel->open_);
            ImGui::EndMainMenuBar();
        }
        // A panel may take away others.
        const std::vector<const DeveloperPanel*> all = panels();
        for (const DeveloperPanel* panel : all) {
            if (std::find(panels().begin(), panels().end(), panel) == panels().end() || !panel->open_)
                continue;
            if (ImGui::Begin(panel->name_.c_str(), &panel->open_)) drawGuarded(*panel);
            ImGui::End();
        }
    }

    static void drawGuarded(const DeveloperPanel& panel) {
        try {
            panel.draw_();
        } catch (const std::exception& error) {
            logError("Panel ", panel.name_, ": ", error.what());
        }
    }

    bool shown_ = false;
    Uint32 window_ = 0;  // that the library knows
};

namespace {

PanelScreen& screen() {
    static PanelScreen screen;
    return screen;
}

const FrameStep toggle(
    Phase::input,
    [] {
        static const auto key = keyNamed("F1");
        if (key && Input::shared().wentDown(*key)) screen().toggle();
    },
    1);

const DriverCommand open("panel", "NAME", [](Driver& driver, const ScriptWords& words) {
    if (!DeveloperPanel::open(words.text(0))) throw ScriptError("there is no such panel");
    driver.runFrames();
});

}  // namespace

DeveloperPanel::DeveloperPanel(std::string_view name, std::function<void()> draw)
    : name_(name), draw_(std::move(draw)) {
    panels().push_back(this);
}

DeveloperPanel::~DeveloperPanel() { std::erase(panels(), this); }

bool DeveloperPanel::open(std::string_view name) { return screen().open(name); }
bool DeveloperPanel::shown() { return screen().shown(); }
void DeveloperPanel::setCover(std::function<void()> draw) { screen().cover = std::move(draw); }

}  // namespace platform

#endif
