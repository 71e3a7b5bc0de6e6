#include "game/events/king_cup/king_cup_data.h"

#include <algorithm>

#include "engine/core/feature.h"
#include "engine/core/table_file.h"
#include "game/events/server_races.h"
#include "game/home/open_map.h"
#include "game/live/live_event.h"
#include "game/online/feature_values.h"
#include "game/player/usage_reports.h"
#include "platform/services/device.h"
#include "tables/RoyalRank_generated.h"

namespace game {

using engine::GameEnum::Feature;

namespace {

KingCupData& cup() { return KingCupData::instance(); }

bool opensItself(LiveEvent::Moment moment) {
    if (moment == LiveEvent::Moment::next || !Device::shared().networkReachable()) return false;
    if (cup().isWon()) return cup().toldRound != cup().kingCupInfo.round;
    return LiveEvent::atFirstLevel<Feature::GoldenCupRace>(moment) ||
           (moment == LiveEvent::Moment::launch && cup().isNew());
}

const LiveEvent event(Feature::GoldenCupRace,
                      {.button = {.window = KingCupData::rankingWindow,
                                  .picture = "kingCup",
                                  .waiting = [] { return int(cup().isWon()); },
                                  .pressed =
                                      [] {
                                          ServerRaces::open(cup().isRanked() ? KingCupData::rankingWindow
                                                                             : KingCupData::tipWindow);
                                      }},
                       .opensItself = opensItself,
                       .allowed = [] { return FeatureValues::valueOf(FeatureValues::kingCup) != 0; },
                       .timeLeft = [] { return cup().period.secondsLeft(); },
                       .give = ServerRaces::give});

}  // namespace

const std::vector<engine::GoodsItem>* KingCupData::prizeOf(int rank) {
    using Prize = std::pair<int, std::vector<engine::GoodsItem>>;
    static const std::vector<Prize> table =
        engine::TableFile::read("GameData/RoyalRank.data")
            .rows<RoyalRankListFlatBuf>([](const RoyalRankFlatBuf& row) {
                return Prize(row.Floor(), engine::tableAwards(row, RoyalRankFlatBuf::VT_AWARD1ID, 8));
            });
    if (rank < 1 || rank > lastPrize) return nullptr;
    const auto found = std::ranges::find(table, std::min(rank, firstShared), &Prize::first);
    return found == table.end() ? nullptr : &found->second;
}

void KingCupData::takeAward(int rank) {
    kingCupInfo = {};
    UsageReports::reportKingCupRank(rank);
    if (const auto* goods = prizeOf(rank))
        ServerRaces::reward(Feature::GoldenCupRace, *goods, "IDS_KING_CUP_1");
    else if (OpenMap::current)
        EventButton::open(Feature::GoldenCupRace);  // the next one
}

void KingCupData::remindOfEnd() const {
    if (kingCupInfo.count > 0 && !isOver())
        ServerRaces::remindOfEnd("IDS_NOTIFY_KINGCUP_TITLE", "IDS_NOTIFY_KINGCUP_TEXT", period.secondsLeft());
}

}  // namespace game
