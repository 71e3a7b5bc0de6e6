#include "game/events/crown_levels/crown_level_table.h"

#include <algorithm>

#include "engine/core/table_file.h"
#include "game/config/keyed_rows.h"
#include "game/config/level_property_table.h"
#include "platform/base/log.h"
#include "platform/scene/content_check.h"
#include "platform/storage/files.h"
#include "tables/LoopLevelMove_generated.h"
#include "tables/LoopLevel_generated.h"

namespace game {

using engine::GameEnum::LevelDifficulty;

namespace {

constexpr std::string_view tableFile = "GameData/LoopLevel.data";

const platform::ContentCheck check([](std::span<const platform::WrittenField>) {
    const platform::Files& files = platform::Files::shared();
    if (!files.hasApplicationFile(tableFile)) return;  // content without a game
    const CrownLevelTable& pools = CrownLevelTable::instance();
    for (const bool first : {true, false})
        for (int i = 0; i < pools.poolCount(first); ++i) {
            const CrownLevelInfo& pool = *pools.find(first, i);
            const auto fault = [&](std::string_view what) {
                platform::contentFault("tables/game/LoopLevel.tsv", 0,
                                       platform::concat("pool ", pool.poolIndex, what));
            };
            if (pool.levelIds.empty()) fault(" has no levels");
            for (const int level : pool.levelIds)
                if (!files.hasApplicationFile(platform::concat("Levels/lev_", level, ".json")))
                    fault(platform::concat(": there is no level ", level));
                else if (pool.normalProb + pool.hardProb > 0)
                    if (const std::string wrong = faultOfCrownMoves(level); !wrong.empty())
                        fault(platform::concat(": ", wrong));
        }
});

}  // namespace

float CrownLevelInfo::scoreFactorOf(LevelDifficulty difficulty) const {
    return difficulty == LevelDifficulty::normal ? normalScoreFactor
           : difficulty == LevelDifficulty::hard ? hardScoreFactor
                                                 : easyScoreFactor;
}

const CrownLevelTable& CrownLevelTable::instance() {
    static const CrownLevelTable table = [] {
        CrownLevelTable made;
        made.load(engine::TableFile::read(tableFile));
        return made;
    }();
    return table;
}

void CrownLevelTable::load(const engine::TableFile& file) {
    constexpr int ofFirstPlay = 100;  // and above
    pools_.clear();
    firstPlayPools_.clear();
    for (CrownLevelInfo& pool : file.rows<LoopLevelListFlatBuf>([](const LoopLevelFlatBuf& row) {
             CrownLevelInfo info;
             info.poolIndex = row.PoolIndex();
             info.easyProb = row.EasyProb();
             info.normalProb = row.NormalProb();
             info.hardProb = row.HardProb();
             info.easyScoreFactor = row.EasyScore();
             info.normalScoreFactor = row.NormalScore();
             info.hardScoreFactor = row.HardScore();
             info.levelIds = levelIdsOf(engine::tableText(row.LevelPool()));
             return info;
         }))
        (pool.poolIndex >= ofFirstPlay ? firstPlayPools_ : pools_).push_back(std::move(pool));
}

const CrownLevelInfo* CrownLevelTable::find(bool firstPlay, int index) const {
    const auto& list = pools(firstPlay);
    return list.empty() ? nullptr : &list[size_t(std::clamp(index, 0, int(list.size()) - 1))];
}

int crownLevelMoves(int levelId, LevelDifficulty difficulty) {
    struct Moves {
        int levelId, easy, normal, hard;
    };
    static const auto table =
        keyedRows(engine::TableFile::read("GameData/LoopLevelMove.data")
                      .rows<LoopLevelMoveListFlatBuf>([](const LoopLevelMoveFlatBuf& row) {
                          return Moves{row.LevelId(), row.EasyMoves(), row.NormalMoves(), row.HardMoves()};
                      }),
                  &Moves::levelId);
    const auto found = table.find(levelId);
    if (found == table.end()) return -1;
    const Moves& moves = found->second;
    return difficulty == LevelDifficulty::easy     ? moves.easy
           : difficulty == LevelDifficulty::normal ? moves.normal
                                                   : moves.hard;
}

std::string faultOfCrownMoves(int levelId) {
    static const LevelPropertyTable levels = [] {
        LevelPropertyTable read;
        read.load("level_property.txt");
        return read;
    }();
    const engine::LevelPropertyInfo* own = levels.find(levelId);
    const bool inFile = own && own->easyStep > own->normalStep && own->normalStep > own->hardStep;
    if (!own || own->easyStep == 0 || inFile) return {};  // 0: against the clock
    const int easy = crownLevelMoves(levelId, LevelDifficulty::easy);
    const int normal = crownLevelMoves(levelId, LevelDifficulty::normal);
    const int hard = crownLevelMoves(levelId, LevelDifficulty::hard);
    if (easy > normal && normal > hard && (own->easyStep == normal || own->easyStep == hard)) return {};
    return platform::concat("level ", levelId, " needs falling moves in LoopLevelMove.tsv, with the ",
                            own->easyStep, " that it has on the map as the second or third");
}

}  // namespace game
