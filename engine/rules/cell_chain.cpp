#include "engine/rules/cell_chain.h"

namespace engine {

using GameEnum::eleDir;
using GameEnum::moveDir;

KwVector2Int ChainItemInfo::GetNextOffset(eleDir dir) {
    switch (dir) {
        case eleDir::down:
            return {0, -1};
        case eleDir::up:
            return {0, 1};
        case eleDir::left:
            return {-1, 0};
        case eleDir::right:
            return {1, 0};
    }
    return {0, 0};
}

KwVector2Int ChainItemInfo::GetPreOffet(eleDir dir) { return KwVector2Int{0, 0} - GetNextOffset(dir); }

const std::array<KwVector2Int, 2>& ChainItemInfo::GetSideOffset(eleDir dir) {
    static constexpr std::array<KwVector2Int, 2> down = {{{-1, -1}, {1, -1}}}, up = {{{1, 1}, {-1, 1}}},
                                                 left = {{{-1, 1}, {-1, -1}}}, right = {{{1, -1}, {1, 1}}};
    switch (dir) {
        case eleDir::up:
            return up;
        case eleDir::left:
            return left;
        case eleDir::right:
            return right;
        default:
            return down;
    }
}

eleDir ChainItemInfo::GetOppositeDir(eleDir dir) {
    switch (dir) {
        case eleDir::down:
            return eleDir::up;
        case eleDir::up:
            return eleDir::down;
        case eleDir::left:
            return eleDir::right;
        case eleDir::right:
            return eleDir::left;
    }
    return dir;
}

moveDir ChainItemInfo::GetMoveDir(int sx, int sy, int ex, int ey) {
    static constexpr moveDir directions[3][3] = {{moveDir::leftDown, moveDir::left, moveDir::leftUp},
                                                 {moveDir::down, moveDir::down, moveDir::up},
                                                 {moveDir::rightDown, moveDir::right, moveDir::rightUp}};
    const int column = ex - sx + 1, row = ey - sy + 1;
    const bool neighbours = column >= 0 && column <= 2 && row >= 0 && row <= 2;
    return neighbours ? directions[column][row] : moveDir::down;
}

bool GravityInfo::IsOppositeDir(eleDir dir1, eleDir dir2) {
    return dir1 != dir2 && GetOppositeDir(dir1) == dir2;
}

bool GravityInfo::IsOppositeDir(const GravityInfo* gravityInfo1, const GravityInfo* gravityInfo2) {
    return gravityInfo1 && gravityInfo2 && IsOppositeDir(gravityInfo1->dir, gravityInfo2->dir);
}

GravityInfo* GravityInfo::GetFakeNextGravityInfo(GravityInfo& gravityInfo, GravityInfo& fakeGravityInfo) {
    if (gravityInfo.next) return gravityInfo.next;
    const KwVector2Int ahead = gravityInfo.cell() + GetNextOffset(gravityInfo.dir);
    fakeGravityInfo.Set(ahead.x, ahead.y, gravityInfo.dir);
    fakeGravityInfo.pre = &gravityInfo;
    return &fakeGravityInfo;
}

}  // namespace engine
