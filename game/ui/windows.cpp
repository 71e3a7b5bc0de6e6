#include "game/ui/windows.h"

#include "game/ui/open_windows.h"
#include "game/ui/popup.h"
#include "game/ui/transition.h"
#include "platform/base/log.h"
#include "platform/drawing/canvas.h"
#include "platform/scene/world.h"

namespace game {

Object* Windows::canvasFor(std::string_view canvasName) {
    Object* object = findObject(canvasName);
    const Canvas* named = object ? object->get<Canvas>() : nullptr;
    const Popup* top = OpenWindows::instance().top();
    const Canvas* ofTop = named && top ? Canvas::rootOf(top->object()) : nullptr;
    const bool higher = ofTop && ofTop->layer == named->layer && ofTop->order > named->order;
    return higher ? &ofTop->object() : object;
}

Object* Windows::open(Template window, bool evenWhileLoading, std::string_view canvasName, bool keepBright) {
    if (!evenWhileLoading && Transition::isLoading()) return nullptr;
    Object* canvas = canvasFor(canvasName);
    if (!canvas) {
        logError("No canvas ", canvasName, " for the window ", window.name());
        return nullptr;
    }
    Object* object = clone(window, canvas);
    if (!object) return nullptr;
    auto* popup = object->get<Popup>();
    if (popup) popup->openedFrom = window;
    object->setActive(true);
    if (popup) popup->open(keepBright);
    return object;
}

Object* Windows::find(Template window) {
    const Popup* popup = OpenWindows::instance().find(window);
    return popup ? &popup->object() : nullptr;
}

Object* Windows::openOnce(std::string_view path, std::string_view canvasName) {
    const Template window(path);
    return find(window) ? nullptr : open(window, false, canvasName);
}

DESCRIBE(PopupOpener) {
    c.field("window", &PopupOpener::window);
    c.field("canvasName", &PopupOpener::canvasName);
    c.operation("OpenPopup", &PopupOpener::open);
}

Object* PopupOpener::openPopup() {
    if (popup_) return nullptr;
    Object* opened = Windows::open(window, false, canvasName);
    popup_ = opened;
    return opened;
}

}  // namespace game
