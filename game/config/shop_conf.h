// What is sold: for money (game/CashShop.tsv), for coins (game/GoldShop.tsv), and in packs when a level runs
// out of moves (game/FailShop.tsv).
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/game_item.h"
#include "engine/core/ordered_map.h"

namespace engine {
class TableFile;
}

namespace game {

struct CashShopInfo {
    int ID;
    std::string PayID;  // the product's word
    std::string Name;   // key of its title
    float Price;        // dollars
    std::vector<engine::GameItemConf> awardInfo;

    int GetCoin() const;  // coins among the goods
    std::string GetPriceStr() const;
};

// The lists keep the order of the table. A "pay id" is the store's: the program's own name, a dot, the
// product's word.
class CashShopConfMan {
  public:
    void Load(const engine::TableFile& file);

    const CashShopInfo* GetInfo(int id) const { return engine::findValue(dict, id); }
    const CashShopInfo* GetByPayId(std::string_view payId) const;
    const CashShopInfo* GetByWord(std::string_view word) const;

    const std::vector<const CashShopInfo*>& list() const { return _list; }
    const std::vector<const CashShopInfo*>& giftList() const { return _giftList; }  // two or more goods
    const std::vector<const CashShopInfo*>& itemList() const { return _itemList; }  // exactly one

  private:
    engine::OrderedMap<int, CashShopInfo> dict;
    std::vector<const CashShopInfo*> _list, _giftList, _itemList;
};

struct GoldShopConf {
    int ID;
    float Price;   // coins
    int Discount;  // per cent of the price to pay; 0 for all of it
    std::vector<engine::GameItemConf> awardInfo;

    int cost() const;  // coins to pay
};

class GoldShopConfMan {
  public:
    void Load(const engine::TableFile& file);
    const GoldShopConf* GetInfo(int id) const { return engine::findValue(_dict, id); }

  private:
    engine::OrderedMap<int, GoldShopConf> _dict;
};

struct FailShopConf {
    int startLevel;  // lowest opened level
    int productID;   // in the cash shop
    std::vector<engine::GameItemConf> rewardList;
};

class FailShopConfMan {
  public:
    void Load(const engine::TableFile& file);
    // The offer at that place of the table, from 0; none below its level.
    const FailShopConf* GetInfo(int curLevel, int index) const;
    // What was paid for: of several with that product the level's.
    const FailShopConf* GetByProduct(int productID, int curLevel) const;

  private:
    std::vector<FailShopConf> failShopConfList;
};

}  // namespace game
