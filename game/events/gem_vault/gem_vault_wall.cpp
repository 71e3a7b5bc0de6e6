#include "game/events/gem_vault/gem_vault_wall.h"

#include <algorithm>

namespace game {

GemVaultRectangle GemVaultRectangle::fromCode(int code) {
    const int places = code - 1000;
    return {.id = places / 100, .column = places / 10 % 10, .row = places % 10};
}

bool GemVaultWall::isIntact(int brick) const {
    return brick >= 0 && brick < side * side && std::ranges::find(broken, brick) == broken.end();
}

std::vector<int> GemVaultWall::bricksOver(const GemVaultRectangle& gem) const {
    std::vector<int> bricks;
    for (int x = gem.column; x < gem.column + gem.columns; ++x)
        for (int y = gem.row; y < gem.row + gem.rows; ++y) bricks.push_back(x + side * y);
    return bricks;
}

const GemVaultRectangle* GemVaultWall::gemBehind(int brick) const {
    const int x = brick % side, y = brick / side;
    const auto found = std::ranges::find_if(gems, [=](const GemVaultRectangle& gem) {
        return x >= gem.column && x < gem.column + gem.columns && y >= gem.row && y < gem.row + gem.rows;
    });
    return found == gems.end() ? nullptr : &*found;
}

std::vector<GemVaultRectangle> GemVaultWall::breakBrick(int brick) {
    if (!isIntact(brick)) return {};
    broken.push_back(brick);
    std::vector<GemVaultRectangle> free;
    std::erase_if(gems, [&](const GemVaultRectangle& gem) {
        const bool covered =
            std::ranges::any_of(bricksOver(gem), [this](int over) { return isIntact(over); });
        if (!covered) free.push_back(gem);
        return !covered;
    });
    return free;
}

bool GemVaultWall::isSound() const {
    std::vector<int> taken;
    for (const GemVaultRectangle& gem : gems) {
        if (gem.column + gem.columns > side || gem.row + gem.rows > side) return false;
        const std::vector<int> over = bricksOver(gem);
        if (std::ranges::none_of(over, [this](int brick) { return isIntact(brick); })) return false;
        taken.insert(taken.end(), over.begin(), over.end());
    }
    std::ranges::sort(taken);
    return !gems.empty() && std::ranges::adjacent_find(taken) == taken.end();
}

bool GemVaultWall::placeGems(std::vector<GemVaultRectangle> toPlace, platform::Random& random) {
    std::ranges::stable_sort(toPlace, std::greater(),
                             [](const GemVaultRectangle& gem) { return gem.columns * gem.rows; });
    gems.clear();
    for (GemVaultRectangle gem : toPlace) {
        std::vector<GemVaultRectangle> places;
        for (gem.row = 0; gem.row + gem.rows <= side; ++gem.row)
            for (gem.column = 0; gem.column + gem.columns <= side; ++gem.column)
                if (std::ranges::none_of(bricksOver(gem), [this](int cell) { return gemBehind(cell); }))
                    places.push_back(gem);
        if (places.empty()) return false;
        gems.push_back(places[size_t(random.range(0, int(places.size())))]);
    }
    return true;
}

GemVaultWall GemVaultWall::deal(int side, const std::vector<GemVaultRectangle>& toPlace,
                                platform::Random& random) {
    constexpr int attempts = 1000;
    GemVaultWall wall{.side = side, .broken = {}, .gems = {}};
    for (int i = 0; i < attempts && !wall.placeGems(toPlace, random); ++i) {
    }
    return wall;
}

}  // namespace game
