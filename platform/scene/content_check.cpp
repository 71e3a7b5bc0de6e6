#include "platform/scene/content_check.h"

#include "platform/base/log.h"
#include "platform/base/text.h"

namespace platform {

namespace {

std::vector<ContentCheck::Check>& checks() {
    static std::vector<ContentCheck::Check> all;
    return all;
}

}  // namespace

void contentFault(std::string_view file, int line, std::string_view reason) {
    writeLog(LogLevel::error, concat(file, ":", line, ": ", reason));
}

void WrittenField::fault(std::string_view reason) const {
    contentFault(file, line, concat(type->name(), ".", field->name, ": ", reason));
}

ContentCheck::ContentCheck(Check check) { checks().push_back(std::move(check)); }

ContentCheck::ContentCheck(AssetKind kind, std::string what, bool (*exists)(std::string_view name))
    : ContentCheck([=](std::span<const WrittenField> fields) {
          for (const WrittenField& field : fields) {
              if (field.field->asset() != kind) continue;
              for (const std::string_view part : split(field.text, field.field->isList() ? ';' : '\0')) {
                  const std::string_view name = trim(part);
                  if (!name.empty() && !exists(name)) field.fault(concat("there is no ", what, " ", name));
              }
          }
      }) {}

const std::vector<ContentCheck::Check>& ContentCheck::all() { return checks(); }

}  // namespace platform
