#include "game/element_rules/add_ele_playing.h"

#include "engine/board/block.h"
#include "engine/board/item_configs.h"
#include "engine/board/laid_element.h"
#include "engine/board/level_data.h"
#include "engine/level/level_controller.h"
#include "engine/level/robots.h"
#include "game/element_rules/elements.h"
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

std::unordered_map<GameEnum::ItemType, Kind>& kinds() {
    static std::unordered_map<GameEnum::ItemType, Kind> byType;
    return byType;
}

bool liesThere(GameEnum::CellLayer layer) {
    using enum GameEnum::CellLayer;
    return layer == bottomJewel || layer == underground || layer == cover;
}

Object* make(int id, int column, int row) {
    const std::shared_ptr<ItemConfig> item = ItemConfigs::instance().find(id);
    if (!item) return nullptr;
    if (liesThere(item->dataType)) {
        LaidElement* laid = AddElePlaying::lay(item, column, row);
        if (!laid) return nullptr;
        auto* player = laid->object().getInChildren<ClipPlayer>();
        if (player && player->has("Appear")) player->play("Appear");
        return &laid->object();
    }
    const auto made = LevelCell::createItem(id, column, row, AutoTestRobot::testing);
    if (Block* block = made->block.get()) {
        LevelController::current->level->setMiddleBlock(block, column, row);
        return &block->object();
    }
    Jewel* piece = made->jewel.get();
    if (!piece) return nullptr;
    piece->playClip("JewelScale");
    return &piece->object();
}

const ElementEvents events = {
    {"EVENT_ADD_PIECE",
     [](LevelEventProcess&, const Payload& p) {
         AddElePlaying::addPiece(p[0].as<GameEnum::ItemType>(), p[1].asInt(), p[2].asInt(), p.get(3, -1));
     }},
    // The engine has made its object.
    {"EVENT_ADD_COVER_GAMEOBJECT",
     [](LevelEventProcess&, const Payload& p) {
         if (Object* object = p[0].asObject())
             AddElePlaying::lay(*object, p[3].as<ItemConfig>(), p[1].asInt(), p[2].asInt());
     }},
};

}  // namespace

AddElePlaying::AddElePlaying(GameEnum::ItemType type, ItemId item, Added added) {
    kinds()[type] = {item, added};
}

LaidElement* AddElePlaying::lay(Object& object, const std::shared_ptr<ItemConfig>& item, int column,
                                int row) {
    auto* element = object.get<LaidElement>();
    if (!element) return nullptr;
    element->init(column, row, item);
    Elements::instance().add(item->itemType, *element);
    return element;
}

LaidElement* AddElePlaying::lay(const std::shared_ptr<ItemConfig>& item, int column, int row) {
    Object* object = item->prefab.empty() ? nullptr : clone(Template(item->prefab));
    return object ? lay(*object, item, column, row) : nullptr;
}

Object* AddElePlaying::addPiece(GameEnum::ItemType t, int column, int row, int pieceLev) {
    const auto kind = kinds().find(t);
    Object* element = kind == kinds().end() ? nullptr : make(kind->second.item(pieceLev), column, row);
    if (element && kind->second.added) kind->second.added(*element, pieceLev);
    return element;
}

}  // namespace game
