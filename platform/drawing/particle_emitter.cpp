#include "platform/drawing/particle_emitter.h"

#include <algorithm>
#include <cmath>

#include "platform/base/clock.h"
#include "platform/base/random.h"
#include "platform/drawing/canvas.h"
#include "platform/drawing/painter.h"

namespace platform {
namespace {

// Their own, so that what is only seen never changes the game's chances.
Random& chance() {
    static Random random(20);
    return random;
}

float pick(Vec2 range) { return range.x == range.y ? range.x : chance().range(range.x, range.y); }

Vec2 turned(Vec2 v, float degrees) {
    const float cosine = std::cos(degrees * pi / 180), sine = std::sin(degrees * pi / 180);
    return {v.x * cosine - v.y * sine, v.x * sine + v.y * cosine};
}

// The value of evenly spread keys at t from 0 to 1.
template <class T>
T along(const std::vector<T>& keys, float t, T none) {
    if (keys.empty()) return none;
    const float at = t * float(keys.size() - 1);
    const size_t from = std::min(size_t(at), keys.size() - 1);
    return lerp(keys[from], keys[std::min(from + 1, keys.size() - 1)], at - float(from));
}

}  // namespace

DESCRIBE(ParticleEmitter) {
    using E = ParticleEmitter;
    c.field("picture", &E::picture).field("pictures", &E::pictures);
    c.field("burst", &E::burst).field("rate", &E::rate).field("rateOverDistance", &E::rateOverDistance);
    c.field("duration", &E::duration).field("delay", &E::delay).field("looping", &E::looping);
    c.field("playOnShow", &E::playOnShow).field("emission", &E::emission).field("limit", &E::limit);
    c.field("life", &E::life).field("speed", &E::speed).field("size", &E::size);
    c.field("rotation", &E::rotation).field("spin", &E::spin);
    c.field("direction", &E::direction).field("spread", &E::spread);
    c.field("area", &E::area).field("radius", &E::radius).field("startColors", &E::startColors);
    c.field("gravity", &E::gravity).field("drag", &E::drag);
    c.field("sizeOverLife", &E::sizeOverLife).field("colorOverLife", &E::colorOverLife);
    c.field("faceDirection", &E::faceDirection).field("worldSpace", &E::worldSpace);
    c.operation("Play", &E::play);
    c.operation("Stop", &E::stop);
}

void ParticleEmitter::play() {
    constexpr float canvasPixels = 100;
    unit_ = Canvas::rootOf(object()) ? canvasPixels : 1;
    clear();
    playing_ = true;
    time_ = -delay;
    owed_ = 0;
    placed_ = false;
    lastPosition_ = object().position().xy();
    if (delay <= 0 && emission) emit(burst, lastPosition_, lastPosition_);
}

void ParticleEmitter::stop() { playing_ = false; }

void ParticleEmitter::clear() { particles_.clear(); }

void ParticleEmitter::onEnable() {
    if (playOnShow) play();
}

void ParticleEmitter::onDisable() {
    clear();
    playing_ = false;
}

void ParticleEmitter::emit(int count, Vec2 from, Vec2 to) {
    if (!seen) return;
    const float scale = unit_ * (worldSpace ? std::abs(object().worldScale().x) : 1);
    const float turn = object().rotation();
    for (int i = 0; i < count && int(particles_.size()) < limit; ++i) {
        Particle& p = particles_.emplace_back();
        Vec2 start{chance().range(-area.x, area.x) / 2, chance().range(-area.y, area.y) / 2};
        if (radius > 0)
            start +=
                turned({radius * std::sqrt(chance().range(0.0f, 1.0f)), 0}, chance().range(0.0f, 360.0f));
        start = start * unit_;
        p.velocity = turned({pick(speed) * scale, 0}, direction + chance().range(-spread, spread) / 2);
        if (worldSpace) {
            const Vec2 here = object().position().xy();
            p.position = object().toWorld(start).xy() - here + lerp(from, to, float(i + 1) / float(count));
            p.velocity = turned(p.velocity, turn);
        } else {
            p.position = start;
        }
        p.age = 0;
        p.life = std::max(pick(life), frameTime);
        p.size = pick(size) * scale;
        p.rotation = pick(rotation) + (worldSpace ? turn : 0);
        p.spin = pick(spin);
        p.color = startColors.empty() ? Color{} : startColors[chance().range(0, int(startColors.size()))];
        p.picture = pictures.empty() ? picture : pictures[chance().range(0, int(pictures.size()))];
    }
}

void ParticleEmitter::onUpdate() {
    if (!seen) return;
    place();
    const float slower = std::max(0.0f, 1 - drag * frameTime);
    const Vec2 pull = gravity * (worldSpace ? 1 : unit_);
    for (Particle& p : particles_) {
        p.age += frameTime;
        p.velocity = (p.velocity + pull * frameTime) * slower;
        p.position += p.velocity * frameTime;
        p.rotation += p.spin * frameTime;
    }
    std::erase_if(particles_, [](const Particle& p) { return p.age >= p.life; });
    if (!playing_) return;

    const Vec2 here = object().position().xy();
    const float before = time_;
    time_ += frameTime;
    if (time_ > 0 && emission) {
        if (before < 0) emit(burst, here, here);
        owed_ += rate * frameTime + rateOverDistance * (here - lastPosition_).length();
        const int due = int(owed_);
        owed_ -= float(due);
        emit(due, lastPosition_, here);
    }
    lastPosition_ = here;
    if (time_ >= duration) {
        if (!looping) return stop();
        time_ -= duration;
        if (emission) emit(burst, here, here);
    }
}

// An effect begins while it is cloned, and is put in its place after that: what came out already goes with
// it, and the way there leaves no trace.
void ParticleEmitter::place() {
    if (placed_) return;
    placed_ = true;
    const Vec2 here = object().position().xy();
    if (worldSpace)
        for (Particle& p : particles_) p.position += here - lastPosition_;
    lastPosition_ = here;
}

Rect ParticleEmitter::bounds() const {
    std::vector<Vec2> corners;
    for (const Particle& p : particles_) {
        corners.push_back(p.position - Vec2{p.size, p.size} / 2);
        corners.push_back(p.position + Vec2{p.size, p.size} / 2);
    }
    if (corners.empty()) corners.push_back(worldSpace ? object().position().xy() : Vec2{});
    return worldSpace ? boundsOf(corners) : boundsOf(object(), corners);
}

void ParticleEmitter::draw(Painter& painter) {
    const Color tint = painter.color();
    const Object::Matrix own = worldSpace ? Object::Matrix{} : object().matrix();
    for (const Particle& p : particles_) {
        const float t = p.age / p.life;
        const PictureInfo& info = p.picture ? Pictures::shared().info(p.picture) : Pictures::shared().white();
        // `size` is the longer side of the picture.
        const float unit = p.size * along(sizeOverLife, t, 1.0f) / std::max(info.size.x, info.size.y);
        const float degrees =
            p.rotation + (faceDirection ? std::atan2(p.velocity.y, p.velocity.x) * 180 / pi : 0);
        const Vec2 x = turned({unit, 0}, degrees), y{-x.y, x.x};
        painter.setSpace({own.a * x.x + own.c * x.y, own.b * x.x + own.d * x.y, own.a * y.x + own.c * y.y,
                          own.b * y.x + own.d * y.y, own.a * p.position.x + own.c * p.position.y + own.tx,
                          own.b * p.position.x + own.d * p.position.y + own.ty, 0});
        painter.setColor(tint * p.color * along(colorOverLife, t, Color{}));
        painter.picture(info, {-info.size.x / 2, -info.size.y / 2, info.size.x, info.size.y});
    }
}

}  // namespace platform
