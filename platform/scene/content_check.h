// The content check: when everything is built, each template and scene is read once, and then whoever owns a
// kind of content looks over what the files wrote. A subsystem adds its part beside its own code:
//
//   const ContentCheck names(AssetKind::sound, "sound", [](std::string_view name) { return isSound(name); });
//   const ContentCheck texts([](std::span<const WrittenField> fields) {
//       for (const WrittenField& field : fields)
//           if (...) field.fault("there is no text of that key");
//   });
#pragma once

#include <functional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "platform/scene/class_info.h"

namespace platform {

// What a file wrote into a field of a component.
struct WrittenField {
    std::string file;
    int line;
    const ClassInfo* type;
    const FieldInfo* field;
    std::string text;

    void fault(std::string_view reason) const;
};

// One log line, as for everything that is wrong in a file. Each error that is logged makes the check fail.
void contentFault(std::string_view file, int line, std::string_view reason);

class ContentCheck {
  public:
    using Check = std::function<void(std::span<const WrittenField>)>;
    explicit ContentCheck(Check check);
    // For names of assets of one kind, which `what` names in messages.
    ContentCheck(AssetKind kind, std::string what, bool (*exists)(std::string_view name));

    // Every one that was added, in any order.
    static const std::vector<Check>& all();
};

}  // namespace platform
