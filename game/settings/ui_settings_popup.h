// The window of settings, which the map opens: switches, language, help by mail, privacy, and the boosters
// that the player holds. Buttons that lead to other windows are tagged with the window's key and hidden where
// there is nothing behind them.
#pragma once

#include "game/ui/goods/item_info_control.h"
#include "game/ui/goods/props_icon.h"

namespace game {

using namespace platform;

class UISettingsPopup : public Component {
    COMPONENT(UISettingsPopup, Component)
  public:
    void onCreate() override;
    void onStart() override;
    void onLateUpdate() override;
    void onDestroy() override { events.unregisterFor(*this); }

    void PingfenButtonClick();  // asks for a rating
    void SendEmail();           // to the support, with what it needs to know
    void OpenDlg(const std::string& key);

    // In a level.
    void GoToMap();
    void Replay();  // by way of its start window
    void PlayAgain();

    // For developers: an error to be found in the reports.
    void FireBaseCrashlyticsBtnOnClick();

  private:
    static const engine::EventTable<UISettingsPopup> events;
    void ShowTips(engine::GameEnum::propsType booster);
    void showButtons();

    Ref<Object> content_;  // the sheet is as long as this needs
    Ref<Text> CurVersion_, levelId_;
    std::vector<Ref<Object>> dialogButtons_;
    std::vector<Ref<Object>> opened_;  // by them, one each
    Ref<Text> accountText_;            // of the button of "thirdPartyLoginDlg"
    Ref<Object> rating_, levelButtons_, firebaseCrashlytics_;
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
