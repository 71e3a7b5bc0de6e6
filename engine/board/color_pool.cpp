// The part of PoolManager that knows which colours new pieces of the level take.
#include "engine/board/level.h"
#include "engine/core/engine_config.h"
#include "engine/core/event_system.h"
#include "engine/core/game_enum_func.h"
#include "engine/core/hooks.h"
#include "engine/core/kw_game_data.h"
#include "platform/base/log.h"
#include "platform/storage/settings.h"

namespace engine {

using GameEnum::jewelColor;

namespace {

PoolManager::Colors switchedOn(const PoolManager::ColorSwitches& switches) {
    PoolManager::Colors colors;
    for (const auto& [color, on] : switches)
        if (on) colors.push_back(color);
    return colors;
}

// After a win every colour but orange comes down, whatever the level's own are.
const PoolManager::Colors* colorsAfterWin() {
    static const PoolManager::Colors colors(GameDefine::FIVE_COLOR_JEWEL_LIST.begin(),
                                            GameDefine::FIVE_COLOR_JEWEL_LIST.end());
    const GameEnum::GameModes mode = KwMapData::Instance().gameMode();
    return mode == GameEnum::GameModes::ShowTime || mode == GameEnum::GameModes::LevelCleared ? &colors
                                                                                              : nullptr;
}

// A line for developers in the top bar: failures, round of help, its points and the colours.
void showColors([[maybe_unused]] const PoolManager::Colors& colors) {
#ifdef JEWELS_QA
    if (Settings::shared().getInt("string_show_decinfo") != 1) return;
    std::string names = "本次关卡随机库颜色：";
    for (jewelColor color : colors) names.append(GameEnumFunc::colorEnumToStr(color)) += ',';
    const KwMapData& map = KwMapData::Instance();
    std::string line = concat("失败次数/循环次数：", KwGameData::GetLevelFaildCount(), "/",
                              map.dropDecayRound, "\n衰减值：", map.dropDecayNum, "%\n", names);
    if (map.dropDecayNum >= PoolManager::POINT_PER_COLOR)
        line += concat("\n 第", map.dropDecayRound + 1, "次四色");
    EventSystem::Instance().PushEvent("EVENT_SETHEDER_LEVEL_INFO", line);
#endif
}

}  // namespace

void PoolManager::SetColorPoolCurrentLevelWithOutDecay(const ColorSwitches& jewelCanBeDropDict) {
    currentLevelColorPoolWithOutDecay_ = switchedOn(jewelCanBeDropDict);
}

// Players who keep failing get fewer colours: one for each POINT_PER_COLOR points, and for the rest of the
// points one more by chance.
void PoolManager::SetColorPoolCurrentLevel(const Colors& mustInclude,
                                           const ColorSwitches& jewelCanBeDropDict) {
    Colors& pool = currentLevelColorPool_ = switchedOn(jewelCanBeDropDict);
    const int most = int(pool.size()), least = Engine::Instance().engineConfig.GetInt("minJewelType");
    const int points = KwMapData::Instance().dropDecayNum;
    if (points > 0 && most > int(mustInclude.size()) && most > least) {
        const int rest = points % POINT_PER_COLOR;
        int fewer = points / POINT_PER_COLOR;
        if (rest > 0 && Random::shared().range(1, POINT_PER_COLOR) <= rest) ++fewer;
        fewer = std::min(fewer, most - least);

        Colors candidates = pool;
        std::erase_if(candidates, [&](jewelColor color) {
            return std::ranges::find(mustInclude, color) != mustInclude.end();
        });
        for (; fewer > 0 && !candidates.empty(); --fewer) {
            const auto taken = candidates.begin() + Random::shared().range(0, int(candidates.size()));
            std::erase(pool, *taken);
            candidates.erase(taken);
        }
    }
    showColors(pool);
}

const PoolManager::Colors& PoolManager::GetCurrentLevelColorPool() const {
    const Colors* won = colorsAfterWin();
    return won ? *won : currentLevelColorPool_;
}
const PoolManager::Colors& PoolManager::GetCurrentLevelColorPoolWithOutDecay() const {
    const Colors* won = colorsAfterWin();
    return won ? *won : currentLevelColorPoolWithOutDecay_;
}

bool PoolManager::IsInColorPool(jewelColor c) const {
    return std::ranges::find(GetCurrentLevelColorPool(), c) != GetCurrentLevelColorPool().end();
}

PoolManager::Colors PoolManager::GetRandomColorPool(std::span<const std::string_view> ingore,
                                                    bool IsDropDecay) const {
    const bool fewer = IsDropDecay && KwMapData::Instance().gameMode() == GameEnum::GameModes::Play;
    const Colors& all = fewer ? GetCurrentLevelColorPool() : GetCurrentLevelColorPoolWithOutDecay();
    Colors pool = all;
    for (std::string_view name : ingore) std::erase(pool, GameEnumFunc::colorStrToEnum(name));
    return pool.empty() ? all : pool;
}

jewelColor PoolManager::GetRandomColor(std::span<const std::string_view> ingore, bool IsDropDecay) const {
    const Colors pool = GetRandomColorPool(ingore, IsDropDecay);
    if (pool.empty()) return jewelColor::red;
    const Level* level = KwMapDataDelegate::Instance().GetLevelHander();
    if (!colorsAfterWin() && level && level->ProbabilityOfJewelDrop) {
        std::array<int, int(jewelColor::COUNT)> weights{};
        const int count = std::min(int(pool.size()), int(weights.size()));
        for (int i = 0; i < count; ++i)
            if (const int* weight = findValue(*level->ProbabilityOfJewelDrop, pool[size_t(i)]))
                weights[size_t(i)] = *weight;
        const int drawn = Random::shared().pick(std::span(weights).first(size_t(count)));
        if (drawn >= 0) return pool[size_t(drawn)];
    }
    return pool[size_t(Random::shared().range(0, int(pool.size())))];
}

std::string_view PoolManager::GetRandomColorStr(std::span<const std::string_view> ingore,
                                                bool IsDropDecay) const {
    return GameEnumFunc::colorEnumToStr(GetRandomColor(ingore, IsDropDecay));
}

}  // namespace engine
