#include "engine/rules/cell_chain.h"

namespace engine {

using GameEnum::Direction4;
using GameEnum::Direction8;

Cell ChainLink::nextOffset(Direction4 dir) {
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

Cell ChainLink::previousOffset(Direction4 dir) { return Cell{0, 0} - nextOffset(dir); }

const std::array<Cell, 2>& ChainLink::sideOffsets(Direction4 dir) {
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

Direction4 ChainLink::oppositeDirection(Direction4 dir) {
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

Direction8 ChainLink::directionBetween(int sx, int sy, int ex, int ey) {
    static constexpr Direction8 directions[3][3] = {
        {Direction8::leftDown, Direction8::left, Direction8::leftUp},
        {Direction8::down, Direction8::down, Direction8::up},
        {Direction8::rightDown, Direction8::right, Direction8::rightUp}};
    const int column = ex - sx + 1, row = ey - sy + 1;
    const bool neighbours = column >= 0 && column <= 2 && row >= 0 && row <= 2;
    return neighbours ? directions[column][row] : Direction8::down;
}

bool GravityLink::areOpposite(Direction4 dir1, Direction4 dir2) {
    return dir1 != dir2 && oppositeDirection(dir1) == dir2;
}

bool GravityLink::areOpposite(const GravityLink* link1, const GravityLink* link2) {
    return link1 && link2 && areOpposite(link1->dir, link2->dir);
}

GravityLink* GravityLink::nextOrBeyond(GravityLink& link, GravityLink& scratch) {
    if (link.next) return link.next;
    const Cell ahead = link.cell() + nextOffset(link.dir);
    scratch.set(ahead.x, ahead.y, link.dir);
    scratch.previous = &link;
    return &scratch;
}

}  // namespace engine
