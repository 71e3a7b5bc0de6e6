#include "engine/core/switch_type.h"
#include "game/events/gem_vault/gem_vault_button.h"
#include "game/events/gem_vault/gem_vault_data.h"
#include "game/live/event_period.h"
#include "game/live/switches.h"
#include "game/ui/time_text.h"

namespace game {

DESCRIBE(GemVaultButton) { c.field("limitTimeText", &GemVaultButton::limitTimeText_); }

void GemVaultButton::refresh() {
    const int left = Switches::instance().secondsLeft(engine::GameEnum::SwitchType::GemVault);
    const bool over = GemVaultData::instance().isOver();
    object().setActive(over || left != EventPeriod::noEnd);
    limitTimeText_->setText(timeAsText(over ? 0 : left));
}

}  // namespace game
