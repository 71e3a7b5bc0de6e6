// The steps of writeLevel. Each one compares what a part of the old source says with the edited level, and
// changes the lines where they differ: settings, then ways and teleporters (level_ways.cpp), then the picture
// of the board (level_writer.cpp).
#pragma once

#include <set>

#include "tools/levels/contents.h"
#include "tools/levels/level.h"
#include "tools/levels/text_lines.h"

namespace tools::levels {

class LevelWriter {
  public:
    LevelWriter(std::string_view text, const engine::LevelConfig& level, const Symbols& common);
    std::string write();

  private:
    using Cell = engine::Cell;
    using Layer = engine::GameEnum::CellLayer;
    using Meanings = std::set<std::string>;
    struct Sign {
        char sign;
        Meanings meanings;
    };
    // What the signs of the cells have to say.
    struct Picture {
        std::map<int, Meanings> cells;
        std::set<int> stated;  // layers of cells (CellMath::makeId) that other lines say
        void state(Layer layer, Cell cell) {
            stated.insert(engine::CellMath::makeId(int(layer), cell.x, cell.y));
        }
        bool isStated(Layer layer, Cell cell) const {
            return stated.contains(engine::CellMath::makeId(int(layer), cell.x, cell.y));
        }
        void add(Cell cell, const std::string& meaning) {
            cells[engine::CellMath::cellKey(cell)].insert(meaning);
        }
    };

    void writeSettings();
    void writeLines();  // of walkers and carpets
    void writeBelts();
    void writeBelts(std::string_view word, engine::GameEnum::ItemType kind);
    bool hasGrown(const std::vector<Cell>& belt) const;
    std::vector<std::vector<Cell>> beltsAlong(std::vector<Cell> cells) const;

    // Ends of teleporters that belong together, in their order; a line of the source has a sign for each
    // side.
    struct Tunnel {
        std::vector<Cell> entrances, exits;
        std::string signs;
    };
    using Tunnels = std::map<int, Tunnel>;
    Tunnels tunnelsOfSource() const;
    Tunnels tunnelsOfLevel() const;
    static void showEnds(Picture& picture, const Tunnel& tunnel, std::string_view signs);
    bool keepTunnel(const Tunnel& tunnel, Tunnels& unwritten);
    std::string addTunnelLine();
    void writeTeleporters();

    void writeBoard();
    bool replaceInPlace(const Line& row, const std::vector<std::string>& signs);
    void alignRows(const std::vector<std::vector<std::string>>& rows);
    void forgetSigns(const std::vector<std::vector<std::string>>& rows);

    void addThings();
    std::string largeSigns(std::string_view before, const Meanings& wanted) const;
    std::string signsFor(const Meanings& wanted);
    void addSigns(const Symbols& symbols);
    char define(const std::string& meaning);
    char freeSign(std::string_view name) const;
    // Puts a line in the place of one that isn't needed any more, or above the board.
    void put(std::vector<int>& unneeded, const std::string& line);
    void addAboveBoard(std::string line);

    std::vector<Statement> source_;
    TextLines lines_;
    Faults faults_{"the source"};
    SourceParts parts_;
    std::shared_ptr<const engine::LevelConfig> old_;
    const engine::LevelConfig& new_;
    bool sameSize_;
    Picture before_, after_;
    std::vector<Sign> signs_;              // the level's own first
    std::map<std::string, Thing> things_;  // by meaning
    int lastAdded_ = 0;                    // the line behind which new ones go
};

}  // namespace tools::levels
