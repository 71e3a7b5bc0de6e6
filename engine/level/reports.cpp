#include "engine/level/reports.h"

namespace engine {

void LevelEndReport::fill(const std::array<std::string, 4>& chosen, const Result& result) {
    chosenBoosters = chosen;
    type = result.type;
    step = std::to_string(result.step);
    star = std::to_string(result.star);
    score = std::to_string(result.score);
    for (size_t i = 0; i < target.size(); ++i) target[i] = std::to_string(result.target[i]);
    for (size_t i = 0; i < result.item.size(); ++i) item[i] = std::to_string(result.item[i]);
    item[8] = std::to_string(result.destroyRedJewelNum);
    item[9] = std::to_string(result.makeMissileNum);
    first = std::to_string(result.first);
    nearWinSamples = result.nearWinSamples;
}

}  // namespace engine
