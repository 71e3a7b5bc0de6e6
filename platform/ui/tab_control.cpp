#include "platform/ui/tab_control.h"

namespace platform {

DESCRIBE(TabControl) {}

void TabControl::setTabs(std::vector<Tab> tabs) {
    tabs_ = std::move(tabs);
    for (size_t i = 0; i < tabs_.size(); ++i) tabs_[i].button->clicked.add(*this, [this, i] { choose(i); });
    choose(0);
}

void TabControl::choose(size_t tab) {
    for (size_t i = 0; i < tabs_.size(); ++i) {
        tabs_[i].button->setInteractable(i != tab);
        tabs_[i].page->setActive(i == tab);
    }
}

}  // namespace platform
