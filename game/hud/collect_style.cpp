#include "game/hud/collect_style.h"

#include <array>
#include <initializer_list>

#include "engine/core/target_type.h"

namespace game {

namespace {

using enum engine::GameEnum::TargetType;
using enum CollectStyle::Path;

struct Row {
    std::initializer_list<engine::GameEnum::TargetType> types;
    CollectStyle style;
};

constexpr std::string_view itself;
constexpr platform::Vec2 large{1.8f, 1.2f};

const Row rows[] = {
    {{red, yellow, blue, green, pink, orange},
     {.picture = "jewelFlyTargetEffect",
      .pictureScale = 0.6f,
      .path = burst,
      .haste = 0.8f,
      .trail = "collectTrail"}},
    {{Crate}, {.pictureScale = 1.4f, .shadow = false}},
    {{ColorCrate, Honey, Lawn, SewageTank, BigWindMill, GluttonousSnakeB}, {.shadow = false}},
    // Their obstacles show how they go.
    {{Ice, JellyFish, ColorJar, Pumpkin, Cabbage, Tile, RollCarpet, GrassEjected, SlotMachine,
      RetractableCurtain, FishTank},
     {.path = none}},
    {{Tortoise}, {.path = dive}},
    {{Gold}, {.picture = "FlyTargetGold", .path = dive}},
    {{Puzzle}, {.picture = "puzzleFlyTargetEffect"}},
    {{Envelope, Diglett}, {.trail = "LetterFly"}},
    {{Ladybird},
     {.picture = "LadybirdFlyTargetEffect",
      .path = beyond,
      .shadow = false,
      .wait = 0.13f,
      .destroyed = true}},

    {{HardRock}, {.picture = itself, .wait = 0.4f, .swell = large, .destroyed = true}},
    {{Flower}, {.picture = itself, .wait = 0.4f, .swell = large, .destroyed = true}},
    {{DogEnd}, {.picture = itself, .shadow = false, .wait = 0.2f, .swell = large, .destroyed = true}},
    {{Gem}, {.picture = itself, .shadow = false}},
    {{DogFood, DogFoodCan}, {.picture = itself, .wait = 0.4f}},
    {{fish, GluttonousSnake, CatBackpack, Fossil}, {.picture = itself}},
    {{InkFishPoseidon},
     {.picture = itself, .wait = 0.5f, .arrival = "InkFish_FlyTraget2", .destroyed = true}},
    {{Butterfly}, {.picture = itself, .path = wave, .destroyed = true}},

    {{Snake}, {.picture = itself, .path = line, .time = 0.5f, .arrival = "SnakeEnd"}},
    {{Penguin}, {.picture = itself, .path = line, .time = 1, .arrival = "Arrive"}},
    {{BirdCage},
     {.picture = itself, .path = line, .wait = 1, .time = 0.5f, .arrival = "bird2", .destroyed = true}},
    {{Boss}, {.picture = itself, .path = line, .time = 0.5f, .arrival = "flyTarget_8", .rest = 0.3f}},
    {{KingCrab},
     {.picture = itself, .path = line, .shadow = false, .time = 0.5f, .arrival = "KingCrab_FlyTarget2"}},
    {{CrystalStone},
     {.picture = itself, .path = line, .shadow = false, .time = 0.5f, .arrival = "flyTarget_8"}},
    {{ArmorPenguin}, {.picture = itself, .path = line, .time = 0.5f, .arrival = "Arrive"}},
    {{Egg},
     {.picture = "birdFlyTargetEffect",
      .path = line,
      .shadow = false,
      .wait = 0.5f,
      .sound = "EggShowSound",
      .time = 0.5f,
      .arrival = "flyTarget_8"}},
};

constexpr size_t typeCount = size_t(engine::enumMembers<engine::GameEnum::TargetType>.back().value) + 1;

const auto styles = [] {
    std::array<CollectStyle, typeCount> byType;
    for (const Row& row : rows)
        for (const auto type : row.types) byType[size_t(type)] = row.style;
    return byType;
}();

}  // namespace

const CollectStyle& collectStyle(engine::GameEnum::TargetType type) {
    return styles[size_t(type) < styles.size() ? size_t(type) : 0];
}

}  // namespace game
