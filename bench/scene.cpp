// Clones and frames of the world, without drawing. Wanted: a clone of 30 objects in at most 50 µs, a frame of
// 600 active objects with 60 running sequences in well under 0.15 ms.
#include <benchmark/benchmark.h>

#include "platform/app/frame_loop.h"
#include "platform/scene/templates.h"
#include "platform/scene/world.h"
#include "platform/sequence/sequence.h"

using namespace platform;

namespace {

// About what a sprite holds, with a call each frame.
class BenchPart : public Component {
    COMPONENT(BenchPart, Component)
  public:
    Picture picture;
    Color tint;
    Vec2 size;
    int order = 0;
    std::string layer;
    Ref<BenchPart> neighbour;

    void onUpdate() override { object().setLocalPosition({size.x, float(order++ % 10), 0}); }
    Sequence wait() {
        while (true) co_await seconds(0.1);
    }
};
DESCRIBE(BenchPart) {
    c.field("picture", &BenchPart::picture);
    c.field("tint", &BenchPart::tint);
    c.field("size", &BenchPart::size);
    c.field("order", &BenchPart::order);
    c.field("layer", &BenchPart::layer);
    c.field("neighbour", &BenchPart::neighbour);
}

void cloneTemplate(benchmark::State& state) {
    std::string xml = "<object name='Window'>";
    for (int i = 0; i < 29; ++i)
        xml += "<object name='Part" + std::to_string(i) +
               "' position='1 2'><BenchPart picture='jewel' layer='Default' neighbour='@.'/></object>";
    Templates::shared().define("bench", xml + "</object>");
    const Template window("bench");
    for (auto _ : state) {
        destroyNow(clone(window));
        state.PauseTiming();
        World::shared().destroyMarked();
        state.ResumeTiming();
    }
    World::shared().clear();
}
BENCHMARK(cloneTemplate)->Unit(benchmark::kMicrosecond);

void frame(benchmark::State& state) {
    Object& board = createObject("Board");
    for (int i = 0; i < 600; ++i) {
        BenchPart& part = createObject("Piece", &board).add<BenchPart>();
        if (i < 60) part.start(part.wait());
    }
    for (auto _ : state) {
        FrameLoop::shared().runFrame(false);
        for (const Object* piece : board.children()) benchmark::DoNotOptimize(piece->position());
    }
    World::shared().clear();
}
BENCHMARK(frame)->Unit(benchmark::kMicrosecond);

void findByName(benchmark::State& state) {
    for (int i = 0; i < 1000; ++i) createObject("Object" + std::to_string(i));
    for (auto _ : state) benchmark::DoNotOptimize(findObject("Object700"));
    World::shared().clear();
}
BENCHMARK(findByName);

}  // namespace
