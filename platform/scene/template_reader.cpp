/*
 * Turns the XML text of one template or scene into a tree of originals in two passes. The first
 * walks the elements, makes objects and components at once, and queues component fields and
 * positions as assignments with their lines. The second, setFields, works through that queue in
 * the order it was filled, once the tree is complete. Attributes of the object itself, such as its
 * name or scale, skip the queue. A ValueError costs only the attribute, element or field it came
 * from; it is reported and reading goes on.
 */
#include "platform/scene/template_reader.h"

#include <algorithm>
#include <map>
#include <pugixml.hpp>
#include <sstream>

#include "platform/base/log.h"
#include "platform/base/text.h"
#include "platform/scene/world.h"

namespace platform {

namespace {

// The n-th component of exactly this class; made when there are fewer.
Component& componentOf(Object& object, const ClassInfo& type, int n) {
    // n counts down only at components of this class, because && skips n-- for the others: with n
    // = 1 the first match is passed over and the second returned.
    for (const auto& component : object.components())
        if (&component->classInfo() == &type && n-- == 0) return *component;
    return object.add(type);
}

// Attributes of objects that are fields of their LayoutRect, which they make: most objects of windows need
// them.
constexpr std::string_view layoutFields[] = {"anchors", "pivot", "size"};

bool isOf(std::span<const std::string_view> names, std::string_view name) {
    return std::find(names.begin(), names.end(), name) != names.end();
}

// The elements that a component holds, as text: data of its own, such as clips.
std::string textInside(const pugi::xml_node& node) {
    std::ostringstream text;
    for (const pugi::xml_node& child : node.children())
        if (child.type() == pugi::node_element) child.print(text, "", pugi::format_raw);
    return std::move(text).str();
}

const ClassInfo& classNamed(std::string_view name) {
    const ClassInfo* type = ClassInfo::find(name);
    if (!type) throw ValueError(concat("there is no component class ", name));
    if (type->isAbstract()) throw ValueError(concat(name, " is a base class and can't be added"));
    return *type;
}

}  // namespace

Object* TemplateReader::read(bool scene) {
    pugi::xml_document document;
    const pugi::xml_parse_result result = document.load_buffer(text_.data(), text_.size());
    if (!result) {
        const auto end = text_.begin() + std::min(size_t(result.offset), text_.size());
        report(1 + int(std::count(text_.begin(), end, '\n')), result.description());
        return nullptr;
    }
    const pugi::xml_node top = document.document_element();
    for (pugi::xml_node more = top.next_sibling(); more; more = more.next_sibling())
        if (more.type() == pugi::node_element)
            report(lineOf(more), concat("<", more.name(), "> stands beside the topmost element"));
    Object* root = nullptr;
    if (!scene) {
        root = readObject(top, nullptr);
    } else if (std::string_view(top.name()) == "scene") {
        root = &World::createOriginal("");
        readBody(top, *root);
    } else {
        report(lineOf(top), concat("expected <scene>, found <", top.name(), ">"));
    }
    if (root) setFields(*root);
    return root;
}

Object* TemplateReader::readObject(const pugi::xml_node& node, Object* parent) {
    const std::string_view kind = node.name();
    Object* object = nullptr;
    if (kind == "object") {
        object = &World::createOriginal("Object");
    } else if (kind == "use") {
        const char* name = node.attribute("template").value();
        // find may run another reader to its end, setFields included, so the copy made below
        // already has the used template's fields; what this reader queues comes on top of them.
        const Object* base = Templates::shared().find(Template(name));
        if (!base) {
            report(lineOf(node), concat("can't use the template \"", name, "\""));
            return nullptr;
        }
        object = &World::copyOriginal(*base);
    } else {
        report(lineOf(node), concat("expected <object> or <use>, found <", kind, ">"));
        return nullptr;
    }
    if (parent) object->setParent(parent, Keep::localPlacement);
    // Attributes are queued before the body, so when both write the same field of the same
    // component, the component element in the body wins.
    readAttributes(node, *object);
    readBody(node, *object);
    return object;
}

void TemplateReader::readAttributes(const pugi::xml_node& node, Object& object) {
    const int line = lineOf(node);
    for (const pugi::xml_attribute& attribute : node.attributes()) {
        const std::string_view name = attribute.name();
        const std::string_view text = attribute.value();
        const std::string_view kind = node.name();
        if ((name == "template" && kind == "use") || (name == "path" && kind == "set")) continue;
        if (name == "position") continue;  // waits for the anchors
        try {
            // A dotted name goes to the first component of its class: LayoutRect.pivot splits into
            // the class LayoutRect and the field pivot.
            const size_t dot = name.find('.');
            if (isOf(layoutFields, name))
                write(componentOf(object, classNamed("LayoutRect"), 0), name, text, line);
            else if (dot != name.npos)
                write(componentOf(object, classNamed(name.substr(0, dot)), 0), name.substr(dot + 1), text,
                      line);
            else
                readOwnField(object, name, text);
        } catch (const ValueError& error) {
            report(line, concat(name, ": ", error.what()));
        }
    }
    // Queued after the element's other attributes wherever it stands among them, so anchors, pivot
    // and size of the same element are set before it. The null component tells setField to choose
    // the target.
    if (const pugi::xml_attribute position = node.attribute("position"))
        assignments_.push_back({&object, nullptr, nullptr, position.value(), line});
}

// Sets the object while the tree is still being built, so these values are in place before the
// first queued field. A scale without a space is one factor for both axes: "2" gives (2, 2), while
// "2 3" is read as a Vec2.
void TemplateReader::readOwnField(Object& object, std::string_view name, std::string_view text) {
    if (name == "name")
        object.setName(text);
    else if (name == "tag")
        object.setTag(text);
    else if (name == "view")
        object.setViewLayer(text);
    else if (name == "active")
        object.setActive(FieldType<bool>::read(text, {}));
    else if (name == "rotation")
        object.setLocalRotation(FieldType<float>::read(text, {}));
    else if (name == "scale" && text.find(' ') == text.npos)
        object.setLocalScale(Vec2{1, 1} * FieldType<float>::read(text, {}));
    else if (name == "scale")
        object.setLocalScale(FieldType<Vec2>::read(text, {}));
    else
        throw ValueError("objects have no such attribute");
}

// Takes children by element name: nested objects, set for an object that is already there, and
// otherwise a component class. seen counts the elements of each class within this call, so the
// n-th element addresses the n-th component. After a use, the first element of a class therefore
// changes the copied component, and one beyond the number copied adds a new one.
void TemplateReader::readBody(const pugi::xml_node& node, Object& object) {
    std::map<const ClassInfo*, int> seen;
    for (const pugi::xml_node& child : node.children()) {
        // With its default options pugixml drops text that is only white space, so indentation is
        // not reported.
        if (child.type() == pugi::node_pcdata)
            report(lineOf(child), concat("text that belongs to nothing: ", trim(child.value())));
        if (child.type() != pugi::node_element) continue;
        const std::string_view kind = child.name();
        try {
            if (kind == "object" || kind == "use") {
                readObject(child, &object);
            } else if (kind == "set") {
                const char* path = child.attribute("path").value();
                Object* part = object.child(path);
                if (!part)
                    throw ValueError(concat("there is no object at \"", path, "\" in ", object.name()));
                // set makes no object, so it has to stand after the element that brought the
                // object at this path.
                readAttributes(child, *part);
                readBody(child, *part);
            } else {
                const ClassInfo& type = classNamed(kind);
                Component& component = componentOf(object, type, seen[&type]++);
                for (const pugi::xml_attribute& attribute : child.attributes())
                    write(component, attribute.name(), attribute.value(), lineOf(child));
                // Elements inside a component are not read as objects: they go as raw text to a
                // field called inside, and write reports a class that has none.
                if (const std::string inside = textInside(child); !inside.empty())
                    write(component, "inside", inside, lineOf(child));
            }
        } catch (const ValueError& error) {
            report(lineOf(child), error.what());
        }
    }
}

// Looks the field up now but leaves parsing to setField. The text is copied because the string
// from textInside is gone by then.
void TemplateReader::write(Component& component, std::string_view name, std::string_view text, int line) {
    const ClassInfo& type = component.classInfo();
    if (const FieldInfo* field = type.field(name))
        assignments_.push_back({&component.object(), &component, field, std::string(text), line});
    else
        report(line, concat(type.name(), " has no field ", name));
}

void TemplateReader::setFields(Object& root) {
    for (const Assignment& assignment : assignments_) {
        try {
            setField(assignment, root);
        } catch (const std::exception& error) {
            const auto& [object, component, field, text, line] = assignment;
            const std::string name =
                component ? component->classInfo().name() + "." + field->name : "position";
            report(line, concat(name, ": ", error.what()));
        }
    }
}

void TemplateReader::setField(const Assignment& assignment, Object& root) {
    // A copy, since component and field are filled in below for a position. The queued entry keeps
    // its null component, by which setFields names the position in a message.
    auto [object, component, field, text, line] = assignment;
    if (!component) {
        // Decided here and not when queued, as an element further down may have given the object
        // its rect. This path returns before onField, which hears of component fields only.
        if (!object->rect()) return object->setLocalPosition(FieldType<Vec3>::read(text, {}));
        // An interface element is placed from its anchors.
        component = object->find(classNamed("LayoutRect"));
        field = component->classInfo().field("position");
    }
    field->read(*component, text, {object, &root, nullptr});
    if (Templates::shared().onField)
        Templates::shared().onField({file_, line, &component->classInfo(), field, text});
}

void TemplateReader::report(int line, std::string_view reason) const { contentFault(file_, line, reason); }

int TemplateReader::lineOf(const pugi::xml_node& node) const {
    const size_t offset = std::min(size_t(std::max<ptrdiff_t>(node.offset_debug(), 0)), text_.size());
    return 1 + int(std::count(text_.begin(), text_.begin() + ptrdiff_t(offset), '\n'));
}

}  // namespace platform
