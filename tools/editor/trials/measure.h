// How often the automatic player wins the level in hand: the level test of tools/autoplay, run beside the
// editor with the level as it is, saved or not.
#pragma once

#include <filesystem>
#include <memory>
#include <optional>
#include <string>

#include "tools/editor/level_tool.h"
#include "tools/editor/trials/beside.h"

namespace tools {

struct Measured {
    int won = 0, twoStars = 0, threeStars = 0;  // per cent of all runs
    int stuck = 0, errors = 0;                  // runs
    int movesLeft = 0;                          // of the wins: the median,
    int score = 0, bestScores = 0;              // and those that the better half and the best fifth reach
    std::string movesFor[3];                    // to win 45, 75 and 90 per cent; "-" where they don't suffice

    // From what the level test prints; none when it has no line for the level.
    static std::optional<Measured> from(const std::string& output, int level);
};

class Measurement {
  public:
    static Measurement& instance();

    void start(const LevelTool& tool, int runs);  // with the level that it has in hand
    bool running() const { return run_ != nullptr; }
    void update();  // once a frame

    const std::string& level() const { return name_; }  // that is or was measured
    // Of the last one that ended, and what it said when something went wrong.
    const std::optional<Measured>& result() const { return result_; }
    const std::string& fault() const { return fault_; }
    const std::string& state() const { return state_; }  // of the level that was measured

  private:
    std::filesystem::path folder() const;

    std::unique_ptr<RunBeside> run_;
    int level_ = 0;
    std::string name_, state_, fault_;
    std::optional<Measured> result_;
};

}  // namespace tools
