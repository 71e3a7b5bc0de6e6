// The device of scripted and headless runs and of tests: the same on every machine, and it opens nothing. The
// test driver takes the network away through the stand-in "network".
#pragma once

#include <vector>

#include "platform/services/device.h"
#include "platform/services/stand_in.h"

namespace platform {

class ScriptedDevice : public Device {
  public:
    std::string language() const override { return languageName; }
    std::string uniqueId() const override { return "scripted"; }
    std::string name() const override { return "scripted"; }
    bool networkReachable() const override { return network.answer != StandInAnswer::fail; }
    std::string networkAddress() const override { return networkReachable() ? "127.0.0.1" : ""; }

    std::string languageName = "English";
    StandInControl network{"network"};
    std::vector<std::string> opened;  // addresses, oldest first

  protected:
    bool openWithSystem(const std::string& address) override {
        opened.push_back(address);
        return true;
    }
};

}  // namespace platform
