#include "engine/board/ask_board.h"
#include "engine/board/block.h"
#include "engine/board/kw_map_data.h"
#include "engine/core/game_enum_func.h"
#include "engine/core/hooks.h"
#include "engine/core/item_type.h"
#include "engine/core/power_up_type.h"
#include "engine/pieces/kw_jewel.h"
#include "game/element_rules/opening_colors.h"
#include "tools/autoplay/ai_operation_strategy.h"

namespace tools::AIOperationStrategy {

using namespace engine;

namespace {

constexpr int beside = 1000;  // the score of a match beside what is to be hit

const KwMapData& map() { return KwMapData::Instance(); }

Kw_Jewel* pieceAt(int column, int row) {
    return askPieces(&PoolManager::GetJewelAtCoordination, column, row, false);
}

// Coloured crates only feel matches of their colour.
std::string_view colorOfHits(const Kw_Jewel& piece) {
    return piece.powerUpType() == powerUpType::CASE ? std::string_view(piece.color) : std::string_view();
}

template <class Visit>
void forEachCell(Visit visit) {
    for (int column = 0; column < map().col; ++column)
        for (int row = 0; row < map().row; ++row) visit(column, row);
}

bool touches(const std::vector<Kw_Jewel*>& pieces, KwVector2Int cell) {
    if (!pieces.empty() && pieces[0]->GetCurPos() == cell) return true;
    return std::ranges::any_of(pieces, [cell](const Kw_Jewel* piece) {
        const KwVector2Int away = piece->GetCurPos() - cell;
        return std::abs(away.x) + std::abs(away.y) == 1;
    });
}

template <class Test>
AIMatchInfo firstWith(Moves moves, Test fits) {
    for (const Match& move : moves)
        if (move.length > 3 && std::ranges::any_of(matchedPieces(move), fits)) return {&move, 0};
    return {};
}

}  // namespace

std::vector<Kw_Jewel*> matchedPieces(const Match& move) {
    std::vector<Kw_Jewel*> pieces;
    for (int i = 1; i < move.length && move.jewels[size_t(i)]; ++i)
        pieces.push_back(move.jewels[size_t(i)].get());
    return pieces;
}

std::vector<AIAttackPosInfo> GetElePosition(itemType type) {
    std::vector<AIAttackPosInfo> found;
    forEachCell([&](int column, int row) {
        const Kw_Jewel* piece = pieceAt(column, row);
        if (piece && piece->itemConfig() && piece->itemConfig()->itemType == type)
            found.push_back({{column, row}, colorOfHits(*piece)});
        const Block* block = askLevel(&Level::GetBlockAtLocation, column, row);
        if (!block) return;
        const auto colors =
            block->itemType == type ? game::OpeningColors::of(*block, type) : game::OpeningColors::Colors();
        for (const GameEnum::jewelColor color : colors)
            found.push_back({{column, row}, GameEnumFunc::colorEnumToStr(color)});
        if (colors.empty()) found.push_back({{column, row}, {}});
    });
    return found;
}

AIMatchInfo FindMatchNearEle(itemType type, Moves moves) {
    std::vector<std::vector<Kw_Jewel*>> pieces;
    for (const Match& move : moves) pieces.push_back(matchedPieces(move));
    AIMatchInfo best;
    for (const AIAttackPosInfo& target : GetElePosition(type))
        for (size_t i = 0; i < moves.size(); ++i) {
            const bool colorFits =
                target.color.empty() || (moves[i].jewels[0] && moves[i].jewels[0]->color == target.color);
            if (colorFits && touches(pieces[i], target.pos) &&
                (!best || moves[i].length > best.match->length))
                best = {&moves[i], beside};
        }
    return best;
}

AIMatchInfo AIOperationStrategyNormalJewel(std::string_view color, Moves moves) {
    const auto hasColor = [color](const Kw_Jewel* piece) { return piece && piece->color == color; };
    const auto isWindmill = [](const Kw_Jewel* piece) {
        return piece && piece->powerUpType() == powerUpType::WIND_MILL;
    };
    for (const Match& move : moves) {
        const Kw_Jewel *first = move.jewels[0].get(), *second = move.jewels[1].get();
        const bool pair = (isWindmill(first) && hasColor(second)) || (isWindmill(second) && hasColor(first));
        if (move.length == 2 ? pair : hasColor(first)) return {&move, 0};
    }
    return {};
}

AIMatchInfo AIOperationStrategyOctopusBubble(Moves moves) {
    return firstWith(moves, [](const Kw_Jewel* piece) { return piece->IsRandom; });
}

AIMatchInfo AIOperationStrategyPawPrint(Moves moves) {
    return firstWith(moves, [](const Kw_Jewel* piece) { return piece->powerUpType() == powerUpType::POW; });
}

AIMatchInfo AIOperationStrategyDirtyWater(Moves moves) {
    const auto onSewage = [](const Match& move) {
        const std::vector<Kw_Jewel*> pieces = matchedPieces(move);
        const auto* ground =
            pieces.empty() ? nullptr : map().GetUnderGroundAtLocation(pieces[0]->column, pieces[0]->row);
        return move.length > 3 && ground && ground->itemType == itemType::SEWAGE;
    };
    const auto found = std::ranges::find_if(moves, onSewage);
    return found == moves.end() ? AIMatchInfo() : AIMatchInfo{&*found, 0};
}

AIMatchInfo AIOperationStrategyBirdBelowJewel(Moves moves) {
    Grid<bool> below;
    forEachCell([&](int column, int row) {
        const Kw_Jewel* piece = pieceAt(column, row);
        const GravityInfo* start = piece && piece->IsFruit ? map().GetGravityInfo(column, row) : nullptr;
        // A closed ring of arrows comes back to where it began.
        for (const GravityInfo* way = start ? start->next : nullptr; way && way != start; way = way->next)
            below.set(way->col, way->row, true);
    });
    return firstWith(moves, [&](const Kw_Jewel* piece) { return below.get(piece->column, piece->row); });
}

}  // namespace tools::AIOperationStrategy
