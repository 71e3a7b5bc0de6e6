// The text form of a table: a line of column names, then a row a line, cells divided by tabs. Spaces around
// cells, empty lines and lines that begin with # don't count.
#pragma once

#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

namespace tools::tables {

// What is wrong with the sources, as "file:line: reason".
struct Problems {
    std::vector<std::string> lines;
    void add(const std::filesystem::path& file, int line, std::string_view reason);
};

struct Sheet {
    struct Row {
        int line;
        std::vector<std::string> cells;  // one for each column
    };
    std::filesystem::path file;
    int headLine = 1;                  // of the column names
    std::vector<std::string> columns;  // those that begin with # are notes for readers
    std::vector<Row> rows;

    static Sheet read(const std::filesystem::path& file, Problems& problems);
};

std::string readWhole(const std::filesystem::path& file);

}  // namespace tools::tables
