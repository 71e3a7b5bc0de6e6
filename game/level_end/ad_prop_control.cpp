#include "game/level_end/ad_prop_control.h"

#include "engine/core/vavara_zodada_data.h"
#include "game/home/gift_control.h"
#include "game/level_end/level_end_window.h"
#include "game/player/my_ad_rotator.h"
#include "game/ui/popup.h"
#include "platform/base/log.h"
#include "platform/base/random.h"

namespace game {

DESCRIBE(AdPropControl) {
    c.field("LookVideoBtn", &AdPropControl::LookVideoBtn_);
    c.operation("PlayVideoAd", &AdPropControl::PlayVideoAd).operation("CloseWin", &AdPropControl::CloseWin);
}

namespace {

engine::VavaraZodadaData& player() { return engine::VavaraZodadaData::Instance(); }

}  // namespace

const engine::EventTable<AdPropControl> AdPropControl::events = {
    {"EVENT_AWARD_ADVIDEO_COMPLETE",
     [](AdPropControl& offer, const engine::Payload& p) {
         if (const std::string& word = p[0].asText(); word == "Item7" || word == "Item8") offer.ShowAwrad();
     }},
    {"EVENT_AWARD_ADVIDEO_CLOSE",
     [](AdPropControl& offer, const engine::Payload&) { offer.LookVideoBtn_->setActive(true); }},
};

void AdPropControl::onStart() {
    object().get<Popup>()->replaceClose = [this] { CloseWin(); };
}

// The good that is given also says which booster the level begins with.
void AdPropControl::PlayVideoAd() {
    if (!MyAdRotator::current || !MyAdRotator::current->IsVideoLoaded()) return;
    LookVideoBtn_->setActive(false);
    player().AwardItemId = Random::shared().range(6, 8);
    player().AwardItemNum = 1;
    player().VideoRequestType = concat("Item", player().AwardItemId + 1);
    MyAdRotator::current->ShowVideoFast();
}

// The good is the player's by now.
void AdPropControl::ShowAwrad() {
    object().get<Popup>()->Close();
    GiftControl::Give({.goods = {{player().AwardItemId, player().AwardItemNum}},
                       .donotUpdateItem = true,
                       .canvas = "CanvasO",
                       .scene = "PlayNew"});
    MyAdRotator::current->RequestVideo();
}

void AdPropControl::CloseWin() {
    object().get<Popup>()->Close();
    if (LevelEndWindow* result = LevelEndWindow::current.get()) result->OpenStartWindow();
}

}  // namespace game
