#include "engine/level/board_text.h"

#include "engine/board/block.h"
#include "engine/board/level.h"
#include "engine/board/level_data.h"
#include "engine/core/power_up_type.h"
#include "engine/pieces/kw_jewel.h"
#include "engine/pieces/kw_teleporter.h"

namespace engine {

namespace {

char digit(int number) { return char('0' + std::clamp(number, 0, 9)); }

char pieceSign(const Kw_Jewel& jewel) {
    if (jewel.IsFruit) return 'F';
    if (jewel.IsLilipad) return 'L';
    if (jewel.IsSpecialJewel()) return 'T';
    const PieceColor color = pieceColorByName(jewel.color);
    return color == PieceColor::orb ? 'W' : color <= PieceColor::orange ? jewel.color[0] : 'P';
}

char powerUpSign(const Kw_Jewel& jewel) {
    if (jewel.powerUpType() == GameEnum::powerUpType::LINE) return jewel.Horizontal ? '-' : '|';
    constexpr std::string_view signs =
        "..*...~^+/?...%";  // by powerUpType; WIND_MILL has a letter of its own
    const size_t kind = size_t(jewel.GetJewelPowerUp());
    return kind < signs.size() ? signs[kind] : '.';
}

std::string cellText(const Level& level, int c, int r) {
    const KwMapData& map = KwMapData::Instance();
    std::string text = level.IsEmpty(c, r) ? "_...." : ".....";
    const Kw_Jewel* jewel = level.GetJewel(c, r, false);
    if (const Block* block = level.GetMiddleBlockAtLocation(c, r))
        text[0] = 'X', text[1] = digit(block->HitLives);
    else if (jewel)
        text[0] = pieceSign(*jewel), text[1] = powerUpSign(*jewel);

    if (map.GetEleCoverBaseAtLocation(c, r) || level.IsBeCover(c, r))
        text[2] = '=';
    else if (level.GetTopBlockAtLocation(c, r))
        text[2] = '#';
    else if (jewel && jewel->GetShellIceLevel() > 0)
        text[2] = digit(jewel->GetShellIceLevel());

    if (level.HaveSpawn(c, r))
        text[3] = 'S';
    else if (const Kw_Teleporter* end = level.GetTeleporterAtLocation(c, r))
        text[3] = end->entrance ? 'I' : 'O';
    else if (const ConveyorInfo* belt = level.levData->GetConveyorInfo(c, r))
        text[3] = "v^<>"[int(belt->dir)];

    const bool above = map.GetRope(c, r, true), right = map.GetRope(c, r, false);
    if (above || right) text[4] = above && right ? '+' : above ? '-' : '|';
    return text;
}

}  // namespace

std::string boardText(const Level& level) {
    std::string text;
    for (int r = level.Rows - 1; r >= 0; --r)
        for (int c = 0; c < level.Columns; ++c)
            text.append(cellText(level, c, r)) += c == level.Columns - 1 ? '\n' : ' ';
    if (!text.empty()) text.pop_back();
    return text;
}

}  // namespace engine
