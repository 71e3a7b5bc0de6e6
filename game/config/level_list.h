// Which levels exist (lev_res.txt beside the level files): a line for each, its number and, after a tab, its
// file's name. Every listed level's file is called after its number.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace game {

class LevelList {
  public:
    void load(std::string_view filePath);

    std::string fileOf(int id) const;
    const std::vector<int>& ids() const { return levelIds_; }  // ascending

  private:
    std::map<int, std::string> files_;
    std::vector<int> levelIds_;
};

}  // namespace game
