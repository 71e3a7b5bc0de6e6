#include "engine/core/goods_item.h"

#include <gmock/gmock.h>

#include "engine/core/goods_type.h"

using namespace engine;
using testing::ElementsAre;

namespace engine {
void printTo(const GoodsItem& item, std::ostream* out) {
    *out << item.id << '#' << item.count << '#' << item.minutes;
}
}  // namespace engine

TEST(GameItem, MergesCountedAndTimedGoodsApart) {
    std::vector<GoodsItem> list = {{7, 50, 0}, {9, 2, 0}};
    GoodsItem::addTo(list, {{7, 100, 0}, {9, 0, 30}, {9, 1, 15}});
    EXPECT_THAT(list, ElementsAre(GoodsItem{7, 150, 0}, GoodsItem{9, 3, 0}, GoodsItem{9, 0, 45}));
}

TEST(GameItem, RandomCoinsBecomeAFixedSum) {
    platform::Random random(1);
    for (int i = 0; i < 100; ++i) {
        std::vector<GoodsItem> list;
        GoodsItem::addTo(list, {53, 100 * 10000 + 300, 0}, random);
        EXPECT_EQ(list[0].type(), GameEnum::GoodsType::gold);
        EXPECT_THAT(list[0].count, testing::AllOf(testing::Ge(100), testing::Lt(300)));
    }
    EXPECT_EQ(GoodsItem::withFixedCoins({53, 50 * 10000 + 50, 0}, random).count, 50);
}
