#include "game/events/gem_vault/gem_vault_button.h"

#include "engine/core/feature.h"
#include "game/events/gem_vault/gem_vault_data.h"
#include "game/live/event_period.h"
#include "game/live/features.h"
#include "game/ui/time_text.h"

namespace game {

DESCRIBE(GemVaultButton) { c.field("limitTimeText", &GemVaultButton::limitTimeText_); }

void GemVaultButton::refresh() {
    const int left = Features::instance().secondsLeft(engine::GameEnum::Feature::GemVault);
    const bool over = GemVaultData::instance().isOver();
    object().setActive(over || left != EventPeriod::noEnd);
    limitTimeText_->setText(timeAsText(over ? 0 : left));
}

}  // namespace game
