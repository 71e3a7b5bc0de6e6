// What moves in the demonstration scene, content/scenes/Demo.xml.
#include "platform/base/clock.h"
#include "platform/drawing/camera.h"
#include "platform/drawing/mesh_renderer.h"
#include "platform/drawing/text.h"
#include "platform/motion/state_machine.h"
#include "platform/motion/tween.h"
#include "platform/scene/object.h"
#include "platform/sound/audio_source.h"

namespace tools {

using namespace platform;

// Carries its first child round and round.
class DemoOrbit : public Component {
    COMPONENT(DemoOrbit, Component)
  public:
    float radius = 1;

    void onUpdate() override {
        const float angle = float(gameClock().now()) * 4;
        if (Object* child = object().child(0))
            child->setLocalPosition(Vec2{std::cos(angle), std::sin(angle) / 2} * radius);
    }
};
DESCRIBE(DemoOrbit) { c.field("radius", &DemoOrbit::radius); }

// Gives the mesh beside it the shape of a belt that turns a corner.
class DemoBelt : public Component {
    COMPONENT(DemoBelt, Component)
  public:
    void onStart() override {
        auto* mesh = object().get<MeshRenderer>();
        constexpr int steps = 32;
        constexpr float inner = 0.2f, outer = 0.8f;
        const auto add = [&](Vec2 from, Vec2 to, float along) {
            mesh->points.insert(mesh->points.end(), {from, to});
            mesh->texturePoints.insert(mesh->texturePoints.end(), {{along, 0}, {along, 1}});
        };
        add({inner, -1}, {outer, -1}, 0);
        for (int i = 0; i <= steps; ++i) {
            const float angle = float(i) / steps * pi / 2;
            const Vec2 way{std::cos(angle), std::sin(angle)};
            add(way * inner, way * outer, 1 + float(i) / steps);
        }
        add({-1, inner}, {-1, outer}, 3);
        for (int i = 0; i + 3 < int(mesh->points.size()); i += 2)
            mesh->triangles.insert(mesh->triangles.end(), {i, i + 2, i + 1, i + 1, i + 2, i + 3});
    }
};
DESCRIBE(DemoBelt) {}

// Throws itself at its target, over and over.
class DemoThrower : public Component {
    COMPONENT(DemoThrower, Component)
  public:
    Ref<StateMachine> target;

    void onStart() override { start(throwOnAndOn()); }

  private:
    Sequence throwOnAndOn() {
        const Vec3 home = object().position();
        while (true) {
            co_await flyArc(object(), target->object().position(), 3, 0.2f, {});
            target->setTrigger("hit");
            object().setPosition(home);
            object().setLocalScale({});
            co_await scaleTo(object(), 0.7f, 0.4f).ease(Ease::outBack);
        }
    }
};
DESCRIBE(DemoThrower) { c.field("target", &DemoThrower::target); }

// Keeps the scene's nine units of width on screens of any shape.
class DemoCamera : public Component {
    COMPONENT(DemoCamera, Component)
  public:
    void onUpdate() override {
        auto* camera = object().get<Camera>();
        camera->setHalfHeight(std::max(8.3333f, 4.6875f / camera->aspect()));
    }
};
DESCRIBE(DemoCamera) {}

// The window of widgets: it pops up, and its choices show what they do.
class DemoWindow : public Component {
    COMPONENT(DemoWindow, Component)
  public:
    Ref<Object> window;
    Ref<Text> chosen;
    Ref<AudioSource> music;

    void open() {
        object().setActive(true);
        window->setLocalScale({0.7f, 0.7f});
        scaleTo(*window, 1, 0.25f).ease(Ease::outBack);
    }
    void close() {
        scaleTo(*window, 0.7f, 0.18f).ease(Ease::inQuad).then([this] { object().setActive(false); });
    }
    void choose(std::string_view name) { chosen->setText(name); }
    void playMusic(bool on) { on ? music->play() : music->stop(); }
};
DESCRIBE(DemoWindow) {
    c.field("window", &DemoWindow::window);
    c.field("chosen", &DemoWindow::chosen);
    c.field("music", &DemoWindow::music);
    c.operation("Open", &DemoWindow::open);
    c.operation("Close", &DemoWindow::close);
    c.operation("Choose", &DemoWindow::choose);
    c.operation("PlayMusic", &DemoWindow::playMusic);
}

}  // namespace tools
