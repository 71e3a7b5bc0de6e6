// The window of settings, which the map opens: switches, language, help by mail, privacy, and the boosters
// that the player holds.
#pragma once

#include "game/boosters/props_icon.h"
#include "game/ui/item_info_control.h"

namespace game {

using namespace platform;

class UISettingsPopup : public Component {
    COMPONENT(UISettingsPopup, Component)
  public:
    void onCreate() override;
    void onStart() override;
    void onDestroy() override { events.unregisterFor(*this); }

    void SendEmail();  // to the support, with what it needs to know
    void OpenPrivacy();
    void OpenService();

  private:
    static const engine::EventTable<UISettingsPopup> events;
    void ShowTips(engine::GameEnum::propsType booster);

    Ref<Text> CurVersion_;
    std::vector<Ref<PropsIcon>> icons_;  // only those show of which the player has some
    Ref<Object> boosters_;
    Ref<ItemInfoControl> ItemInfoObj_;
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
