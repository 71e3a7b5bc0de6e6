// Tweens: values that change over time without a sequence of one's own. Making one starts it, when the
// statement ends:
//
//   moveTo(piece, cell, 0.3f).ease(Ease::outQuint).then([this] { landed(); });
//   fadeTo(image, 0, 0.2f).delay(0.1f);
//   change(bar, &Image::fill, 1.0f, 0.5f);            // any member, of any component
//   TweenHandle pulse = scaleTo(hand, 1.2f, 0.4f).backAndForth();
//   chain().add(scaleTo(icon, 1.8f, 0.1f)).wait(0.2f).add(scaleTo(icon, 1, 0.1f)).call([] { ... });
//
// A tween of s seconds ends after as many frames as a wait of s seconds; one of 0 or less completes at once.
// Moves, turns and scalings end, without a word, when their target is hidden or destroyed, so that a piece
// that is used again isn't dragged along. Everything else goes on while its target is hidden and ends only
// with its destruction.
//
// A sequence waits for one with co_await moveTo(piece, cell, 0.3f), and goes on as soon as it has ended in
// any way. A callback must not hold on to locals of a sequence, which may end before it.
#pragma once

#include <functional>
#include <type_traits>

#include "platform/base/geometry.h"
#include "platform/motion/easing.h"
#include "platform/scene/object.h"

namespace platform {

class Camera;
class Renderer;
class Tweens;
class TweenChain;

// Names a started tween or chain; may be kept for any time.
class TweenHandle {
  public:
    bool running() const;
    void stop();  // the target stays as it is; nothing is called but onEnd

  private:
    friend class Tweens;
    uint32_t slot_ = 0;
    uint32_t generation_ = 0;
};

namespace detail {

// Up to four numbers, of whatever a tween changes.
struct TweenValue {
    double parts[4] = {};

    template <class V>
    static TweenValue of(const V& v) {
        if constexpr (std::is_arithmetic_v<V>)
            return {{double(v)}};
        else if constexpr (std::is_same_v<V, Vec2>)
            return {{v.x, v.y}};
        else if constexpr (std::is_same_v<V, Vec3>)
            return {{v.x, v.y, v.z}};
        else
            return {{v.r, v.g, v.b, v.a}};
    }
    template <class V>
    V as() const {
        if constexpr (std::is_integral_v<V>)
            return V(std::llround(parts[0]));
        else if constexpr (std::is_arithmetic_v<V>)
            return V(parts[0]);
        else if constexpr (std::is_same_v<V, Vec2>)
            return {float(parts[0]), float(parts[1])};
        else if constexpr (std::is_same_v<V, Vec3>)
            return {float(parts[0]), float(parts[1]), float(parts[2])};
        else
            return {float(parts[0]), float(parts[1]), float(parts[2]), float(parts[3])};
    }
};

struct TweenPlan {
    Ref<Object> object;  // the tween ends with it
    Ref<Entity> target;  // it or one of its components
    bool endsWhenHidden = false;
    float seconds = 0;
    std::function<TweenValue(Entity&)> get;
    std::function<void(Entity&, const TweenValue&)> set;
    TweenValue to;
    bool endsWhenStopped = false;  // a stop takes its target to the end of the way
    // The value at a share of the way, where that isn't the straight line from the start to `to`.
    std::function<TweenValue(const TweenValue& from, double share)> path;
};

template <class T, class Get, class Set, class V = std::decay_t<std::invoke_result_t<Get, T&>>>
TweenPlan planOf(T& target, Get get, Set set, std::type_identity_t<V> to, float seconds) {
    TweenPlan plan;
    if constexpr (std::is_same_v<T, Object>)
        plan.object = &target;
    else
        plan.object = &target.object();
    plan.target = &target;
    plan.seconds = seconds;
    plan.get = [get](Entity& entity) { return TweenValue::of<V>(std::invoke(get, static_cast<T&>(entity))); };
    plan.set = [set](Entity& entity, const TweenValue& value) mutable {
        std::invoke(set, static_cast<T&>(entity), value.as<V>());
    };
    plan.to = TweenValue::of<V>(to);
    return plan;
}

// A tween or chain that isn't started yet; the end of the statement starts it.
class TweenDraft {
  public:
    TweenDraft(TweenDraft&& other) noexcept : slot_(std::exchange(other.slot_, 0)) {}
    TweenDraft& operator=(TweenDraft&&) = delete;
    ~TweenDraft();
    operator TweenHandle() &&;

  protected:
    friend class platform::Tweens;
    friend class platform::TweenChain;
    explicit TweenDraft(uint32_t slot) : slot_(slot) {}
    uint32_t slot_;
};

}  // namespace detail

class Tween : public detail::TweenDraft {
  public:
    static constexpr int endless = -1;

    Tween&& ease(Ease ease) &&;
    Tween&& delay(float seconds) &&;
    Tween&& loop(int times = endless) &&;          // from the start again
    Tween&& backAndForth(int times = endless) &&;  // each way counts
    Tween&& snap() &&;                             // to whole numbers on its way
    Tween&& then(std::function<void()> call) &&;   // when it has completed
    // Exactly once, whether it completes, is stopped or ends with its target: for counters that must go down.
    Tween&& onEnd(std::function<void()> call) &&;

    explicit Tween(detail::TweenPlan plan);
};

// Steps one after another. A step begins with the part of the frame that the one before didn't use, so that
// ten moves of 0.07 s take 0.7 s. A chain ends with the first of its steps that loses its target.
class TweenChain : public detail::TweenDraft {
  public:
    TweenChain();
    TweenChain&& add(Tween&& tween) &&;
    TweenChain&& with(Tween&& tween) &&;  // begins together with the one added last
    TweenChain&& wait(float seconds) &&;
    TweenChain&& call(std::function<void()> call) &&;
    TweenChain&& loop(int times = Tween::endless) &&;
    TweenChain&& then(std::function<void()> call) &&;
    TweenChain&& onEnd(std::function<void()> call) &&;
};

inline TweenChain chain() { return {}; }

// Moves in the world or among its siblings. With two coordinates the depth stays.
Tween moveTo(Object& object, Vec3 position, float seconds);
Tween moveTo(Object& object, Vec2 position, float seconds);
Tween moveXTo(Object& object, float x, float seconds);
Tween moveYTo(Object& object, float y, float seconds);
Tween moveLocalTo(Object& object, Vec3 position, float seconds);
Tween moveLocalTo(Object& object, Vec2 position, float seconds);
Tween moveLocalXTo(Object& object, float x, float seconds);
Tween moveLocalYTo(Object& object, float y, float seconds);
Tween moveAnchoredTo(Object& object, Vec2 position, float seconds);  // of interface elements
// Along a Bézier curve with one or two control points, in the world.
Tween moveAlong(Object& object, Vec3 control, Vec3 end, float seconds);
Tween moveAlong(Object& object, Vec3 control1, Vec3 control2, Vec3 end, float seconds);

Tween scaleTo(Object& object, float scale, float seconds);
Tween scaleTo(Object& object, Vec2 scale, float seconds);
Tween turnTo(Object& object, float degrees, float seconds);  // local rotation, the shorter way round

Tween colorTo(Renderer& renderer, Color color, float seconds);
Tween fadeTo(Renderer& renderer, float alpha, float seconds);

// Calls `show` with each new whole number on the way, and always with the last.
Tween countTo(Object& object, int from, int to, float seconds, std::function<void(int)> show);

// Shakes the position around where it is: so many swings, strong in x and y as given, each turned by up to
// `randomness` degrees, dying away if they fade. The camera shakes what is drawn, not its object.
struct Shake {
    float seconds = 0.5f;
    Vec2 strength{0.2f, 0.2f};
    int swings = 20;
    float randomness = 90;
    bool fades = true;
};
Tween shake(Object& object, const Shake& shake);
Tween shake(Camera& camera, const Shake& shake);

// The flight of everything that is thrown: after `pause` along an arc, `height` above the middle of the way,
// in 0.7 s. `onArrive` is called exactly once, also when the object is hidden or destroyed on the way.
TweenHandle flyArc(Object& object, Vec3 end, float height, float pause, std::function<void()> onArrive);

// Anything else: a member, or what two functions of the component read and write.
//   change(camera, &Camera::halfHeight, &Camera::setHalfHeight, 6.0f, 1)
template <class T, class Get, class Set>
Tween change(T& target, Get get, Set set, std::decay_t<std::invoke_result_t<Get, T&>> to, float seconds) {
    return Tween(detail::planOf(target, std::move(get), std::move(set), to, seconds));
}
template <class T, class C, class V>
requires std::is_object_v<V> Tween change(T& target, V C::*member, std::type_identity_t<V> to,
                                          float seconds) {
    const auto set = [member](T& t, V value) { t.*member = value; };
    return change(target, member, set, to, seconds);
}

inline auto operator co_await(TweenHandle tween) {
    return until([tween] { return !tween.running(); });
}
inline auto operator co_await(detail::TweenDraft&& draft) {
    return operator co_await(TweenHandle(std::move(draft)));
}

// All that run on the object or its components, with the chains they belong to.
void stopTweens(const Object& object);
bool isTweening(const Object& object);

// Runs every started tween; a step of the frame loop.
class Tweens {
  public:
    static Tweens& shared();
    void advance();
    void targetHidden(const Object& object);
    void targetDestroyed(const Entity& target);  // an object or one of its components
    int runningCount() const;
    void clear();  // without calling anybody

  private:
    friend class TweenHandle;
    friend class detail::TweenDraft;
    friend class Tween;
    friend class TweenChain;
    friend void stopTweens(const Object& object);
    friend bool isTweening(const Object& object);
    struct State;
    State& state_;
    explicit Tweens(State& state) : state_(state) {}
    static TweenHandle start(uint32_t slot);
};

}  // namespace platform
