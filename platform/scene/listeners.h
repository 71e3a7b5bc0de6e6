// Who is told when something happens to a component: a button was clicked, a list scrolled. Listeners belong
// to a component and are forgotten when it is destroyed; clones start without any.
//
//   button.clicked.add(*this, &ShopWindow::onBuy);
//   toggle.changed.add(*this, [this](bool on) { setMusic(on); });
#pragma once

#include <deque>
#include <functional>

#include "platform/scene/component.h"
#include "platform/scene/guarded_call.h"

namespace platform {

template <class... Args>
class Listeners {
  public:
    void add(Component& owner, std::function<void(Args...)> call) {
        tidy();
        listeners_.push_back({&owner, std::move(call)});
    }
    template <class T, class C>
    void add(T& owner, void (C::*method)(Args...)) {
        add(static_cast<Component&>(owner), [&owner, method](Args... args) { (owner.*method)(args...); });
    }
    // For those who don't care about the details.
    template <class T, class C>
    void add(T& owner, void (C::*method)()) requires(sizeof...(Args) > 0) {
        add(static_cast<Component&>(owner), [&owner, method](Args...) { (owner.*method)(); });
    }

    // All that this component added.
    void remove(const Component& owner) {
        for (Listener& listener : listeners_)
            if (listener.owner == &owner) listener.owner = nullptr;
        tidy();
    }
    void clear() {
        for (Listener& listener : listeners_) listener.owner = nullptr;
        tidy();
    }

    // In the order in which they were added. What is added meanwhile is told the next time.
    void call(Args... args) {
        ++calling_;
        for (size_t i = 0, count = listeners_.size(); i < count; ++i) {
            if (Component* owner = listeners_[i].owner.get())
                detail::guarded(*owner, "listener", [&] { listeners_[i].call(args...); });
        }
        --calling_;
        tidy();
    }

  private:
    struct Listener {
        Ref<Component> owner;
        std::function<void(Args...)> call;
    };
    void tidy() {
        if (calling_ > 0) return;
        std::erase_if(listeners_, [](const Listener& listener) { return !listener.owner; });
    }

    std::deque<Listener> listeners_;  // stay in place while more are added
    int calling_ = 0;
};

}  // namespace platform
