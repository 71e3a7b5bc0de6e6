// The player's progress as one record, for the copy that a cloud save keeps. It is taken from the stored
// settings and written back to them; nothing else has to be told.
#pragma once

#include <map>
#include <optional>
#include <set>
#include <string>
#include <string_view>

#include "engine/core/game_enum.h"

namespace game {

struct ProgressNumbers {
    int version = 0;  // a higher one wins whatever the progress
    int guestID = -1;
    std::string cloudId, cloudName, deviceID, registerTime;
    int openedLevel = 1, playerCoin = 0, completedLevel = 0, starAwardId = 0;
    int gotLoginReward = 0, payTimes = 0, payAmount = 0;

    bool operator==(const ProgressNumbers&) const = default;
};

struct SavedGoods {
    int count = 0, time = 0;  // and seconds of free use
    bool operator==(const SavedGoods&) const = default;
};

struct SavedLevel {
    int starNum = 0, score = 0;
    bool operator==(const SavedLevel&) const = default;
};

struct PlayerProgress {
    ProgressNumbers numbers;
    int purchasesToShow = 0;  // purchases that the player hasn't been shown yet
    std::map<engine::GameEnum::GoodsType, SavedGoods> goods;
    std::map<int, SavedLevel> levels;
    std::map<int, bool> buildingAwards;  // by level: the award of its building was taken
    std::set<int> wheelPrizes;           // levels whose prize of the wheel was taken

    static PlayerProgress ofThisDevice();
    void applyToPlayer() const;

    // Whether the cloud's copy is the better one; with equal progress the local one stays.
    static bool isBehind(const PlayerProgress& local, const PlayerProgress& cloud);

    bool operator==(const PlayerProgress&) const = default;
};

// The record as the text that travels: lists are packed, each by itself, so that one can be replaced alone.
namespace ProgressText {

std::string toJson(const PlayerProgress& data);
// "props", "levelInfo", "conAwardInfo" or "otherInfo".
std::string packedList(const PlayerProgress& data, std::string_view name);
// None, with one log line, when any part of it is malformed. Values that can't be are brought back into their
// limits, unknown ones are left out.
std::optional<PlayerProgress> fromJson(std::string_view json);

}  // namespace ProgressText

}  // namespace game
