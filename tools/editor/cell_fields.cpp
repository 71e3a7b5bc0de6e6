#include "tools/editor/cell_fields.h"

#include "engine/core/item_type.h"
#include "game/config/item_records.h"

namespace tools {

using engine::GameEnum::ItemType;
using Kind = CellField::Kind;

namespace {

constexpr int most = 999;

constexpr CellField fields[] = {
    {ItemType::chain, "CHAIN_R", "mirrored", Kind::yesNo},
    {ItemType::teleporter, "TELID", "Number, as its other end", Kind::number, 1, most},
    {ItemType::teleporter, "TLEIID", "Number of its entrance", Kind::number, 1, most},
    {ItemType::teleporter, "TLEOID", "Number of its exit", Kind::number, 1, most},
    {ItemType::teleporter, "TELSHOW", "can be seen", Kind::yesNo},
    {ItemType::fallDirection, "value1", "new pieces fall in here", Kind::yesNo},
    {ItemType::fallDirection, "value2", "fruit falls out here", Kind::yesNo},
    {ItemType::mole, "MOLE_I", "looks out at first", Kind::yesNo},
    {ItemType::mole, "MOLE_OUTP", "comes out, in % of the moves", Kind::number, 0, 100},
    {ItemType::mole, "MOLE_INP", "hides, in % of the moves", Kind::number, 0, 100},
    {ItemType::gun, "RG_D", "Points", Kind::way},
    {ItemType::gun, "RG_T", "Pieces that load it", Kind::number, 1, most},
    {ItemType::drill, "Drill_D", "Points", Kind::way},
    {ItemType::drill, "Drill_C", "Colour", Kind::color},
    {ItemType::drill, "Drill_T", "Pieces that load it", Kind::number, 1, most},
    {ItemType::soil, "SOIL_I", "Patch", Kind::number, 0, most},
    {ItemType::largeWindmill, "BTR11", "Upper batteries", Kind::colorOrNone},
    {ItemType::largeWindmill, "BTR12", "", Kind::colorOrNone},
    {ItemType::largeWindmill, "BTR13", "", Kind::colorOrNone},
    {ItemType::largeWindmill, "BTR14", "", Kind::colorOrNone},
    {ItemType::largeWindmill, "BTR21", "Lower batteries", Kind::colorOrNone},
    {ItemType::largeWindmill, "BTR22", "", Kind::colorOrNone},
    {ItemType::largeWindmill, "BTR23", "", Kind::colorOrNone},
    {ItemType::largeWindmill, "BTR24", "", Kind::colorOrNone},
    {ItemType::colorJars, "BTR11", "Upper jars", Kind::colorOrNone},
    {ItemType::colorJars, "BTR12", "", Kind::colorOrNone},
    {ItemType::colorJars, "BTR21", "Lower jars", Kind::colorOrNone},
    {ItemType::colorJars, "BTR22", "", Kind::colorOrNone},
    {ItemType::gemBox, "value1", "Gems; 11: ten and a lid", Kind::number, 1, 11},
    {ItemType::fishTank, "FTC", "Colour", Kind::color},
    {ItemType::butterflyBox, "BBC", "Colour", Kind::color},
    {ItemType::gluttonousSnake, "GSD", "Its tail lies", Kind::direction},
    {ItemType::gluttonousSnake, "GSL", "Cells of its tail", Kind::number, 0,
     game::GluttonousSnakeRecord::longest},
    {ItemType::shark, "SHARK_L", "Size of its lily pads", Kind::number, 0, 2},
    {ItemType::catBag, "Cat_I", "open at first", Kind::yesNo},
    {ItemType::chainBomb, "chainBomb_I", "Fuse", Kind::number, 0, most},
    {ItemType::chainBomb, "chainBomb_II", "Place on it; the bomb is 0", Kind::number, 0, most},
    {ItemType::ghostWall, "CI", "Opens for", Kind::item},
    {ItemType::ghostWall, "CN", "so many", Kind::number, 1, most},
    {ItemType::puzzle, "PUZZLE_ID", "Picture", Kind::number, 0, most},
    {ItemType::torch, "value1", "Number, as its switch", Kind::number, 0, most},
    {ItemType::torchSwitch, "value1", "Number, as its torch", Kind::number, 0, most},
    {ItemType::snail, "value1", "Jump line", Kind::number, 1, 5},
};

}  // namespace

std::vector<const CellField*> fieldsOf(const engine::ItemConfig& item) {
    std::vector<const CellField*> found;
    for (const CellField& field : fields) {
        if (field.item != item.itemType || item.isPlaceholder()) continue;
        // A teleporter that is an end of two has a number for each.
        const bool isEndOfTwo = item.variant == 1, forTwo = std::string_view(field.name).starts_with("TLE");
        if (item.itemType == ItemType::teleporter && std::string_view(field.name) != "TELSHOW" &&
            isEndOfTwo != forTwo)
            continue;
        found.push_back(&field);
    }
    return found;
}

}  // namespace tools
