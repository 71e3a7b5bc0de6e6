#include "engine/core/table_file.h"

#include <gmock/gmock.h>

#include "tables/GoldShop_generated.h"
#include "tables/Props_generated.h"
#include "tests/platform/log_lines.h"

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

template <class List, class Row>
TableFile fileOf(flatbuffers::FlatBufferBuilder& builder, const std::vector<flatbuffers::Offset<Row>>& rows) {
    const auto data = builder.CreateVector(rows);
    typename List::Builder root(builder);
    root.add_DataList(data);
    builder.Finish(root.Finish());
    return {"test.data", {reinterpret_cast<const char*>(builder.GetBufferPointer()), builder.GetSize()}};
}

struct Goods {
    int id;
    float price;
    std::vector<GameItemConf> awards;
};

std::vector<Goods> goodsOf(const TableFile& file) {
    return file.rows<GoldShopListFlatBuf>([](const GoldShopFlatBuf& row) {
        return Goods{row.ID(), row.Price(), tableAwards(row, GoldShopFlatBuf::VT_AWARD1ID, 3)};
    });
}

}  // namespace

TEST(TableFile, AwardSlotsThatCountAndCellsLeftOut) {
    flatbuffers::FlatBufferBuilder builder;
    const auto nothing = GoldShopFlatBufBuilder(builder).Finish();
    const auto full = CreateGoldShopFlatBuf(builder, 4, /*1*/ 7, 0, 0, /*2*/ 9, 0, 30, /*3*/ 3, 2, 0, 99.5f);
    const auto rows = goodsOf(fileOf<GoldShopListFlatBuf, GoldShopFlatBuf>(builder, {nothing, full}));

    ASSERT_EQ(rows.size(), 2);
    EXPECT_EQ(rows[0].id, 0);
    EXPECT_THAT(rows[0].awards, IsEmpty());
    EXPECT_EQ(rows[1].price, 99.5f);
    EXPECT_THAT(rows[1].awards, ElementsAre(GameItemConf{9, 0, 30}, GameItemConf{3, 2, 0}));
}

TEST(TableFile, ADamagedFileHasNoRowsAndOneLineInTheLog) {
    flatbuffers::FlatBufferBuilder builder;
    const auto row = CreatePropsFlatBufDirect(builder, 3, "Hämmer", "0", nullptr, "hammer");
    const TableFile good = fileOf<PropsListFlatBuf, PropsFlatBuf>(builder, {row, row});
    const std::string bytes(reinterpret_cast<const char*>(builder.GetBufferPointer()), builder.GetSize());
    auto read = [](const TableFile& file) {
        return file.rows<PropsListFlatBuf>([](const PropsFlatBuf& row) {
            return tableText(row.Icon1()) + LoadStringFromFB(row.Icon2()) + tableText(row.Icon3());
        });
    };
    EXPECT_THAT(read(good), ElementsAre("Hämmer", "Hämmer"));

    std::string wrongText = bytes;
    wrongText[wrongText.find("\xc3\xa4") + 1] = 'e';
    LogLines log;
    EXPECT_THAT(read({"Props.data", wrongText}), IsEmpty());
    EXPECT_THAT(log.lines, ElementsAre(HasSubstr("Props.data")));

    // Whatever is cut off or overwritten: the rows of a file come whole, or none does and the log says so.
    for (size_t at = 0; at < bytes.size(); ++at) {
        std::string overwritten = bytes;
        overwritten[at] = char(0xff);
        for (const std::string& damaged : {bytes.substr(0, at), overwritten}) {
            log.lines.clear();
            const size_t rows = read({"Props.data", damaged}).size();
            ASSERT_EQ(log.lines.size(), rows == 0 && !damaged.empty() ? 1 : 0) << "at " << at;
        }
    }
}
