#include "platform/motion/clip_reader.h"

#include <algorithm>
#include <pugixml.hpp>

#include "platform/base/log.h"
#include "platform/base/text.h"
#include "platform/motion/track_target.h"
#include "platform/scene/content_check.h"
#include "platform/storage/files.h"

namespace platform {

namespace {

int lineAt(std::string_view text, ptrdiff_t offset) {
    const size_t end = std::min(size_t(std::max<ptrdiff_t>(offset, 0)), text.size());
    return 1 + int(std::count(text.begin(), text.begin() + ptrdiff_t(end), '\n'));
}

// "0: 0 -200; 0.3: 0 0" as one curve for each number of the track.
void readKeys(std::string_view text, const Track& track, std::string_view ease, std::vector<Track>& tracks) {
    const int parts = track.part == wholeTrack ? partsOf(track) : 1;
    const size_t first = tracks.size();
    for (int part = 0; part < parts; ++part) {
        tracks.push_back(track);
        if (track.part == wholeTrack) tracks.back().part = uint8_t(part);
    }
    for (const std::string_view key : split(text, ';')) {
        if (trim(key).empty()) continue;
        const size_t colon = key.find(':');
        if (colon == key.npos) throw ValueError(concat("expected time: value, found ", trim(key)));
        const float time = float(detail::readNumber(trim(key.substr(0, colon))));
        float numbers[4] = {};
        readTrackValue(trim(key.substr(colon + 1)), tracks[first], parts, numbers);
        for (int part = 0; part < parts; ++part)
            tracks[first + size_t(part)].curve.add({time, numbers[part], Curve::Tangent::smooth});
    }
    if (tracks[first].curve.keys().empty()) throw ValueError("has no keys");

    for (size_t i = first; i < tracks.size(); ++i) {
        Curve& curve = tracks[i].curve;
        const auto keys = curve.keys();
        // A movement begins and ends at rest.
        for (const size_t end : {size_t(0), keys.size() - 1}) curve.add({keys[end].time, keys[end].value});
        if (isSwitch(track)) {
            curve.between = Curve::Between::steps;
        } else if (ease != "smooth") {
            curve.between = Curve::Between::easing;
            curve.ease = Ease(detail::readInteger(ease, &easeChoices()));
        }
    }
}

void readTracks(const pugi::xml_node& node, Clip& clip, const ClipFaults& faults) {
    const std::string_view path = node.attribute("on").value();
    const std::string_view ease = node.attribute("ease").as_string("smooth");
    for (const pugi::xml_attribute& attribute : node.attributes()) {
        const std::string_view what = attribute.name();
        if (what == "on" || what == "ease") continue;
        const size_t before = clip.tracks.size();
        try {
            Track track = trackNamed(what);
            track.path = path;
            readKeys(attribute.value(), track, ease, clip.tracks);
        } catch (const ValueError& error) {
            faults(node, concat(what, ": ", error.what()));
            clip.tracks.resize(before);
        }
    }
}

std::string listOf(std::initializer_list<std::string_view> words) {
    std::string list;
    for (const std::string_view word : words) list.append(list.empty() ? "" : ", ").append(word);
    return list;
}

}  // namespace

void checkAttributes(const pugi::xml_node& node, std::initializer_list<std::string_view> known,
                     const ClipFaults& faults) {
    for (const pugi::xml_attribute& attribute : node.attributes())
        if (std::find(known.begin(), known.end(), attribute.name()) == known.end())
            faults(node, concat("has no attribute ", attribute.name(), "; there are ", listOf(known)));
}

void checkElements(const pugi::xml_node& node, std::initializer_list<std::string_view> known,
                   const ClipFaults& faults) {
    for (const pugi::xml_node& child : node.children())
        if (child.type() == pugi::node_element &&
            std::find(known.begin(), known.end(), child.name()) == known.end())
            faults(child, concat("expected one of ", listOf(known), "; found ", child.name()));
}

float numberAttribute(const pugi::xml_node& node, const char* name, float missing) {
    const pugi::xml_attribute attribute = node.attribute(name);
    if (!attribute) return missing;
    try {
        return float(detail::readNumber(attribute.value()));
    } catch (const ValueError& error) {
        throw ValueError(concat(name, ": ", error.what()));
    }
}

std::shared_ptr<const Clip> readClip(const pugi::xml_node& node, const ClipFaults& faults) {
    auto clip = std::make_shared<Clip>();
    checkAttributes(node, {"name", "length", "end"}, faults);
    checkElements(node, {"track", "event"}, faults);
    const std::string_view end = node.attribute("end").value();
    if (end == "loop")
        clip->loops = true;
    else if (end == "hide")
        clip->end = Clip::End::hide;
    else if (end == "destroy")
        clip->end = Clip::End::destroy;
    else if (!end.empty())
        faults(node, concat("end is loop, hide or destroy, not ", end));

    for (const pugi::xml_node& child : node.children()) {
        const std::string_view kind = child.name();
        if (kind == "track") {
            readTracks(child, *clip, faults);
        } else if (kind == "event") {
            checkAttributes(child, {"at", "call", "on"}, faults);
            try {
                clip->addEvent(numberAttribute(child, "at"), child.attribute("call").value(),
                               child.attribute("on").value());
            } catch (const ValueError& error) {
                faults(child, error.what());
            }
        }
    }
    for (const Track& track : clip->tracks) clip->length = std::max(clip->length, track.curve.length());
    try {
        clip->length = numberAttribute(node, "length", clip->length);
    } catch (const ValueError& error) {
        faults(node, error.what());
    }
    if (!clip->events.empty() && clip->events.back().time > clip->length)
        faults(node, concat("has an event after its end, at ", clip->events.back().time));
    return clip;
}

bool readMotionFile(const std::string& file, std::string_view text, std::string_view element,
                    const std::function<void(const pugi::xml_node&, const ClipFaults&)>& read) {
    pugi::xml_document document;
    const pugi::xml_parse_result result = document.load_buffer(text.data(), text.size());
    const pugi::xml_node top = document.document_element();
    if (!result) {
        contentFault(file, lineAt(text, result.offset), result.description());
        return false;
    }
    if (top.name() != element) {
        contentFault(file, lineAt(text, top.offset_debug()),
                     concat("expected <", element, ">, found <", top.name(), ">"));
        return false;
    }
    read(top, [&](const pugi::xml_node& place, std::string_view reason) {
        contentFault(file, lineAt(text, place.offset_debug()), reason);
    });
    return true;
}

std::vector<std::string> motionFilesIn(const std::string& folder) {
    std::vector<std::string> names;
    std::error_code error;  // a folder that isn't there has no files
    const auto path = Files::shared().applicationFolder() / folder;
    for (const auto& entry : std::filesystem::directory_iterator(path, error))
        if (entry.path().extension() == ".xml") names.push_back(entry.path().stem());
    std::sort(names.begin(), names.end());
    return names;
}

void readMotionElements(std::string_view text,
                        const std::function<void(const pugi::xml_node&, const ClipFaults&)>& read) {
    pugi::xml_document document;
    const pugi::xml_parse_result result =
        document.load_buffer(text.data(), text.size(), pugi::parse_default | pugi::parse_fragment);
    if (!result) throw ValueError(result.description());
    std::string reasons;
    const ClipFaults faults = [&](const pugi::xml_node& place, std::string_view reason) {
        reasons += concat(reasons.empty() ? "" : "; ", "<", place.name(), "> ", reason);
    };
    for (const pugi::xml_node& node : document.children())
        if (node.type() == pugi::node_element) read(node, faults);
    if (!reasons.empty()) throw ValueError(reasons);
}

}  // namespace platform
