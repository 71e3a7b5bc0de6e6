#include "engine/board/ask_board.h"
#include "engine/board/kw_map_data.h"
#include "engine/core/hooks.h"
#include "engine/core/power_up_type.h"
#include "engine/pieces/kw_jewel.h"
#include "platform/base/random.h"
#include "tools/autoplay/ai_operation_strategy.h"

namespace tools::AIOperationStrategy {

using namespace engine;
using enum powerUpType;

namespace {

struct PairScore {
    powerUpType a, b;
    int score;
};
constexpr PairScore pairScores[] = {
    {WIND_MILL, WIND_MILL, 900}, {WIND_MILL, LINE, 890}, {WIND_MILL, MISSILE, 880},
    {WIND_MILL, BOMB, 870},      {BOMB, LINE, 860},      {LINE, MISSILE, 850},
    {BOMB, MISSILE, 840},        {BOMB, BOMB, 830},      {MISSILE, MISSILE, 820}};
constexpr int windmillWithPiece = 670;

// A power-up that goes off in a match.
int scoreOfUse(powerUpType kind) {
    switch (kind) {
        case BOMB:
            return 700;
        case LINE:
            return 690;
        case MISSILE:
            return 680;
        case DARTS:
            return 660;
        default:
            return 0;
    }
}
constexpr bool flies(powerUpType kind) { return kind == MISSILE || kind == DARTS; }

int scoreOfMaking(powerUpType kind) {
    switch (kind) {
        case WIND_MILL:
            return 380;
        case MISSILE:
            return 300;
        case BOMB:
            return 290;
        case LINE:
            return 280;
        default:
            return 0;
    }
}
constexpr int worthMaking = 301;  // always, whatever lies beside the obstacle

// Of equal ones the first stays, so that a run can be repeated.
void keepBetter(AIMatchInfo& best, const Match& move, int score) {
    if (score > best.score) best = {&move, score};
}

int scoreOfPair(const Match& move) {
    const Kw_Jewel *first = move.jewels[0].get(), *second = move.jewels[1].get();
    if (move.length != 2 || !first || !second) return 0;
    const powerUpType a = first->powerUpType(), b = second->powerUpType();
    if (a == WIND_MILL && b == NONE) return windmillWithPiece;
    for (const PairScore& pair : pairScores)
        if ((pair.a == a && pair.b == b) || (pair.a == b && pair.b == a)) return pair.score;
    return 0;
}

bool reaches(const Kw_Jewel& jewel, const Grid<bool>& targets) {
    return std::ranges::any_of(GetPowerUpJewelEffectPos(jewel),
                               [&](KwVector2Int cell) { return targets.get(cell.x, cell.y); });
}

// The best use of the power-ups that a match fires.
int scoreOfMatch(const Match& move, const Grid<bool>& targets) {
    int best = 0;
    for (int i = 0; move.length > 2 && i < move.length; ++i) {
        const Kw_Jewel* piece = i == 1 ? nullptr : move.jewels[size_t(i)].get();
        if (piece && (flies(piece->powerUpType()) || reaches(*piece, targets)))
            best = std::max(best, scoreOfUse(piece->powerUpType()));
    }
    return best;
}

// Two by two, with the first cell in any corner.
bool CanMatchMissile(std::span<const KwVector2Int> cells) {
    const auto holds = [&](int x, int y) {
        return std::ranges::find(cells, cells[0] + KwVector2Int{x, y}) != cells.end();
    };
    for (int x : {-1, 1})
        for (int y : {-1, 1})
            if (holds(x, 0) && holds(0, y) && holds(x, y)) return true;
    return false;
}

}  // namespace

std::vector<KwVector2Int> GetPowerUpJewelEffectPos(const Kw_Jewel& jewel) {
    if (jewel.powerUpType() == BOMB)
        return KwMapData::Instance().GetNeighborCellsBombDiamond(jewel.column, jewel.row, false);
    std::vector<KwVector2Int> cells;
    if (jewel.powerUpType() != LINE) return cells;
    const int farthest = jewel.Horizontal ? 8 : 10;
    for (int side : {-1, 1}) {
        const KwVector2Int step = jewel.Horizontal ? KwVector2Int{side, 0} : KwVector2Int{0, side};
        KwVector2Int cell = jewel.GetCurPos();
        for (int distance = 1; distance <= farthest; ++distance) {
            cell = cell + step;
            cells.push_back(cell);
            const Kw_Jewel* there = askPieces(&PoolManager::GetJewelAtCoordination, cell.x, cell.y, false);
            if (there && there->IsLilipad) break;  // it stops the beam
        }
    }
    return cells;
}

AIMatchInfo AIOperationStrategy2(itemType type, Moves moves) {
    Grid<bool> targets;
    for (const AIAttackPosInfo& target : GetElePosition(type)) targets.set(target.pos.x, target.pos.y, true);
    AIMatchInfo best;
    for (const Match& move : moves)
        keepBetter(best, move, std::max(scoreOfPair(move), scoreOfMatch(move, targets)));
    return best;
}

AIMatchInfo AIOperationStrategy3(itemType type, Moves moves) {
    AIMatchInfo best;
    for (const Match& move : moves) keepBetter(best, move, scoreOfMaking(GetPowerUpOfMatch(move)));
    const bool looksBeside = platform::Random::shared().range(0, 2) == 1;
    if (best && looksBeside && best.score < worthMaking)
        if (const AIMatchInfo beside = FindMatchNearEle(type, moves)) return beside;
    return best;
}

powerUpType GetPowerUpOfMatch(const Match& move) {
    std::vector<KwVector2Int> cells;
    for (const Kw_Jewel* piece : matchedPieces(move)) cells.push_back(piece->GetCurPos());
    return GetPowerUpTypeOfVector2IntList(cells);
}

powerUpType GetPowerUpTypeOfVector2IntList(std::span<const KwVector2Int> cells) {
    if (cells.size() < 4) return NONE;
    const auto inLine = [&](auto coordinate) {
        return std::ranges::count_if(
            cells, [&](KwVector2Int cell) { return cell.*coordinate == cells[0].*coordinate; });
    };
    const auto across = inLine(&KwVector2Int::y), upright = inLine(&KwVector2Int::x);
    if (std::max(across, upright) >= 5) return WIND_MILL;
    if (std::min(across, upright) >= 3) return BOMB;
    if (std::max(across, upright) == 4) return LINE;
    return CanMatchMissile(cells) ? MISSILE : NONE;
}

}  // namespace tools::AIOperationStrategy
