#include "tools/editor/do_undo.h"

#include <utility>

namespace tools {

void DoUndo::Add(std::string before, std::string after, int number) {
    if (before == after) return;
    _doStack.clear();
    if (number && !_undoStack.empty() && _undoStack.back().number == number)
        _undoStack.back().after = std::move(after);
    else
        _undoStack.push_back({std::move(before), std::move(after), number});
}

const std::string* DoUndo::Undo() {
    if (_undoStack.empty()) return nullptr;
    _doStack.push_back(std::move(_undoStack.back()));
    _undoStack.pop_back();
    return &_doStack.back().before;
}

const std::string* DoUndo::Do() {
    if (_doStack.empty()) return nullptr;
    _undoStack.push_back(std::move(_doStack.back()));
    _doStack.pop_back();
    return &_undoStack.back().after;
}

void DoUndo::ClearAll() {
    _undoStack.clear();
    _doStack.clear();
}

}  // namespace tools
