// Brings up the cloud services at the start, and knows whether they can be used.
#pragma once

#include <functional>

#include "engine/core/message.h"
#include "engine/core/singleton.h"

namespace game {

// Values, a video or another progress have come from outside: there may be something new to open.
inline const engine::Message<> newsArrived;

class CloudServices : public engine::Singleton<CloudServices> {
  public:
    // Until the services have answered they count as missing.
    bool available() const { return available_; }

    // Calls back when it is known whether there are cloud services, which may be never: whoever waits for it
    // sets a limit. The values from outside follow later, with newsArrived.
    void startCloudServices(std::function<void(bool result)> callback);

  private:
    bool available_ = false;
};

}  // namespace game
