#include "engine/board/template_look.h"

#include "platform/drawing/renderer.h"
#include "platform/motion/clip_player.h"

namespace engine {

static void copyFields(const Renderer& from, Renderer& to) {
    const Relink same = [](Entity* target) { return target; };
    for (const FieldInfo* field : from.classInfo().copiedFields()) field->copy(from, to, same);
}

void takeLookOf(const Object& original, Object& used) {
    if (auto* player = used.get<ClipPlayer>()) player->stop();
    auto* shown = used.get<Renderer>();
    if (const auto* written = original.get<Renderer>(); written && shown) copyFields(*written, *shown);
    for (const Object* part : original.children()) {
        Object* own = used.child(part->name());
        if (!own) continue;
        takeLookOf(*part, *own);
        own->setLocalPosition(part->localPosition());
        own->setLocalRotation(part->localRotation());
        own->setLocalScale(part->localScale());
        own->setActive(part->active());
    }
}

}  // namespace engine
