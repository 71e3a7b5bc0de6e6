/*
 * Flies one missile by plain arithmetic, a fixed tick at a time. Each call to step runs the
 * handler for the current state, and the handlers move that state on from launch through rotate to
 * attack and arrived. They share the heading, speed_ and timer_, and take the bearing to the
 * target before move shifts the position. Headings grow counter-clockwise from straight up, which
 * is why the direction of flight is (-sin, cos).
 */
#include "game/boosters/missile_course.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace game {

namespace {

constexpr float degree = float(std::numbers::pi) / 180;

}  // namespace

float MissileCourse::angleTo(Vec2 target) const {
    const Vec2 way = target - position;
    if (way.length() < 1e-6f) return 0;
    // The remainder folds the difference into -180 to 180, so the missile turns the short way: a
    // bearing of 170 against a heading of -170 gives 340, folded to -20.
    return std::remainder(std::atan2(-way.x, way.y) / degree - angle, 360.0f);
}

void MissileCourse::move() {
    position = position + Vec2{-std::sin(angle * degree), std::cos(angle * degree)} * speed_;
    timer_ += stepTime;
}

void MissileCourse::step(Vec2 target, int columns, int top) {
    flown_ += stepTime;
    if (state == State::launch)
        launch(target);
    else if (state == State::rotate)
        rotate(target, columns, top);
    else if (state == State::attack)
        attack(target);
    if (flown_ >= longestFlight) state = State::arrived;
}

void MissileCourse::launch(Vec2 target) {
    constexpr float acceleration = 0.017f, highestSpeed = 0.17f, time = 0.2f;
    constexpr float ahead = 20;
    if (turnRate_ == 0) turnRate_ = std::abs(angleTo(target)) < ahead ? 0.5f : 1;
    speed_ = std::min(speed_ + acceleration, highestSpeed);
    move();
    // Half a step of slack absorbs rounding in the summed timer_: nine ticks give 0.18, still
    // below 0.19, and the tenth ends the launch.
    if (timer_ < time - stepTime / 2) return;
    timer_ = turned_ = 0;
    state = State::rotate;
}

// How far it must turn in a step so as not to leave the picture beside the board.
float MissileCourse::turnAtSides(int columns) const {
    constexpr float border = 0.1f, leastRoom = 0.05f;
    const float out = -std::sin(angle * degree), up = std::cos(angle * degree);
    const float room = out > 0 ? float(columns - 1) + border - position.x : position.x + border;
    // In radii of its bow: what it still goes out until it flies along the edge.
    const float way = 1 + (out > 0 ? -side_ : side_) * up;
    // Turning w radians a step flies a bow of radius speed_ / w, so this solves way * radius =
    // room for w. At speed 0.2, flying up and turning left with 2 cells of room, way is 2 and the
    // turn 0.2 radians, about 11.5 degrees.
    return speed_ * way / std::max(room, leastRoom) / degree;
}

void MissileCourse::rotate(Vec2 target, int columns, int top) {
    constexpr float rate = 4, rateAtEdge = 7, mostExtra = 14;  // degrees a step
    constexpr float cruise = 0.2f, bow = 100, time = 1;
    constexpr float narrow = 2, behind = 120;
    const float toTarget = angleTo(target), off = std::abs(toTarget);
    if (side_ == 0) {
        side_ = toTarget >= 0 ? 1.0f : -1.0f;
        // At the edge there is no room for a bow outwards.
        const float room = side_ > 0 ? position.x : float(columns - 1) - position.x;
        if (room < narrow && off > behind) side_ = -side_;
    }
    speed_ = slowsDown_ ? std::max(cruise, speed_ - 0.01f) : cruise;
    move();

    float turn = rate * turnRate_;
    if (position.y >= float(top + 1) || position.y <= -0.5f) {
        turn = std::min(rateAtEdge, off);
        turned_ += turn;
    } else if ((turned_ += turn) > bow) {
        // It doesn't circle for ever.
        turn += std::min({(turned_ - bow) * 0.15f, mostExtra, off});
        // At 1.2 seconds this adds 4 degrees a step and from 1.7 on the full 14, but only once
        // turned_ has passed the bow.
        if (timer_ > time) turn += std::min(rate * (timer_ - time) * 5, mostExtra);
    }
    angle += std::max(turn, std::min(turnAtSides(columns), off)) * side_;
    if (off < 4 || ((turned_ > bow || timer_ > time) && off < 10)) state = State::attack;
    arrive(target);
}

void MissileCourse::attack(Vec2 target) {
    constexpr float slowest = 0.175f, acceleration = 0.01f, fastest = 0.5f;
    const float toTarget = angleTo(target);
    speed_ = std::min(std::max(speed_, slowest) + acceleration, fastest);
    move();
    angle += toTarget;
    arrive(target);
}

void MissileCourse::arrive(Vec2 target) {
    constexpr float reach = 0.4f, leastFlight = 0.1f;
    // The reach is 0.8 cells across and a step covers at most 0.5, so a missile flying at the
    // centre can't jump over it.
    const bool there = (target - position).length() <= reach;
    if (flown_ > leastFlight) {
        if (there) state = State::arrived;
        return;
    }
    turnRate_ = 1;
    if (there) state = State::rotate;
}

void MissileCourse::changeTarget() {
    if (state != State::rotate && state != State::attack) return;
    if (state == State::attack) {
        // Zero makes rotate choose the side afresh; a missile that was still turning keeps its
        // side.
        side_ = 0;
        slowsDown_ = true;
    }
    timer_ = 0;
    turnRate_ = 1;
    state = State::rotate;
}

}  // namespace game
