// Keeps the cloud's copy of the player's progress up to date while he is linked to one. Whoever changes
// something that the copy has tells it here; nobody is linked in this build, since there is no database.
#pragma once

#include <set>
#include <string>
#include <string_view>

#include "engine/core/singleton.h"
#include "platform/storage/json_forward.h"

namespace game {

// The database in the cloud. What is written isn't confirmed.
class CloudDatabase {
  public:
    static inline CloudDatabase* current = nullptr;
    virtual ~CloudDatabase() = default;
    virtual void write(const std::string& path, const std::string& json) = 0;
};

class FirebaseDatabaseHandle : public engine::Singleton<FirebaseDatabaseHandle> {
  public:
    // One of the plain values of the record, such as "openedLevel".
    void SaveGameDataNormalToFirebase(std::string_view member, int value);
    // One of its packed lists, "props", "levelInfo" or "conAwardInfo", as it is at the end of the frame.
    void SaveGameDataToFirebase(std::string_view list);
    void writeLists();
    // A single value under a name of its own, beside the record. It needs no social network.
    void SaveGameDataToFirebase(std::string_view key, const platform::Json& value);

  private:
    std::set<std::string> changedLists_;
};

}  // namespace game
