// An error in the log is a fault, also where a test looks at something else: one that it doesn't expect makes
// it fail. The log of a test is only printed when it fails.
//
//   const ExpectedErrors refusals("The save of a level was refused");  // while it lives, those with this in
//   them
#pragma once

#include <string_view>

class ExpectedErrors {
  public:
    explicit ExpectedErrors(std::string_view part);
    ~ExpectedErrors();
    ExpectedErrors(const ExpectedErrors&) = delete;

  private:
    const std::string_view part_;
};
