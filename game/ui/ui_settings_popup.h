// The window of settings, which the map opens: switches, language, help by mail, privacy, and the boosters
// that the player holds.
#pragma once

#include "platform/drawing/text.h"

namespace game {

using namespace platform;

class UISettingsPopup : public Component {
    COMPONENT(UISettingsPopup, Component)
  public:
    void onCreate() override;

    void SendEmail();  // to the support, with what it needs to know
    void OpenPrivacy();
    void OpenService();

  private:
    Ref<Text> CurVersion_;
};

// The window of languages: each button chooses its own and is marked while that is the current one.
class LanguageControl : public Component {
    COMPONENT(LanguageControl, Component)
  public:
    void onStart() override { show(); }
    void Choose(const std::string& language);

  private:
    void show();
    std::vector<Ref<Object>> ChooseBtn_;  // tagged with their language
};

}  // namespace game
