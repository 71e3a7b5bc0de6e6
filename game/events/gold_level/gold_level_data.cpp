#include "game/events/gold_level/gold_level_data.h"

#include <algorithm>

#include "engine/core/switch_type.h"
#include "engine/core/table_file.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/events/gold_level/gold_level_tip.h"
#include "game/live/live_event.h"
#include "platform/base/random.h"
#include "platform/base/text.h"
#include "tables/GoldLevel_generated.h"

namespace game {

namespace {

GoldLevelData& data() { return GoldLevelData::Instance(); }

struct Row {
    int from, level;
};

const std::vector<Row>& rows() {
    static const auto table = engine::TableFile::read("GameData/GoldLevel.data")
                                  .rows<GoldLevelListFlatBuf>([](const GoldLevelFlatBuf& row) {
                                      const std::string level = engine::tableText(row.GoldLevel());
                                      return Row{row.Level(), int(platform::parseInt(level).value_or(0))};
                                  });
    return table;
}

int won(const LevelResult& level, int) {
    if (level.number == data().TodayGoldLevel()) data().LevelComplete();
    return 0;
}

const LiveEvent event(LiveEvent::switchType::GoldLevel,
                      {.window = GoldLevelTip::window,
                       .picture = "goldLevel",
                       .side = EventButton::Side::left,
                       .leavesWhenIdle = true,
                       .opensItself = LiveEvent::atFirstLevel<LiveEvent::switchType::GoldLevel>,
                       .waiting = [] { return data().isCompleted == 1 ? 0 : 1; },
                       .newPeriod = [] { data().Reset(); },
                       .wiped = [] { data().Reset(); },
                       .levels = {.won = won}});

}  // namespace

std::vector<int> GoldLevelData::levels(int reached) {
    std::vector<int> found;
    for (const Row& row : rows())
        if (row.from <= reached) found.push_back(row.level);
    if (found.empty() && !rows().empty()) found.push_back(rows().front().level);  // for testers
    return found;
}

bool GoldLevelData::isOne(int level) { return std::ranges::count(rows(), level, &Row::level) > 0; }

int GoldLevelData::TodayGoldLevel() {
    if (!isOne(todayGoldLevel_)) draw();
    return todayGoldLevel_;
}

void GoldLevelData::Reset() {
    isCompleted = 0;
    draw();
}

// Each of those that weren't there today is as likely.
void GoldLevelData::draw() {
    std::vector<int> next = levels(engine::VavaraZodadaData::Instance().openedLevel);
    if (next.size() > 1) std::erase(next, todayGoldLevel_.get());
    if (!next.empty()) todayGoldLevel_ = next[size_t(platform::Random::shared().range(0, int(next.size())))];
}

}  // namespace game
