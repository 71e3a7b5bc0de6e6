// Clips: movements written down as data, played by ClipPlayer and StateMachine. A clip changes the object
// that plays it and those below it by tracks, and calls operations of components by events. They are files of
// content/clips, or stand inside the component that plays them; docs/content.md shows the format.
#pragma once

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "platform/assets/asset.h"
#include "platform/motion/curve.h"
#include "platform/scene/binding.h"

namespace platform {

// What a track changes. Positions of interface elements count from their anchors. The last four add to what
// the object has by itself, or multiply it, and give it back when the clip makes room for another one.
enum class TrackKind : uint8_t {
    position,
    scale,
    rotation,
    color,
    alpha,
    active,
    picture,
    field,
    move,
    turn,
    zoom,
    fade
};

// One number of one object over time.
struct Track {
    std::string path;  // of the object, from the one that plays the clip
    TrackKind kind = TrackKind::position;
    uint8_t part = 0;                      // x, y, z or r, g, b, a
    const ClassInfo* component = nullptr;  // for fields
    const FieldInfo* field = nullptr;
    std::vector<Picture> pictures;  // for pictures: the curve's values are places in this list
    Curve curve;
};

struct ClipEvent {
    float time = 0;
    std::string path;
    OperationCall call;
};

struct Clip {
    enum class End : uint8_t { stay, hide, destroy };  // what becomes of the object that plays it

    float length = 0;
    bool loops = false;
    End end = End::stay;
    std::vector<Track> tracks;
    std::vector<ClipEvent> events;  // by time

    // For clips made or changed by code. `what` is written as in files: "position.y", "alpha", "Image.fill".
    // A track of the same number is replaced; the clip becomes longer if need be.
    void setTrack(std::string_view path, std::string_view what, Curve curve);
    void addEvent(float time, std::string_view call, std::string_view path = {});  // "Chest.Open(2)"
};

// A clip under the name by which its player knows it. Templates write that of a file, with what is different
// here: "popIn", "Open=popIn time=0.5 amount=1.5 on=Body".
//   time    how long it lasts
//   amount  how strong it moves, turns and zooms
//   on      the object below the player that it concerns
struct NamedClip {
    std::string name;
    std::shared_ptr<const Clip> clip;
    float speed = 1, strength = 1;
};

class Clips {
  public:
    static Clips& shared();
    // None, with one log line, when there is no such clip.
    std::shared_ptr<const Clip> find(ClipName name);
    bool has(ClipName name) const;
    // Makes a clip from text instead of a file, or replaces it.
    void define(std::string_view name, std::string_view xml);
    void forgetAll();

  private:
    Clips();
    struct State;
    State& state_;
};

template <>
struct FieldType<NamedClip> {
    static constexpr Value::Kind kind = Value::Kind::text;
    static constexpr AssetKind assetKind = AssetKind::none;  // names more than a file
    static Value toValue(const NamedClip& clip) { return clip.name; }
    static NamedClip fromValue(const Value& value) { return read(value.asText(), {}); }
    static NamedClip read(std::string_view text, const TextContext&);
};

}  // namespace platform
