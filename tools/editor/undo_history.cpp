#include <utility>

#include "tools/editor/undo_history.h"

namespace tools {

void UndoHistory::add(std::string before, std::string after, int number) {
    if (before == after) return;
    redoStack_.clear();
    if (number && !undoStack_.empty() && undoStack_.back().number == number)
        undoStack_.back().after = std::move(after);
    else
        undoStack_.push_back({std::move(before), std::move(after), number});
}

const std::string* UndoHistory::undo() {
    if (undoStack_.empty()) return nullptr;
    redoStack_.push_back(std::move(undoStack_.back()));
    undoStack_.pop_back();
    return &redoStack_.back().before;
}

const std::string* UndoHistory::redo() {
    if (redoStack_.empty()) return nullptr;
    undoStack_.push_back(std::move(redoStack_.back()));
    redoStack_.pop_back();
    return &undoStack_.back().after;
}

void UndoHistory::clearAll() {
    undoStack_.clear();
    redoStack_.clear();
}

}  // namespace tools
