// The settings that level files keep for each cell with an item of some kinds: the colours of a jar, the
// chances of a mole. A new kind gets a record here and a row in item_config_factory.cpp.
#pragma once

#include "engine/board/cell_record.h"
#include "engine/board/item_data.h"
#include "engine/core/item_type.h"

namespace game {

using engine::CellRecord;
using engine::GameEnum::eleDir;
using engine::GameEnum::itemDataType;
using engine::GameEnum::itemType;
using engine::GameEnum::jewelColor;

struct PuzzleItemConf : CellRecord<PuzzleItemConf, itemType::PUZZLE> {
    int dynamicId = -1;

    void eachField(auto&& field) { field("PUZZLE_ID", dynamicId); }
};

struct EleMoleDynamicInfo : CellRecord<EleMoleDynamicInfo, itemType::MOLE> {
    int inital = 1;
    int inProbability = 50, outProbability = 50;  // per cent

    void eachField(auto&& field) {
        field("MOLE_I", inital), field("MOLE_INP", inProbability), field("MOLE_OUTP", outProbability);
    }
};

struct RocketGunItemConf : CellRecord<RocketGunItemConf, itemType::ROCKETGUN> {
    int dir = 1;
    int targetNum = 3;

    void eachField(auto&& field) { field("RG_D", dir), field("RG_T", targetNum, 1); }
};

struct EleSoilDynamicInfo : CellRecord<EleSoilDynamicInfo, itemType::SOIL> {
    int index = 0;  // the group of cells it belongs to

    void eachField(auto&& field) { field("SOIL_I", index); }
};

struct BatteryItemConf : CellRecord<BatteryItemConf, itemType::BIG_WINDMILL> {
    jewelColor row1_1_color = jewelColor::red, row1_2_color = jewelColor::blue;
    jewelColor row1_3_color = jewelColor::green, row1_4_color = jewelColor::yellow;
    jewelColor row2_1_color = jewelColor::red, row2_2_color = jewelColor::blue;
    jewelColor row2_3_color = jewelColor::green, row2_4_color = jewelColor::yellow;

    void eachField(auto&& field) {
        field("BTR11", row1_1_color), field("BTR12", row1_2_color);
        field("BTR13", row1_3_color), field("BTR14", row1_4_color);
        field("BTR21", row2_1_color), field("BTR22", row2_2_color);
        field("BTR23", row2_3_color), field("BTR24", row2_4_color);
    }
};

struct FishTankItemConf : CellRecord<FishTankItemConf, itemType::FISH_TANK> {
    jewelColor fishColor = jewelColor::red;

    void eachField(auto&& field) { field("FTC", fishColor); }
};

struct GluttonousSnakeItemConf : CellRecord<GluttonousSnakeItemConf, itemType::GLUTTONOUS_SNAK> {
    eleDir dir = eleDir::up;  // from the head to the tail
    int length = 0;           // cells behind the head
    static constexpr int longest = 10;

    void eachField(auto&& field) { field("GSD", dir), field("GSL", length); }
};

struct SharkItemConf : CellRecord<SharkItemConf, itemType::SHARK> {
    int level = 0;

    void eachField(auto&& field) { field("SHARK_L", level); }
};

struct EleCatbagDynamicInfo : CellRecord<EleCatbagDynamicInfo, itemType::CATBAG> {
    int inital = 0;

    void eachField(auto&& field) { field("Cat_I", inital); }
};

struct EleJellyFishDynamicInfo : CellRecord<EleJellyFishDynamicInfo, itemType::JELLY_FISH> {
    int inital = 0;

    void eachField(auto&& field) { field("JellyFish_I", inital); }
};

struct ColorJarInfo : CellRecord<ColorJarInfo, itemType::COLORJAR> {
    jewelColor row1_1_color = jewelColor::red, row1_2_color = jewelColor::blue;
    jewelColor row2_1_color = jewelColor::green, row2_2_color = jewelColor::yellow;

    void eachField(auto&& field) {
        field("BTR11", row1_1_color), field("BTR12", row1_2_color);
        field("BTR21", row2_1_color), field("BTR22", row2_2_color);
    }
};

struct EleChainBombDynamicInfo : CellRecord<EleChainBombDynamicInfo, itemType::CHAIN_BOMB> {
    int group = -1;  // the chain
    int index = -1;  // its place in it

    void eachField(auto&& field) { field("chainBomb_I", group), field("chainBomb_II", index); }
};

struct DrillDynamicConf : CellRecord<DrillDynamicConf, itemType::Drill> {
    int dir = 1;
    int targetNum = 3;
    engine::GameEnum::jewelColor jewelColor = engine::GameEnum::jewelColor::red;

    void eachField(auto&& field) {
        field("Drill_D", dir), field("Drill_T", targetNum, 1), field("Drill_C", jewelColor);
    }
};

struct ButterflyBoxDynamicInfo : CellRecord<ButterflyBoxDynamicInfo, itemType::Butterfly> {
    jewelColor butterflyColor = jewelColor::red;

    void eachField(auto&& field) { field("BBC", butterflyColor); }
};

struct GhostWallItemConf : CellRecord<GhostWallItemConf, itemType::GHOSTWALL, itemDataType::cover> {
    static constexpr bool needsAllFields = true;
    int collectItemId = 10;  // the item that opens it, and how many
    int collectNum = 5;

    void eachField(auto&& field) { field("CI", collectItemId), field("CN", collectNum); }
};

struct RetractableCurtainItemConf
    : CellRecord<RetractableCurtainItemConf, itemType::RetractableCurtain, itemDataType::cover> {
    void eachField(auto&&) {}
};

}  // namespace game
