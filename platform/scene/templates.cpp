/*
 * Keeps one original for each template and scene, owned by the two maps of State until it is
 * replaced or forgotten. A request looks in its map first, then has TemplateReader build the
 * original from the file, and stores the result even when it is none. Reading a template can call
 * find again for the templates it uses, so the map may grow during a read.
 */
#include "platform/scene/templates.h"

#include <unordered_map>

#include "platform/base/log.h"
#include "platform/scene/template_reader.h"
#include "platform/scene/world.h"
#include "platform/storage/files.h"

namespace platform {

namespace {

struct Deleter {
    void operator()(Object* object) const { World::deleteOriginal(object); }
};
using Original = std::unique_ptr<Object, Deleter>;

// Goes through find and not exists, so a check reads the template in full and leaves it in the
// map.
const ContentCheck names(AssetKind::object, "template", [](std::string_view name) {
    return Templates::shared().find(Template(name)) != nullptr;
});

}  // namespace

struct Templates::State {
    // By interned name; one that couldn't be read stays none, so that it is reported once.
    std::unordered_map<uint32_t, Original> templates;
    std::unordered_map<std::string, Original> scenes;
};

Templates& Templates::shared() {
    // Never deleted, so the originals are not torn down among the statics at exit.
    static Templates* const templates = new Templates;
    return *templates;
}

Templates::Templates() : state_(new State) {}
Templates::~Templates() = default;

const Object* Templates::find(Template name) {
    if (!name) return nullptr;
    if (const auto known = state_->templates.find(name.id()); known != state_->templates.end())
        return known->second.get();
    // Entered first, so that a template that uses itself finds none and says so.
    state_->templates[name.id()] = nullptr;
    const std::string file = "templates/" + name.name() + ".xml";
    Original original;
    if (const auto text = Files::shared().readApplicationFile(file))
        original.reset(TemplateReader(file, *text).readTemplate());
    return (state_->templates[name.id()] = std::move(original)).get();
}

bool Templates::exists(Template name) const {
    if (const auto known = state_->templates.find(name.id()); known != state_->templates.end())
        return known->second != nullptr;
    // Asks only for the file: one that can't be read as a template counts as existing until find
    // has tried it.
    return Files::shared().hasApplicationFile(concat("templates/", name.name(), ".xml"));
}

const Object* Templates::findScene(std::string_view name) {
    const auto [entry, fresh] = state_->scenes.try_emplace(std::string(name));
    if (!fresh) return entry->second.get();
    const std::string file = concat("scenes/", name, ".xml");
    Original original;
    if (const auto text = Files::shared().readApplicationFile(file))
        original.reset(TemplateReader(file, *text).readScene());
    return (state_->scenes[std::string(name)] = std::move(original)).get();
}

void Templates::define(std::string_view name, std::string_view xml) {
    // Deletes the former original before reading, so new text that uses its own name finds none
    // and not the old one.
    state_->templates[internName(name)] = nullptr;
    Original original(TemplateReader(std::string(name), xml).readTemplate());
    state_->templates[internName(name)] = std::move(original);
}

void Templates::defineScene(std::string_view name, std::string_view xml) {
    Original original(TemplateReader(std::string(name), xml).readScene());
    state_->scenes[std::string(name)] = std::move(original);
}

// Ends the life of every original, so pointers from find and findScene must not be kept across
// this call. Those made by define and defineScene go too.
void Templates::forgetAll() {
    state_->templates.clear();
    state_->scenes.clear();
}

}  // namespace platform
