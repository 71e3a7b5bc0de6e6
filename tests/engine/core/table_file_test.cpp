#include "engine/core/table_file.h"

#include <gmock/gmock.h>

#include "tables/GoldShop_generated.h"
#include "tables/Props_generated.h"
#include "tests/engine/made_table.h"
#include "tests/platform/log_lines.h"

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

TEST(TableFile, AwardSlotsThatCountAndCellsLeftOut) {
    struct Goods {
        int id;
        float price;
        std::vector<GoodsItem> awards;
    };
    MadeTable<GoldShopListFlatBuf> table;
    table.row([](auto&) {});
    table.row([](auto& row) {
        row.add_ID(4), row.add_Price(99.5f);
        row.add_Award1Id(7);
        row.add_Award2Id(9), row.add_Award2Time(30);
        row.add_Award3Id(3), row.add_Award3Count(2);
    });
    const auto rows = table.file().rows<GoldShopListFlatBuf>([](const GoldShopFlatBuf& row) {
        return Goods{row.ID(), row.Price(), tableAwards(row, GoldShopFlatBuf::VT_AWARD1ID, 3)};
    });
    ASSERT_EQ(rows.size(), 2);
    EXPECT_EQ(rows[0].id, 0);
    EXPECT_THAT(rows[0].awards, IsEmpty());
    EXPECT_EQ(rows[1].price, 99.5f);
    EXPECT_THAT(rows[1].awards, ElementsAre(GoodsItem{9, 0, 30}, GoodsItem{3, 2, 0}));
}

TEST(TableFile, ADamagedFileHasNoRowsAndOneLineInTheLog) {
    MadeTable<PropsListFlatBuf> table;
    const auto hammer = table.text("Hämmer"), none = table.text("0");
    for (int i = 0; i < 2; ++i)
        table.row([&](auto& row) { row.add_Icon1(hammer), row.add_Icon2(none), row.add_ID(3); });
    const std::string bytes = table.bytes();
    auto read = [](const std::string& bytes) {
        return TableFile("Props.data", bytes).rows<PropsListFlatBuf>([](const PropsFlatBuf& row) {
            return tableText(row.Icon1()) + readText(row.Icon2()) + tableText(row.Icon3());
        });
    };
    EXPECT_THAT(read(bytes), ElementsAre("Hämmer", "Hämmer"));

    std::string wrongText = bytes;
    wrongText[wrongText.find("\xc3\xa4") + 1] = 'e';
    LogLines log;
    EXPECT_THAT(read(wrongText), IsEmpty());
    EXPECT_THAT(log.lines, ElementsAre(HasSubstr("Props.data")));

    // Whatever is cut off or overwritten: the rows of a file come whole, or none does and the log says so.
    for (size_t at = 0; at < bytes.size(); ++at) {
        std::string overwritten = bytes;
        overwritten[at] = char(0xff);
        for (const std::string& damaged : {bytes.substr(0, at), overwritten}) {
            log.lines.clear();
            const size_t rows = read(damaged).size();
            ASSERT_EQ(log.lines.size(), rows == 0 && !damaged.empty() ? 1 : 0) << "at " << at;
        }
    }
}
