#include "game/element_rules/level_event_process.h"

#include "engine/board/block.h"
#include "engine/board/level_data.h"
#include "engine/level/game_audio.h"
#include "engine/level/game_manager.h"
#include "engine/level/level_save_data.h"
#include "game/element_rules/add_ele_playing.h"
#include "game/element_rules/ele_manager.h"
#include "game/online/fire_base_ab_version.h"

namespace game {

using namespace engine;

DESCRIBE(LevelEventProcess) {}

namespace {

std::vector<const ElementEvents*>& tables() {
    static std::vector<const ElementEvents*> all;
    return all;
}

// Comes while the level is built, before any of its elements.
void beginLevel(LevelEventProcess&, const Payload& p) {
    EleManager::Instance().Clear();
    LevelData& level = *p[0].as<LevelData>();
    level.AfterCreateEle.push_back(
        [](GameEnum::itemType type, Block& block) { EleManager::Instance().Add(type, block); });
    level.OnCreateUnderGround.push_back([](const std::shared_ptr<N_ItemConfig>& item, int column, int row) {
        AddElePlaying::Lay(item, column, row);
    });
}

void afterMove(LevelEventProcess&, const Payload&) {
    KwMapData& map = KwMapData::Instance();
    map.updateOnce = true;
    const Level& level = *GameManager::current->level;
    for (int row = 0; row < level.Rows; ++row)
        for (int column = 0; column < level.Columns; ++column)
            if (Kw_Jewel* jewel = level.GetJewel(column, row, true); jewel && jewel->IsRandom)
                jewel->SetRandomColor("");
}

// Each match of a cascade sounds a step higher.
void playCombo(LevelEventProcess&, const Payload& p) {
    static constexpr std::string_view steps[] = {"jewelCombo0", "jewelCombo1", "jewelCombo2", "jewelCombo3",
                                                 "jewelCombo4", "jewelCombo5", "jewelCombo6", "jewelCombo7"};
    const size_t step = size_t(std::clamp(p[0].asInt(), 0, int(std::size(steps)) - 1));
    if (GameAudio::instance) GameAudio::instance->PlayAudio(steps[step], true, false, false);
}

void saveSnapshot(LevelEventProcess&, const Payload&) {
    constexpr int afterEachMove = 2;
    if (FireBaseABVersion::GetABValue(FireBaseABVersion::AB_GAME_LEVEL_SAVE) == afterEachMove)
        LevelSaveDataHandler::Instance().Save();
}

const ElementEvents common = {
    {"EVENT_LEVEL_ON_CREATE", beginLevel},
    {"EVENT_PROCESS_AFTER_MOVE", afterMove},
    {"EVENT_AUDIO_JEWEL_COMBO", playCombo},
    {"EVENT_LEVEL_SNAPSHOT", saveSnapshot},
};

}  // namespace

ElementEvents::ElementEvents(std::initializer_list<Row> rows) : EventTable(rows) { tables().push_back(this); }

void LevelEventProcess::onCreate() {
    current = this;
    for (const ElementEvents* table : tables()) table->registerFor(*this);
}

void LevelEventProcess::onDestroy() {
    for (const ElementEvents* table : tables()) table->unregisterFor(*this);
}

}  // namespace game
