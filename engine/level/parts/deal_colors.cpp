// The colours of new pieces, and the colour that a colour bomb takes.
#include "engine/board/deal_rules.h"
#include "engine/board/live_level.h"
#include "engine/core/power_up_type.h"
#include "engine/level/level_controller.h"
#include "platform/base/random.h"

namespace engine {

namespace {

std::vector<PieceColor> listOf(ColorSet colors) {
    std::vector<PieceColor> list;
    for (const auto& [color, name] : enumMembers<PieceColor>)
        if (colors.has(color)) list.push_back(color);
    return list;
}

}  // namespace

// Of the cell's piece, unless a block covers it.
PieceColor LevelDeal::colorAt(Cell cell) const {
    const Jewel* jewel = pieces().openJewelAt(cell.x, cell.y);
    return jewel ? jewel->color : PieceColor::none;
}

PieceColor LevelDeal::randomColorWithoutMatch(int column, int row) {
    const ColorSet lines = findLineColors({column, row}, [](Cell cell) {
        const Jewel* jewel = liveBoard().openJewelInViewAt(cell.x, cell.y);
        return jewel ? jewel->color : PieceColor::none;
    });
    return pieces().randomColor(listOf(lines), true);
}

PieceColor LevelDeal::randomColorToDeal(int column, int row, bool checkConfig,
                                        std::span<const PieceColor> ignore) {
    const ColorSet lines = findLineColors({column, row}, [&](Cell cell) {
        const PieceColor color = colorAt(cell);
        // The level's file may have a piece there that isn't dealt yet.
        return color == PieceColor::none && checkConfig ? liveBoard().levelConfig->colorAt(cell.x, cell.y)
                                                        : color;
    });
    std::vector<PieceColor> ignored = listOf(lines);
    ignored.insert(ignored.end(), ignore.begin(), ignore.end());
    return pieces().randomColor(ignored, true);
}

void LevelDeal::createPowerUpJewel(int column, int row) {
    if (liveBoard().blockInViewAt(column, row) || liveBoard().openJewelInViewAt(column, row)) return;
    const PieceColor color = randomColorToDeal(column, row, true);
    Jewel* jewel = pieces().takeJewel(color, nullptr);
    if (!jewel) return;
    placeJewel(*jewel, {column, row}, true);
    jewel->fall.landed = false;  // it settles like a piece that fell
    constexpr GameEnum::PowerUpType kinds[] = {GameEnum::PowerUpType::BOMB, GameEnum::PowerUpType::LINE,
                                               GameEnum::PowerUpType::MISSILE};
    jewel->setPowerUp(kinds[Random::shared().range(0, 3)], Random::shared().range(0, 2) == 0);
}

}  // namespace engine
