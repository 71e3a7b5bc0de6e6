// Local stand-ins take the place of outside services where there are none. Each is known by a name, under
// which the test driver tells it how to answer.
#pragma once

#include <string>
#include <string_view>

namespace platform {

enum class StandInAnswer { ok, fail, hang };

// A member of each stand-in.
class StandInControl {
  public:
    explicit StandInControl(std::string name);
    StandInControl(const StandInControl&) = delete;
    ~StandInControl();

    StandInAnswer answer = StandInAnswer::ok;

    // Null when no stand-in of that name is in use.
    static StandInControl* find(std::string_view name);

  private:
    std::string name_;
};

}  // namespace platform
