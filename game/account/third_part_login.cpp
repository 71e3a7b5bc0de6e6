#include "game/account/third_part_login.h"

#include "engine/core/event_system.h"
#include "engine/core/kw_game_data.h"
#include "engine/core/output_type.h"
#include "engine/core/props_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "engine/level/level_save_data.h"
#include "game/account/fire_base_database_handle.h"
#include "game/account/login_service.h"
#include "game/account/whose_progress_control.h"
#include "game/home/gift_control.h"
#include "game/home/open_map.h"
#include "game/online/fire_base_ab_version.h"
#include "game/online/fire_base_warp.h"
#include "game/online/kw_account.h"
#include "game/online/kw_client.h"
#include "game/ui/loading_bg_control.h"
#include "game/ui/wait_win.h"
#include "platform/base/log.h"

namespace game {

namespace {

constexpr int unreadableRecord = 12;  // the number under which such faults are reported

engine::EventSystem& bus() { return engine::EventSystem::Instance(); }

// A trail of every step, without anything secret.
void trail(std::string_view step) {
    FireBaseWarp::FireBaseLogEvent_string("s6_third_part_login", Kw_Account::Instance().guestID, step);
}

// The map gives some coins for it, once.
void noteFirstProgress() {
    Settings& settings = Settings::shared();
    if (settings.getInt("fb_first_loading") == 0) settings.setInt("fb_first_loading", 1);
}

bool hasSome(const SaveData& progress) {
    return progress.saveDataNormal.openedLevel > 1 || progress.saveDataNormal.payTimes > 0;
}

}  // namespace

bool ThirdPartLogin::isOffered() {
    return LoginService::current && CloudDatabase::current &&
           FireBaseABVersion::GetABValue(FireBaseABVersion::FACEBOOK_SIGNIN) == 1;
}

// --- login and logout ---

void ThirdPartLogin::take(const CloudUser& user) {
    facebookUserId = user.socialId;
    firebaseUserId = user.cloudId;
    firebaseUserName = user.name;
    merged_ = false;
    theirs_.reset();
}

void ThirdPartLogin::CheckUserIdWhenStartGame(std::function<void()> done) {
    if (!isOffered() || facebookUserId.get().empty()) return done();
    LoginService::current->login(true, [this, done = std::move(done)](std::optional<CloudUser> user) {
        if (!launching_) return;  // the game has begun with what is on the device
        if (!user) return done();
        take(*user);
        read([this, done] {
            if (!launching_) return;
            const bool asks =
                theirs_ && choose(SaveData::GetSaveDataFromPlayerPrefs(), *theirs_) == Choice::ask;
            asks ? done() : decide(done);  // nobody can answer yet: the map asks
        });
    });
}

void ThirdPartLogin::LoginThirdPart() {
    if (!isOffered() || engine::KwGameData::isShowWaiting) return;
    trail("FBAPILogin");
    Kw_Client::CheckVerify(&FireBaseWarp::LoginServerAccessEvent);
    const auto end = [](bool well) {
        trail(well ? "FirebaseLoginSuccess" : "FirebaseLoginFail");
        bus().PushEvent("EVENT_THIRDPART_LOGIN_COMPLETE", well);
    };
    const int attempt = ++attempt_;
    WaitWin::OpenWaitWin(patience, [this, end] {
        ++attempt_;
        WaitWin::CloseWaitWin();
        end(false);
    });
    LoginService::current->login(false, [this, attempt, end](std::optional<CloudUser> user) {
        if (attempt != attempt_) return;
        ++attempt_;
        WaitWin::CloseWaitWin();
        if (user) take(*user);
        end(user.has_value());
    });
}

void ThirdPartLogin::Logout() {
    if (LoginService::current) LoginService::current->logout();
    ++attempt_;
    merged_ = false;
    theirs_.reset();
    facebookUserId = "";
    firebaseUserId = "";
    firebaseUserName = "";
    bus().PushEvent("EVENT_THIRDPART_LOGOUT_COMPLETE");
}

void ThirdPartLogin::giveFirstLoginReward() {
    constexpr int coins = 500;
    if (!IsFacebookLogin() || alreadyGotLoginRewards != 0 || !OpenMap::current) return;
    if (hasToCompare()) return;  // it belongs to the progress that the player keeps
    alreadyGotLoginRewards = 1;
    FirebaseDatabaseHandle::Instance().SaveGameDataNormalToFirebase("alreadyGotFacebookLoginAward", 1);
    GiftControl::Give({.goods = {{int(engine::GameEnum::propsType::gold), coins}},
                       .source = engine::GameEnum::OutputType::fbLogin});
}

// --- whose progress counts ---

// The same player's better one; of different people only one that has any.
ThirdPartLogin::Choice ThirdPartLogin::choose(const SaveData& ours, const SaveData& theirs) const {
    if (!hasSome(theirs)) return Choice::device;
    if (!hasSome(ours)) return Choice::account;
    if (owner_.get() != firebaseUserId.get()) return Choice::ask;
    return SaveData::Compare(ours, theirs) ? Choice::account : Choice::device;
}

void ThirdPartLogin::keep(Choice choice) {
    const SaveData theirs = *std::exchange(theirs_, std::nullopt);
    const bool another = owner_.get() != firebaseUserId.get();
    owner_ = firebaseUserId.get();
    merged_ = true;
    if (choice == Choice::device) {
        trail("UploadLocalSaveData");
        return FirebaseDatabaseHandle::Instance().LocalSaveData2Firebase();
    }
    trail("UpdateLocalSaveData");
    if (another) engine::LevelSaveDataHandler::Instance().DeleteSaveFile();
    theirs.SaveToPlayerPrefs();
}

// `done` follows in any case. Without an answer nothing is merged, and nothing written until there is one.
void ThirdPartLogin::read(std::function<void()> done) {
    const int attempt = ++attempt_;
    FirebaseDatabaseHandle::Instance().GetGameDataFromFirebase(
        [this, attempt, done = std::move(done)](CloudDatabase::Answer answer, const std::string& json) {
            if (attempt != attempt_) return;
            if (answer == CloudDatabase::Answer::nothing) {
                noteFirstProgress();
                theirs_.emplace();
            } else if (answer == CloudDatabase::Answer::record) {
                theirs_ = SaveDataForFirebase::FromJson(json);
                if (!theirs_) FireBaseWarp::ExceptionLogEvent(unreadableRecord, "the cloud's record");
            }
            done();
        });
}

void ThirdPartLogin::decide(std::function<void()> done) {
    if (!theirs_) return done();
    const SaveData ours = SaveData::GetSaveDataFromPlayerPrefs();
    if (const Choice choice = choose(ours, *theirs_); choice != Choice::ask) {
        keep(choice);
        return done();
    }
    const auto shown = [](const SaveData& data) {
        return WhoseProgressControl::Progress{data.saveDataNormal.openedLevel,
                                              data.saveDataNormal.playerCoin};
    };
    WhoseProgressControl::ask(shown(*theirs_), shown(ours), [this, done = std::move(done)](bool account) {
        if (theirs_) keep(account ? Choice::account : Choice::device);
        done();
    });
}

void ThirdPartLogin::GetGameDataFromFirebase() {
    LoadingBgControl::open();
    read([this] {
        if (!theirs_) return LoadingBgControl::end("IDS_CROWN_RANKING_2");
        LoadingBgControl::end();
        decide([this] {
            giveFirstLoginReward();
            bus().PushEvent("EVENT_REFRESH_LEVEL_MAP");
        });
    });
}

void ThirdPartLogin::catchUp() {
    if (!isOffered() || !IsFacebookLogin() || merged_ || theirs_) return;
    const int attempt = ++attempt_;
    LoginService::current->login(true, [this, attempt](std::optional<CloudUser> user) {
        if (attempt != attempt_ || !user) return;
        take(*user);
        read([this] {
            if (!theirs_) return;
            if (choose(SaveData::GetSaveDataFromPlayerPrefs(), *theirs_) == Choice::device)
                keep(Choice::device);
            else
                bus().PushEvent("EVENT_CHECK_UPDATE");  // the map looks at what it has to open
        });
    });
}

void ThirdPartLogin::compare() {
    decide([] { bus().PushEvent("EVENT_REFRESH_LEVEL_MAP"); });
}

}  // namespace game
