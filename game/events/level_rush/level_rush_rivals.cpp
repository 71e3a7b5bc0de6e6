#include "game/events/level_rush/level_rush_rivals.h"

#include <algorithm>
#include <array>

#include "engine/core/game_enum.h"
#include "engine/core/goods_type.h"
#include "game/config/player_name_table.h"
#include "game/config/tables.h"
#include "game/ui/heads/player_looks.h"
#include "platform/storage/json.h"

namespace game::LevelRushRivals {

using engine::GameEnum::GoodsType;
using platform::Json;
using platform::Random;
using PlayerLooks::anyOf;

namespace {

constexpr int mostPoints = 1'000'000'000;

struct Habit {
    float success;      // the chance to get points in a step
    float least, most;  // how many, as a share of the player's
};
constexpr std::array<Habit, 4> habits{
    {{0.95f, 0.85f, 1.05f}, {0.85f, 0.75f, 0.90f}, {1.05f, 0.90f, 1.15f}, {0.70f, 0.60f, 0.75f}}};
constexpr int strongest = 2;  // tires with each level that the player wins

// One for each, and none that the player wears himself.
auto drawHeads(int playersHead, Random& random) {
    std::vector<int> heads;
    for (const GoodsType head : PlayerLooks::heads)
        if (int(head) != playersHead) heads.push_back(int(head));
    random.shuffle(heads);
    return heads;
}
// Most players never choose a frame.
int drawFrame(Random& random) {
    return random.range(0, 10) < 8 ? int(GoodsType::headFrame1) : anyOf(PlayerLooks::frames, random);
}

int numberOf(const Json& record, const char* key) {
    const auto found = record.find(key);
    if (found == record.end() || !found->is_number_integer()) return 0;
    return int(std::clamp<int64_t>(found->get<int64_t>(), 0, mostPoints));
}

}  // namespace

Rivals draw(int playersHead, Random& random) {
    std::vector<std::string> names;
    for (const auto& [language, info] : Tables::instance().playerNameTable.languages())
        if (language != "ZhHans" && language != "TzhHans")
            names.insert(names.end(), info.names.begin(), info.names.end());
    random.shuffle(names);
    names.resize(habits.size());
    const std::vector<int> heads = drawHeads(playersHead, random);
    Rivals rivals;
    for (const std::string& name : names)
        rivals.push_back({.number = int(rivals.size()),
                          .name = name,
                          .headIconID = heads[rivals.size()],
                          .headFrameID = drawFrame(random)});
    return rivals;
}

void advance(Rivals& rivals, const Step& step, Random& random) {
    constexpr int farAhead = usualLevel;
    for (size_t i = 0; i < std::min(rivals.size(), habits.size()); ++i) {
        LevelRushScore& rival = rivals[i];
        const Habit& habit = habits[i];
        const float tired = rival.number == strongest ? 0.03f * float(step.levelsWon) : 0;
        if (random.range(0.0f, 1.0f) > habit.success - tired - step.hindrance) continue;
        const int last = rival.lastLevelScore > 0 ? rival.lastLevelScore : usualLevel;
        int gain = int(random.range(habit.least, habit.most) * float(step.score.value_or(last / 2)));
        if (int64_t(rival.score) + gain - step.playerScore >= farAhead) gain /= 2;
        rival.score = int(std::min<int64_t>(int64_t(rival.score) + gain, mostPoints));
        rival.lastLevelScore = gain;
    }
}

std::string textOf(const Rivals& rivals) {
    Json list = Json::array();
    for (const LevelRushScore& rival : rivals)
        list.push_back(Json::object({{"robotIndex", rival.number},
                                     {"score", rival.score},
                                     {"name", rival.name},
                                     {"headIconID", rival.headIconID},
                                     {"headFrameID", rival.headFrameID},
                                     {"lastLevelScore", rival.lastLevelScore}}));
    return list.dump();
}

Rivals fromText(const std::string& text) {
    const auto list = text.empty() ? std::nullopt : platform::parseJson(text, "ROBOT_LEVEL_RUSH_DATA");
    Rivals rivals;
    if (!list || !list->is_array()) return rivals;
    for (const Json& record : *list) {
        if (!record.is_object() || rivals.size() == habits.size()) continue;
        const auto name = record.find("name");
        rivals.push_back(
            {.number = numberOf(record, "robotIndex"),
             .score = numberOf(record, "score"),
             .name = name != record.end() && name->is_string() ? name->get<std::string>() : std::string(),
             .headIconID = numberOf(record, "headIconID"),
             .headFrameID = numberOf(record, "headFrameID"),
             .lastLevelScore = numberOf(record, "lastLevelScore")});
    }
    return rivals;
}

}  // namespace game::LevelRushRivals
