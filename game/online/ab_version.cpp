#include "game/online/ab_version.h"

#include "game/online/feature_values.h"
#include "platform/drawing/image.h"
#include "platform/drawing/sprite_renderer.h"

namespace game {

DESCRIBE(ABVersion) {
    c.field("remotekey", &ABVersion::remotekey);
    c.field("objects", &ABVersion::objects).field("pictures", &ABVersion::pictures);
}

void ABVersion::onCreate() { remoteValue_ = FeatureValues::valueOf(remotekey); }

void ABVersion::onEnable() {
    const auto chosen = [this](const auto& list) {
        return remoteValue_ >= 0 && remoteValue_ < int(list.size()) ? size_t(remoteValue_) : 0;
    };
    for (size_t i = 0; i < objects.size(); ++i)
        if (objects[i]) objects[i]->setActive(i == chosen(objects));
    if (pictures.empty()) return;
    const Picture picture = pictures[chosen(pictures)];
    if (auto* sprite = object().get<SpriteRenderer>()) sprite->picture = picture;
    if (auto* image = object().get<Image>()) image->picture = picture;
}

}  // namespace game
