/*
 * Reads the test's value once, at creation, and applies it at each enabling: one object is made
 * active, and the sprite or image beside the component gets the matching picture.
 */
#include "game/online/feature_values.h"
#include "game/online/test_variant.h"
#include "platform/drawing/image.h"
#include "platform/drawing/sprite_renderer.h"

namespace game {

DESCRIBE(TestVariant) {
    c.field("testKey", &TestVariant::testKey);
    c.field("objects", &TestVariant::objects).field("pictures", &TestVariant::pictures);
}

void TestVariant::onCreate() { value_ = FeatureValues::valueOf(testKey); }

void TestVariant::onEnable() {
    const auto chosen = [this](const auto& list) {
        // With two entries, 0 and 1 choose their own, while -1 or 2 fall back to the first.
        return value_ >= 0 && value_ < int(list.size()) ? size_t(value_) : 0;
    };
    for (size_t i = 0; i < objects.size(); ++i)
        if (objects[i]) objects[i]->setActive(i == chosen(objects));
    // The choice is 0 even for an empty list, so indexing needs this check.
    if (pictures.empty()) return;
    const Picture picture = pictures[chosen(pictures)];
    if (auto* sprite = object().get<SpriteRenderer>()) sprite->picture = picture;
    if (auto* image = object().get<Image>()) image->picture = picture;
}

}  // namespace game
