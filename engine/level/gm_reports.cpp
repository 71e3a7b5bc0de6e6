// The records that the game sends of each play of a level.
#include "engine/core/configure.h"
#include "engine/core/hooks.h"
#include "engine/core/kw_game_data.h"
#include "engine/core/vavara_zodada_data.h"
#include "engine/level/game_manager.h"
#include "engine/level/kw_map_progress.h"
#include "platform/base/clock.h"

namespace engine {

// Prepares the three records of a play: start, end and pause. The start and the pause share one
// key made from the starting time, so that they can be matched.
void GameManager::CreateLogEvent() {
    const KwMapData& map = KwMapData::Instance();
    const VavaraZodadaData& player = VavaraZodadaData::Instance();
    UserStartTime = Clock::shared().local();
    std::string key = UserStartTime.text();
    // Separators become dots: 9:05:07 turns into 9.05.07.
    for (char& c : key)
        if (c == ':' || c == '/' || c == ' ') c = '.';
    const std::string level = std::to_string(KwMapDataDelegate::Instance().getLevelLogID());

    UserLevelStart.message = UserLevelStart.type = enumName(GameEnum::JSON_MESSAGE::Start);
    UserLevelStart.level = level;
    UserLevelStart.key = key;
    // An item that was free is reported as 0, even if it was chosen.
    const auto chosen = [&](int count, size_t slot) {
        return std::to_string(player.PreItemFree[slot] ? 0 : count);
    };
    // The second and the third are reported the other way round.
    UserLevelStart.item = {chosen(map.beginChooseOne, 0), chosen(map.beginChooseThree, 2),
                           chosen(map.beginChooseTwo, 1), player.beginAdItem ? "1" : "0"};
    // Emptied as a whole, so that no result of the previous play remains in it.
    UserLevelEnd = {};
    UserLevelEnd.message = enumName(GameEnum::JSON_MESSAGE::Level);
    UserLevelEnd.level = level;
    UserPause.message = enumName(GameEnum::JSON_MESSAGE::Pause);
    // The pause carries the plain level number, while the other two records carry the log id.
    UserPause.level = std::to_string(KwGameData::CurrentLevel);
    UserPause.key = key;
    btime = 0;
}

void GameManager::SenData(GameEnum::JSON_MESSAGE_TYPE type) {
    const VavaraZodadaData& player = VavaraZodadaData::Instance();
    const int score = std::clamp(KwMapData::Instance().score, 0, 999999);
    // Taken from the limited score, and never below 1, even for a lost level.
    const int stars = score >= level->Score3Star ? 3 : score >= level->Score2Star ? 2 : 1;

    UserEndData::Result end;
    end.type = enumName(type);
    end.star = stars;
    end.score = score;
    // Brings the target counts up to date before the loop reads them.
    KwMapProgress::RefreshCurLevelTargetData(*level);
    size_t place = 0;
    for (const auto& [target, info] : KwMapData::Instance().targetInfoDict) {
        // The record has a fixed number of places; further targets are left out. Skipped ones
        // leave no gap, because place moves on only when something is written.
        if (place == end.target.size()) break;
        if (type == GameEnum::JSON_MESSAGE_TYPE::Loser && info.IsComplete()) continue;  // what was missing
        const int left = KwMapProgress::GetCurTargetData(target);
        // -1 means that there is no separate count, and the target's own number is used.
        end.target[place++] = left == -1 ? info.currentNum : left;
    }
    if (player.isNeedToSendFuuu) end.fuuulife = KwMapProgress::getFuuuLifeArrayString();
    end.item = UseItemNum;
    end.first = Configure::Instance().level_is_first_int;
    end.ad = int64_t(player.adPayValue);
    UserLevelEnd.SetUserEndData(GetPreItemArray(), end);
    // The listeners get no data with the event, so the record must be complete by now.
    EventSystem::Instance().PushSynchronizationEvent("EVENT_SEND_USERENDDATA_TO_WEB");
}

void GameManager::UpdateDailyTask(std::string_view tag) {
    constexpr std::string_view colors[] = {"red", "yellow", "green", "blue", "pink"};  // as the tasks
    const auto color = std::find(std::begin(colors), std::end(colors), tag);
    // The position in the list is added to redCleared: green, at 2, becomes redCleared + 2. The
    // list and the five task numbers must therefore keep the same order. Other tags change
    // nothing.
    if (color != std::end(colors))
        VavaraZodadaData::Instance().AddTasksNumList(
            VavaraZodadaData::redCleared + int(color - std::begin(colors)), 1);
}

}  // namespace engine
