#include "game/events/cat_fishing/cat_fishing_data.h"

#include <algorithm>
#include <cmath>

#include "engine/core/gift_packs.h"
#include "engine/core/output_type.h"
#include "engine/core/switch_type.h"
#include "engine/core/table_file.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/config/config_manager.h"
#include "game/events/cat_fishing/cat_fishing_dlg_control.h"
#include "game/events/sales.h"
#include "game/home/gift_control.h"
#include "game/live/live_event.h"
#include "game/live/switch_runtime_man.h"
#include "game/player/my_ad_rotator.h"
#include "game/shop/products.h"
#include "game/shop/store.h"
#include "platform/base/clock.h"
#include "platform/base/text.h"
#include "platform/scene/content_check.h"
#include "platform/scene/world.h"
#include "platform/storage/files.h"
#include "tables/CatFishing_generated.h"

namespace game {

using engine::GameEnum::switchType;

namespace {

constexpr std::string_view tableFile = "GameData/CatFishing.data";
constexpr std::string_view video = "CatFishing";  // as VideoRequestType has it
constexpr double pause = 120;                     // seconds between two videos

CatFishingData& data() { return CatFishingData::Instance(); }

// A prize to be taken at once; it doesn't keep the event open when its time is over.
int waiting() {
    const bool open = SwitchRuntimeMan::Instance().IsOpen(switchType::catFishing);
    return open && data().canWatch() ? 1 : 0;
}

const LiveEvent event(switchType::catFishing,
                      {.window = "UI/Events/catFishingPopup",
                       .picture = "catFishing",
                       .opensItself =
                           [](LiveEvent::Moment moment) {
                               return moment == LiveEvent::Moment::level && data().firstIn == 1;
                           },
                       .waiting = waiting,
                       .complete = [] { return data().isComplete(); },
                       .allowed = [] { return !Sales::rest() && (MyAdRotator::current || Store::current); },
                       .wiped = [] { data().Reset(); },
                       .give = [](int rewards) { data().pass(rewards); }});

const ProductGrant grant("catfishing", [](const CashShopInfo&) {
    data().bought();
    return true;
});

const ContentCheck check([](std::span<const WrittenField>) {
    if (!Files::shared().hasApplicationFile(tableFile)) return;  // content without a game
    CashShopConfMan shop;
    shop.Load(engine::TableFile::read("GameData/CashShop.data"));
    const CatFishingConf& table = CatFishingConf::Instance();
    if (table.rewardList.empty() || !shop.GetInfo(table.productId))
        contentFault("tables/game/CatFishing.tsv", 0, "it needs rewards, and a product that sells them");
});

}  // namespace

const CatFishingConf& CatFishingConf::Instance() {
    static const CatFishingConf table = [] {
        auto rows =
            engine::TableFile::read(tableFile).rows<CatFishingListFlatBuf>([](const CatFishingFlatBuf& row) {
                return CatFishingConf{row.Product(),
                                      engine::tableAwards(row, CatFishingFlatBuf::VT_AWARD1ID, 30)};
            });
        return rows.empty() ? CatFishingConf() : std::move(rows.front());
    }();
    return table;
}

const CashShopInfo* CatFishingData::product() {
    return ConfigManager::Instance().cashShopConfMan.GetInfo(CatFishingConf::Instance().productId);
}

// One that ends later than it can is from a clock that was set back.
int CatFishingData::secondsToVideo() const {
    const DateTime end{parseInt(expirationTime_.get()).value_or(0)};
    const double left = end.secondsSince(Clock::shared().utc());
    return left > pause ? 0 : int(std::ceil(std::max(left, 0.0)));
}

bool CatFishingData::canWatch() const {
    return !isComplete() && secondsToVideo() == 0 && MyAdRotator::current &&
           MyAdRotator::current->IsVideoLoaded();
}

void CatFishingData::watch() {
    if (!canWatch()) return;
    watching_ = true;
    engine::VavaraZodadaData::Instance().VideoRequestType = video;
    MyAdRotator::current->ShowVideoFast();
}

void CatFishingData::watched() {
    if (!std::exchange(watching_, false) || isComplete()) return;
    expirationTime_ = std::to_string(Clock::shared().utc().addSeconds(pause).ticks);
    take(1, rewardInTheOpen);
}

// An order can arrive late, when videos have brought all: it never brings less than the last one.
void CatFishingData::bought() {
    const int count = CatFishingConf::Instance().GetAwardCount();
    rewardIndex = std::min<int>(rewardIndex, count - 1);
    take(count - rewardIndex, rewardChest);
}

void CatFishingData::take(int rewards, std::string_view window) {
    const auto first = CatFishingConf::Instance().rewardList.begin() + rewardIndex;
    rewardIndex += rewards;
    Reward reward{
        .window = window, .source = engine::GameEnum::OutputType::catFishing, .title = "IDS_CAT_FISHING_1"};
    engine::GameItemConf::MergeGameItemConf(reward.goods,
                                            engine::GiftPacks::Instance().open({first, first + rewards}));
    auto* line = findComponent<CatFishingDlgControl>();
    if (!line || !line->canShow()) {
        GiftControl::Give(std::move(reward));
        return;
    }
    GiftControl::Credit(reward);
    reward.donotUpdateItem = true;
    line->showWhenPulledUp(std::move(reward));
}

void CatFishingData::pass(int rewards) {
    rewardIndex = std::min<int>(rewardIndex + rewards, CatFishingConf::Instance().GetAwardCount());
}

void CatFishingData::Reset() {
    rewardIndex = 0;
    firstIn = 1;
    expirationTime_ = "";
}

}  // namespace game
