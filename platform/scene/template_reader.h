// Builds the originals of templates and scenes from their XML text; used by Templates only.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/scene/templates.h"

namespace pugi {
class xml_node;
}

namespace platform {

class TemplateReader {
  public:
    // `file` is for messages.
    TemplateReader(std::string file, std::string_view text) : file_(std::move(file)), text_(text) {}

    // None, with a log line, when the text is no XML or has no objects. A scene's objects become the children
    // of the one returned.
    Object* readTemplate() { return read(false); }
    Object* readScene() { return read(true); }

  private:
    // Fields are set last, when everything that they refer to exists.
    struct Assignment {
        Object* object;
        Component* component;  // none for the object's position
        const FieldInfo* field;
        std::string text;
        int line;
    };

    Object* read(bool scene);
    Object* readObject(const pugi::xml_node& node, Object* parent);
    void readAttributes(const pugi::xml_node& node, Object& object);
    void readBody(const pugi::xml_node& node, Object& object);
    void readOwnField(Object& object, std::string_view name, std::string_view text);
    void write(Component& component, std::string_view field, std::string_view text, int line);
    void setFields(Object& root);
    void setField(const Assignment& assignment, Object& root);
    void report(int line, std::string_view reason) const;
    int lineOf(const pugi::xml_node& node) const;

    std::string file_;
    std::string_view text_;
    std::vector<Assignment> assignments_;
};

}  // namespace platform
