// Every piece of the play scene: the registry of pooled pieces, the grid that says which one stands where,
// the pools of special falling elements, and the colours that new pieces of this level may take.
#pragma once

#include <string_view>
#include <vector>

#include "engine/board/item_config.h"
#include "engine/core/event_system.h"
#include "engine/core/game_enum.h"
#include "engine/core/ordered_map.h"
#include "engine/rules/grid.h"
#include "platform/scene/object.h"

namespace engine {

class Kw_Jewel;

class PoolManager {
  public:
    static constexpr int MAX_JEWELS = 500;      // registered pieces; more are made but never reused
    static constexpr int POINT_PER_COLOR = 20;  // difficulty points for each colour taken out
    using Colors = std::vector<GameEnum::jewelColor>;
    using ColorSwitches = OrderedMap<GameEnum::jewelColor, bool>;

    // The registry of the present play scene; none before the first.
    static PoolManager* Instance() { return instance_; }
    ~PoolManager();
    void Init();
    void ClearJewelArray(int colCount, int rowCount);

    Kw_Jewel* GetPooledJewel(std::string_view color, std::shared_ptr<N_ItemConfig> itemConfig);
    Kw_Jewel* GetPooledFruit(std::shared_ptr<N_ItemConfig> itemConfig);
    Kw_Jewel* GetPooledLilipad(std::shared_ptr<N_ItemConfig> itemConfig);
    Kw_Jewel* GetPooledDropBlock(std::shared_ptr<N_ItemConfig> itemConfig);
    Kw_Jewel* GetPooledMysteryBox(std::shared_ptr<N_ItemConfig> itemConfig);
    Kw_Jewel* GetPooledSewageTank(std::shared_ptr<N_ItemConfig> itemConfig);

    // The piece of a cell. Pieces under a covering block are passed over when skipIceCover is set.
    Kw_Jewel* GetJewelAtCoordination(int column, int row, bool skipIceCover) const;
    Kw_Jewel* GetJewelAtCoordinationInView(int column, int row, bool skipIceCover) const;
    Kw_Jewel* GetJewel(int column, int row) const;  // also a switched-off one
    Kw_Jewel* GetJewelAtPosition(Vec3 touchPosition) const;
    Kw_Jewel* GetJewelAtPositionInView(Vec3 touchPosition) const;
    Kw_Jewel* GetJewelAtLocation(int x, int y) const;
    Kw_Jewel* GetJewelAtLocationInView(int x, int y) const;
    std::vector<Kw_Jewel*> GetJewels() const;
    std::vector<Kw_Jewel*> GetVisiableJewelList() const;
    bool IsJewelDestroying() const;
    bool AllJewelsLanded() const;

    void UpdateJewelArray(Kw_Jewel& jewel, int oldCol, int oldRow, int newCol, int newRow);
    void UpdateMoveDesData(Kw_Jewel& jewel, int c, int r);

    // What flies to the top bar for something collected. The level ends only when all of them have arrived.
    Object* GetFlyTargetEffect(std::string_view key);
    bool IsHaveShowFlyTarget() const;
    void AddStarFlyEffect(Object* go);
    void HideStarFlyEffect();

    void SetColorPoolCurrentLevelWithOutDecay(const ColorSwitches& jewelCanBeDropDict);
    void SetColorPoolCurrentLevel(const Colors& mustInclude, const ColorSwitches& jewelCanBeDropDict);
    const Colors& GetCurrentLevelColorPool() const;
    const Colors& GetCurrentLevelColorPoolWithOutDecay() const;
    bool IsInColorPool(GameEnum::jewelColor c) const;
    Colors GetRandomColorPool(std::span<const std::string_view> ingore, bool IsDropDecay) const;
    GameEnum::jewelColor GetRandomColor(std::span<const std::string_view> ingore, bool IsDropDecay) const;
    std::string_view GetRandomColorStr(std::span<const std::string_view> ingore, bool IsDropDecay) const;

  private:
    // Pieces tell by events where they go, and that they are switched on or off.
    static const EventTable<PoolManager> events;
    void onMove(const Payload& p);
    void onEnable(const Payload& p);
    void onDisable(const Payload& p);

    using Pool = std::vector<Ref<Kw_Jewel>>;
    Kw_Jewel* makeJewel(std::string_view color, const N_ItemConfig* itemConfig);
    std::array<const Pool*, 5> specialPools() const {
        return {&fruits_, &lilipads_, &dropBlocks_, &sewageTanks_, &misteryBoxs_};
    }
    Kw_Jewel* reuseOrMake(Pool& pool, const std::shared_ptr<N_ItemConfig>& itemConfig, bool sameKind,
                          bool resetCell);

    static inline PoolManager* instance_ = nullptr;
    bool created_ = false;
    Pool jewels_;  // in the order of their making, which decides which one comes back
    Grid<Ref<Kw_Jewel>> cells_;
    int columns_ = 0, rows_ = 0;
    Pool fruits_, lilipads_, sewageTanks_, misteryBoxs_, dropBlocks_;
    std::vector<Ref<Object>> starFlyEffects_, flyTargetEffects_;
    Colors currentLevelColorPool_, currentLevelColorPoolWithOutDecay_;
};

}  // namespace engine
