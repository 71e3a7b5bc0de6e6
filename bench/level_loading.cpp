// Opening a large level. Limit: 5 ms for loading and building it, without pictures.
#include <benchmark/benchmark.h>

#include "engine/board/item_configs.h"
#include "engine/board/level_loader.h"
#include "engine/core/hooks.h"
#include "game/config/item_config_factory.h"
#include "game/config/item_configs_loader.h"
#include "platform/storage/files.h"

using namespace engine;

namespace {

void loadTallLevel(benchmark::State& state) {
    platform::Files::shared().setApplicationFolder(JEWELS_DATA);
    auto& hooks = KwMapDataDelegate::Instance();
    hooks.CreateItemConfigHander = game::ItemConfigFactory::CreateItemConfig;
    hooks.CreateItemConfBaseHander = game::ItemConfigFactory::CreateItemConf;
    N_ItemConfigs::loadItemConfigsHandler = game::ItemConfigsLoader::LoadItemConfigs;
    N_ItemConfigs::Instance().Load();
    for (auto _ : state)
        if (!LevelLoader::LoadLevelConfig(9007)) return state.SkipWithError("no such level");
}
BENCHMARK(loadTallLevel)->Unit(benchmark::kMillisecond);

}  // namespace
