// Rules that nobody can guess: one sentence for each, on the first level that has it.
#include "game/tutorials/lesson.h"

namespace game::lessons {

std::vector<Lesson> rules() {
    constexpr std::string_view all = "012345678";
    return {
        show(11, "11_3", {{all, "45"}}),                                              // ropes
        show(28, "28_1", {{"0268", "5"}, {"1357", "3"}, {"02468", "1"}}),             // cabbages
        show(33, "33_3", {{"147", "123456"}}),                                        // colour crates
        show(38, "38_2", {{"26", "26"}, {"4", "4"}}),                                 // flowers
        show(39, "39_1", {{"345", "12"}}),                                            // a lawn
        show(43, "43_1", {{"123567", "012456"}}),                                     // penguins
        show(46, "46_1", {{"35", "147"}, {"26", "26"}, {"147", "35"}}),               // lily pads
        show(52, "52_1", {{"4", "1357"}, {"26", "26"}, {"1357", "4"}}),               // jellyfish
        show(54, "54_1", {{"26", "26"}, {"4", "4"}}),                                 // pufferfish
        show(67, "67_1", {{"2356", "46"}, {"246", "5"}, {"35", "3"}, {"26", "12"}}),  // crystals, and a bomb
        show(73, "73_1", {{"08", "15"}, {"26", "13"}}),                               // the ends of carpets
        show(82, "82_1", {{"246", "5"}, {"147", "24"}}),                              // armour, and a line
        show(83, "83_1", {{"2356", "34"}}),                                           // ice carvings
        show(86, "86_1", {{"17", "17"}}),                              // torches and their taps
        show(87, "87_1", {{"1267", "45"}, {"4", "4"}, {"34", "12"}}),  // hats, and a missile
        show(90, "87_1", {{"345", "234"}}),                            // an ice chest
        show(94, "94_1", {{"1267", "01"}}),                            // presents
        show(98, "87_1", {{"123567", "34"}}),                          // slot machines
        show(99, "99_1", {{"2356", "1245"}}),                          // beds of moles
        show(109, "109_1",
             {{"01234", "1"}, {"4", "234"}, {"45678", "5"}, {"26", "6"}, {"16", "3"}}),  // a squirrel
        show(112, "82_1", {{"1267", "34"}, {"35", "5"}, {"4", "1"}}),  // king crabs and power-ups
        show(114, "114_1", {{"26", "5"}, {"4", "3"}, {"17", "2"}}),    // eyes
        show(117, "117_1", {{"345", "345"}}),                          // an ink fish
    };
}

}  // namespace game::lessons
