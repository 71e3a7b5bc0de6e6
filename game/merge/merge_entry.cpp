// The way into the merge game: the window that introduces it, and the boxes that won levels bring.
#include "game/events/level_event.h"
#include "game/merge/merge_game.h"
#include "game/ui/popup.h"
#include "game/ui/popup_create.h"

namespace game {

// Comes before the board until that was opened once.
class StartMergePanel : public Component {
    COMPONENT(StartMergePanel, Component)
  public:
    void EntryMerge() {
        object().get<Popup>()->Close();
        PopupCreate::OpenPopup(Template("UI/Merge/MergeSystem"), false, "CanvasH");
    }
};

DESCRIBE(StartMergePanel) { c.operation("EntryMerge", &StartMergePanel::EntryMerge); }

namespace {

const LevelEvent boxes(engine::GameEnum::switchType::Merge, {.won = [](const LevelResult&, int gain) {
                           if (gain == 0 || !MergeGame::Instance().takesBoxes()) return 0;
                           MergeGame::Instance().addBox(gain == 2);
                           return 1;
                       }});

}  // namespace

}  // namespace game
