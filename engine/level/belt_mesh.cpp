#include "engine/level/belt_mesh.h"

#include <cmath>

namespace engine {

namespace {

using GameEnum::Direction8;
using platform::Vec2;

// A cut across the belt, seen in the direction of travel.
struct Section {
    Vec2 left, right;
};

// The way through a cell for a piece that comes in from below, around the middle of the cell.
using Road = std::vector<Section>;

Road straight(float margin) {
    const float half = 0.5f - margin;
    return {{{-half, -0.5f}, {half, -0.5f}}, {{-half, 0.5f}, {half, 0.5f}}};
}

// A turn to the left goes around the cell's lower left corner.
Road leftTurn(float margin, const BeltShape& shape) {
    const float far = 1 - margin;
    const int n = std::max(shape.cornerSections, 1);
    Road road;
    const auto add = [&](Vec2 left, Vec2 right) {
        constexpr Vec2 middle{0.5f, 0.5f};
        road.push_back({left - middle, right - middle});
    };
    const auto direction = [](float degrees) {
        const float angle = degrees * platform::pi / 180;
        return Vec2{std::cos(angle), std::sin(angle)};
    };
    if (!shape.bed) {
        for (int i = 0; i <= n; ++i) {
            const Vec2 way = direction(90 * float(i) / float(n));
            add(way * margin, way * far);
        }
        return road;
    }
    // The bed runs straight first, so that its outer edge takes the turn in a tighter bow.
    const float straightPart = std::tan(40 * platform::pi / 180), bow = far * straightPart;
    add({margin, 0}, {far, 0});
    for (int i = 0; i <= n; ++i) {
        const float share = float(i) / float(n);
        const Vec2 inner = direction(40 + 10 * share) * std::hypot(margin, margin * straightPart);
        add(inner, Vec2{bow, bow} + direction(90 * share) * (far - bow));
    }
    add({0, margin}, {0, far});
    return road;
}

int quarterTurns(Direction8 dir) {  // from "up"
    switch (dir) {
        case Direction8::left:
            return 1;
        case Direction8::down:
            return 2;
        case Direction8::right:
            return 3;
        default:
            return 0;
    }
}

Vec2 turned(Vec2 point, int quarters) {
    for (; quarters > 0; --quarters) point = {-point.y, point.x};
    return point;
}

Road roadThrough(Direction8 in, Direction8 out, const BeltShape& shape) {
    const float margin = (1 - shape.width) / 2;
    const int turn = (quarterTurns(out) - quarterTurns(in) + 4) % 4;
    Road road = turn == 1 || turn == 3 ? leftTurn(margin, shape) : straight(margin);
    for (Section& section : road) {
        if (turn == 3)  // to the right: the mirror picture
            section = {{-section.right.x, section.right.y}, {-section.left.x, section.left.y}};
        section = {turned(section.left, quarterTurns(in)), turned(section.right, quarterTurns(in))};
    }
    return road;
}

Direction8 wayBetween(const BeltLink& from, const BeltLink& to) {
    return BeltLink::directionBetween(from.column, from.row, to.column, to.row);
}

// Where along the picture a point lies that is `along` cells from the belt's start.
float texturePlace(float along, int cell, int cells, bool bed, bool ring) {
    if (!bed) return along / float(cells);
    const float within = along - float(cell);
    if (ring) return (1 + within) / 3;  // only the middle part, again and again
    if (cells < 3) return along / float(cells);
    const int part = cell == 0 ? 0 : cell == cells - 1 ? 2 : 1;
    return (float(part) + within) / 3;
}

}  // namespace

BeltMesh beltMesh(const BeltLink& start, const BeltShape& shape) {
    using Category = BeltLink::ConveyorCategory;
    const bool ring = start.category == Category::loop;
    BeltMesh mesh;
    const BeltLink* link = &start;
    do {
        ++mesh.cells;
        link = link->next;
    } while (link && link != &start);

    int cell = 0;
    for (link = &start; cell < mesh.cells; ++cell, link = link->next) {
        const bool first = link->category == Category::start || !link->previous;
        const bool last = link->category == Category::end || !link->next;
        if (first && last) break;  // a belt has two cells at least
        const Direction8 in = wayBetween(first ? *link : *link->previous, first ? *link->next : *link);
        const Direction8 out = last ? in : wayBetween(*link, *link->next);
        const Road road = roadThrough(in, out, shape);
        const float sections = float(road.size() - 1);
        const Vec2 middle{float(link->column), float(link->row)};
        // A picture that runs on needs one section between two cells, one that begins anew needs two.
        for (size_t i = cell > 0 && !shape.bed ? 1 : 0; i < road.size(); ++i) {
            const float along = float(cell) + float(i) / sections;
            const float x = texturePlace(along, cell, mesh.cells, shape.bed, ring);
            const int next = int(mesh.points.size());
            mesh.points.insert(mesh.points.end(), {middle + road[i].left, middle + road[i].right});
            mesh.texturePoints.insert(mesh.texturePoints.end(), {{x, 0}, {x, 1}});
            if (i > 0)
                mesh.triangles.insert(mesh.triangles.end(),
                                      {next - 2, next, next - 1, next - 1, next, next + 1});
        }
    }
    return mesh;
}

}  // namespace engine
