// The steps of the level editor that can be taken back. A step is the whole level before and after it, as
// text: two kilobytes, and nothing that is edited later can change it.
#pragma once

#include <string>
#include <vector>

namespace tools {

class UndoHistory {
  public:
    // Equal states make no step. Those that follow each other with the same number, other than 0, are one.
    void add(std::string before, std::string after, int number = 0);
    // The state to go back or on to; none when there is no such step.
    const std::string* undo();
    const std::string* redo();
    void clearAll();

  private:
    struct Operation {
        std::string before, after;
        int number;
    };
    std::vector<Operation> undoStack_, redoStack_;
};

}  // namespace tools
