// Timed sequences: functions that wait. A function that returns Sequence and waits with co_await is started
// on a component, runs to its first wait inside that call, and goes on over the coming frames.
//
//   Sequence Chest::open() {
//       play("Open");
//       co_await seconds(0.4f);
//       co_await until([this] { return coinsLanded_; });
//       destroy(&object());
//   }
//   ...  start(open());
//
// A sequence ends at the moment its host's object is deactivated or destroyed, but a running stretch always
// goes on to its next wait. Locals are destroyed when it is cut short, so guards give back what they hold. An
// exception ends that sequence only and is logged.
#pragma once

#include <coroutine>
#include <cstddef>
#include <cstdint>
#include <type_traits>
#include <utility>

namespace platform {

class Component;
class Object;

class Sequence {
  public:
    // What the compiler asks of a coroutine. Its memory comes from a pool: dozens start at once in a cascade.
    struct promise_type {
        uint32_t slot = 0;  // of the runner, once started

        Sequence get_return_object() {
            return Sequence(std::coroutine_handle<promise_type>::from_promise(*this));
        }
        std::suspend_always initial_suspend() const noexcept { return {}; }
        std::suspend_always final_suspend() const noexcept { return {}; }
        void return_void() const noexcept {}
        void unhandled_exception() const noexcept;

        static void* operator new(size_t size);
        static void operator delete(void* frame, size_t size);
    };

    Sequence(Sequence&& other) noexcept : frame_(std::exchange(other.frame_, nullptr)) {}
    Sequence& operator=(Sequence&& other) noexcept;
    ~Sequence();  // a sequence that was never started is dropped

  private:
    friend class SequenceRunner;
    explicit Sequence(std::coroutine_handle<promise_type> frame) : frame_(frame) {}
    std::coroutine_handle<promise_type> frame_;
};

// Names a started sequence; may be kept for any time. Awaiting it waits for its end, also on another host; a
// waiter goes on in the frame in which the other ends, and is ended too when the other was cut short. One
// that never started, or ended by an exception, counts as ended.
class SequenceHandle {
  public:
    bool running() const;
    void stop();
    auto operator co_await() const;

  private:
    friend class SequenceRunner;
    uint32_t slot_ = 0;
    uint32_t generation_ = 0;
};

namespace detail {

enum class WaitKind : uint8_t { frame, seconds, realSeconds, fixedStep, endOfFrame, condition, sequence };

struct Wait {
    WaitKind kind;
    double amount = 0;
    bool (*test)(void*) = nullptr;
    void* data = nullptr;
    SequenceHandle other = {};
};

struct Waiter {
    Wait wait;
    bool await_ready() const noexcept;
    void await_suspend(std::coroutine_handle<Sequence::promise_type> frame) noexcept;
    void await_resume() const noexcept {}
};

template <class Condition>
struct ConditionWaiter {
    Condition condition;
    bool await_ready() { return condition(); }
    void await_suspend(std::coroutine_handle<Sequence::promise_type> frame) noexcept {
        Waiter{{WaitKind::condition,
                0,
                [](void* data) { return bool((*static_cast<Condition*>(data))()); },
                &condition,
                {}}}
            .await_suspend(frame);
    }
    void await_resume() const noexcept {}
};

}  // namespace detail

inline detail::Waiter nextFrame() { return {{detail::WaitKind::frame}}; }
// Of game time: the fewest whole frames that cover it, at least one.
inline detail::Waiter seconds(double amount) { return {{detail::WaitKind::seconds, amount}}; }
inline detail::Waiter realSeconds(double amount) { return {{detail::WaitKind::realSeconds, amount}}; }
inline detail::Waiter nextFixedStep() { return {{detail::WaitKind::fixedStep}}; }
inline detail::Waiter endOfFrame() { return {{detail::WaitKind::endOfFrame}}; }
// Asked at once, then once a frame.
template <class Condition>
detail::ConditionWaiter<std::decay_t<Condition>> until(Condition&& condition) {
    return {std::forward<Condition>(condition)};
}

inline auto SequenceHandle::operator co_await() const {
    return detail::Waiter{{detail::WaitKind::sequence, 0, nullptr, nullptr, *this}};
}

// Runs every started sequence; driven by the frame loop, told of hosts by the world.
class SequenceRunner {
  public:
    static SequenceRunner& shared();

    SequenceHandle start(Component& host, Sequence sequence);
    void stopAllOf(Component& host);      // started on this component
    void hostObjectGone(Object& object);  // deactivated or destroyed

    void runFixedStep();
    void runFrame();  // those that wait for a frame, for seconds or for a condition, in the order they began
                      // to wait
    void runEndOfFrame();

    int runningCount() const;
    void clear();

  private:
    friend class SequenceHandle;
    friend struct detail::Waiter;
    friend struct Sequence::promise_type;
    struct State;
    State& state_;
    explicit SequenceRunner(State& state) : state_(state) {}
};

}  // namespace platform
