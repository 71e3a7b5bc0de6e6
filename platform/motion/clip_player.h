// Plays clips on its object, one at a time:
//
//   <ClipPlayer clips="popIn; Close=popOut time=0.2" onShow="popIn"/>
//   player->play("Close", [this] { closed(); });
//
// Clips of its own stand inside: <ClipPlayer onShow="Open"><clip name="Open">...</clip></ClipPlayer>. Nothing
// plays on hidden objects.
#pragma once

#include <functional>

#include "platform/motion/animated.h"
#include "platform/motion/clip_run.h"

namespace platform {

// Clips written inside a component.
struct InnerClips {
    std::vector<NamedClip> clips;
};

// The clip that plays whenever its object is shown: one of its player's by name, or a file's.
struct ShownClip : NamedClip {};

class ClipPlayer : public Animated {
    COMPONENT(ClipPlayer, Animated)
  public:
    bool randomStart = false;  // begin anywhere, so that many of a kind don't move as one

    // From the start, or from the end at a negative speed. `onEnd` is called when the clip has ended by
    // itself. False, with one log line, when there is no such clip; false on a hidden object.
    bool play(std::string_view name, std::function<void()> onEnd = {});
    bool play() { return play(defaultClip()); }
    void stop();                                     // what clips added to the objects is taken back
    void sample(std::string_view name, float time);  // shows its pose of that time; on hidden objects too

    bool playing() const { return playing_; }
    bool playing(std::string_view name) const { return playing_ && current_ == name; }
    bool has(std::string_view name) const { return find(name) != nullptr; }
    float length(std::string_view name) const;  // 0 when there is no such clip
    const std::string& defaultClip() const;     // the one that plays on show, else the first

    // From now on this one plays anew, at normal speed, each time the object is shown; none for no name.
    void playOnShow(std::string_view name) { onShow_ = {{std::string(name), nullptr}}; }

    // Of one clip, also while it plays: 0 freezes it, -1 runs it backwards.
    void setSpeed(std::string_view name, float speed);
    void setSpeed(float speed);  // of all
    // How strongly it moves, turns and zooms, from its next start on; 1 as it is written.
    void setStrength(std::string_view name, float strength);

    // The clip for changes that concern this player only and show when it plays next; made when there is
    // none.
    Clip& edit(std::string_view name);

    void onEnable() override;
    void onDisable() override;

  protected:
    void advance() override;

  private:
    const NamedClip* find(std::string_view name) const;
    NamedClip* findOrReport(std::string_view name);
    void playNamed(std::string_view name) { play(name); }

    std::vector<NamedClip> clips_;
    InnerClips inside_;
    ShownClip onShow_;
    ClipRun run_;
    std::string current_;
    float speed_ = 1;  // of the current clip
    bool playing_ = false;
    std::function<void()> onEnd_;
};

template <>
struct FieldType<InnerClips> {
    static constexpr Value::Kind kind = Value::Kind::list;
    static Value toValue(const InnerClips& inner) {
        return FieldType<std::vector<NamedClip>>::toValue(inner.clips);
    }
    static InnerClips fromValue(const Value& value) {
        return {FieldType<std::vector<NamedClip>>::fromValue(value)};
    }
    static InnerClips read(std::string_view text, const TextContext&);
};

template <>
struct FieldType<ShownClip> {
    static constexpr Value::Kind kind = Value::Kind::text;
    static Value toValue(const ShownClip& clip) { return clip.name; }
    static ShownClip fromValue(const Value& value) { return read(value.asText(), {}); }
    static ShownClip read(std::string_view text, const TextContext&);
};

}  // namespace platform
