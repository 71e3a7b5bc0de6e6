// The enumerations shared by the whole game: board, level files, goods, live events and reports. Their
// numbers stand in level files, tables and stored data, and some names do too, so neither may change.
#pragma once

#include "engine/core/enum_names.h"

// An enumeration whose members can be listed and named at run time (enum_names.h).
#define GAME_ENUM(name, ...)               \
    enum class name : int { __VA_ARGS__ }; \
    constexpr std::string_view enumMembersText(name) { return #__VA_ARGS__; }

namespace engine::GameEnum {

// clang-format off
// What the level controller is doing.
GAME_ENUM(GameModes,
    Init = 0, Spawn = 1, Hint = 2, Play = 3, Paused = 4, TimeUp = 5, OutOfMoves = 6, MissionFailed = 7,
    LevelCleared = 8, WaitLaserJewel = 9, Quit = 10, ShowTime = 11, MulDisplayMoveing = 12)

// What a piece does when it is destroyed.
GAME_ENUM(powerUpType,
    NONE = 0, LINE = 1, BOMB = 2, WIND_MILL = 3, LASERGUN = 4, COMBIN_BOMB = 5, DYE = 6, MISSILE = 7,
    POW = 8, DARTS = 9, CHANGE_COLOR = 10, CASE = 11, BUTTERFLY = 12, TIME_BOMB = 13, FLYTNT = 14)

// Colours of plain pieces. Pieces carry the colour as its name (GameEnumFunc).
GAME_ENUM(jewelColor,
    red = 0, green = 1, blue = 2, pink = 3, yellow = 4, orange = 5, COUNT = 6, NONE = 7)

// The layers of a cell.
GAME_ENUM(itemDataType,
    fixBackground = 0, bottomJewel = 1, middileJewel = 2, topJewel = 3, trans = 4, ropeVertical = 5,
    spread = 6, jumperline = 7, drop = 8, ropeHorizontal = 9, underground = 10, gravity = 11, cover = 12,
    jewelDecorate = 13, conveyor = 14, COUNT = 15, target = 100, All = 999)

// Kinds of board items; the numbers stand in level files.
GAME_ENUM(itemType,
    NONE = 0, RED_JEWEL = 1, GREEN_JEWEL = 2, BLUE_JEWEL = 3, PINK_JEWEL = 4, YELLOW_JEWEL = 5,
    ORANGE_JEWEL = 6, RANDOM_COLOR = 7, WIND_MILL = 8, CROWN = 9, WALL = 10, PEARL = 11, MINE = 12,
    SLIME = 13, CASE = 14, DRAGON = 15, SWITCH = 16, BIG_WALL = 17, BIG_MINE = 18, GIFT_BOX = 19,
    MAGIC_BOX = 20, PUZZLE = 21, CHAIN = 22, LILIPAD = 23, ICE = 24, TELEPORTER = 25, DROP = 26, CIRRUS = 27,
    SPREAD = 28, DRGONDROP = 29, SNAKE = 30, ROPE = 31, FIRE = 32, PENGUIN = 33, BIRDCAGE = 34,
    FIREBASKET = 35, JUMPLINE = 36, JUMPER = 37, JUMPEREND = 38, SPAWN = 39, DOG = 40, DOGEND = 41,
    GRAVITY = 42, CLOUND = 43, HITJEWELCREATER = 44, GEMBOX = 45, BOSS = 46, TORTOISE = 47, ICESHELL = 48,
    GHOSTWALL = 49, CONVEYOR = 50, FLOWER = 51, MOLE = 52, PUFFER = 53, SEWAGETANK = 54, SEWAGE = 55,
    MISTERYBOX = 56, ROCKETGUN = 57, SOIL = 58, SKULL = 59, BIG_WINDMILL = 60, NEST = 61, FISH_TANK = 62,
    GLUTTONOUS_SNAK = 63, SHARK = 64, DOGFOOD = 65, DROPBLOCK = 66, ROCKMINE = 67, CATBAG = 68,
    HIGH_CLOUND = 73, KING_CRAB = 74, ICE_CARVING = 75, JELLY_FISH = 76, COLORJAR = 77, LETTERBOX = 78,
    WHITEPEARL = 79, HONEY = 80, LAWN = 81, SLIME_MONSTER = 82, GOLD = 83, CRYSTAL_STONE = 84,
    CHAIN_BOMB = 85, ARMOR_PENGUIN = 86, MISSILE_LAUNCHER = 87, DIGLETT = 88, LADYBIRD = 89,
    INKFISH_POSEIDON = 90, TROPHYCASE = 91, WEDDINGRING = 92, HAWAIINUT = 93, CLOUNDJAR = 94, STATUE = 95,
    PUMPKIN = 96, CABBAGE = 97, WOOLSHEEP = 98, PUMPKINJAR = 99, PINATA = 100, SEWAGE_EJECTOR = 101,
    Drill = 102, Butterfly = 103, RollCarpet = 104, Pony = 105, IceChest = 106, DogFoodCan = 107,
    GrassEjector = 108, MoleBox = 109, Kapibala = 110, MOLEBOX = 111, SLOTMACHINE = 112, Fossil = 113,
    FossilGrass = 114, CloudJar1 = 115, CloudJar2 = 116, RetractableCurtain = 117, FishCan = 118,
    ARMOR_SEAL = 119, CookieBox = 120, BearCookie = 121, BiscuitBox = 122, BombLauncher = 123,
    CONVEYORBLOCK = 124, BearToy = 125, OwlHome = 126, Owl = 127, EYE = 128)

// Kinds of level targets; the numbers stand in level files.
GAME_ENUM(TargetType,
    None = 0, Crate = 1, HardRock = 2, SoftRock = 3, Leaves = 4, red = 5, yellow = 6, blue = 7, green = 8,
    pink = 9, orange = 10, Fire = 11, Skull = 12, BlackGhost = 13, LeavesSpread = 14, Eye = 15, Snake = 16,
    HairBall = 17, Penguin = 18, GiftBox = 19, BirdCage = 20, lilipad = 21, Puzzle = 22, Dragon = 23,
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

// Level of a background item: NOINT and HAS_ITEM are cells of the board, the others holes.
GAME_ENUM(cellType,
    NONE = 0, NONE_TRANS = 1, NOINT = 2, HAS_ITEM = 3)

// Direction of gravity, belts and spawners.
GAME_ENUM(eleDir,
    down = 0, up = 1, left = 2, right = 3)

// The eight neighbours a piece may move to.
GAME_ENUM(moveDir,
    down = 0, up = 1, left = 2, right = 3, leftUp = 4, leftDown = 5, rightUp = 6, rightDown = 7)

// What a flying missile carries.
GAME_ENUM(missileType,
    NORMAL = 0, LINE = 1, BOOM = 2, FLYTNT_NORMAL = 3, FLYTNT_LINE = 4, FLYTNT_BOOM = 5, CLONE = 6)

// Shape of a match.
GAME_ENUM(MatchForm,
    OTHER = 0, VERTICAL = 1, HORIZONTAL = 2, BIG_CROSS = 3)

// Pictures of the puzzle pieces; the level of their item.
GAME_ENUM(puzzelType,
    ship = 0, skull = 1, chest = 2, dagger = 3, sword = 4, crate = 5, fire = 6, inferno = 7,
    switchPuzzel = 8, gemPuzzle = 9, mysteryPuzzle = 10, switchSmall = 11, skullReplace = 12, ghost = 13,
    bat = 14, mysteryPuzzle2 = 15, puzzle22 = 16, puzzle23 = 17, puzzle33 = 18, puzzle32 = 19)

// What a screen of a tall level is for.
GAME_ENUM(mulDisplayType,
    none = 0, mine = 1)

// Which list of levels a level belongs to.
GAME_ENUM(levelCategory,
    normal = 0, tower = 1, loop = 2)

GAME_ENUM(levelDifficulty,
    easy = 0, normal = 1, hard = 2)

GAME_ENUM(levelResult,
    suc = 0, lose = 1, quit = 2)

// Goods the player holds or receives. The numbers stand in the award lists of the tables, the names in the keys of
// stored settings. A number without a name here is a good that only tables know.
GAME_ENUM(propsType,
    linePre = 0, doubleMissilePre = 1, windMillPre = 2, hitOne = 3, hitCross = 4, glove = 5, reset = 6,
    gold = 7, pointLife = 8, timeLife = 9, package = 10, fiveMove = 11, threeMove = 12, tenMove = 13,
    fifteenMove = 14, thirtyMove = 15, line = 16, boom = 17, windMill = 18, allLife = 19, pointGoldLife = 20,
    allGoldLife = 21, seasonHead1 = 22, seasonHead2 = 23, seasonHead3 = 24, seasonHead4 = 25,
    seasonHeadFrame1 = 26, seasonHeadFrame2 = 27, seasonHeadFrame3 = 28, seasonHeadFrame4 = 29,
    addFiveMove = 31, universalCard = 32, randompuzzle = 33, goldPig = 34, seasonCard = 35, winBuff1 = 36,
    winBuff2 = 37, winBuff3 = 38, pirateKing = 39, hideAd = 40, gainDoubleItem = 41, festivalCollect = 42,
    headIcon1 = 43, headIcon2 = 44, headIcon3 = 45, headIcon4 = 46, headIcon5 = 47, headFrame1 = 48, headFrame2 = 49,
    headFrame3 = 50, headFrame4 = 51, headFrame5 = 52, randomGold = 53, jumpLevel = 54, preRocket = 55,
    headIcon6 = 56, headIcon7 = 57, GoldKey = 58, headIcon8 = 59, headIcon9 = 60, headIcon16 = 82, headIcon21 = 91,
    mergeBox = 103, BuildCoin = 108, GemPick = 111, count = 118, none = 9999)

// The goods that the player data keep themselves or name; the numbers are those of propsType.
GAME_ENUM(ITEM_ID,
    ItemLine = 0, ItemDoubleMissile = 1, ItemWindWill = 2, Hammer = 3, Cross = 4, Glove = 5, Reset = 6,
    Gold = 7, PointLife = 8, TimeLife = 9, PointGoldLife = 20, BuildCoin = 30, jumplevel = 54)

// Where granted goods come from, for reports; none: not reported.
GAME_ENUM(OutputType,
    ad = 1, goldShop = 2, cashShop = 3, dailySign = 4, star = 5, wheelOfFortune = 6, moon = 7, dailyTask = 8,
    dragon = 9, season = 10, update = 11, recovery = 12, goldenPigCoin = 13, pirateKing = 14,
    puzzleCollect = 15, fbLogin = 16, returnGift = 17, level = 18, pirateLevel = 19, pirateKingLevel = 20,
    winBuff = 21, loopLevel = 22, festival = 23, discountGiftPack = 24, collectionMission = 25,
    collectShop = 26, snailRacing = 27, freeCoin = 28, crownGroupRank = 29, superTreasure = 30,
    turtleRace = 31, giftPack = 32, onlyPayOnce = 33, midYearDiscountPack = 34, minigame = 35,
    glodLevel = 36, volcano = 37, turtle = 38, geocaching = 39, geocachingShop = 40, seasonBuy = 41,
    superTreasureShop = 42, anniversaryGift = 43, anniversaryGiftBig = 44, anniversarySignIn = 45,
    anniversarySeason = 46, anniversarySeasonShop = 47, thousandAward = 48, anniversaryCake = 49,
    updateAward = 50, email = 51, endlessTreasure = 52, failShop = 53, collectionMissionMissile = 54,
    catFishing = 55, headSale = 56, turkeyDinner = 57, growflower = 58, merge = 59, none = 10000)

// What goods were spent on, for reports.
GAME_ENUM(ConsumeType,
    level = 1, towerLevel = 2, tower = 3, buyLife = 4, buyGoldLife = 5, buyMove = 6, buyLinePre = 7,
    buydoubleMissilePre = 8, buywindMillPre = 9, buyhitOne = 10, buyhitCross = 11, buyglove = 12,
    buyreset = 13, buylevelItem = 14, loopLevel = 15, onlyPayOnce = 16, buyLuckySpin = 17, turkeyDinner = 18,
    volcano = 19, headSale = 20, growflower = 21, merge = 22, none = 10000)

// Live events and feature switches: the id column of the switch table.
GAME_ENUM(switchType,
    dailyCheckIn = 1, starAward = 2, luckySpin = 3, moonAward = 4, tower = 5, season = 6, upgrade = 7,
    goldenPigCoin = 8, loopLevel = 9, discountGiftPack = 10, collectJewelMission = 11,
    makePowerUpJewelMission = 12, snailRacing = 14, dailyTask = 15, superTreasure = 16, turtleRace = 17,
    onlyPayOnce = 18, catFishing = 19, midYearDiscountPack = 20, shopFestival = 21, superWindMill = 22,
    TurkeyDinner = 23, HeadSale = 24, EndlessTreasure = 25, FailShop = 26, GoldLevel = 27,
    GoldenCupRace = 28, GemVault = 29, GoldenPigUP = 30, LevelRush = 31, Thanksgiving = 100, Christmas = 101,
    Festival2 = 102, Festival3 = 103, Festival4 = 104, Festival5 = 105, Festival6 = 106, Festival7 = 107,
    Festival8 = 108, Festival9 = 109, Geocaching = 200, Volcano = 201, Anniversary = 202,
    AnniversaryGift = 203, AllSaints = 204, ThanksgivingGift = 205, ValentineGift = 206, GrowFlower = 207,
    Merge = 208)

// Kinds of web log records, and below what happened.
GAME_ENUM(JSON_MESSAGE,
    Register = 0, Login = 1, Start = 2, End = 3, Pause = 4, Opinion = 5, Ad = 6, Level = 7, Event = 8)

GAME_ENUM(JSON_MESSAGE_TYPE,
    Register = 0, Login = 1, Start = 2, Win = 3, Loser = 4, Quit = 5, Exit = 6, In = 7, Out = 8, Opinion = 9,
    Open = 10, Cancel = 11, Banner = 12, Insert = 13, Video = 14)

// How level files are packed: plain text files, or one scrambled bundle.
GAME_ENUM(LevelFormat,
    Json = 0, AssetBundle = 1)

GAME_ENUM(GamePlatform,
    Android = 0, iOS = 1, Windows = 2)

// clang-format on

}  // namespace engine::GameEnum

#undef GAME_ENUM
