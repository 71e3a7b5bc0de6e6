// The sources of all levels, in content/levels/ of the checkout that the program was built from. For tools
// that open and write them.
#pragma once

#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

#include "tools/levels/symbols.h"

namespace tools::levels {

class LevelFiles {
  public:
    // As data/conf.ini says. Throws a Fault when that folder isn't there.
    static std::filesystem::path workFolder();
    explicit LevelFiles(std::filesystem::path folder);

    // By folder and number: those of the map, then "b/12_ropes.level" and "test/...".
    std::vector<std::string> names() const;
    // "7" or a part of the name; empty when there is none.
    std::string find(std::string_view wanted) const;
    static int numberOf(std::string_view name);  // 0 for names that begin with none
    // The source of what is played as that level: a draft (draft.h) or one of these. Empty when there is
    // none.
    std::filesystem::path sourceOf(int level) const;
    // Why a level of that number never comes up on the map; empty when it does.
    static std::string faultOnMap(int number);
    // Of the levels that lie there; that of the map is "".
    std::vector<std::string> folders() const;
    // Why the build wouldn't take levels of these names; empty when it would.
    std::string faultOf(const std::vector<std::string>& names) const;

    std::filesystem::path pathOf(std::string_view name) const { return folder_ / name; }
    const Symbols& symbols() const { return symbols_; }

  private:
    std::filesystem::path folder_;
    Symbols symbols_;  // that all levels know
};

}  // namespace tools::levels
