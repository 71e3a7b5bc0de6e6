#include "tools/editor/cell_fields.h"

#include "engine/core/item_type.h"
#include "game/config/item_records.h"

namespace tools {

using engine::GameEnum::ItemType;
using Kind = CellField::Kind;

namespace {

constexpr int most = 999;

constexpr CellField fields[] = {
    {ItemType::CHAIN, "CHAIN_R", "mirrored", Kind::yesNo},
    {ItemType::TELEPORTER, "TELID", "Number, as its other end", Kind::number, 1, most},
    {ItemType::TELEPORTER, "TLEIID", "Number of its entrance", Kind::number, 1, most},
    {ItemType::TELEPORTER, "TLEOID", "Number of its exit", Kind::number, 1, most},
    {ItemType::TELEPORTER, "TELSHOW", "can be seen", Kind::yesNo},
    {ItemType::GRAVITY, "value1", "new pieces fall in here", Kind::yesNo},
    {ItemType::GRAVITY, "value2", "fruit falls out here", Kind::yesNo},
    {ItemType::MOLE, "MOLE_I", "looks out at first", Kind::yesNo},
    {ItemType::MOLE, "MOLE_OUTP", "comes out, in % of the moves", Kind::number, 0, 100},
    {ItemType::MOLE, "MOLE_INP", "hides, in % of the moves", Kind::number, 0, 100},
    {ItemType::ROCKETGUN, "RG_D", "Points", Kind::way},
    {ItemType::ROCKETGUN, "RG_T", "Pieces that load it", Kind::number, 1, most},
    {ItemType::Drill, "Drill_D", "Points", Kind::way},
    {ItemType::Drill, "Drill_C", "Colour", Kind::color},
    {ItemType::Drill, "Drill_T", "Pieces that load it", Kind::number, 1, most},
    {ItemType::SOIL, "SOIL_I", "Patch", Kind::number, 0, most},
    {ItemType::BIG_WINDMILL, "BTR11", "Upper batteries", Kind::colorOrNone},
    {ItemType::BIG_WINDMILL, "BTR12", "", Kind::colorOrNone},
    {ItemType::BIG_WINDMILL, "BTR13", "", Kind::colorOrNone},
    {ItemType::BIG_WINDMILL, "BTR14", "", Kind::colorOrNone},
    {ItemType::BIG_WINDMILL, "BTR21", "Lower batteries", Kind::colorOrNone},
    {ItemType::BIG_WINDMILL, "BTR22", "", Kind::colorOrNone},
    {ItemType::BIG_WINDMILL, "BTR23", "", Kind::colorOrNone},
    {ItemType::BIG_WINDMILL, "BTR24", "", Kind::colorOrNone},
    {ItemType::COLORJAR, "BTR11", "Upper jars", Kind::colorOrNone},
    {ItemType::COLORJAR, "BTR12", "", Kind::colorOrNone},
    {ItemType::COLORJAR, "BTR21", "Lower jars", Kind::colorOrNone},
    {ItemType::COLORJAR, "BTR22", "", Kind::colorOrNone},
    {ItemType::FISH_TANK, "FTC", "Colour", Kind::color},
    {ItemType::Butterfly, "BBC", "Colour", Kind::color},
    {ItemType::GLUTTONOUS_SNAK, "GSD", "Its tail lies", Kind::direction},
    {ItemType::GLUTTONOUS_SNAK, "GSL", "Cells of its tail", Kind::number, 0,
     game::GluttonousSnakeRecord::longest},
    {ItemType::SHARK, "SHARK_L", "Size of its lily pads", Kind::number, 0, 2},
    {ItemType::CATBAG, "Cat_I", "open at first", Kind::yesNo},
    {ItemType::CHAIN_BOMB, "chainBomb_I", "Fuse", Kind::number, 0, most},
    {ItemType::CHAIN_BOMB, "chainBomb_II", "Place on it; the bomb is 0", Kind::number, 0, most},
    {ItemType::GHOSTWALL, "CI", "Opens for", Kind::item},
    {ItemType::GHOSTWALL, "CN", "so many", Kind::number, 1, most},
    {ItemType::PUZZLE, "PUZZLE_ID", "Picture", Kind::number, 0, most},
    {ItemType::FIREBASKET, "value1", "Number, as its switch", Kind::number, 0, most},
    {ItemType::SWITCH, "value1", "Number, as its torch", Kind::number, 0, most},
    {ItemType::JUMPER, "value1", "Jump line", Kind::number, 1, 5},
};

}  // namespace

std::vector<const CellField*> fieldsOf(const engine::ItemConfig& item) {
    std::vector<const CellField*> found;
    for (const CellField& field : fields) {
        if (field.item != item.itemType || item.isPlaceholder()) continue;
        // A teleporter that is an end of two has a number for each.
        const bool isEndOfTwo = item.variant == 1, forTwo = std::string_view(field.name).starts_with("TLE");
        if (item.itemType == ItemType::TELEPORTER && std::string_view(field.name) != "TELSHOW" &&
            isEndOfTwo != forTwo)
            continue;
        found.push_back(&field);
    }
    return found;
}

}  // namespace tools
