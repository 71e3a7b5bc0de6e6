#include "game/element_rules/add_ele_playing.h"

#include "engine/board/block.h"
#include "engine/board/item_configs.h"
#include "engine/board/laid_ele.h"
#include "engine/board/level_data.h"
#include "engine/level/game_manager.h"
#include "engine/level/robots.h"
#include "game/element_rules/ele_manager.h"
#include "game/element_rules/level_event_process.h"
#include "platform/motion/clip_player.h"
#include "platform/scene/world.h"

namespace game {

using namespace engine;

namespace {

struct Kind {
    AddElePlaying::ItemId item;
    AddElePlaying::Added added;
};

std::unordered_map<GameEnum::itemType, Kind>& kinds() {
    static std::unordered_map<GameEnum::itemType, Kind> byType;
    return byType;
}

bool liesThere(GameEnum::itemDataType layer) {
    using enum GameEnum::itemDataType;
    return layer == bottomJewel || layer == underground || layer == cover;
}

Object* make(int id, int col, int row) {
    const std::shared_ptr<N_ItemConfig> item = N_ItemConfigs::Instance().GetItemConfig(id);
    if (!item) return nullptr;
    if (liesThere(item->dataType)) {
        LaidEle* laid = AddElePlaying::Lay(item, col, row);
        if (!laid) return nullptr;
        auto* player = laid->object().getInChildren<ClipPlayer>();
        if (player && player->has("Appear")) player->play("Appear");
        return &laid->object();
    }
    const auto made = LevelCell::CreateItem(id, col, row, AutoTestRobot::testing);
    if (Block* block = made->block.get()) {
        GameManager::current->level->SetBlockLocation(block, col, row);
        return &block->object();
    }
    Kw_Jewel* piece = made->jewel.get();
    if (!piece) return nullptr;
    piece->PlayAni("JewelScale");
    return &piece->object();
}

const ElementEvents events = {
    {"EVENT_ADD_PIECE",
     [](LevelEventProcess&, const Payload& p) {
         AddElePlaying::AddPiece(p[0].as<GameEnum::itemType>(), p[1].asInt(), p[2].asInt(), p.get(3, -1));
     }},
    // The engine has made its object.
    {"EVENT_ADD_COVER_GAMEOBJECT",
     [](LevelEventProcess&, const Payload& p) {
         if (Object* object = p[0].asObject())
             AddElePlaying::Lay(*object, p[3].as<N_ItemConfig>(), p[1].asInt(), p[2].asInt());
     }},
};

}  // namespace

AddElePlaying::AddElePlaying(GameEnum::itemType type, ItemId item, Added added) {
    kinds()[type] = {item, added};
}

LaidEle* AddElePlaying::Lay(Object& object, const std::shared_ptr<N_ItemConfig>& item, int col, int row) {
    auto* element = object.get<LaidEle>();
    if (!element) return nullptr;
    element->Init(col, row, item);
    EleManager::Instance().Add(item->itemType, *element);
    return element;
}

LaidEle* AddElePlaying::Lay(const std::shared_ptr<N_ItemConfig>& item, int col, int row) {
    Object* object = item->prefab.empty() ? nullptr : clone(Template(item->prefab));
    return object ? Lay(*object, item, col, row) : nullptr;
}

Object* AddElePlaying::AddPiece(GameEnum::itemType t, int col, int row, int pieceLev) {
    const auto kind = kinds().find(t);
    Object* element = kind == kinds().end() ? nullptr : make(kind->second.item(pieceLev), col, row);
    if (element && kind->second.added) kind->second.added(*element, pieceLev);
    return element;
}

}  // namespace game
