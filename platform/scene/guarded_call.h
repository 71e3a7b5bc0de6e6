// Calls into components that must not harm their caller: an exception ends that call only, with a log line
// that names the call and the object.
#pragma once

#include <exception>

namespace platform {

class Component;

namespace detail {

void logFailedCall(const Component& component, const char* name, const std::exception& error);

template <class Call>
void guarded(Component& component, const char* name, Call call) {
    try {
        call();
    } catch (const std::exception& error) {
        logFailedCall(component, name, error);
    }
}

}  // namespace detail

}  // namespace platform
