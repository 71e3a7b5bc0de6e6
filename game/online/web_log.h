// Reports to the game's server what players do, one JSON record a post. A record that can't be sent now waits
// in memory and goes out with a later one. Builds for quality assurance report nothing.
#pragma once

#include <string>
#include <vector>

#include "engine/core/singleton.h"
#include "platform/storage/json_forward.h"

namespace game {

class WebLog : public engine::Singleton<WebLog> {
  public:
    // Adds the version, the device's id and the platform. Together with what waits, or else by itself at
    // once. The same record twice in a row is sent once.
    void report(Json record, bool withWaiting = true);

    int waiting() const { return int(waiting_.size()); }

  private:
    struct Waiting {
        std::string text;
        bool underWay = false;
    };
    bool keep(const std::string& text);  // false: it waits already
    void sendWaiting();
    void post(const std::string& text, std::function<void(bool arrived)> done);

    std::vector<Waiting> waiting_;  // oldest first
    std::string last_;              // sent by itself
};

}  // namespace game
