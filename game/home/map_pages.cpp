#include "game/home/map_pages.h"

#include <cmath>
#include <numbers>

#include "game/config/tables.h"

namespace game::MapPages {

namespace {

const std::vector<int>& lastLevels() { return Tables::instance().backgroundTable.lastLevels; }

}  // namespace

int count() { return int(lastLevels().size()) - 1; }

int lastLevel(int page) { return page >= 1 && page <= count() ? lastLevels()[page] : 0; }

std::string sceneName(int page) {
    const auto& names = Tables::instance().backgroundTable.sceneNames;
    const bool named = page >= 1 && page < int(names.size()) && !names[page].empty();
    return named ? names[page] : "LevelMap 1";
}

int pageOf(int level) {
    for (int page = 1; page <= count(); ++page)
        if (lastLevel(page) >= level) return page;
    return 0;
}

int childOf(int level, int page) {
    const int child = level - lastLevel(page - 1);
    return child >= 0 && level <= lastLevel(page) ? child : -1;
}

float roadX(float y) { return 270 * std::sin(y / 500 * std::numbers::pi_v<float>); }

FirstView firstView(std::span<const int> lastLevels, int page, int chosen, int opened, bool fromNextPage) {
    if (page < 1 || page >= int(lastLevels.size())) return {FirstView::button, chosen};
    const int before = lastLevels[page - 1], last = lastLevels[page];
    if (chosen > before && chosen <= last) return {FirstView::button, chosen - before};
    if (page == 1) return {FirstView::nextPage};
    if (chosen <= before && opened <= last) return {FirstView::button, std::max(opened - before, 1)};
    return {fromNextPage ? FirstView::nextPage : FirstView::previousPage};
}

}  // namespace game::MapPages
