// What live events get out of levels, and what the level opens for others: with stand-ins for the events, the
// advertisements and the windows that this build lacks.
#include "game/events/level_event.h"

#include "engine/core/engine_asset_manager.h"
#include "engine/core/engine_config.h"
#include "game/config/config_manager.h"
#include "game/flow/game_manager_split.h"
#include "game/flow/level_handle.h"
#include "game/ui/opened_for.h"
#include "game/ui/popup.h"
#include "tests/engine/made_table.h"
#include "tests/game/scripted_ads.h"
#include "tests/game/started_game.h"

using namespace game;
using engine::Configure;
using engine::GameEnum::switchType;

namespace {

std::vector<int> gains;  // of one event
int lost = 0;

int take(const LevelResult&, int gain) {
    gains.push_back(gain);
    return gain;
}

// Says what it was opened for.
class Asked : public OpenedFor {
    COMPONENT(Asked, OpenedFor)
  public:
    static inline int reason = -1;
    void openedFor(const engine::Payload& p) override { reason = p.get(1, p[0].asInt()); }
};
DESCRIBE(Asked) {}

}  // namespace

class LevelEvents : public StartedGame {
  protected:
    LevelEvents() {
        gains.clear();
        lost = 0;
        MadeTable<SwitchListFlatBuf> table;
        for (switchType event : {switchType::season, switchType::moonAward, switchType::GemVault})
            table.row([&](auto& row) { row.add_ActivityID(int(event)), row.add_Switch(1), row.add_MinLev(2); });
        ConfigManager::Instance().switchConfMan.Load(table.file());
        player().openedLevel = 5;
        player().completedLevel = 4;
    }
    ~LevelEvents() override {
        ConfigManager::Instance().switchConfMan.Load(engine::TableFile::read("GameData/Switch.data"));
        player().ActivityCollectInfoList.clear();
        MyAdRotator::current = nullptr;
    }
    static void push(engine::EventId event) { engine::EventSystem::Instance().PushSynchronizationEvent(event); }
    static bool window(const char* name) { return platform::findObject(name); }
};

TEST_F(LevelEvents, GetSomethingOutOfNewLevels) {
    const LevelEvent season(switchType::season, {.won = take, .lost = [](const LevelResult&) { ++lost; }});
    const LevelEvent closed(switchType::snailRacing, {.won = [](const LevelResult&, int gain) {
                                return gain + 0 * (EXPECT_EQ(gain, 0), 0);
                            }});
    open(5);
    engine::KwMapData::Instance().doubleCollectItem = true;
    LevelHandle::UpdateDataWhenLevelComplete();
    engine::KwMapData::Instance().doubleCollectItem = false;
    LevelHandle::UpdateDataWhenLevelComplete();
    EXPECT_EQ(gains, (std::vector{2, 0})) << "an old level brings nothing";
    ASSERT_EQ(player().ActivityCollectInfoList.size(), 1u);
    EXPECT_EQ(player().ActivityCollectInfoList[0].count, 2);
    LevelHandle::UpdateDataWhenLevelFailed();
    EXPECT_EQ(lost, 1);
}
