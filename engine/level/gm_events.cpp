/*
 * Turns named events into calls on the level controller. Each entry of the table reads its values
 * from the payload by position, so sender and handler must agree on their order and types.
 * Obstacles of several cells go through one helper that applies a change to their whole footprint,
 * on the board state and on the fall map alike. Handlers that open up cells or set blocks later
 * end with a look for matches, and longer work is started as a coroutine.
 */
#include "engine/board/block.h"
#include "engine/board/busy_count.h"
#include "engine/board/level_data.h"
#include "engine/core/player.h"
#include "engine/level/level_controller.h"
#include "engine/pieces/fall_map.h"
#include "platform/base/log.h"

namespace engine {

namespace {

// Obstacles of several cells send their footprint as a shared list of its cells, which count from the cell
// before it.
template <class Call>
void forFootprint(const Payload& p, Call call) {
    using Footprint = std::vector<ItemConfig::FootprintCell>;
    // The cells are offsets from this one: with 3, 4 in the event, an offset of 1, 0 means cell 4,
    // 4. Without a footprint nothing is called.
    const int column = p[0].asInt(), row = p[1].asInt();
    if (const auto footprint = p[2].as<Footprint>())
        for (const auto& cell : *footprint) call(column + cell.column, row + cell.row);
}

// For events that make no sense without their piece: a missing value or one of another type throws
// instead of handing on null.
template <class T>
T& pieceOf(const Payload& p, int index = 0) {
    T* found = p[index].as<T>();
    if (!found) throw ValueError(concat("value ", index, " of the event is no ", T::staticClass().name()));
    return *found;
}

}  // namespace

// The board state and the fall map each keep their own record of covered cells, so both must
// change together.
void LevelController::setBeCover(const Payload& p, bool cover) {
    forFootprint(p, [&](int column, int row) {
        BoardState::instance().underBoss.set(column, row, cover);
        FallMap::instance().setCover(column, row, cover);
    });
}

// The flag is the fourth value, after the cell and the footprint. It does not look for matches
// itself; the callers decide that once all their changes are made.
void LevelController::setGhostWall(const Payload& p) {
    const bool cover = p[3].asBool();
    forFootprint(p, [&](int column, int row) {
        BoardState::instance().underWall.set(column, row, cover);
        FallMap::instance().setGhostWall(column, row, cover);
    });
}

void LevelController::setReCurtain(const Payload& p) {
    setGhostWall(p);
    Element* curtain = p[4].as<Element>();
    // Stores the curtain whatever the flag says; a null one leaves the cells without a curtain.
    forFootprint(p, [&](int column, int row) { BoardState::instance().curtains.set(column, row, curtain); });
    // Only now are walls and curtains both up to date, and only a wall that goes away can free a
    // match.
    if (curtain && !p[3].asBool()) resolveBestMatch();
}

// Announces the block first and sets it after the delay. While it waits, the hold keeps the check
// for possible moves from judging a board that is about to change.
Sequence LevelController::setBlockLater(Ref<Block> block, int column, int row, float delay) {
    level->addBlockToCome(column, row);
    BusyCount noMoveCheck(&BoardState::noMoveCheckHolds);
    co_await seconds(delay);
    // Released before the look for matches, which would otherwise run with the hold still counted.
    noMoveCheck.release();
    // The announcement may have been withdrawn during the delay; then the block is not set, but
    // matches are still looked for.
    if (level->hasBlockToCome(column, row)) level->setMiddleBlock(block.get(), column, row);
    resolveBestMatch();
}

const EventTable<LevelController> LevelController::events = {
    {"EVENT_QUIT_MAP",
     [](LevelController& m, const Payload& p) {
         // Tower levels do not quit here: the event is passed on with a copy of the end report, so
         // later changes to the controller's report do not reach the receiver.
         if (!Player::instance().isTowerLevel()) return m.quitLevel();
         EventSystem::instance().sendNow("EVENT_QUIT_TOWER_LEVEL", std::make_shared<UserEndData>(m.endReport),
                                         p[0]);
     }},
    {"DEL_BECOVER_FLAG", [](LevelController& m, const Payload& p) { m.setBeCover(p, false); }},
    {"ADD_BECOVER_FLAG", [](LevelController& m, const Payload& p) { m.setBeCover(p, true); }},
    {"SOME_JEWEL_MOVED", [](LevelController& m, const Payload&) { m.someJewelMoved = true; }},
    {"PROCESS_MATCH", [](LevelController& m, const Payload&) { m.resolveBestMatch(); }},
    {"SET_GHOSTWALL_BECOVER_FLAG",
     [](LevelController& m, const Payload& p) {
         m.setGhostWall(p);
         // A wall that appears can free nothing, so only its removal leads to a look for matches.
         if (!p[3].asBool()) m.resolveBestMatch();
     }},
    {"SET_RECURTAIN_BECOVER_FLAG", &LevelController::setReCurtain},
    {"DELAY_NOMOVECHECK_THING_HAPPEN",
     [](LevelController& m, const Payload& p) {
         // The value is added and may be negative. After +1, +1, -1 the count is 1 and nothing
         // happens; the next -1 brings it to 0 and starts the clearing. Blocks set with a delay
         // hold the same count.
         int& count = BoardState::instance().noMoveCheckHolds;
         count += p[0].asInt();
         if (count == 0) m.start(m.clearMatchInTurn(*m.level->findBestMatch(0, 0), true));
     }},
    {"EVENT_HIT_ALL_CELL",
     [](LevelController& m, const Payload& p) {
         m.start(m.hitInWaves(*p[0].as<BoardState::WaveMap>(), p[1].asInt(), p[2].asBool(), p[3].asInt()));
     }},
    {"EVENT_CREATE_POWERUP_JEWEL",
     [](LevelController& m, const Payload& p) { m.createPowerUpJewel(p[0].asInt(), p[1].asInt()); }},
    {"EVENT_LEVEL_ADDFRUIT",
     [](LevelController& m, const Payload& p) { m.level->levelData->fruits.push_back(&pieceOf<Jewel>(p)); }},
    {"EVENT_LEVEL_DELFRUIT",
     [](LevelController& m, const Payload& p) {
         // Compares by identity, so other fruits of the same kind stay in the list. A piece that
         // is not listed changes nothing.
         std::erase(m.level->levelData->fruits, Ref<Jewel>(&pieceOf<Jewel>(p)));
     }},
    {"EVENT_ON_JEWEL_LAND", [](LevelController& m, const Payload&) { m.onJewelLanded(); }},
    {"EVENT_ON_JEWEL_DESTROY",
     [](LevelController& m, const Payload& p) { m.countClearedJewel(pieceOf<Jewel>(p).color); }},
    {"EVENT_ADD_BLOCK",
     [](LevelController& m, const Payload& p) {
         m.level->addBlock(p[0].asInt(), p[1].asInt(), p[2].asInt());
     }},
    {"EVENT_GAMEMANAGER_ONJEWELMOVE", [](LevelController& m, const Payload&) { m.setIsLanded(false); }},
    {"EVENT_LEVEL_GOES_ON",
     [](LevelController& m, const Payload&) {
         // Other modes and a completed level ignore the event, so no new clearing starts there.
         const bool played =
             m.gameMode() == GameEnum::GameModes::Play || m.gameMode() == GameEnum::GameModes::Hint;
         if (played && !m.isLevelCompleted()) m.resolveBestMatch();
     }},
    {"EVENT_GAMEMANAGER_SETGAMEMODE",
     [](LevelController& m, const Payload& p) { m.setGameMode(p[0].as<GameEnum::GameModes>()); }},
    {"EVENT_PROCESS_MATCH_WAIT_2",
     [](LevelController& m, const Payload& p) {
         m.start(m.clearMatchInTurn(*m.level->findBestMatch(p[0].asInt(), 0), true));
     }},
    {"EVENT_START_AUTO_PROCESSCO", [](LevelController& m, const Payload&) { m.startElementTurns(false); }},
    {"EVENT_SET_MAP_BLOCK",
     [](LevelController& m, const Payload& p) {
         Block* block = p[0].as<Block>();
         const int column = p[1].asInt(), row = p[2].asInt();
         // Three values set the block at once; a fourth is the delay in seconds.
         if (p.size() < 4) return m.level->setMiddleBlock(block, column, row);
         m.start(m.setBlockLater(block, column, row, p[3].asFloat()));
     }},
    {"EVENT_SET_MAP_TOP_BLOCK",
     [](LevelController& m, const Payload& p) {
         m.level->setTopBlock(p[0].as<Block>(), p[1].asInt(), p[2].asInt());
     }},
    {"EVENT_GAMEMANAGER_JEWEL_LAND_MATCH",
     [](LevelController& m, const Payload& p) {
         // Outside play mode the payload is not even read, so a missing piece throws only during
         // play.
         if (m.gameMode() == GameEnum::GameModes::Play) m.start(m.clearMatchOfLanded(&pieceOf<Jewel>(p)));
     }},
    {"EVENT_GAMEMANAGER_ONHIT", [](LevelController& m, const Payload& p) { m.onHit(readCellHit(p)); }},
    {"EVENT_JEWEL_BEHIT",
     [](LevelController&, const Payload& p) {
         // The piece may have gone since the event was sent; its hit is then dropped.
         if (const auto [jewel, hit] = readJewelHit(p); jewel) jewel->onHit(hit);
     }},
    {"EVENT_ADD_MISSILE_ATTACK",
     [](LevelController& m, const Payload& p) {
         // The cell is sent as two separate values, so the load comes fifth and the number of
         // missiles sixth.
         m.start(m.fireMissiles(p[0].as<PieceColor>(), p[1].asVec3(), {p[2].asInt(), p[3].asInt()},
                                p[4].as<MissileInfo>(), p[5].asInt()));
     }},
    {"EVENT_JEWEL_DESTROY_COLORBALL",
     [](LevelController& m, const Payload& p) { m.colorsPicked_.remove(p[0].as<PieceColor>()); }},
};

}  // namespace engine
