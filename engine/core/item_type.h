// Kinds of board items, for sources that go through all of them or name many. Whoever names a few includes
// these alone, as "items/tile_type.h", which has ItemTypes::tile: so a new kind compiles little anew. For all
// others there is the declaration in game_enum.h. The numbers stand in level files.
#pragma once

#include "engine/core/enum_names.h"

namespace engine::GameEnum {

// clang-format off
GAME_ENUM(ItemType,
    none = 0, redJewel = 1, greenJewel = 2, blueJewel = 3, pinkJewel = 4, yellowJewel = 5,
    orangeJewel = 6, randomJewel = 7, colorBomb = 8, crown = 9, wall = 10, pearl = 11, hardRock = 12,
    slime = 13, crate = 14, egg = 15, torchSwitch = 16, bigWall = 17, boulder = 18, giftBox = 19,
    magicBox = 20, puzzle = 21, chain = 22, lilyPad = 23, ice = 24, teleporter = 25, fruitExit = 26, vines = 27,
    lawn = 28, eggExit = 29, snake = 30, rope = 31, fire = 32, penguin = 33, birdCage = 34,
    torch = 35, jumpLine = 36, snail = 37, snailHouse = 38, spawner = 39, squirrel = 40, acornHoard = 41,
    fallDirection = 42, cloud = 43, trophy = 44, gemBox = 45, boss = 46, tortoise = 47, iceShell = 48,
    ghostWall = 49, belt = 50, flower = 51, mole = 52, pufferfish = 53, sewageTank = 54, sewage = 55,
    mysteryBox = 56, gun = 57, soil = 58, skull = 59, largeWindmill = 60, nest = 61, fishTank = 62,
    gluttonousSnake = 63, shark = 64, dogFood = 65, barrel = 66, rockMine = 67, catBag = 68,
    highCloud = 73, kingCrab = 74, iceCarving = 75, jellyfish = 76, colorJars = 77, letterBox = 78,
    whitePearl = 79, tile = 80, lawnBlock = 81, slimeMonster = 82, gold = 83, crystalStone = 84,
    chainBomb = 85, armorPenguin = 86, missileLauncher = 87, digger = 88, ladybird = 89,
    inkFish = 90, trophyCase = 91, weddingRing = 92, hawaiiNut = 93, cloudJar = 94, statue = 95,
    pumpkin = 96, cabbage = 97, woolSheep = 98, pumpkinJar = 99, pinata = 100, sewageEjector = 101,
    drill = 102, butterflyBox = 103, rollCarpet = 104, pony = 105, iceChest = 106, dogFoodCan = 107,
    iceEjector = 108, moleHouse = 109, capybara = 110, moleBox = 111, slotMachine = 112, fossil = 113,
    fossilCover = 114, cloudJar1 = 115, cloudJar2 = 116, curtain = 117, fishCan = 118,
    armorSeal = 119, cookieBox = 120, bearCookie = 121, biscuitBox = 122, bombLauncher = 123,
    rail = 124, bearToy = 125, owlHome = 126, owl = 127, eye = 128)
// clang-format on

}  // namespace engine::GameEnum
