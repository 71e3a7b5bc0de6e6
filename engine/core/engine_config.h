// The engine's settings: numbers and texts by name from content/tables/engine/EngineConfig.tsv, which the
// game's own tables add to and replace.
//
//   const float wait = Engine::Instance().engineConfig.Get("BounceWaitTime");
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
    void Add(std::string_view key, float value) { numbers_.insert_or_assign(std::string(key), value); }
    void Add(std::string_view key, std::string value) {
        texts_.insert_or_assign(std::string(key), std::move(value));
    }

    // A missing one is named in the log, each time, and reads as -1 or an empty text.
    float Get(std::string_view key) const;
    int GetInt(std::string_view key) const { return int(Get(key)); }  // without its fraction
    std::string GetStr(std::string_view key) const;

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
    int decay_type = 1;  // 0: a new piece takes its speed from the one below, 1: its gravity
    Vec3 drop_speed{0, -4, 0};
    float drop_speed_max = -15;
    float drop_gravity = -14;
    bool drop_continuity = true;
    float gravity_add = -4;
    float gravity_region = -10;
    float gravity_decay = 0.9f;
    float bounce_time = 0.3f;
    float bounce_height = 0.12f;
    float drop_stop_time = 0.05f;
    float togetherTime = 0.12f;
    float togetherWaitTime = 0.1f;
    float waitTimeAfterTogether = -0.32f;
    float drop_distance_max = 1.8f;
    float drop_distance_min = 1.2f;

    float GetChangeJewelTime() const { return changeJewelTime / 1.5f; }  // how long a swap takes
};

class EngineConfig : public ConfigBase {
  public:
    EngineConfig();  // reads the table

    JewelMoveConfig jewelMoveConfig;
    int autoPopup = 0;  // the level whose start window the map opens by itself; 0 for none

    // Players in the movement test get the values under the names that end in "_b".
    void SetJewelMoveConfig(bool isAVersoin);

    // From this level on there are advertisements.
    int GetAdOpenLevel() const { return GetInt("AdOpenLevel"); }
};

class Engine : public Singleton<Engine> {
  public:
    EngineConfig engineConfig;

    // The game's own settings, once at start-up.
    template <class Numbers, class Texts>
    void Init(const Numbers& numbers, const Texts& texts) {
        for (const auto& [key, value] : numbers) engineConfig.Add(key, value);
        for (const auto& [key, value] : texts) engineConfig.Add(key, value);
    }
};

inline JewelMoveConfig& EleMoveParams() { return Engine::Instance().engineConfig.jewelMoveConfig; }

}  // namespace engine
