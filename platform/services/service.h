// A service is an interface to something outside the game: the device, the network, a shop. The program uses
// one instance of each; tests and scripted runs put another in its place.
#pragma once

#include <memory>

namespace platform {

// Base of a service interface `T`, which offers `static std::unique_ptr<T> makeDefault()`. Main thread only.
template <class T>
class Service {
  public:
    static T& shared() {
        if (!instance()) instance() = T::makeDefault();
        return *instance();
    }
    // With none, the next use makes the default instance again.
    static void replace(std::unique_ptr<T> other) { instance() = std::move(other); }

  private:
    static std::unique_ptr<T>& instance() {
        static std::unique_ptr<T> instance;
        return instance;
    }
};

}  // namespace platform
