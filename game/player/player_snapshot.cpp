// The part of Player that makes one record of all progress, reads it back and forgets it.
#include <algorithm>
#include <limits>

#include "game/hooks.h"
#include "game/player/game_day.h"
#include "game/player/player.h"
#include "game/player/player_goods.h"
#include "platform/base/log.h"
#include "platform/base/text.h"
#include "platform/storage/json.h"

namespace game {

namespace {

// Stored under the same names in the settings; as texts in the record.
constexpr std::string_view numbers[] = {"first_pay",  "remove_ad",    "first_loading",   "player_coin",
                                        "build_coin", "opened_level", "completed_level", "start_award_id"};
constexpr std::string_view levels = "level_statistics";

// Records come from elsewhere: a number that is none, or too large, is left out.
std::optional<int> readNumber(const Json& record, std::string_view name) {
    const auto found = record.find(name);
    if (found == record.end()) return {};
    std::optional<int64_t> number;
    if (found->is_number_integer()) number = found->get<int64_t>();
    if (found->is_string()) number = parseInt(found->get_ref<const std::string&>());
    using Limits = std::numeric_limits<int>;
    if (number && *number >= Limits::min() && *number <= Limits::max()) return int(*number);
    logWarning("The player's record has no whole number in ", name);
    return {};
}

}  // namespace

Json Player::toRecord() const {
    Json record = Json::object();
    const std::pair<std::string_view, int> values[] = {{"first_pay", hasPaid},
                                                       {"remove_ad", adsRemoved},
                                                       {"first_loading", hasPlayed},
                                                       {"player_coin", coins()},
                                                       {"build_coin", buildCoins()},
                                                       {"opened_level", openedLevel},
                                                       {"completed_level", completedLevel},
                                                       {"start_award_id", nextStarChest}};
    for (const auto& [name, value] : values) record[std::string(name)] = std::to_string(value);
    Hooks::addToRecord(record);
    PlayerGoods::instance().addGoodsTo(record);
    Json& results = record[std::string(levels)] = Json::array();
    for (int level = 1; level <= openedLevel; ++level)
        if (const BestResult result = bestResultOf(level); result.star > 0 || result.score > 0)
            results.push_back(
                {{"level_number", level}, {"level_score", result.score}, {"level_star", result.star}});
    return record;
}

void Player::restore(const Json& record) {
    if (!record.is_object()) return;
    forgetLevelResults();
    for (std::string_view name : numbers)
        if (const auto number = readNumber(record, name)) Settings::shared().setInt(name, *number);
    if (const auto found = record.find(levels); found != record.end() && found->is_array())
        for (const Json& result : *found) {
            if (!result.is_object()) continue;
            const int level = readNumber(result, "level_number").value_or(0);
            if (level > 0)
                setLevelResult(level, {readNumber(result, "level_star").value_or(0),
                                       readNumber(result, "level_score").value_or(0)});
        }

    PlayerGoods::instance().readGoodsFrom(record);
    Hooks::readFromRecord(record);
}

void Player::startAnew() {
    forgetLevelResults();
    for (std::string_view name : numbers) Settings::shared().remove(name);
    PlayerGoods::instance().reset();
    Hooks::forgetPlayer();
    EachDay::begin();
}

}  // namespace game
