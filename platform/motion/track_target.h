// What tracks can change, one row for each kind: its name in files, how many numbers it has, and how they are
// read from and written to an object. Used by the reader of clips and by those who play them.
#pragma once

#include "platform/motion/clip.h"

namespace platform {

// A track that was named without one of its parts.
constexpr uint8_t wholeTrack = 255;

// "position", "color.a", "Image.fill". Throws ValueError.
Track trackNamed(std::string_view what);
int partsOf(const Track& track);
// Whether its value changes at its keys only.
bool isSwitch(const Track& track);
// The value of a key: so many numbers, a colour, true or false, a picture, which then joins the track's list.
void readTrackValue(std::string_view text, Track& track, int parts, float* numbers);

// One thing of one object that is being changed.
struct TrackTarget {
    TrackKind kind = TrackKind::position;
    Ref<Object> object;
    Ref<Component> component;  // of fields, colours and pictures
    const FieldInfo* field = nullptr;

    // None when the object lacks what the track changes.
    static TrackTarget of(const Track& track, Object& object);
    bool operator==(const TrackTarget&) const = default;

    bool exists() const { return component || (object && !needsComponent()); }
    void read(float* numbers) const;
    void write(const float* numbers) const;
    void writePicture(Picture picture) const;

  private:
    bool needsComponent() const;
};

}  // namespace platform
