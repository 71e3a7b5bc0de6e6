// The window that introduces the merge game, its button on the map, and the boxes that won levels bring.
#include "game/merge/merge_entry.h"

#include "game/events/activity_data.h"
#include "game/events/level_event.h"
#include "game/map/event_button.h"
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

using engine::GameEnum::switchType;

const LevelEvent boxes(switchType::Merge, {.won = [](const LevelResult&, int gain) {
                           if (gain == 0 || !MergeGame::Instance().takesBoxes()) return 0;
                           MergeGame::Instance().addBox(gain == 2);
                           return 1;
                       }});

const EventButton button(
    {.event = switchType::Merge,
     .window = "UI/Merge/MergeSystem",
     .picture = "mergeIcon",
     .side = EventButton::Side::right,
     .waiting = [] { return MergeGame::Instance().takesBoxes() ? MergeGame::Instance().boxes() : 0; },
     .shown = [] { return !MergeGame::Instance().complete(); },
     .pressed = [] { MergeEntry::open(false); }});

}  // namespace

void MergeEntry::open(bool isAuto) {
    const bool introduces = isAuto || MergeGame::Instance().FirstMergeGame == 0;
    PopupCreate::OpenOnce(introduces ? "UI/Merge/StartMerge" : "UI/Merge/MergeSystem", "CanvasH");
}

bool MergeEntry::opensByItself() {
    constexpr int many = 9;
    const MergeGame& merge = MergeGame::Instance();
    return ActivityData::Instance().switchRuntimeMan.IsOpen(switchType::Merge) && !merge.complete() &&
           (merge.FirstMergeGame == 0 || merge.boxes() > many);
}

}  // namespace game
