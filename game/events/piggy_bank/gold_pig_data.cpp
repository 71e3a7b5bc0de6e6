#include "game/events/piggy_bank/gold_pig_data.h"

#include <algorithm>

#include "engine/core/output_type.h"
#include "engine/core/props_type.h"
#include "engine/core/switch_type.h"
#include "engine/core/table_file.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/config/config_manager.h"
#include "game/home/gift_control.h"
#include "game/live/event_period.h"
#include "game/live/live_event.h"
#include "game/live/switch_runtime_man.h"
#include "game/player/user_data_handle.h"
#include "game/shop/products.h"
#include "game/shop/shop_offer.h"
#include "game/shop/store.h"
#include "platform/scene/content_check.h"
#include "platform/storage/files.h"
#include "tables/GoldenPigCoin_generated.h"

namespace game {

using engine::GameEnum::levelDifficulty;
using engine::GameEnum::propsType;
using engine::GameEnum::switchType;

namespace {

GoldPigData& bank() { return GoldPigData::Instance(); }
int openedLevel() { return engine::VavaraZodadaData::Instance().openedLevel; }

int fill(const LevelResult& level, int gain) {
    if (gain == 0 || bank().IsFull()) return 0;
    const auto* row = ConfigManager::Instance().levelPropertyConfMan.GetInfo(level.number);
    const auto difficulty = row ? levelDifficulty(row->difficulty) : levelDifficulty::easy;
    bank().AddPigCoin(GoldPigCoinConfMan::Instance().GetCoinNumByDifficulty(difficulty));
    return bank().justGained;
}

// Enough levels have passed since the last one was opened.
bool comesAgain() {
    const SwitchInfo* row = ConfigManager::Instance().switchConfMan.GetInfo(switchType::goldenPigCoin);
    return bank().bought == 1 && row && EventPeriod::passedStep(*row, bank().boughtLevel, openedLevel());
}

bool opensItself(LiveEvent::Moment moment) {
    if (moment == LiveEvent::Moment::launch) return bank().IsFull();
    return bank().justRightFull || LiveEvent::atFirstLevel<switchType::goldenPigCoin>(moment);
}

void give(int levels) {
    const int coins = GoldPigCoinConfMan::Instance().GoldenPigCoinNormal;
    for (; levels > 0 && !bank().IsFull(); --levels) bank().AddPigCoin(coins);
    bank().justGained = 0;  // nothing flies
}

const LiveEvent event(switchType::goldenPigCoin,
                      {.window = "UI/Events/goldenPig",
                       .picture = "piggyBank",
                       .side = EventButton::Side::left,
                       .leavesWhenIdle = true,
                       .worthALook = [] { return bank().canBuy(); },
                       .thing = "coin",
                       .extra = "UI/Events/goldenPigFill",
                       .opensItself = opensItself,
                       .complete = [] { return bank().bought == 1; },
                       .hasEnough = [] { return bank().IsFull(); },
                       .allowed = [] { return Store::current != nullptr; },  // else nobody could open it
                       .newPeriod = [] { bank().Reset(); },
                       .due = comesAgain,
                       .levels = {.won = fill},
                       .give = give});

const ProductGrant grant(GoldPigData::product, [](const CashShopInfo&) {
    bank().BuyCoin();
    return true;
});

const ShopOffer offer({.product = GoldPigData::product,
                       .picture = "piggyBank",
                       .name = "IDS_COMMON_PIGGN_BANK_WIN_1",
                       .offered =
                           [] {
                               return bank().IsFull() &&
                                      SwitchRuntimeMan::Instance().IsOpen(switchType::goldenPigCoin);
                           },
                       .coins = [] { return bank().curCoin.get(); }});

constexpr std::string_view tableFile = "GameData/GoldenPigCoin.data";

const ContentCheck check([](std::span<const WrittenField>) {
    if (!Files::shared().hasApplicationFile(tableFile)) return;  // content without a game
    const GoldPigCoinConfMan& table = GoldPigCoinConfMan::Instance();
    if (table.GoldenPigCoinCanBuy < 1 || table.GoldenPigCoinCanBuy > table.GoldenPigCoinMax)
        contentFault("tables/game/GoldenPigCoin.tsv", 0, "the bank can never be opened");
});

}  // namespace

const GoldPigCoinConfMan& GoldPigCoinConfMan::Instance() {
    static const GoldPigCoinConfMan table = [] {
        const auto rows = engine::TableFile::read(tableFile).rows<GoldenPigCoinListFlatBuf>(
            [](const GoldenPigCoinFlatBuf& row) {
                return GoldPigCoinConfMan{row.GoldenPigCoinEasy(), row.GoldenPigCoinNormal(),
                                          row.GoldenPigCoinhard(), row.GoldenPigCoinCanBuy(),
                                          row.GoldenPigCoinMax()};
            });
        return rows.empty() ? GoldPigCoinConfMan() : rows[0];
    }();
    return table;
}

int GoldPigCoinConfMan::GetCoinNumByDifficulty(levelDifficulty difficulty) const {
    if (difficulty == levelDifficulty::hard) return GoldenPigCoinhard;
    return difficulty == levelDifficulty::normal ? GoldenPigCoinNormal : GoldenPigCoinEasy;
}

float GoldPigData::share(int coins) const {
    const int most = std::max(GoldPigCoinConfMan::Instance().GoldenPigCoinMax, 1);
    return std::clamp(float(coins) / float(most), 0.0f, 1.0f);
}

void GoldPigData::AddPigCoin(int coins) {
    const int before = curCoin;
    curCoin = std::max(before, std::min(before + coins, GoldPigCoinConfMan::Instance().GoldenPigCoinMax));
    justGained += curCoin - before;
    justRightFull = IsFull();
}

// An order can arrive late, when another one has opened the bank: it brings as much as the smallest one has.
void GoldPigData::BuyCoin() {
    UserDataHandle::count(IsFull() ? UserDataHandle::goldPigFull : UserDataHandle::goldPig);
    const int coins = std::max<int>(curCoin, GoldPigCoinConfMan::Instance().GoldenPigCoinCanBuy);
    Reset();
    bought = 1;
    boughtLevel = openedLevel();
    GiftControl::Give({.goods = {{int(propsType::gold), coins}, {int(propsType::hitOne), 1}},
                       .source = engine::GameEnum::OutputType::goldenPigCoin,
                       .title = "IDS_COMMON_PIGGN_BANK_WIN_1"});
}

void GoldPigData::Reset() {
    bought = 0;
    curCoin = 0;
    justGained = 0;
    justRightFull = false;
}

}  // namespace game
