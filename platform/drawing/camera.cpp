#include "platform/drawing/camera.h"

#include <algorithm>

#include "platform/drawing/canvas.h"
#include "platform/drawing/screen.h"
#include "platform/scene/object.h"

namespace platform {
namespace {

std::vector<Camera*>& actingCameras() {
    static std::vector<Camera*> cameras;
    return cameras;
}

}  // namespace

DESCRIBE(Camera) {
    c.field("order", &Camera::order);
    c.field("hiddenLayers", &Camera::hiddenLayers);
    c.property("halfHeight", &Camera::halfHeight, &Camera::setHalfHeight);
}

void Camera::onEnable() {
    actingCameras().push_back(this);
    Canvas::fitAll();
}

void Camera::onDisable() { std::erase(actingCameras(), this); }

Camera* Camera::main() { return actingCameras().empty() ? nullptr : actingCameras().front(); }

const std::vector<Camera*>& Camera::all() {
    std::vector<Camera*>& cameras = actingCameras();
    std::sort(cameras.begin(), cameras.end(), [](const Camera* a, const Camera* b) {
        return a->order != b->order ? a->order < b->order : a->instanceId() < b->instanceId();
    });
    return cameras;
}

void Camera::setHalfHeight(float halfHeight) {
    if (halfHeight_ == halfHeight) return;
    halfHeight_ = halfHeight;
    Canvas::fitAll();
}

float Camera::aspect() const { return Screen::shared().width() / Screen::shared().height(); }

Rect Camera::view() const {
    const Vec3 eye = object().position();
    const Vec2 half{halfHeight_ * aspect(), halfHeight_};
    return {eye.x - half.x, eye.y - half.y, half.x * 2, half.y * 2};
}

Vec3 Camera::viewportToWorld(Vec2 viewport) const {
    const Rect shown = view();
    return {shown.x + viewport.x * shown.w, shown.y + viewport.y * shown.h, 0};
}

Vec3 Camera::screenToWorld(Vec2 screen) const {
    const Vec2 size = Screen::shared().size();
    return viewportToWorld({screen.x / size.x, screen.y / size.y});
}

Vec2 Camera::worldToScreen(Vec3 world) const {
    const Rect shown = view();
    const Vec2 size = Screen::shared().size();
    return {(world.x - shown.x) / shown.w * size.x, (world.y - shown.y) / shown.h * size.y};
}

}  // namespace platform
