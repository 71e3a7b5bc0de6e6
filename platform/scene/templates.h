// Templates and scenes: XML files of content/templates and content/scenes, read on first use into originals
// that are never active and that clones are copied from. docs/content.md shows the format. What is wrong in a
// file is logged with file, line and reason, and left out.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "platform/scene/content_check.h"
#include "platform/scene/object.h"

namespace platform {

class Templates {
  public:
    static Templates& shared();

    // The original that clone() copies; none, with one log line, when there is no such template.
    const Object* find(Template name);
    bool exists(Template name) const;  // for what may have yet to be made
    // The original of a scene: its topmost objects are the children of the one returned here.
    const Object* findScene(std::string_view name);

    // Makes a template or scene from text instead of a file, or replaces it.
    void define(std::string_view name, std::string_view xml);
    void defineScene(std::string_view name, std::string_view xml);
    // Files are read again on their next use.
    void forgetAll();

    // Told of every field that a file writes, while it is read.
    std::function<void(const WrittenField&)> onField;

  private:
    Templates();
    ~Templates();
    struct State;
    std::unique_ptr<State> state_;
};

}  // namespace platform
