// The colours of new pieces, and the colour that a colour bomb takes.
#include "engine/board/deal_rules.h"
#include "engine/core/power_up_type.h"
#include "engine/level/game_manager.h"
#include "platform/base/random.h"

namespace engine {

namespace {

// Goes through the enum from 0 up to none, which must therefore stay behind the last real colour;
// none itself is never named.
std::vector<std::string_view> namesOf(ColorSet colors) {
    std::vector<std::string_view> names;
    for (int i = 0; i < int(PieceColor::none); ++i)
        if (colors.has(PieceColor(i))) names.push_back(pieceColorName(PieceColor(i)));
    return names;
}

}  // namespace

// Of the cell's piece, unless a block covers it.
PieceColor GameManager::colorAt(KwVector2Int cell) const {
    const Kw_Jewel* jewel = poolManager->GetJewelAtCoordination(cell.x, cell.y, true);
    return jewel ? pieceColorByName(jewel->color) : PieceColor::none;
}

// Collects the colours that the neighbouring lines rule out and has the pool draw from the others.
// Only pieces in view count here; the variant below can also look into the level's file.
std::string_view GameManager::GetRandomColorWithoutTriple(int column, int row) {
    const ColorSet lines = findLineColors({column, row}, [this](KwVector2Int cell) {
        const Kw_Jewel* jewel = level->GetJewelInView(cell.x, cell.y);
        return jewel ? pieceColorByName(jewel->color) : PieceColor::none;
    });
    return poolManager->GetRandomColorStr(namesOf(lines), true);
}

std::string_view GameManager::GetRandomColorInConfigWithoutTriple(int column, int row, bool checkConfig,
                                                                  std::span<const std::string_view> ignore) {
    const ColorSet lines = findLineColors({column, row}, [&](KwVector2Int cell) {
        const PieceColor color = colorAt(cell);
        // The level's file may have a piece there that isn't dealt yet.
        return color == PieceColor::none && checkConfig
                   ? pieceColorByName(level->levConfig->GetJewelColor(cell.x, cell.y))
                   : color;
    });
    // The caller's colours are added to those of the lines: with red from the lines and blue from
    // the caller, neither is to be drawn.
    std::vector<std::string_view> ignored = namesOf(lines);
    ignored.insert(ignored.end(), ignore.begin(), ignore.end());
    return poolManager->GetRandomColorStr(ignored, true);
}

// Does nothing where a block or a piece is in view, or when the pool has no piece to give.
void GameManager::CreatePowerUpJewel(int column, int row) {
    if (level->GetBlockAtLocationInView(column, row) || level->GetJewelInView(column, row)) return;
    const std::string_view color = GetRandomColorInConfigWithoutTriple(column, row, true);
    Kw_Jewel* jewel = poolManager->GetPooledJewel(color, nullptr);
    if (!jewel) return;
    ResetJewel(*jewel, {column, row}, true);
    jewel->IsLanded = false;  // it settles like a piece that fell
    constexpr GameEnum::powerUpType kinds[] = {GameEnum::powerUpType::BOMB, GameEnum::powerUpType::LINE,
                                               GameEnum::powerUpType::MISSILE};
    // The second draw decides the horizontal flag, which is passed for each of the kinds, not just
    // for LINE.
    jewel->SetPowerUp(int(kinds[Random::shared().range(0, 3)]), Random::shared().range(0, 2) == 0);
}

// Counts the plain pieces in view and takes the commonest colour not picked before. Each call adds
// its answer to colorsPicked_, so asking again changes the result.
std::string_view GameManager::GetMostJewelColorAvoidRepetition() {
    // One slot more than there are colours, so that a piece whose colour is none still has a valid
    // index.
    std::array<int, int(PieceColor::none) + 1> counts{};
    for (int column = 0; column < level->Columns; ++column)
        for (int row = 0; row < level->Rows; ++row) {
            const Kw_Jewel* jewel = level->GetJewel(column, row, true);
            if (jewel && jewel->inView() && jewel->PowerUp() == 0 && !jewel->IsSpecialJewel() &&
                !jewel->IsDirt && jewel->canBeAttackByWindmill)
                ++counts[size_t(pieceColorByName(jewel->color))];
        }
    // In the order that decides between equal counts.
    constexpr PieceColor colors[] = {PieceColor::red, PieceColor::blue, PieceColor::green, PieceColor::yellow,
                                     PieceColor::pink};
    // Stays the answer when no colour has a count above 0, even if red was picked before.
    PieceColor most = PieceColor::red;
    int mostCount = 0;
    for (PieceColor color : colors) {
        const int count = colorsPicked_.has(color) ? 0 : counts[size_t(color)];
        // Strictly greater, so the earlier colour wins a tie: with 5 red and 5 blue, red is taken
        // first, and blue on the next call, when red counts as 0.
        if (count > mostCount) most = color, mostCount = count;
    }
    colorsPicked_.add(most);
    return pieceColorName(most);
}

}  // namespace engine
