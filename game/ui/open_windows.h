// The windows that are open, in the order in which they opened. Whoever hears the Back key (map, level) asks
// here first: it belongs to the top window.
#pragma once

#include <vector>

#include "engine/core/singleton.h"
#include "platform/assets/asset.h"
#include "platform/drawing/image.h"
#include "platform/drawing/layout_rect.h"
#include "platform/scene/handle.h"

namespace game {

class Popup;

class OpenWindows : public engine::Singleton<OpenWindows> {
  public:
    // Also false while the last one closes.
    bool isEmpty() const { return windows_.empty(); }
    // The Back key: closes the top window, if it allows that.
    void closeTop();
    // The share of light that the darkness behind them lets through.
    float light() const { return light_; }
    Popup* top() const;
    Popup* find(Template openedFrom) const;

    // For Popup only.
    void add(Popup& popup);
    void remove(const Popup& popup);
    void darkenBehind();
    // The darkness of a window that makes way for another one: it goes as that comes up, or by itself.
    void keep(Image& darkness);
    static constexpr float keptFor = 0.6f;  // seconds

    // One of the top bar that is shown over the windows while something flies to it.
    void showOver(LayoutRect& counter);
    void showBehind(const LayoutRect& counter);

  private:
    Image* lowestDarkness() const;

    std::vector<Ref<Popup>> windows_;
    std::vector<Ref<LayoutRect>> countersOver_;
    float light_ = 1;
    Ref<Image> kept_;
    float keptLight_ = 1;
    double keptSince_ = 0;
};

}  // namespace game
