#include "tools/editor/cell_fields.h"

#include "engine/core/item_type.h"
#include "game/config/item_records.h"

namespace tools {

using engine::GameEnum::itemType;
using Kind = CellField::Kind;

namespace {

constexpr int most = 999;

constexpr CellField fields[] = {
    {itemType::CHAIN, "CHAIN_R", "mirrored", Kind::yesNo},
    {itemType::TELEPORTER, "TELID", "Number, as its other end", Kind::number, 1, most},
    {itemType::TELEPORTER, "TLEIID", "Number of its entrance", Kind::number, 1, most},
    {itemType::TELEPORTER, "TLEOID", "Number of its exit", Kind::number, 1, most},
    {itemType::TELEPORTER, "TELSHOW", "can be seen", Kind::yesNo},
    {itemType::GRAVITY, "value1", "new pieces fall in here", Kind::yesNo},
    {itemType::GRAVITY, "value2", "fruit falls out here", Kind::yesNo},
    {itemType::MOLE, "MOLE_I", "looks out at first", Kind::yesNo},
    {itemType::MOLE, "MOLE_OUTP", "comes out, in % of the moves", Kind::number, 0, 100},
    {itemType::MOLE, "MOLE_INP", "hides, in % of the moves", Kind::number, 0, 100},
    {itemType::ROCKETGUN, "RG_D", "Points", Kind::way},
    {itemType::ROCKETGUN, "RG_T", "Pieces that load it", Kind::number, 1, most},
    {itemType::Drill, "Drill_D", "Points", Kind::way},
    {itemType::Drill, "Drill_C", "Colour", Kind::color},
    {itemType::Drill, "Drill_T", "Pieces that load it", Kind::number, 1, most},
    {itemType::SOIL, "SOIL_I", "Patch", Kind::number, 0, most},
    {itemType::BIG_WINDMILL, "BTR11", "Upper batteries", Kind::colorOrNone},
    {itemType::BIG_WINDMILL, "BTR12", "", Kind::colorOrNone},
    {itemType::BIG_WINDMILL, "BTR13", "", Kind::colorOrNone},
    {itemType::BIG_WINDMILL, "BTR14", "", Kind::colorOrNone},
    {itemType::BIG_WINDMILL, "BTR21", "Lower batteries", Kind::colorOrNone},
    {itemType::BIG_WINDMILL, "BTR22", "", Kind::colorOrNone},
    {itemType::BIG_WINDMILL, "BTR23", "", Kind::colorOrNone},
    {itemType::BIG_WINDMILL, "BTR24", "", Kind::colorOrNone},
    {itemType::COLORJAR, "BTR11", "Upper jars", Kind::colorOrNone},
    {itemType::COLORJAR, "BTR12", "", Kind::colorOrNone},
    {itemType::COLORJAR, "BTR21", "Lower jars", Kind::colorOrNone},
    {itemType::COLORJAR, "BTR22", "", Kind::colorOrNone},
    {itemType::FISH_TANK, "FTC", "Colour", Kind::color},
    {itemType::Butterfly, "BBC", "Colour", Kind::color},
    {itemType::GLUTTONOUS_SNAK, "GSD", "Its tail lies", Kind::direction},
    {itemType::GLUTTONOUS_SNAK, "GSL", "Cells of its tail", Kind::number, 0,
     game::GluttonousSnakeItemConf::longest},
    {itemType::SHARK, "SHARK_L", "Size of its lily pads", Kind::number, 0, 2},
    {itemType::CATBAG, "Cat_I", "open at first", Kind::yesNo},
    {itemType::CHAIN_BOMB, "chainBomb_I", "Fuse", Kind::number, 0, most},
    {itemType::CHAIN_BOMB, "chainBomb_II", "Place on it; the bomb is 0", Kind::number, 0, most},
    {itemType::GHOSTWALL, "CI", "Opens for", Kind::item},
    {itemType::GHOSTWALL, "CN", "so many", Kind::number, 1, most},
    {itemType::PUZZLE, "PUZZLE_ID", "Picture", Kind::number, 0, most},
    {itemType::FIREBASKET, "value1", "Number, as its switch", Kind::number, 0, most},
    {itemType::SWITCH, "value1", "Number, as its torch", Kind::number, 0, most},
    {itemType::JUMPER, "value1", "Jump line", Kind::number, 1, 5},
};

}  // namespace

std::vector<const CellField*> fieldsOf(const engine::N_ItemConfig& item) {
    std::vector<const CellField*> found;
    for (const CellField& field : fields) {
        if (field.item != item.itemType || item.IsPlaceHolder()) continue;
        // A teleporter that is an end of two has a number for each.
        const bool isEndOfTwo = item.externdValue == 1,
                   forTwo = std::string_view(field.name).starts_with("TLE");
        if (item.itemType == itemType::TELEPORTER && std::string_view(field.name) != "TELSHOW" &&
            isEndOfTwo != forTwo)
            continue;
        found.push_back(&field);
    }
    return found;
}

}  // namespace tools
