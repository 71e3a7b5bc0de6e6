#include "game/element_rules/element_host.h"

#include "engine/board/block.h"
#include "engine/board/level_data.h"
#include "engine/core/play_sound.h"
#include "engine/level/level_controller.h"
#include "engine/level/level_save_data.h"
#include "game/element_rules/added_kind.h"
#include "game/element_rules/elements.h"
#include "game/online/feature_values.h"
#include "game/player/player_goods.h"

namespace game {

using namespace engine;

DESCRIBE(ElementHost) {}

namespace {

std::vector<const ElementEvents*>& tables() {
    static std::vector<const ElementEvents*> all;
    return all;
}

// Comes while the level is built, before any of its elements.
void beginLevel(ElementHost&, const Payload& p) {
    LevelData& level = *p[0].as<LevelData>();
    level.afterElementCreated.push_back(
        [](GameEnum::ItemType type, Block& block) { Elements::instance().add(type, block); });
    level.afterGroundCreated.push_back([](const std::shared_ptr<ItemConfig>& item, int column, int row) {
        AddedKind::lay(item, column, row);
    });
}

void afterMove(ElementHost&, const Payload&) {
    BoardState& board = BoardState::instance();
    board.moveUnanswered = true;
    const Level& level = *LevelController::current->level;
    for (int row = 0; row < level.rows; ++row)
        for (int column = 0; column < level.columns; ++column)
            if (Jewel* jewel = level.jewelAt(column, row, true); jewel && jewel->isColorBubble)
                jewel->changeBubbleColor();
}

// Each match of a cascade sounds a step higher.
void playCombo(ElementHost&, const Payload& p) {
    static constexpr std::string_view steps[] = {"jewelCombo0", "jewelCombo1", "jewelCombo2", "jewelCombo3",
                                                 "jewelCombo4", "jewelCombo5", "jewelCombo6", "jewelCombo7"};
    const size_t step = size_t(std::clamp(p[0].asInt(), 0, int(std::size(steps)) - 1));
    playSound(steps[step], SoundWay::repeat);
}

void saveSnapshot(ElementHost&, const Payload&) {
    constexpr int afterEachMove = 2;
    if (FeatureValues::valueOf(FeatureValues::levelSaves) != afterEachMove) return;
    LevelSaver::instance().save();
    PlayerGoods::instance()
        .bookTaskGains();  // together: a killed game counts no move twice, and none is lost
}

const ElementEvents common = {
    {"EVENT_LEVEL_ON_CREATE", beginLevel},
    {"EVENT_PROCESS_AFTER_MOVE", afterMove},
    {"EVENT_AUDIO_JEWEL_COMBO", playCombo},
    {"EVENT_LEVEL_SNAPSHOT", saveSnapshot},
};

}  // namespace

ElementEvents::ElementEvents(std::initializer_list<Row> rows) : EventTable(rows) { tables().push_back(this); }

void ElementHost::onCreate() {
    current = this;
    for (const ElementEvents* table : tables()) table->registerFor(*this);
}

void ElementHost::onDestroy() {
    for (const ElementEvents* table : tables()) table->unregisterFor(*this);
}

}  // namespace game
