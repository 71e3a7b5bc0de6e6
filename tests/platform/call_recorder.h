// A component that writes down each call it gets, as "Name.call", for tests of their order.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "platform/scene/world.h"

class CallRecorder : public platform::Component {
    COMPONENT(CallRecorder, platform::Component)
  public:
    inline static std::vector<std::string> calls;
    inline static bool recording = true;  // off while a test is over and its locals are gone
    // Run by the call of that name, after it was written down.
    std::function<void(const std::string& call)> also;

    void onCreate() override { record("create"); }
    void onEnable() override { record("enable"); }
    void onStart() override { record("start"); }
    void onFixedUpdate() override { record("fixed"); }
    void onUpdate() override { record("update"); }
    void onLateUpdate() override { record("late"); }
    void onDisable() override { record("disable"); }
    void onDestroy() override { record("destroy"); }
    void onPause(bool paused) override { record(paused ? "pause" : "resume"); }
    void onSceneLoaded(std::string_view scene) override { record("loaded " + std::string(scene)); }

    // What was written since the last time it was taken.
    static std::vector<std::string> take() { return std::exchange(calls, {}); }

  private:
    void record(const std::string& call) {
        if (!recording) return;
        calls.push_back(object().name() + "." + call);
        if (also) also(call);
    }
};
