#include "game/events/gem_vault/gem_vault_map_ctrl.h"

#include "engine/core/switch_type.h"
#include "game/events/gem_vault/gem_vault_data.h"
#include "game/live/event_period.h"
#include "game/live/switch_runtime_man.h"
#include "game/ui/time_text.h"

namespace game {

DESCRIBE(GemVaultMapCtrl) { c.field("limitTimeText", &GemVaultMapCtrl::limitTimeText_); }

void GemVaultMapCtrl::refresh() {
    const int left =
        SwitchRuntimeMan::Instance().GetActivityCloseTime(engine::GameEnum::switchType::GemVault);
    const bool over = GemVaultData::Instance().isOver();
    object().setActive(over || left != EventPeriod::noEnd);
    limitTimeText_->setText(ChangeTimeToString(over ? 0 : left));
}

}  // namespace game
