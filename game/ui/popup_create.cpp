#include "game/ui/popup_create.h"

#include "engine/core/vavara_zodada_data.h"
#include "game/ui/popup.h"
#include "game/ui/popup_manager.h"
#include "platform/base/log.h"
#include "platform/drawing/canvas.h"
#include "platform/scene/templates.h"
#include "platform/scene/world.h"

namespace game {

Object* PopupCreate::canvasFor(std::string_view ParentCanvasName) {
    Object* object = findObject(ParentCanvasName);
    const Canvas* named = object ? object->get<Canvas>() : nullptr;
    const Popup* top = PopupManager::Instance().top();
    const Canvas* ofTop = named && top ? Canvas::rootOf(top->object()) : nullptr;
    const bool higher = ofTop && ofTop->layer == named->layer && ofTop->order > named->order;
    return higher ? &ofTop->object() : object;
}

Object* PopupCreate::OpenPopup(Template window, bool openMust, std::string_view ParentCanvasName,
                               bool NotAddBg) {
    if (!openMust && engine::VavaraZodadaData::WaitLoading()) return nullptr;
    Object* canvas = canvasFor(ParentCanvasName);
    if (!canvas) {
        logError("No canvas ", ParentCanvasName, " for the window ", window.name());
        return nullptr;
    }
    Object* object = clone(window, canvas);
    if (!object) return nullptr;
    object->setActive(true);
    if (auto* popup = object->get<Popup>()) popup->Open(NotAddBg);
    return object;
}

Object* PopupCreate::OpenOnce(std::string_view path, std::string_view ParentCanvasName) {
    const Template window(path);
    const Object* original = Templates::shared().find(window);
    if (!original || findObject(concat(original->name(), "(Clone)"))) return nullptr;
    return OpenPopup(window, false, ParentCanvasName);
}

DESCRIBE(PopupOpener) {
    c.field("window", &PopupOpener::window);
    c.field("ParentCanvasName", &PopupOpener::ParentCanvasName);
    c.operation("OpenPopup", &PopupOpener::open);
}

Object* PopupOpener::OpenPopup() {
    if (popup_) return nullptr;
    Object* opened = PopupCreate::OpenPopup(window, false, ParentCanvasName);
    popup_ = opened;
    return opened;
}

}  // namespace game
