// What moves in the demonstration scene, content/scenes/Demo.xml.
#include "platform/base/clock.h"
#include "platform/drawing/camera.h"
#include "platform/drawing/draw.h"
#include "platform/drawing/mesh_renderer.h"
#include "platform/drawing/text.h"
#include "platform/motion/state_machine.h"
#include "platform/motion/tween.h"
#include "platform/scene/object.h"
#include "platform/sound/audio_source.h"
#include "platform/ui/tab_control.h"
#include "platform/ui/user_define_click.h"

namespace tools {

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

// Draws the lines of a row of cells, the first one around its object.
class DemoCells : public Component {
    COMPONENT(DemoCells, Component)
  public:
    int count = 1;
    float size = 1;

    void onStart() override {
        const Vec3 corner = object().position() - Vec3{size / 2, size / 2, 0};
        const float width = size * float(count);
        const auto line = [&](Vec3 from, Vec3 to) {
            Draw::DrawLine(corner + from, corner + to, {}, "Default", SortingLayer::Effect);
        };
        for (int i = 0; i <= count; ++i) line({size * float(i), 0, 0}, {size * float(i), size, 0});
        for (const float y : {0.0f, size}) line({0, y, 0}, {width, y, 0});
    }
};
DESCRIBE(DemoCells) {
    c.field("count", &DemoCells::count);
    c.field("size", &DemoCells::size);
}

// Makes tabs of the buttons and pages that lie below two objects, in their order.
class DemoTabs : public Component {
    COMPONENT(DemoTabs, Component)
  public:
    Ref<Object> buttons, pages;

    void onStart() override {
        std::vector<TabControl::Tab> tabs;
        for (int i = 0; i < pages->childCount(); ++i)
            tabs.push_back({buttons->child(i)->get<Button>(), pages->child(i)});
        object().get<TabControl>()->setTabs(std::move(tabs));
    }
};
DESCRIBE(DemoTabs) {
    c.field("buttons", &DemoTabs::buttons);
    c.field("pages", &DemoTabs::pages);
}

// Names the mouse button that clicked the object.
class DemoClicks : public Component {
    COMPONENT(DemoClicks, Component)
  public:
    Ref<Text> answer;

    void onStart() override {
        auto* click = object().get<UserDefineClick>();
        click->leftClick.add(*this, [this](const PointerEvent&) { answer->setText("left button"); });
        click->middleClick.add(*this, [this](const PointerEvent&) { answer->setText("middle button"); });
        click->rightClick.add(*this, [this](const PointerEvent&) { answer->setText("right button"); });
    }
};
DESCRIBE(DemoClicks) { c.field("answer", &DemoClicks::answer); }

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
