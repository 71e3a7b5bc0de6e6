// Builds and deals a level as the game does, with nobody to play it: for tests and benchmarks of boards.
#pragma once

#include "engine/board/block.h"
#include "engine/board/level.h"
#include "engine/board/level_data.h"
#include "engine/core/hooks.h"
#include "engine/level/level_hooks.h"
#include "engine/pieces/kw_jewel.h"
#include "engine/pieces/move_des_data.h"

namespace engine {

class LevelHolder {
  public:
    LevelHolder() {
        current_ = this;
        FillLevelHooks();
        KwMapDataDelegate& hooks = KwMapDataDelegate::Instance();
        hooks.GetLevelControllerExists = [] { return true; };
        hooks.GetLevelHander = [] { return current_->level.get(); };
        hooks.GameManager_GetRandomColorInConfigWithoutTriple =
            [](int, int, bool, std::span<const std::string_view>) { return std::string_view("red"); };
        KwMapData::Instance().Reset();
        pool.Init();
    }
    LevelHolder(const LevelHolder&) = delete;
    ~LevelHolder() { KwMapDataDelegate::Instance() = {}; }

    void build(int number) {
        for (Kw_Jewel* jewel : pool.GetJewels()) jewel->object().setActive(false);
        level = nullptr;
        level = std::make_unique<Level>(number, GameEnum::levelCategory::normal);
        MoveDesData::Instance().ResetPieceMap();
        pool.ClearJewelArray(level->Columns, level->Rows);
        if (level->levConfig) pool.SetColorPoolCurrentLevelWithOutDecay(*level->jewelCanBeDrop);
    }
    void deal() {
        for (int c = 0; c < level->Columns; ++c)
            for (int r = 0; r < level->Rows; ++r) place(level->levData->Create(c, r, false));
    }
    void place(const LevelCell& cell) {
        for (const LevelCell::Blocks& made : cell.blockInfo)
            for (KwVector2Int offset : made.cells)
                level->SetBlockLocation(made.block.get(), cell.col + offset.x, cell.row + offset.y);
    }

    Kw_Jewel& place(std::string_view color, int c, int r) {
        Kw_Jewel& piece = *pool.GetPooledJewel(color, nullptr);
        piece.object().setActive(true);
        piece.SetCoordinate(c, r);
        piece.object().setPosition({float(c), float(r)});
        return piece;
    }
    // A new piece falls into each empty cell where pieces enter, of one colour after another.
    void pour() {
        constexpr std::string_view colors[] = {"red", "green", "blue", "pink", "yellow"};
        for (const GravityInfo* entry : KwMapData::Instance().dropGravityInfoList) {
            if (!level->IsCellEmpty(entry->col, entry->row)) continue;
            Kw_Jewel& piece = place(colors[size_t(poured_++) % std::size(colors)], entry->col, entry->row);
            const KwVector2Int above = entry->cell() + ChainItemInfo::GetPreOffet(entry->dir);
            piece.object().setPosition({float(above.x), float(above.y)});
            piece.moving = piece.GenerateByGamemanager = true;
            piece.moveDir = ChainItemInfo::GetMoveDir(above.x, above.y, entry->col, entry->row);
        }
    }

    PoolManager pool;
    std::unique_ptr<Level> level;

  private:
    static inline LevelHolder* current_;
    int poured_ = 0;
};

}  // namespace engine
