#include "game/online/fire_base_database_handle.h"

#include "game/flow/save_data.h"
#include "game/online/fire_base_ab_version.h"
#include "game/online/third_part_login.h"
#include "platform/app/frame_loop.h"
#include "platform/base/text.h"
#include "platform/storage/json.h"

namespace game {

namespace {

const platform::FrameStep atEndOfFrame(platform::Phase::endOfFrame,
                                       [] { FirebaseDatabaseHandle::Instance().writeLists(); });
const platform::FrameStep whenLeaving(platform::Phase::leaving,
                                      [] { FirebaseDatabaseHandle::Instance().writeLists(); });

bool isLinked() {
    if (!CloudDatabase::current) return false;
    const ThirdPartLogin& login = ThirdPartLogin::Instance();
    return !login.facebookUserId.get().empty() && !login.firebaseUserId.get().empty() &&
           FireBaseABVersion::GetABValue(FireBaseABVersion::FACEBOOK_SIGNIN) != 0;
}

void write(std::string_view place, const platform::Json& value) {
    const ThirdPartLogin& login = ThirdPartLogin::Instance();
    CloudDatabase::current->write(platform::format("users/{0}/{1}/{2}", login.facebookUserId.get(),
                                                   login.firebaseUserId.get(), std::string(place)),
                                  value.dump());
}

}  // namespace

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
