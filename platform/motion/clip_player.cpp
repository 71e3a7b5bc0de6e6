#include "platform/motion/clip_player.h"

#include <algorithm>
#include <pugixml.hpp>
#include <set>

#include "platform/base/log.h"
#include "platform/base/random.h"
#include "platform/motion/clip_reader.h"
#include "platform/scene/content_check.h"
#include "platform/scene/templates.h"

namespace platform {

DESCRIBE(ClipPlayer) {
    c.field("clips", &ClipPlayer::clips_);
    c.field("inside", &ClipPlayer::inside_);
    c.field("onShow", &ClipPlayer::onShow_);
    c.field("randomStart", &ClipPlayer::randomStart);
    c.operation("Play", &ClipPlayer::playNamed);
    c.operation("Stop", &ClipPlayer::stop);
}

// A name that no file has must be that of a player's own clip.
static const ContentCheck shownClips([](std::span<const WrittenField> fields) {
    const auto isOwn = [&](const std::string& name) {
        return std::any_of(fields.begin(), fields.end(), [&](const WrittenField& field) {
            return field.type->name() == "ClipPlayer" && field.field->name != "onShow" &&
                   field.text.find(name) != std::string::npos;
        });
    };
    for (const WrittenField& field : fields)
        if (field.type->name() == "ClipPlayer" && field.field->name == "onShow" &&
            field.text.find(' ') == std::string::npos && !Clips::shared().has(ClipName(field.text)) &&
            !isOwn(field.text))
            field.fault(concat("there is no clip ", field.text));
});

// What a clip changes on a part that isn't there would just not happen.
static const ContentCheck partsOfInnerClips([](std::span<const WrittenField> fields) {
    constexpr std::string_view folder = "templates/", ending = ".xml";
    for (const WrittenField& field : fields) {
        if (field.type->name() != "ClipPlayer" || field.field->name != "inside" ||
            !field.file.starts_with(folder))
            continue;
        const std::string name =
            field.file.substr(folder.size(), field.file.size() - folder.size() - ending.size());
        const Object* const top = Templates::shared().find(Template(name));
        if (!top) continue;
        std::set<std::string> paths;
        for (const NamedClip& inner : FieldType<InnerClips>::read(field.text, {}).clips) {
            for (const Track& track : inner.clip->tracks) paths.insert(track.path);
            for (const ClipEvent& event : inner.clip->events) paths.insert(event.path);
        }
        const auto players = top->getAllInChildren<ClipPlayer>(true);
        for (const std::string& path : paths)
            if (!path.empty() && std::none_of(players.begin(), players.end(), [&](const ClipPlayer* player) {
                    return player->object().child(path) != nullptr;
                }))
                field.fault(concat("there is no object ", path));
    }
});

InnerClips FieldType<InnerClips>::read(std::string_view text, const TextContext&) {
    InnerClips inner;
    readMotionElements(text, [&](const pugi::xml_node& node, const ClipFaults& faults) {
        if (std::string_view(node.name()) != "clip") return faults(node, "expected <clip>");
        inner.clips.push_back({node.attribute("name").value(), readClip(node, faults)});
        if (inner.clips.back().name.empty()) faults(node, "needs a name");
    });
    return inner;
}

ShownClip FieldType<ShownClip>::read(std::string_view text, const TextContext& context) {
    const bool shared = text.find(' ') != text.npos || Clips::shared().has(ClipName(text));
    return shared ? ShownClip{FieldType<NamedClip>::read(text, context)}
                  : ShownClip{{std::string(text), nullptr}};
}

const NamedClip* ClipPlayer::find(std::string_view name) const {
    for (const std::vector<NamedClip>* list : {&clips_, &inside_.clips})
        for (const NamedClip& clip : *list)
            if (clip.name == name) return &clip;
    return onShow_.clip && onShow_.name == name ? &onShow_ : nullptr;
}

NamedClip* ClipPlayer::findOrReport(std::string_view name) {
    const NamedClip* const clip = find(name);
    if (!clip) logWarning("There is no clip \"", name, "\" on ", object().name());
    return const_cast<NamedClip*>(clip);
}

const std::string& ClipPlayer::defaultClip() const {
    if (!onShow_.name.empty() || (clips_.empty() && inside_.clips.empty())) return onShow_.name;
    return (clips_.empty() ? inside_.clips : clips_).front().name;
}

bool ClipPlayer::play(std::string_view name, std::function<void()> onEnd) {
    const NamedClip* const clip = findOrReport(name);
    if (!clip || !acting()) return false;
    current_ = clip->name;
    speed_ = clip->speed;
    playing_ = true;
    onEnd_ = std::move(onEnd);
    setMoving(true);
    const float length = clip->clip->length;
    // Not the generator of the game's rules, which looks must not change.
    static Random random;
    const float start = randomStart ? random.range(0.0f, length) : clip->speed < 0 ? length : 0;
    run_.strength = clip->strength;
    run_.start(object(), clip->clip, start);
    return true;
}

void ClipPlayer::stop() {
    playing_ = false;
    onEnd_ = nullptr;
    setMoving(false);
    run_.stop();
}

void ClipPlayer::sample(std::string_view name, float time) {
    const NamedClip* const clip = findOrReport(name);
    if (!clip) return;
    stop();
    run_.start(object(), clip->clip, time);
}

float ClipPlayer::length(std::string_view name) const {
    const NamedClip* const clip = find(name);
    return clip ? clip->clip->length : 0;
}

void ClipPlayer::setSpeed(std::string_view name, float speed) {
    NamedClip* const clip = findOrReport(name);
    if (!clip) return;
    clip->speed = speed;
    if (playing(name)) speed_ = speed;
}

void ClipPlayer::setSpeed(float speed) {
    for (std::vector<NamedClip>* list : {&clips_, &inside_.clips})
        for (NamedClip& clip : *list) clip.speed = speed;
    onShow_.speed = speed_ = speed;
}

void ClipPlayer::setStrength(std::string_view name, float strength) {
    if (NamedClip* const clip = findOrReport(name)) clip->strength = strength;
}

Clip& ClipPlayer::edit(std::string_view name) {
    auto* clip = const_cast<NamedClip*>(find(name));
    if (!clip) clip = &clips_.emplace_back(NamedClip{std::string(name), std::make_shared<Clip>()});
    auto own = std::make_shared<Clip>(*clip->clip);
    clip->clip = own;
    return *own;
}

void ClipPlayer::onEnable() {
    if (onShow_.name.empty()) return;
    if (NamedClip* const clip = findOrReport(onShow_.name)) clip->speed = 1;
    play(onShow_.name);
}

void ClipPlayer::onDisable() { stop(); }

void ClipPlayer::advance() {
    const ClipRun::Outcome outcome = run_.advance(speed_);
    if (outcome == ClipRun::Outcome::replaced) return;
    const bool over = outcome == ClipRun::Outcome::over;
    if (over) {
        playing_ = false;
        setMoving(false);
        if (const auto onEnd = std::exchange(onEnd_, nullptr)) onEnd();
        if (playing_ || !run_.started()) return;
    }
    run_.finishFrame(over);
}

}  // namespace platform
