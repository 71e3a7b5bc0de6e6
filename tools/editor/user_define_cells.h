// Cells that a designer keeps, to paint all that lies in one at once: a crate on ice in a chain. They are for
// all levels, in a file of the editor's data folder.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace tools {

struct UserDefineCell {
    std::vector<int> itemIdList;  // from the ground up
};

class UserDfineCellManager {
  public:
    static constexpr std::string_view FILE_PATH = "UserDefine.json";

    UserDfineCellManager() { Load(); }
    const std::vector<UserDefineCell>& cellList() const { return cellList_; }
    // False when that couldn't be written.
    bool Add(UserDefineCell cell);
    bool Remove(size_t place);

  private:
    void Load();
    bool Save() const;

    std::vector<UserDefineCell> cellList_;
};

}  // namespace tools
