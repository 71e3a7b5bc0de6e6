#include "tools/bake/levels/level.h"

#include <algorithm>
#include <functional>
#include <map>

#include "platform/base/text.h"

namespace tools::levels {

using engine::KwVector2Int;
using engine::N_LevelConfig;
using engine::SpawnConfig;
using platform::concat;
using platform::trim;
namespace GameDefine = engine::GameDefine;
namespace GameEnum = engine::GameEnum;
using enum GameEnum::itemDataType;

namespace {

// The parts between the separators, without blanks around them.
std::vector<std::string_view> parts(std::string_view text, char separator) {
    auto list = platform::split(text, separator);
    for (std::string_view& part : list) part = trim(part);
    std::erase(list, std::string_view());
    return list;
}

int numberOf(std::string_view text, int low, int high) {
    const auto number = platform::parseInt(text);
    if (!number || *number < low || *number > high)
        throw Fault(concat("\"", text, "\" is no number from ", low, " to ", high));
    return int(*number);
}

// "red 20" with the last word taken off as a number; `missing` when it is none.
std::pair<std::string_view, int> named(std::string_view text, int missing) {
    const size_t blank = text.rfind(' ');
    if (blank != text.npos)
        if (const auto number = platform::parseInt(text.substr(blank + 1)))
            return {trim(text.substr(0, blank)), int(*number)};
    return {text, missing};
}

template <class Enum>
Enum memberOf(std::string_view name, std::string_view what) {
    if (const auto member = engine::enumByName<Enum>(name)) return *member;
    throw Fault(concat("there is no ", what, " \"", name, "\""));
}

class LevelMaker {
  public:
    LevelMaker(int id, const Symbols& common, Faults& faults) : id_(id), symbols_(&common), faults_(faults) {}

    std::shared_ptr<N_LevelConfig> make(const std::vector<Statement>& source) {
        const Statement* board = nullptr;
        std::vector<const Statement*> paths;  // are laid once the board is there
        for (const Statement& statement : source)
            faults_.watch(statement.head.number, [&] {
                const std::string& text = statement.head.text;
                if (symbols_.define(text)) return;
                const auto [word, rest] = wordAndRest(text);
                if (word == "board")
                    board = &statement;
                else if (word == "belt" || word == "jumpline" || word == "screens")
                    paths.push_back(&statement);
                else if (word == "spawner")
                    readSpawner(symbols_.add(rest), statement);
                else if (word == "teleporter")
                    readTeleporter(rest);
                else
                    readSetting(word, rest);
            });
        if (!board) faults_.add(1, "there is no board");
        if (base_.easyMoves == 0 && base_.timeLimit == 0) faults_.add(1, "how many moves, or how much time?");
        if (faults_.count()) return nullptr;

        faults_.watch(board->head.number, [&] { readBoard(board->body); });
        if (faults_.count()) return nullptr;
        for (const Statement* path : paths) {
            const auto [word, rest] = wordAndRest(path->head.text);
            faults_.watch(path->head.number, [&, word = word, rest = rest] {
                if (word == "belt") layBelt(rest);
                if (word == "jumpline") layJumpLine(rest);
                if (word == "screens") readScreens(rest);
            });
        }
        if (level_->row > GameDefine::MAX_SINGLE_ROW && !level_->IsMulDisplay())
            faults_.add(board->head.number,
                        concat("a board of more than ", GameDefine::MAX_SINGLE_ROW, " rows needs screens"));
        level_->baseConfig = base_;
        level_->targetList = targets_;
        return faults_.count() ? nullptr : level_;
    }

  private:
    static std::pair<std::string_view, std::string_view> wordAndRest(std::string_view text) {
        const size_t blank = std::min(text.find(' '), text.size());
        return {text.substr(0, blank), trim(text.substr(blank))};
    }

    // --- settings ---

    void readSetting(std::string_view word, std::string_view rest) {
        const auto numbers = parts(rest, ' ');
        auto number = [&](size_t index) { return numberOf(numbers.at(index), 1, 1000000); };
        if (word == "moves" && (numbers.size() == 1 || numbers.size() == 3)) {
            base_.easyMoves = number(0);
            base_.normalMoves = number(numbers.size() == 3 ? 1 : 0);
            base_.hardMoves = number(numbers.size() == 3 ? 2 : 0);
        } else if (word == "time" && numbers.size() == 1) {
            base_.timeLimit = number(0);
        } else if (word == "stars" && numbers.size() == 2) {
            base_.score2Star = number(0);
            base_.score3Star = number(1);
        } else if (word == "difficulty") {
            base_.difficultyLevelGrade = int(memberOf<GameEnum::levelDifficulty>(rest, "difficulty"));
        } else if (word == "colours") {
            readColours(rest);
        } else if (word == "targets") {
            readTargets(rest);
        } else {
            throw Fault(concat("\"", word, " ", rest, "\" isn't understood; see docs/content.md"));
        }
    }

    void readColours(std::string_view text) {
        for (auto& color : engine::enumMembers<GameEnum::jewelColor>)
            if (base_.jewelCanBeDrop.contains(color.value)) setWeight(color.value, 0);
        base_.jewelTypes = 0;
        for (const std::string_view part : parts(text, ',')) {
            const auto [name, weight] = named(part, 20);
            const auto color = memberOf<GameEnum::jewelColor>(name, "colour");
            if (!base_.jewelCanBeDrop.contains(color))
                throw Fault(concat("there is no colour \"", name, "\""));
            setWeight(color, weight);
            ++base_.jewelTypes;
        }
        if (base_.jewelTypes < 3) throw Fault("a board needs three colours or more");
    }
    void setWeight(GameEnum::jewelColor color, int weight) {
        base_.jewelCanBeDrop[color] = weight > 0;
        base_.ProbabilityOfJewelDrop[color] = weight;
    }

    void readTargets(std::string_view text) {
        for (const std::string_view part : parts(text, ',')) {
            const auto [name, amount] = named(part, 0);
            if (amount < 1) throw Fault(concat("how many of \"", name, "\"?"));
            const int target =
                GameDefine::TARGET_ID_OFFSET + int(memberOf<GameEnum::TargetType>(name, "target"));
            targets_.push_back({.targetId = target, .targetValue = amount});
        }
    }

    void readScreens(std::string_view text) {
        for (const std::string_view part : parts(text, ',')) {
            const auto rows = parts(part, '-');
            if (rows.size() != 2) throw Fault("a screen is its lowest and its highest row: 0-8");
            const int bottom = numberOf(rows[0], 0, level_->row - 1),
                      top = numberOf(rows[1], bottom, level_->row - 1);
            level_->mulDisplayInfo.emplace_back(bottom, top, GameEnum::mulDisplayType::mine);
        }
    }

    // --- what symbols can be beside items ---

    void readSpawner(Symbol& symbol, const Statement& statement) {
        SpawnConfig& spawn = symbol.spawn.emplace();
        for (const Line& line : statement.body)
            faults_.watch(line.number, [&] { readSpawnerLine(spawn, line.text); });
    }
    void readSpawnerLine(SpawnConfig& spawn, std::string_view text) {
        const auto [word, rest] = wordAndRest(text);
        if (word == "first") {
            for (const std::string_view name : parts(rest, ','))
                spawn.itemIdList.push_back(itemNamed(name)->id);
        } else if (word == "repeat") {
            if (rest == "forever")
                spawn.loop = true;
            else
                spawn.loopTimes = numberOf(rest, 1, 1000);
        } else if (word == "every") {
            spawn.interval = numberOf(rest, 1, 1000) - 1;
        } else if (word == "show") {
            spawn.show = true;
            for (const std::string_view name : parts(rest, ','))
                spawn.showIdList.push_back(itemNamed(name)->id);
        } else if (word.ends_with('%')) {
            const auto details = parts(rest, ',');
            if (details.empty()) throw Fault("per cent of what?");
            auto& ele = spawn.eleList.emplace_back();
            ele.prob = numberOf(word.substr(0, word.size() - 1), 1, 100);
            ele.itemID = itemNamed(details[0])->id;
            for (size_t i = 1; i < details.size(); ++i) {
                const auto [name, amount] = named(details[i], 0);
                if (name == "on board")
                    ele.mapLimit = amount;
                else if (name == "in level")
                    ele.gameLimit = amount;
                else if (name == "ice")
                    ele.iceSellLevel = amount;
                else
                    throw Fault(
                        concat("\"", details[i], "\" isn't understood: on board 2, in level 5, ice 1"));
            }
        } else {
            throw Fault(concat("\"", text, "\" isn't understood; see docs/content.md"));
        }
    }

    void readTeleporter(std::string_view text) {
        const size_t arrow = text.find("->");
        if (arrow == text.npos) throw Fault("a teleporter is its entrance and its exit: A -> B");
        ++tunnels_;
        for (const bool entrance : {true, false}) {
            Symbol& symbol = symbols_.add(trim(entrance ? text.substr(0, arrow) : text.substr(arrow + 2)));
            symbol.tunnel = tunnels_, symbol.entrance = entrance;
        }
    }

    // --- the picture ---

    struct Cell {
        int line;
        std::string signs;
    };
    const Cell& at(KwVector2Int cell) const { return cells_.at(size_t(cell.x * level_->row + cell.y)); }

    void readBoard(const std::vector<Line>& rows) {
        const size_t columns = rows.empty() ? 0 : parts(rows[0].text, ' ').size();
        if (columns == 0 || columns > GameDefine::CACHE_COL || rows.size() > GameDefine::CACHE_ROW)
            throw Fault(concat("a board has up to ", GameDefine::CACHE_COL, " columns and ",
                               GameDefine::CACHE_ROW, " rows"));
        level_ = std::make_shared<N_LevelConfig>(id_, int(columns), int(rows.size()));
        cells_.resize(columns * rows.size());
        for (size_t i = 0; i < rows.size(); ++i) {
            const auto signs = parts(rows[i].text, ' ');
            if (signs.size() != columns)
                throw Fault(concat(signs.size(), " cells in this row, ", columns, " in the first one"),
                            rows[i].number);
            for (size_t column = 0; column < columns; ++column)
                cells_[column * rows.size() + rows.size() - 1 - i] = {rows[i].number,
                                                                      std::string(signs[column])};
        }

        // Cells come first, then the arrows, which remove what lies in the layer of spawners, then all
        // others.
        std::vector<std::pair<int, std::function<void()>>> placements;
        for (int c = 0; c < level_->col; ++c)
            for (int r = 0; r < level_->row; ++r) {
                const Cell& cell = at({c, r});
                for (const char sign : cell.signs)
                    faults_.watch(cell.line, [&] {
                        const Symbol& symbol = symbols_.find(sign);
                        if (symbol.tunnel) ends_[{symbol.tunnel, symbol.entrance}].push_back({c, r});
                        if (symbol.spawn)
                            placements.emplace_back(int(drop) + 2, [this, c, r, &symbol] {
                                placeSpawner({c, r}, *symbol.spawn);
                            });
                        for (const Symbol::Item& item : symbol.items) {
                            const auto layer = item.config->dataType;
                            const int order = layer == fixBackground ? 0
                                              : layer == gravity     ? 1
                                                                     : int(layer) + 2;
                            placements.emplace_back(order, [this, c, r, sign, &item] {
                                place(item, {c, r}, sign);
                            });
                        }
                    });
            }
        std::ranges::stable_sort(placements, {}, [](const auto& placement) { return placement.first; });
        for (const auto& placement : placements) placement.second();
        placeTeleporters();
    }

    // The sign of an item of several cells stands in each of them; it is placed from the first one.
    void place(const Symbol::Item& item, KwVector2Int cell, char sign) {
        const engine::N_ItemConfig& kind = *item.config;
        auto taken = [&](KwVector2Int by) -> int& {
            return taken_[engine::Utils::MakeId(int(kind.dataType), by.x, by.y)];
        };
        faults_.watch(at(cell).line, [&] {
            const auto footprint = kind.GetNeedsGirds();
            if (footprint.size() > 1 && taken(cell) == kind.id) return;
            const auto first = std::ranges::min(
                footprint, {}, [](const auto& part) { return std::pair(part.column, part.row); });
            const KwVector2Int anchor = cell - KwVector2Int{first.column, first.row};
            for (const auto& part : footprint) {
                const KwVector2Int covered = anchor + KwVector2Int{part.column, part.row};
                if (!level_->IsInside(covered) || at(covered).signs.find(sign) == std::string::npos)
                    throw Fault(concat(kind.name, " covers ", footprint.size(), " cells, and ", sign,
                                       " must stand in all of them"));
                if (taken(covered))
                    throw Fault(concat(kind.name, " and ", itemNamed(std::to_string(taken(covered)))->name,
                                       " can't share a cell"));
                taken(covered) = kind.id;
            }
            placeItem(anchor, kind.id);
            for (const auto& [name, value] : item.settings) set(anchor, kind, name, value);
        });
    }
    void placeItem(KwVector2Int cell, int item) {
        if (!level_->ModifyCurLevelConfig(cell.x, cell.y, item,
                                          engine::N_ItemConfigs::Instance().GetItemConfig(item)->GetSize()))
            throw Fault(concat("the cell ", cell.x, ",", cell.y, " can't hold this"), at(cell).line);
    }

    void set(KwVector2Int cell, const engine::N_ItemConfig& kind, const std::string& name, int value) {
        if (name.size() == 6 && name.starts_with("value")) {
            if (value < 0 || value > engine::ExValueUtil::maxValue)
                throw Fault(concat(name, " can't be ", value));
            level_->ModifyExValue(cell.x, cell.y, kind.dataType, numberOf(name.substr(5), 1, 4), value);
            return;
        }
        const auto& record = level_->GetItemConfigInGird(kind.dataType, cell.x, cell.y)->dynamicValue;
        engine::Json fields = record ? record->GetJsonDict() : engine::Json::object();
        if (!fields.contains(name)) throw Fault(concat(kind.name, " has no setting ", name));
        fields[name] = value;
        record->Set(fields);
    }

    void placeSpawner(KwVector2Int cell, SpawnConfig spawn) {
        faults_.watch(at(cell).line, [&] {
            placeItem(cell, itemNamed("Spawner")->id);
            spawn.col = cell.x, spawn.row = cell.y;
            level_->GetItemConfigInGird(drop, cell.x, cell.y)->spawnConfig = spawn;
        });
    }

    // Several entrances and exits of one statement belong together from the left to the right.
    void placeTeleporters() {
        struct Ends {
            int in = -1, out = -1;
        };
        std::map<std::pair<int, int>, Ends> ends;
        int number = 0;
        for (int tunnel = 1; tunnel <= tunnels_; ++tunnel) {
            const auto &entrances = ends_[{tunnel, true}], &exits = ends_[{tunnel, false}];
            if (entrances.empty() || entrances.size() != exits.size())
                throw Fault(
                    concat("a teleporter has ", entrances.size(), " entrances and ", exits.size(), " exits"));
            for (size_t i = 0; i < exits.size(); ++i) {
                ++number;
                ends[{entrances[i].x, entrances[i].y}].in = number;
                ends[{exits[i].x, exits[i].y}].out = number;
            }
        }
        for (const auto& [key, end] : ends) {
            const KwVector2Int cell{key.first, key.second};
            const bool both = end.in != -1 && end.out != -1;
            placeItem(cell, itemNamed(both           ? "Teleporter both ways"
                                      : end.in != -1 ? "Teleporter in"
                                                     : "Teleporter out")
                                ->id);
            auto& record = static_cast<engine::Teleporterconf&>(
                *level_->GetItemConfigInGird(trans, cell.x, cell.y)->dynamicValue);
            if (both)
                record.inId = end.in, record.outId = end.out;
            else
                record.id = std::max(end.in, end.out);
        }
    }

    // --- paths: "1,4 7,4 7,2", the corners ---

    std::vector<KwVector2Int> readPath(std::string_view text) const {
        std::vector<KwVector2Int> path;
        for (const std::string_view part : parts(text, ' ')) {
            const auto numbers = parts(part, ',');
            if (numbers.size() != 2) throw Fault(concat("\"", part, "\" is no cell: column,row"));
            const KwVector2Int corner{numberOf(numbers[0], 0, level_->col - 1),
                                      numberOf(numbers[1], 0, level_->row - 1)};
            if (path.empty()) {
                path.push_back(corner);
                continue;
            }
            if ((corner.x == path.back().x) == (corner.y == path.back().y))
                throw Fault(concat("there is no straight way to ", part));
            while (path.back() != corner) {
                const KwVector2Int last = path.back(), rest = corner - last;
                path.push_back(last + KwVector2Int{(rest.x > 0) - (rest.x < 0), (rest.y > 0) - (rest.y < 0)});
            }
        }
        if (path.size() < 2) throw Fault("a path has two cells or more");
        return path;
    }

    // A cell's arrow tells how pieces come into it; the first cell of an open belt takes that of the second.
    void layBelt(std::string_view text) {
        const auto path = readPath(text);
        const bool closed = path.front() == path.back();
        for (size_t i = closed ? 1 : 0; i < path.size(); ++i) {
            const KwVector2Int step = i ? path[i] - path[i - 1] : path[1] - path[0];
            placeItem(path[i], itemNamed(step.x > 0   ? "Belt right"
                                         : step.x < 0 ? "Belt left"
                                         : step.y > 0 ? "Belt up"
                                                      : "Belt down")
                                   ->id);
        }
    }

    void layJumpLine(std::string_view text) {
        const auto [number, cells] = wordAndRest(text);
        const int line = numberOf(number, 1, GameDefine::JUMPLINE_COUNT);
        for (const KwVector2Int cell : readPath(cells)) level_->AddJumpline(line, cell.x, cell.y);
    }

    int id_;
    Symbols symbols_;
    Faults& faults_;
    std::shared_ptr<N_LevelConfig> level_;
    engine::N_LevBaseConfig base_ = [] {
        engine::N_LevBaseConfig base;
        base.easyMoves = base.normalMoves = base.hardMoves = 0;
        return base;
    }();
    std::vector<engine::N_TargetConfig> targets_;
    std::vector<Cell> cells_;   // column by column, each from the bottom
    std::map<int, int> taken_;  // layers of cells, by the item there
    int tunnels_ = 0;
    std::map<std::pair<int, bool>, std::vector<KwVector2Int>> ends_;
};

}  // namespace

std::shared_ptr<N_LevelConfig> makeLevel(int id, const std::vector<Statement>& source, const Symbols& common,
                                         Faults& faults) {
    return LevelMaker(id, common, faults).make(source);
}

}  // namespace tools::levels
