// One table's schema: tells what each column may hold and turns sheets into the files that the game reads.
#pragma once

#include <flatbuffers/idl.h>

#include <set>

#include "tools/bake/tables/sheet.h"

namespace tools::tables {

// What cells may refer to.
struct Names {
    std::set<std::string> texts, pictures;
    std::set<int64_t> packs;  // goods that are several others
};

class Table {
  public:
    // Throws std::runtime_error with the compiler's message.
    explicit Table(const std::filesystem::path& schema);

    // The file's bytes; none when the sheet has problems.
    std::string compile(const Sheet& sheet, const Names& names, Problems& problems);

  private:
    flatbuffers::Parser parser_;
    const flatbuffers::StructDef* row_ = nullptr;
};

}  // namespace tools::tables
