// What is sold: for money (game/CashShop.tsv), for coins (game/GoldShop.tsv), and in packs when a level runs
// out of moves (game/FailShop.tsv).
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/goods_item.h"
#include "engine/core/ordered_map.h"

namespace engine {
class TableFile;
}

namespace game {

struct CashShopInfo {
    int id;
    std::string word;  // the product's word
    std::string name;  // key of its title
    float price;       // dollars
    std::vector<engine::GoodsItem> awards;

    int coinCount() const;  // coins among the goods
    std::string priceText() const;
};

// The lists keep the order of the table. A "pay id" is the store's: the program's own name, a dot, the
// product's word.
class CashShopTable {
  public:
    void load(const engine::TableFile& file);

    const CashShopInfo* find(int id) const { return engine::findValue(rows_, id); }
    const CashShopInfo* byPayId(std::string_view payId) const;
    const CashShopInfo* byWord(std::string_view word) const;

    const std::vector<const CashShopInfo*>& list() const { return list_; }
    const std::vector<const CashShopInfo*>& packs() const { return packs_; }      // two or more goods
    const std::vector<const CashShopInfo*>& singles() const { return singles_; }  // exactly one

  private:
    engine::OrderedMap<int, CashShopInfo> rows_;
    std::vector<const CashShopInfo*> list_, packs_, singles_;
};

struct GoldShopInfo {
    int id;
    float price;   // coins
    int discount;  // per cent of the price to pay; 0 for all of it
    std::vector<engine::GoodsItem> awards;

    int cost() const;  // coins to pay
};

class GoldShopTable {
  public:
    void load(const engine::TableFile& file);
    const GoldShopInfo* find(int id) const { return engine::findValue(rows_, id); }

  private:
    engine::OrderedMap<int, GoldShopInfo> rows_;
};

struct FailShopInfo {
    int startLevel;  // lowest opened level
    int productID;   // in the cash shop
    std::vector<engine::GoodsItem> awards;
};

class FailShopTable {
  public:
    void load(const engine::TableFile& file);
    // The offer at that place of the table, from 0; none below its level.
    const FailShopInfo* find(int curLevel, int index) const;
    // What was paid for: of several with that product the level's.
    const FailShopInfo* byProduct(int productID, int curLevel) const;

  private:
    std::vector<FailShopInfo> offers_;
};

}  // namespace game
