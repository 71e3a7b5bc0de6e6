#include "game/obstacles/throwers/thrown_kinds.h"

#include "engine/board/item_configs.h"
#include "engine/board/level_data.h"
#include "engine/core/game_enum_func.h"
#include "engine/core/item_type.h"
#include "engine/core/play_sound.h"
#include "engine/core/power_up_type.h"
#include "engine/core/target_type.h"
#include "engine/core/triple_asset_manager.h"
#include "engine/pieces/kw_jewel.h"
#include "game/element_rules/add_ele_playing.h"
#include "game/obstacles/throwers/ele_little_snake.h"

namespace game {

using namespace engine;
using GameEnum::itemType;
using GameEnum::jewelColor;
using GameEnum::powerUpType;
using GameEnum::TargetType;

namespace {

constexpr int redBubble = 90;  // the other colours follow it

void putPiece(int item, KwVector2Int cell) {
    const auto made = LevelCell::CreateItem(item, cell.x, cell.y, false);
    if (made->jewel) made->jewel->PlayAni("Appear");
}

// What the registry of elements makes of the kind.
template <itemType type>
void putElement(const Landed& landed) {
    AddElePlaying::AddPiece(type, landed.cell.x, landed.cell.y, landed.value);
}

Level::Landing anywhere(Level& level, int) { return level.GetEleRejectTarget(); }

// A plain piece in view that isn't of the colour already, also under a chain; else an empty cell.
Level::Landing onOtherColours(Level& level, int color) {
    KwMapData& map = KwMapData::Instance();
    const auto pieces =
        map.GetRandomNonePowerUpJewelList2(1, GameEnumFunc::colorEnumToStr(jewelColor(color)));
    if (!pieces.empty()) return LandingPlace(level, pieces[0]->GetCurPos());
    std::vector<KwVector2Int> cells;
    if (!map.GetRandomEmptyCell(1, cells)) return std::nullopt;
    return LandingPlace(level, cells[0]);
}

}  // namespace

const ThrownKind thrownJewels({
    .item = itemType::HITJEWELCREATER,
    .flyer = "trophyJewelPrefab",
    .picture =
        [](int color) { return TripleAssetManager::GetJewelSprite(jewelColor(color), powerUpType::NONE); },
    .choose = onOtherColours,
    .between = 0.02f,
    .land =
        [](const Landed& jewel) {
            const auto color = GameEnumFunc::colorEnumToStr(jewelColor(jewel.value));
            putPiece(N_ItemConfigs::Instance().GetJewel(color)->id, jewel.cell);
        },
});

const ThrownKind thrownBubbles({
    .item = itemType::RANDOM_COLOR,
    .itemValue = int(powerUpType::CHANGE_COLOR),
    .flyer = "trophyPufferfishFly",
    .choose = [](Level& level, int) { return onOtherColours(level, int(jewelColor::NONE)); },
    .target = TargetType::Bubble,
    .land =
        [](const Landed& bubble) {
            putPiece(redBubble + int(bubble.before) % int(jewelColor::COUNT), bubble.cell);
        },
});

const ThrownKind thrownLilipads({
    .item = itemType::LILIPAD,
    .flyer = "lilipadFly",
    .picture =
        [](int level) {
            constexpr std::string_view byLevel[] = {"lilipad1", "lilipad2", "lilipad3"};
            return Picture(byLevel[std::clamp(level, 0, 2)]);
        },
    .choose = anywhere,
    .target = TargetType::lilipad,
    .between = 0.3f,
    .land = putElement<itemType::LILIPAD>,
});

const ThrownKind thrownPumpkins({
    .item = itemType::PUMPKIN,
    .flyer = "pumpkinFly",
    .choose = anywhere,
    .target = TargetType::Pumpkin,
    .between = 0.3f,
    .sound = "PumpkinEjectSound",
    .land = putElement<itemType::PUMPKIN>,
});

const ThrownKind thrownFruit({
    .item = itemType::DRAGON,
    .flyer = "nestEjectPrefab",
    .choose = [](Level& level, int) { return level.GetRandomDropPosJewel(); },  // it has a long way to go
    .between = 0.02f,
    .lasting = true,
    .land = putElement<itemType::DRAGON>,
});

const ThrownKind thrownCookies({
    .item = itemType::BearCookie,
    .flyer = "bearCookieEjectPrefab",
    .choose = anywhere,
    .between = 0.02f,
    .lasting = true,
    .land =
        [](const Landed& cookie) {
            putElement<itemType::BearCookie>(cookie);
            playSound("BearCookieLand", SoundWay::repeat);
        },
});

const ThrownKind thrownLittleSnakes({
    .item = itemType::SNAKE,
    .flyer = "snakeFly",
    .picture = [](int color) { return EleLittleSnake::picture(color); },
    .choose = [](Level& level, int) { return level.GetEleRejectTargetNotOnSpawnPath(); },
    .lasting = true,
    .land = putElement<itemType::SNAKE>,
});

}  // namespace game
