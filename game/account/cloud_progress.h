// Keeps the cloud's copy of the player's progress up to date while he is linked to one. Whoever changes
// something that the copy has tells it here. The released game has no database, and nobody is linked.
#pragma once

#include <functional>
#include <set>
#include <string>
#include <string_view>

#include "engine/core/singleton.h"
#include "platform/storage/json_forward.h"

namespace game {

// The door to the database in the cloud. What is written isn't confirmed.
class CloudDatabase {
  public:
    enum class Answer { record, nothing, failed };
    using Read = std::function<void(Answer, const std::string& json)>;

    static inline CloudDatabase* current = nullptr;
    virtual ~CloudDatabase() = default;
    virtual void write(const std::string& path, const std::string& json) = 0;
    // Answers on the main thread, never before this returns, and perhaps never.
    virtual void read(const std::string& path, Read done) = 0;
};

class CloudProgress : public engine::Singleton<CloudProgress> {
  public:
    static constexpr double patience = 3;  // seconds

    // The whole record of the linked player. `done` is called once; what comes too late counts as failed.
    void readRecord(CloudDatabase::Read done);
    // Replaces it by what is on this device.
    void saveAll();
    // One of the plain values of the record, such as "openedLevel".
    void saveNumber(std::string_view member, int value);
    // One of its packed lists, "props", "levelInfo", "conAwardInfo" or "otherInfo", as it is at the end of
    // the frame.
    void save(std::string_view list);
    void writeLists();
    // A single value under a name of its own, beside the record. It needs no social network.
    void save(std::string_view key, const platform::Json& value);

  private:
    std::set<std::string> changedLists_;
};

}  // namespace game
