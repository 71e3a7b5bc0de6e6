#include "engine/board/item.h"

#include "engine/board/ask_board.h"
#include "engine/board/block.h"
#include "engine/board/cell_record.h"
#include "engine/board/kw_map_data.h"
#include "engine/board/pool_manager.h"
#include "engine/core/event_system.h"
#include "engine/core/game_enum_func.h"
#include "engine/core/hooks.h"
#include "engine/core/item_type.h"
#include "engine/core/power_up_type.h"
#include "engine/level/robots.h"
#include "engine/pieces/drop_path_info.h"
#include "engine/pieces/item_statistics.h"
#include "engine/pieces/kw_jewel.h"
#include "platform/base/log.h"
#include "platform/base/random.h"
#include "platform/scene/world.h"

namespace engine {

using GameEnum::itemDataType;
using GameEnum::itemType;
using GameEnum::powerUpType;

namespace {

const KwMapDataDelegate& hooks() { return KwMapDataDelegate::Instance(); }

// The power-up of a new plain piece while levels are tested, or none.
powerUpType drawTestPowerUp() {
    static constexpr powerUpType kinds[] = {powerUpType::LINE, powerUpType::BOMB, powerUpType::MISSILE};
    Random& random = Random::shared();
    if (hooks().Level_NeedAutoProcess() || hooks().Level_NeedNormalJewel()) {
        const int drawn = random.range(0, 40);
        return drawn < 3 ? kinds[drawn] : powerUpType::NONE;
    }
    return random.range(0, 2) == 0 ? kinds[random.range(0, 2)] : powerUpType::NONE;
}

bool coversFootprint(itemType kind, const Block& block) {
    switch (kind) {
        case itemType::BIG_WALL:
        case itemType::BIG_MINE:
        case itemType::GEMBOX:
        case itemType::BIG_WINDMILL:
        case itemType::NEST:
        case itemType::FISH_TANK:
        case itemType::GLUTTONOUS_SNAK:
        case itemType::KING_CRAB:
        case itemType::COLORJAR:
        case itemType::LAWN:
        case itemType::TROPHYCASE:
        case itemType::STATUE:
        case itemType::MoleBox:
            return true;
        default:
            return block.IsMultiGridEle();
    }
}

void countNew(const Kw_Jewel& jewel, int powerUp) {
    if (jewel.itemConfig()) ItemStatistics::ChangeGameCount(jewel.itemConfig()->itemType, 1, powerUp);
}

}  // namespace

std::unique_ptr<Item> Item::CreateInstance(std::shared_ptr<N_ItemConfig> itemConfig, int dynamicV1, bool drop,
                                           bool autoTest) {
    auto item = std::make_unique<Item>();
    item->itemType = itemConfig->itemType;
    item->dynamicV1 = dynamicV1;
    item->exValue = itemConfig->externdValue;
    if (!GameEnumFunc::IsJewel(item->itemType))
        item->level = itemConfig->lev;
    else if (itemConfig->lev == 0 && drop && autoTest && AutoTestRobot::isDropEffectGem)
        item->tripleUpgrade = drawTestPowerUp();
    else
        item->tripleUpgrade = powerUpType(itemConfig->lev);
    item->itemConfig = std::move(itemConfig);
    return item;
}

void Item::Diaplay(int col, int row, const std::shared_ptr<DropPathInfo>& pathInfo, bool isSaveData) {
    if (itemConfig->isBlock || GameEnumFunc::IsJewelCase(itemType, tripleUpgrade)) {
        if (!itemConfig->IsPlaceHolder()) displayBlock(col, row);
    } else if (itemConfig->dataType == GameEnum::itemDataType::bottomJewel) {
        displayGround(col, row);
    } else if (itemType == itemType::CIRRUS) {
        block = GetBlock(col, row);  // it places itself
    } else {
        displayPiece(col, row, pathInfo, isSaveData);
    }
}

void Item::displayGround(int col, int row) const {
    Object* object = itemConfig->prefab.empty() ? nullptr : clone(Template(itemConfig->prefab));
    if (auto* element = object ? object->get<UnderGroundEle>() : nullptr) element->Init(col, row, itemConfig);
}

void Item::displayPiece(int col, int row, const std::shared_ptr<DropPathInfo>& pathInfo, bool isSaveData) {
    Kw_Jewel* piece = GetJewel(col, row);
    if (!piece) return;
    jewel = piece;
    piece->object().setActive(true);
    piece->setEnabled(true);
    const bool falling = itemConfig->IsFallingBlock();
    if (!falling && pathInfo && !pathInfo->path.empty()) {
        pathInfo->hadBeenCreated = true;
        piece->SetFuuuPath(pathInfo);
    }
    piece->SetCoordinate(col, row);
    piece->object().setPosition({float(piece->column), float(piece->row)});
    piece->IsLanded = true;
    piece->setItemConfig(itemConfig.get());
    if (!falling) jewel = piece = SetUpgrade(*piece);
    if (isSaveData) return;
    countNew(*piece, piece->PowerUp());
    if (!falling && piece->IsRandom)
        ItemStatistics::ChangeGameCount(itemType::RANDOM_COLOR, 1, int(powerUpType::CHANGE_COLOR));
}

void Item::displayBlock(int col, int row) {
    Block* made = GetBlock(col, row);
    if (!made) return;
    block = made;
    made->SetLocation(col, row);
    Object& object = made->object();
    const GameEnum::itemType kind = itemConfig->itemType;

    blockPosList = {{0, 0}};
    if (kind == itemType::CHAIN) {
        const auto* chain = dynamic_cast<const ChainItemConf*>(itemConfig->dynamicValue.get());
        if (chain && chain->xSwip != 0) object.setLocalScale(object.localScale() * Vec2{-1, 1});
    } else {
        const bool ownFootprint = kind == itemType::SNAKE || kind == itemType::SLOTMACHINE;
        const bool largeItem = !ownFootprint && coversFootprint(kind, *made);
        if (ownFootprint || largeItem) {
            blockPosList.clear();
            for (const auto& cell :
                 ownFootprint ? made->GetOccupiedGird(*itemConfig) : itemConfig->GetNeedsGirds())
                blockPosList.push_back({cell.column, cell.row});
        }
        if (largeItem)
            object.setPosition(
                {float(col) + itemConfig->displayOffset[0], float(row) + itemConfig->displayOffset[1]});
    }
    // The upper ones lie behind, the right ones in front.
    Vec3 position = object.position();
    if (kind == itemType::SLOTMACHINE) position = position + Vec3{1, 0.5f};
    object.setPosition({position.x, position.y, float(row - col + 50)});
}

Block* Item::GetBlock(int col, int row) const {
    Object* object = itemConfig->prefab.empty()
                         ? nullptr
                         : cloneAt(Template(itemConfig->prefab), {float(col), float(row), 1});
    Block* made = object ? object->get<Block>() : nullptr;
    if (!made) {
        logError("Item ", itemConfig->id, " has no template with a block: \"", itemConfig->prefab, '"');
        destroy(object);
        return nullptr;
    }
    made->itemType = itemConfig->itemType;
    made->setItemConfig(itemConfig.get());
    if (itemConfig->dataType == itemDataType::topJewel)
        made->OnItemGetBlock(*itemConfig, itemConfig->itemType);
    else if (itemConfig->dataType == itemDataType::middileJewel)
        made->OnItemGetBlock(*itemConfig, itemConfig->itemType, dynamicV1);
    return made;
}

Kw_Jewel* Item::GetJewel(int col, int row) {
    PoolManager& pool = *PoolManager::Instance();
    EventSystem& events = EventSystem::Instance();
    if (itemType == itemType::DRAGON || itemType == itemType::LADYBIRD || itemType == itemType::Owl) {
        Kw_Jewel* fruit = pool.GetPooledFruit(itemConfig);
        isDragon = true;
        if (fruit) events.PushEvent("EVENT_LEVEL_ADDFRUIT", fruit);
        return fruit;
    }
    Kw_Jewel* piece = nullptr;
    int hitPoints = itemConfig->lev;
    if (itemType == itemType::LILIPAD) {
        piece = pool.GetPooledLilipad(itemConfig);
        ++hitPoints;
    } else if (itemConfig->IsFallingBlock()) {
        piece = pool.GetPooledDropBlock(itemConfig);
        if (piece) piece->setItemConfig(itemConfig.get());
        ++hitPoints;
    } else if (itemType == itemType::SEWAGETANK) {
        piece = pool.GetPooledSewageTank(itemConfig);
        if (piece) events.PushEvent("EVENT_LEVEL_ADDSEWAGETANK");
    } else if (itemType == itemType::MISTERYBOX) {
        piece = pool.GetPooledMysteryBox(itemConfig);
    } else {
        piece = askPieces(&PoolManager::GetPooledJewel, GetAssetKeyByType(col, row), itemConfig);
        if (piece && itemType == itemType::WIND_MILL) piece->color = "orb";
        return piece;
    }
    if (!piece) return nullptr;
    piece->object().setActive(true);
    piece->SetHitPoint(hitPoints, false);
    return piece;
}

std::string_view Item::GetAssetKeyByType(int col, int row) const {
    if (itemType == itemType::RANDOM_COLOR)
        return hooks().GameManager_GetRandomColorInConfigWithoutTriple(col, row, true, {});
    return itemType == itemType::WIND_MILL ? "orb" : GameEnumFunc::GetStrByItemType(itemType);
}

// The piece that comes of it.
Kw_Jewel* Item::SetUpgrade(Kw_Jewel& piece) const {
    bool horizontal = false;
    switch (tripleUpgrade) {
        case powerUpType::LINE:
            horizontal = exValue != 0 ? exValue == 1 : (VerticalOrHorizontal = !VerticalOrHorizontal);
            [[fallthrough]];
        case powerUpType::BOMB:
        case powerUpType::DYE:
        case powerUpType::MISSILE:
        case powerUpType::POW:
        case powerUpType::DARTS:
        case powerUpType::FLYTNT:
            if (Kw_Jewel* other =
                    piece.SetPowerUp(int(tripleUpgrade), horizontal, {.appearEffect = false, .spawn = true}))
                return other;
            return &piece;
        case powerUpType::CHANGE_COLOR:
            piece.SetColorToChangeJewel(
                GameEnumFunc::colorEnumToStr(GameEnumFunc::GetJewelColorByItemType(itemType)));
            [[fallthrough]];
        default:
            return &piece;
    }
}

}  // namespace engine
