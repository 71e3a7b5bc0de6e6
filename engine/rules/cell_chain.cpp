#include "engine/rules/cell_chain.h"

namespace engine {

using GameEnum::Direction4;
using GameEnum::Direction8;

Cell ChainItemInfo::nextOffset(Direction4 dir) {
    switch (dir) {
        case Direction4::down:
            return {0, -1};
        case Direction4::up:
            return {0, 1};
        case Direction4::left:
            return {-1, 0};
        case Direction4::right:
            return {1, 0};
    }
    return {0, 0};
}

Cell ChainItemInfo::previousOffset(Direction4 dir) { return Cell{0, 0} - nextOffset(dir); }

const std::array<Cell, 2>& ChainItemInfo::sideOffsets(Direction4 dir) {
    static constexpr std::array<Cell, 2> down = {{{-1, -1}, {1, -1}}}, up = {{{1, 1}, {-1, 1}}},
                                         left = {{{-1, 1}, {-1, -1}}}, right = {{{1, -1}, {1, 1}}};
    switch (dir) {
        case Direction4::up:
            return up;
        case Direction4::left:
            return left;
        case Direction4::right:
            return right;
        default:
            return down;
    }
}

Direction4 ChainItemInfo::oppositeDirection(Direction4 dir) {
    switch (dir) {
        case Direction4::down:
            return Direction4::up;
        case Direction4::up:
            return Direction4::down;
        case Direction4::left:
            return Direction4::right;
        case Direction4::right:
            return Direction4::left;
    }
    return dir;
}

Direction8 ChainItemInfo::directionBetween(int sx, int sy, int ex, int ey) {
    static constexpr Direction8 directions[3][3] = {
        {Direction8::leftDown, Direction8::left, Direction8::leftUp},
        {Direction8::down, Direction8::down, Direction8::up},
        {Direction8::rightDown, Direction8::right, Direction8::rightUp}};
    const int column = ex - sx + 1, row = ey - sy + 1;
    const bool neighbours = column >= 0 && column <= 2 && row >= 0 && row <= 2;
    return neighbours ? directions[column][row] : Direction8::down;
}

bool GravityInfo::areOpposite(Direction4 dir1, Direction4 dir2) {
    return dir1 != dir2 && oppositeDirection(dir1) == dir2;
}

bool GravityInfo::areOpposite(const GravityInfo* gravityInfo1, const GravityInfo* gravityInfo2) {
    return gravityInfo1 && gravityInfo2 && areOpposite(gravityInfo1->dir, gravityInfo2->dir);
}

GravityInfo* GravityInfo::nextOrBeyond(GravityInfo& gravityInfo, GravityInfo& fakeGravityInfo) {
    if (gravityInfo.next) return gravityInfo.next;
    const Cell ahead = gravityInfo.cell() + nextOffset(gravityInfo.dir);
    fakeGravityInfo.set(ahead.x, ahead.y, gravityInfo.dir);
    fakeGravityInfo.pre = &gravityInfo;
    return &fakeGravityInfo;
}

}  // namespace engine
