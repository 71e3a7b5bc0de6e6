#include "game/events/gold_level/gold_level_data.h"

#include <algorithm>

#include "engine/core/feature.h"
#include "engine/core/table_file.h"
#include "game/events/gold_level/gold_level_invite_window.h"
#include "game/live/live_event.h"
#include "game/player/player.h"
#include "platform/base/random.h"
#include "platform/base/text.h"
#include "tables/GoldLevel_generated.h"

namespace game {

namespace {

GoldLevelData& data() { return GoldLevelData::instance(); }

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
    if (level.number == data().todaysLevel()) data().complete();
    return 0;
}

const LiveEvent event(LiveEvent::Feature::GoldLevel,
                      {.button = {.window = GoldLevelInviteWindow::window,
                                  .picture = "goldLevel",
                                  .side = EventButton::Side::left,
                                  .waiting = [] { return data().isCompleted == 1 ? 0 : 1; },
                                  .leavesWhenIdle = true},
                       .opensItself = LiveEvent::atFirstLevel<LiveEvent::Feature::GoldLevel>,
                       .newPeriod = [] { data().reset(); },
                       .wiped = [] { data().reset(); },
                       .levels = {.won = won},
                       .stored = "GOLD_LEVEL_"});

}  // namespace

std::vector<int> GoldLevelData::levels(int reached) {
    std::vector<int> found;
    for (const Row& row : rows())
        if (row.from <= reached) found.push_back(row.level);
    if (found.empty() && !rows().empty()) found.push_back(rows().front().level);  // for testers
    return found;
}

bool GoldLevelData::isOne(int level) { return std::ranges::count(rows(), level, &Row::level) > 0; }

int GoldLevelData::todaysLevel() {
    if (!isOne(todayGoldLevel_)) draw();
    return todayGoldLevel_;
}

void GoldLevelData::reset() {
    isCompleted = 0;
    draw();
}

// Each of those that weren't there today is as likely.
void GoldLevelData::draw() {
    std::vector<int> next = levels(Player::instance().openedLevel);
    if (next.size() > 1) std::erase(next, todayGoldLevel_.get());
    if (!next.empty()) todayGoldLevel_ = next[size_t(platform::Random::shared().range(0, int(next.size())))];
}

}  // namespace game
