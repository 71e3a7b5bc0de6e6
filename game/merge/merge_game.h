// The player's merge game: its board as it is stored, and what the player gets from it. Whatever a move
// brings is theirs, and stored, in the frame of the move; the window only shows it. Won levels add boxes.
#pragma once

#include "engine/core/singleton.h"
#include "engine/core/stored_value.h"
#include "game/merge/merge_board.h"

namespace game {

class MergeGame : public engine::Singleton<MergeGame> {
  public:
    // Reads it again, as each time that the window opens: boxes have come since, or a new period has begun.
    // What can't be read is a fresh board.
    void load();
    const MergeBoard& board() const { return board_; }

    MergeSteps drop(int from, int to);
    MergeSteps openBox();  // a better one first
    MergeSteps emptyBag();
    MergeSteps use(int cell);
    MergeSteps burstBubble(int cell);  // pays some coins
    MergeSteps put(const MergeCell& thing) { return book(board_.put(thing)); }
    // What is in it becomes an ordinary thing, "burstBubble" tells: for coins, which open their shop where
    // they are missing, or when the video was watched, whether the window is still open or not.
    void buyBubble(int cell);
    void watchForBubble(int cell);
    void unlockBubble();

    // Works without load(): for levels, and for the button on the map.
    void addBox(bool better);
    void countBoxes();  // those that have come since load()
    int boxes() const { return complete() ? 0 : plainBoxes + betterBoxes; }  // that can be opened
    bool complete() const { return finished != 0; }

    bool begun() const { return !boardText.get().empty(); }
    void beginPeriod();  // what lies on the board is gone
    void forget();       // the player begins anew, with nothing

    engine::Stored<int> tutorialStep{"MergeHintCount"};    // step of the tutorial (merge_hint.h)
    engine::Stored<int> introduced{"MergeIntroduced"};     // the player has seen its first window
    engine::Stored<std::string> invited{"MergeInvited"};   // the last day on which it was shown again
    engine::Stored<int> boardWasOpened{"FirstMergeGame"};  // the board was opened
    engine::Stored<int> helpWasShown{"FirstEntry"};        // and its help

  private:
    void freeBubble(int cell);
    MergeSteps book(MergeSteps steps);  // credits and stores what they say
    bool read();
    void store();

    MergeBoard board_;
    int watchedFor_ = -1;  // the cell of a bubble
    MergeDragItemType inWatched_{};
    static constexpr int mostBoxes = 100'000;
    engine::Stored<std::string> boardText{"MergeData"};
    engine::Stored<int> unlockedGrade{"ChequerUnLockGrade", 1, {1, 12}};
    engine::Stored<int> plainBoxes{"MergeCollect", 0, {0, mostBoxes}};
    engine::Stored<int> betterBoxes{"MergeAdvancedCollect", 0, {0, mostBoxes}};
    engine::Stored<int> taps{"ClickableCount", 0, {0, 6}};
    engine::Stored<int> finished{"MergeComplete"};
};

}  // namespace game
