// Frames of a full board of nine by eleven, without pictures. Limits: 20 us while it rests, 0.25 ms while all
// of it falls.
#include <benchmark/benchmark.h>

#include "engine/board/level_loader.h"
#include "platform/app/frame_loop.h"
#include "tests/engine/level_holder.h"
#include "tests/game/items.h"

using namespace engine;

namespace {

class Board : UsesItems, public LevelHolder {
  public:
    Board() {
        LevelLoader::SetEditingLevConfig(
            std::make_shared<N_LevelConfig>(N_LevelConfig(1, 9, 11).GetJsonStr()));
        build(1);
        KwMapData::Instance().allowMove = true;
        frames(600);
    }
    ~Board() {
        level = nullptr;
        World::shared().clear();
        LevelLoader::SetEditingLevConfig(nullptr);
    }
    void frames(int count) {
        for (int i = 0; i < count; ++i) {
            pour();
            FrameLoop::shared().runFrame(false);
        }
    }
    void clearAll() {
        for (Kw_Jewel* piece : pool.GetJewels())
            if (piece->IsActive) piece->DestroyJewel();
    }
};

void frameOfRestingBoard(benchmark::State& state) {
    Board board;
    KwMapData::Instance().isLanded = true;
    for (auto _ : state) FrameLoop::shared().runFrame(false);
}
BENCHMARK(frameOfRestingBoard)->Unit(benchmark::kMicrosecond);

void frameOfFallingBoard(benchmark::State& state) {
    Board board;
    KwMapData::Instance().isLanded = false;
    int frame = 0;
    for (auto _ : state) {
        if (frame++ % 60 == 0) {
            state.PauseTiming();
            board.clearAll();
            board.frames(10);
            state.ResumeTiming();
        }
        board.frames(1);
    }
}
BENCHMARK(frameOfFallingBoard)->Unit(benchmark::kMicrosecond);

}  // namespace
