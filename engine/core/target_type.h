// Kinds of level targets, for sources that name them; game_enum.h declares them for all others. The numbers
// stand in level files.
#pragma once

#include "engine/core/enum_names.h"

namespace engine::GameEnum {

// clang-format off
GAME_ENUM(TargetType,
    None = 0, Crate = 1, HardRock = 2, SoftRock = 3, Leaves = 4, red = 5, yellow = 6, blue = 7, green = 8,
    pink = 9, orange = 10, Fire = 11, Skull = 12, BlackGhost = 13, LeavesSpread = 14, Eye = 15, Snake = 16,
    HairBall = 17, Penguin = 18, GiftBox = 19, BirdCage = 20, lilipad = 21, Puzzle = 22, Egg = 23,
    Jumper = 24, DogEnd = 25, Gem = 26, Boss = 27, Tortoise = 28, ColorCrate = 29, Flower = 30,
    MoleDiamond = 31, Bubble = 32, sewage = 33, FishTank = 34, fish = 35, GluttonousSnake = 36, DogFood = 37,
    Ice = 38, DropBlock = 39, RockMine = 40, CatBackpack = 41, Envelope = 42, WhitePearl = 43, Honey = 44,
    Lawn = 45, HighCloud = 46, KingCrab = 47, IceCarving = 48, SewageTank = 49, BigWindMill = 50,
    JellyFish = 51, ColorJar = 52, SlimeMonster = 53, Gold = 54, CrystalStone = 55, ChainBomb = 56,
    Soil = 57, ArmorPenguin = 58, GluttonousSnakeB = 59, Diglett = 60, Ladybird = 61, InkFishPoseidon = 62,
    Trophy = 63, WeddingRing = 64, HawaiiNut = 65, Statue = 66, Pumpkin = 67, Cabbage = 68, WoolSheep = 69,
    Pinata = 70, sewage_Expected = 71, Tile = 72, Butterfly = 73, RollCarpet = 74, Pony = 75,
    DogFoodCan = 76, GrassEjected = 77, Mole = 78, Kapibala = 79, MoleBox = 80, SlotMachine = 81,
    Fossil = 82, CloudJar1 = 83, CloudJar2 = 84, RetractableCurtain = 85, FishCan = 86, ArmorSeal = 87,
    lilipad2 = 88, GluttonousSnakeLilipad = 89, BearCookie = 90, BearBiscuit = 91, BombLauncher = 92,
    BearToy = 93, Owl = 94)
// clang-format on

}  // namespace engine::GameEnum
