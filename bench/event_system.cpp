#include "engine/core/event_system.h"

#include <benchmark/benchmark.h>

using namespace engine;

namespace {

struct Counter {
    void hear(const Payload& payload) { sum += payload[0].asInt(); }
    int64_t sum = 0;
};

void eventToFiveHandlers(benchmark::State& state) {
    EventSystem& events = EventSystem::instance();
    Counter counters[5];
    for (Counter& counter : counters) events.addHandler("EVENT_BENCH", {counter, &Counter::hear});
    for (auto _ : state) events.sendNow("EVENT_BENCH", 1, 2, 3);
    benchmark::DoNotOptimize(counters[4].sum);
    events.clear();
}
BENCHMARK(eventToFiveHandlers);

}  // namespace
