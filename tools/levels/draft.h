// The file of a level that is played in place of the game's own, without a build: `./play --play-edited
// FILE`. Whoever draws a level plays and measures it with that.
#pragma once

#include <filesystem>

namespace tools::levels {

class Draft {
  public:
    // A source or, from the level editor, a level as the game reads it. One whose name begins with no number
    // stands for whichever level is played.
    static void use(std::filesystem::path file);
    // Throws a Fault that says what is wrong with the file. The game must have been loaded.
    static void check();
    // None for levels that the game has itself.
    static std::filesystem::path fileOf(int level);

  private:
    static inline std::filesystem::path file_;
};

}  // namespace tools::levels
