// Cells that a designer keeps, to paint all that lies in one at once: a crate on ice in a chain. They are for
// all levels, in a file of the editor's data folder.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace tools {

struct KeptCell {
    std::vector<int> itemIdList;  // from the ground up
};

class KeptCells {
  public:
    static constexpr std::string_view filePath = "UserDefine.json";

    KeptCells() { load(); }
    const std::vector<KeptCell>& cellList() const { return cellList_; }
    // False when that couldn't be written.
    bool add(KeptCell cell);
    bool remove(size_t place);

  private:
    void load();
    bool save() const;

    std::vector<KeptCell> cellList_;
};

}  // namespace tools
