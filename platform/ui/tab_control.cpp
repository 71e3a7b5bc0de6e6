#include "platform/ui/tab_control.h"

namespace platform {

DESCRIBE(TabControl) {}

void TabControl::Init() {
    for (const TabControlEntry& entry : entries)
        entry.Tab->clicked.add(*this, [this, entry] { SelectTab(entry); });
    if (!entries.empty()) SelectTab(entries.front());
}

void TabControl::SelectTab(const TabControlEntry& selectedEntry) {
    const Button* chosen = selectedEntry.Tab.get();
    for (const TabControlEntry& entry : entries) {
        const bool selected = entry.Tab.get() == chosen;
        entry.Tab->setInteractable(!selected);
        entry.Panel->setActive(selected);
    }
}

}  // namespace platform
