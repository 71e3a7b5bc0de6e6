#include "platform/drawing/read_ahead.h"

#include "platform/drawing/pictures.h"

namespace platform {

namespace {

void readAhead(const Value& value) {
    if (const Picture picture = value.asAsset().as<AssetKind::picture>())
        Pictures::shared().readAhead(picture);
}

}  // namespace

void readPagesAhead(const Object& original) {
    for (const auto& component : original.components())
        for (const FieldInfo* field : component->classInfo().copiedFields()) {
            if (field->asset() != AssetKind::picture) continue;
            const Value value = field->get(*component);
            if (!field->isList())
                readAhead(value);
            else
                for (const Value& one : value.asList()) readAhead(one);
        }
    for (const Object* child : original.children()) readPagesAhead(*child);
}

}  // namespace platform
