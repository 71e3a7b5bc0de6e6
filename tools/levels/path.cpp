#include "tools/levels/path.h"

#include "tools/levels/text.h"

namespace tools::levels {

using Cell = engine::Cell;

std::vector<Cell> readPath(std::string_view text, Cell size) {
    std::vector<Cell> path;
    for (const std::string_view part : parts(text, ' ')) {
        const auto numbers = parts(part, ',');
        if (numbers.size() != 2) throw Fault(concat("\"", part, "\" is no cell: column,row"));
        const Cell corner{numberOf(numbers[0], 0, size.x - 1), numberOf(numbers[1], 0, size.y - 1)};
        if (path.empty()) {
            path.push_back(corner);
            continue;
        }
        if ((corner.x == path.back().x) == (corner.y == path.back().y))
            throw Fault(concat("there is no straight way to ", part));
        while (path.back() != corner) {
            const Cell rest = corner - path.back();
            path.push_back(path.back() + Cell{(rest.x > 0) - (rest.x < 0), (rest.y > 0) - (rest.y < 0)});
        }
    }
    if (path.size() < 2) throw Fault("a path has two cells or more");
    return path;
}

std::string pathText(std::span<const Cell> path) {
    std::string text;
    for (size_t i = 0; i < path.size(); ++i) {
        const Cell step = i ? path[i] - path[i - 1] : Cell{};
        if (i && std::abs(step.x) + std::abs(step.y) != 1)
            throw Fault(concat("the way through ", path[i].x, ",", path[i].y, " has a gap before that cell"));
        const bool corner = i == 0 || i + 1 == path.size() || path[i + 1] - path[i] != step;
        if (corner) text += concat(i ? " " : "", path[i].x, ",", path[i].y);
    }
    return text;
}

}  // namespace tools::levels
