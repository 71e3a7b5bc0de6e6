// Draws every effect, moment by moment, and boards in windows of several shapes:
// draw_effects DATA_FOLDER OUTPUT_FOLDER [PART_OF_AN_EFFECTS_NAME]
#include "tools/sheets/board_sheets.h"
#include "tools/sheets/effect_sheets.h"

int main(int argc, char** argv) {
    if (argc < 3) return 1;
    const std::filesystem::path data = argv[1], output = argv[2];
    if (argc > 3) return tools::takeEffectPictures(data, output / "effects", argv[3]) ? 0 : 1;
    return tools::takeEffectPictures(data, output / "effects", "") &&
                   tools::takeBoardPictures(data, output / "boards")
               ? 0
               : 1;
}
