// Windows over everything in the level editor, one at a time: questions, and lists to choose from.
#pragma once

#ifdef JEWELS_QA

#include <functional>
#include <string>

namespace tools::panels {

// Drawn once for each picture, until closeDialog(), its cross or Escape.
void openDialog(const char* title, std::function<void()> draw);
void closeDialog();

// A question that a designer answers before something is lost, with a choice if there is an `option`.
void ask(std::string question, std::function<void(bool option)> yes, std::string option = {});
// Has one of the items chosen that come in with the pieces, or of all that stand in one cell.
void chooseItem(bool falling, std::function<void(int item)> chosen);

}  // namespace tools::panels

#endif
