#include "game/ui/popup.h"
#include "game/ui/question_window.h"

namespace game {

DESCRIBE(QuestionWindow) { c.operation("Close", &QuestionWindow::close); }

void QuestionWindow::close() {
    auto* popup = object().get<Popup>();
    if (popup->closing()) return;
    if (closeCallback) closeCallback();
    popup->close();
}

}  // namespace game
