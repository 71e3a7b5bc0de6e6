// The engine's settings: numbers and texts by name from content/tables/engine/EngineConfig.tsv, which the
// game's own tables add to and replace.
//
//   const float wait = Engine::instance().engineConfig.get("bonusStepPause");
//
// How pieces move is asked for every piece in every frame and therefore stands in a record of its own.
#pragma once

#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/core/singleton.h"
#include "platform/base/geometry.h"

namespace engine {

class ConfigBase {
  public:
    // Later values replace earlier ones.
    void add(std::string_view key, float value) { numbers_.insert_or_assign(std::string(key), value); }
    void add(std::string_view key, std::string value) {
        texts_.insert_or_assign(std::string(key), std::move(value));
    }

    // A missing one is named in the log, each time, and reads as -1 or an empty text.
    float get(std::string_view key) const;
    int getInt(std::string_view key) const { return int(get(key)); }  // without its fraction
    std::string getText(std::string_view key) const;

  private:
    struct Hash {
        using is_transparent = void;
        size_t operator()(std::string_view text) const { return std::hash<std::string_view>{}(text); }
    };
    template <class Value>
    using Map = std::unordered_map<std::string, Value, Hash, std::equal_to<>>;

    Map<float> numbers_;
    Map<std::string> texts_;
};

// Seconds, cells and cells a second. The developer's settings window changes them while the game runs.
struct JewelMoveConfig {
    float changeJewelTime = 0.3f;
    int decayType = 1;  // 0: a new piece takes its speed from the one below, 1: its gravity
    Vec3 dropSpeed{0, -4, 0};
    float dropSpeedMax = -15;
    float dropGravity = -14;
    bool dropContinuity = true;
    float gravityAdd = -4;
    float gravityRegion = -10;
    float gravityDecay = 0.9f;
    float bounceTime = 0.3f;
    float bounceHeight = 0.12f;
    float dropStopTime = 0.05f;
    float togetherTime = 0.12f;
    float togetherWaitTime = 0.1f;
    float waitTimeAfterTogether = -0.32f;
    float dropDistanceMax = 1.8f;
    float dropDistanceMin = 1.2f;

    float swapTime() const { return changeJewelTime / 1.5f; }  // how long a swap takes
};

class EngineConfig : public ConfigBase {
  public:
    EngineConfig();  // reads the table

    JewelMoveConfig jewelMoveConfig;

    // Players in the movement test get the values under the names that end in "_b".
    void chooseMoveConfig(bool usual);
};

class Engine : public Singleton<Engine> {
  public:
    EngineConfig engineConfig;

    // The game's own settings, once at start-up.
    template <class Numbers, class Texts>
    void init(const Numbers& numbers, const Texts& texts) {
        for (const auto& [key, value] : numbers) engineConfig.add(key, value);
        for (const auto& [key, value] : texts) engineConfig.add(key, value);
    }
};

inline JewelMoveConfig& moveSettings() { return Engine::instance().engineConfig.jewelMoveConfig; }

}  // namespace engine
