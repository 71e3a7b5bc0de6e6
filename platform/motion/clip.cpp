#include "platform/motion/clip.h"

#include <algorithm>
#include <pugixml.hpp>
#include <unordered_map>

#include "platform/base/log.h"
#include "platform/base/text.h"
#include "platform/motion/clip_reader.h"
#include "platform/motion/track_target.h"
#include "platform/scene/content_check.h"
#include "platform/storage/files.h"

namespace platform {

namespace {

std::string fileOf(std::string_view name) { return concat("clips/", name, ".xml"); }

// The clip as a template asks for it.
struct Changes {
    float time = 0;  // 0 leaves it
    float amount = 1;
    std::string_view path;
};

std::string joinPaths(std::string_view above, std::string_view below) {
    return concat(above, above.empty() || below.empty() ? "" : "/", below);
}

std::shared_ptr<const Clip> changed(const Clip& source, const Changes& changes) {
    auto clip = std::make_shared<Clip>(source);
    const float times = changes.time > 0 && clip->length > 0 ? changes.time / clip->length : 1;
    clip->length *= times;
    for (Track& track : clip->tracks) {
        track.path = joinPaths(changes.path, track.path);
        const bool adds = track.kind == TrackKind::move || track.kind == TrackKind::turn;
        const bool multiplies = track.kind == TrackKind::zoom;
        track.curve.scale(times, adds ? changes.amount : 1);
        if (!multiplies) continue;
        Curve curve = track.curve;
        for (Curve::Key key : track.curve.keys()) {
            key.value = std::max(1 + (key.value - 1) * changes.amount, std::min(key.value, 0.0f));
            curve.add(key);
        }
        track.curve = std::move(curve);
    }
    for (ClipEvent& event : clip->events) {
        event.time *= times;
        event.path = joinPaths(changes.path, event.path);
    }
    return clip;
}

const ContentCheck files([](std::span<const WrittenField>) {
    for (const std::string& name : motionFilesIn("clips")) Clips::shared().find(ClipName(name));
});

}  // namespace

void Clip::setTrack(std::string_view path, std::string_view what, Curve curve) {
    Track track = trackNamed(what);
    if (track.part == wholeTrack) track.part = 0;
    track.path = path;
    track.curve = std::move(curve);
    length = std::max(length, track.curve.length());
    const auto same = std::find_if(tracks.begin(), tracks.end(), [&](const Track& t) {
        return t.path == track.path && t.kind == track.kind && t.part == track.part && t.field == track.field;
    });
    if (same == tracks.end())
        tracks.push_back(std::move(track));
    else
        *same = std::move(track);
}

void Clip::addEvent(float time, std::string_view call, std::string_view path) {
    const auto after = std::upper_bound(events.begin(), events.end(), time,
                                        [](float t, const ClipEvent& event) { return t < event.time; });
    events.insert(after, {time, std::string(path), OperationCall::read(call)});
}

struct Clips::State {
    // By interned name; one that couldn't be read stays none, so that it is reported once.
    std::unordered_map<uint32_t, std::shared_ptr<const Clip>> clips;
};

Clips::Clips() : state_(*new State) {}

Clips& Clips::shared() {
    static Clips clips;
    return clips;
}

std::shared_ptr<const Clip> Clips::find(ClipName name) {
    if (!name) return nullptr;
    const auto [entry, fresh] = state_.clips.try_emplace(name.id());
    if (fresh) {
        const std::string file = fileOf(name.name());
        if (const auto text = Files::shared().readApplicationFile(file))
            readMotionFile(file, *text, "clip", [&](const pugi::xml_node& node, const ClipFaults& faults) {
                entry->second = readClip(node, faults);
            });
    }
    return entry->second;
}

bool Clips::has(ClipName name) const {
    const auto known = state_.clips.find(name.id());
    if (known != state_.clips.end()) return known->second != nullptr;
    return name && Files::shared().hasApplicationFile(fileOf(name.name()));
}

void Clips::define(std::string_view name, std::string_view xml) {
    state_.clips[internName(name)] = nullptr;
    readMotionFile(std::string(name), xml, "clip", [&](const pugi::xml_node& node, const ClipFaults& faults) {
        state_.clips[internName(name)] = readClip(node, faults);
    });
}

void Clips::forgetAll() { state_.clips.clear(); }

NamedClip FieldType<NamedClip>::read(std::string_view text, const TextContext&) {
    Changes changes;
    NamedClip result;
    std::string_view source;
    for (const std::string_view word : split(text, ' ')) {
        if (word.empty()) continue;
        const size_t equals = word.find('=');
        const std::string_view key = word.substr(0, equals);
        const std::string_view value = equals == word.npos ? word : word.substr(equals + 1);
        if (source.empty()) {
            result.name = key;
            source = value;
        } else if (key == "time") {
            changes.time = float(detail::readNumber(value));
        } else if (key == "amount") {
            changes.amount = float(detail::readNumber(value));
        } else if (key == "on") {
            changes.path = value;
        } else {
            throw ValueError(concat("a clip has time, amount and on, not ", key));
        }
    }
    result.clip = Clips::shared().find(ClipName(source));
    if (!result.clip) throw ValueError(concat("there is no clip ", source));
    if (changes.time > 0 || changes.amount != 1 || !changes.path.empty())
        result.clip = changed(*result.clip, changes);
    return result;
}

}  // namespace platform
