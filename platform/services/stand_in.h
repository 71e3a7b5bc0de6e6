// Local stand-ins take the place of outside services where there are none. Each is known by a name, under
// which the test driver and the panel "Services" tell it how to answer.
#pragma once

#include <functional>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

enum class StandInAnswer {
    ok,
    fail,
    hang,   // never
    late,   // when nobody waits any more
    twice,  // as services do that aren't sure to have been heard
};
inline constexpr std::string_view standInAnswers[] = {"ok", "fail", "hang", "late", "twice"};

// A member of each stand-in.
class StandInControl {
  public:
    explicit StandInControl(std::string name);
    StandInControl(const StandInControl&) = delete;
    ~StandInControl();

    static constexpr double lateness = 40;  // seconds; nothing in the game waits that long

    StandInAnswer answer = StandInAnswer::ok;

    // Tells `done` on the main thread whether all went well, as often and as late as it has to be. What is
    // still to come when the stand-in goes is dropped.
    void reply(std::function<void(bool ok)> done) const;
    // The same for something of its own, after so many seconds of real time.
    void later(double seconds, std::function<void()> call) const;

    const std::string& name() const { return name_; }
    // Null when no stand-in of that name is in use.
    static StandInControl* find(std::string_view name);
    static std::span<StandInControl* const> all();

  private:
    std::string name_;
    std::shared_ptr<const void> life_;
};

// A service that the game does without, and whose stand-in developers can switch on: for a store, which must
// never give players goods for nothing. Defined beside the stand-in, in builds with JEWELS_QA only.
class OptionalStandIn {
  public:
    // `use` makes it, or takes it away again.
    OptionalStandIn(std::string_view name, void (*use)(bool on));

    std::string_view name;
    void (*use)(bool on);

    static const std::vector<const OptionalStandIn*>& all();
};

// Switches it on where that is needed. False when there is no such service.
bool setStandIn(std::string_view name, StandInAnswer answer);
// Switches it off again.
void dropStandIn(std::string_view name);

}  // namespace platform
