#include "game/account/fire_base_database_handle.h"

#include "game/account/save_data.h"
#include "game/account/third_part_login.h"
#include "game/hooks.h"
#include "game/online/fire_base_ab_version.h"
#include "platform/app/frame_loop.h"
#include "platform/base/log.h"
#include "platform/base/main_thread_queue.h"
#include "platform/base/text.h"
#include "platform/storage/json.h"

namespace game {

namespace {

const platform::FrameStep atEndOfFrame(platform::Phase::endOfFrame,
                                       [] { FirebaseDatabaseHandle::Instance().writeLists(); });
const platform::FrameStep whenLeaving(platform::Phase::leaving,
                                      [] { FirebaseDatabaseHandle::Instance().writeLists(); });

const Hooks::Fill lists(Hooks::progressChanged, [](std::string_view list) {
    FirebaseDatabaseHandle::Instance().SaveGameDataToFirebase(list);
});
const Hooks::Fill values(Hooks::saveBesideProgress, [](std::string_view key, const platform::Json& value) {
    FirebaseDatabaseHandle::Instance().SaveGameDataToFirebase(key, value);
});

bool hasRecord() {
    const ThirdPartLogin& login = ThirdPartLogin::Instance();
    return CloudDatabase::current && !login.facebookUserId.get().empty() &&
           !login.firebaseUserId.get().empty();
}

// Nothing is written over a record that nobody has read.
bool isLinked() {
    return hasRecord() && ThirdPartLogin::Instance().isMerged() &&
           FireBaseABVersion::GetABValue(FireBaseABVersion::FACEBOOK_SIGNIN) != 0;
}

std::string recordPath() {
    const ThirdPartLogin& login = ThirdPartLogin::Instance();
    return platform::format("users/{0}/{1}", login.facebookUserId.get(), login.firebaseUserId.get());
}

void write(std::string_view place, const platform::Json& value) {
    CloudDatabase::current->write(platform::concat(recordPath(), "/", place), value.dump());
}

}  // namespace

void FirebaseDatabaseHandle::GetGameDataFromFirebase(CloudDatabase::Read done) {
    using Answer = CloudDatabase::Answer;
    const auto once = std::make_shared<CloudDatabase::Read>(std::move(done));
    const auto answer = [once](Answer what, const std::string& json) {
        if (const CloudDatabase::Read call = std::exchange(*once, nullptr)) {
            platform::logInfo("The cloud's copy of the progress: ", int(what), ", ", json.size(), " bytes");
            call(what, json);
        }
    };
    const auto fail = [answer] { answer(Answer::failed, ""); };
    if (!hasRecord()) return platform::MainThreadQueue::shared().post(fail);
    CloudDatabase::current->read(recordPath(), answer);
    platform::MainThreadQueue::shared().postAfter(patience, fail);
}

void FirebaseDatabaseHandle::LocalSaveData2Firebase() {
    changedLists_.clear();
    if (isLinked())
        CloudDatabase::current->write(recordPath(),
                                      SaveDataForFirebase::ToJson(SaveData::GetSaveDataFromPlayerPrefs()));
}

void FirebaseDatabaseHandle::SaveGameDataNormalToFirebase(std::string_view member, int value) {
    if (isLinked()) write("saveDataNormal/" + std::string(member), value);
}

void FirebaseDatabaseHandle::SaveGameDataToFirebase(std::string_view list) {
    if (isLinked()) changedLists_.emplace(list);
}

void FirebaseDatabaseHandle::SaveGameDataToFirebase(std::string_view key, const platform::Json& value) {
    const std::string user = ThirdPartLogin::Instance().firebaseUserId;
    if (CloudDatabase::current && !user.empty())
        CloudDatabase::current->write(platform::format("messages/{0}/{1}", user, std::string(key)),
                                      value.dump());
}

void FirebaseDatabaseHandle::writeLists() {
    if (changedLists_.empty()) return;
    const SaveData data = SaveData::GetSaveDataFromPlayerPrefs();
    for (const std::string& list : std::exchange(changedLists_, {}))
        if (isLinked()) write(list, SaveDataForFirebase::PackedList(data, list));
}

}  // namespace game
