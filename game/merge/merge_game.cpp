#include "game/merge/merge_game.h"

#include <algorithm>

#include "engine/core/game_enum_func.h"
#include "engine/core/gift_packs.h"
#include "engine/core/output_type.h"
#include "engine/core/props_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/merge/merge_messages.h"
#include "game/player/my_ad_rotator.h"
#include "game/shop/coin_shop.h"
#include "platform/base/log.h"
#include "platform/storage/json.h"

namespace game {

using engine::GameEnum::propsType;
using platform::Json;
using platform::Random;

namespace {

constexpr int cellCount = MergeBoard::cellCount;

// A record of a cell or of the bag; empty when nobody knows such a thing.
MergeCell cellOf(const Json& record) {
    const auto number = record.find("DragItemType");
    if (number == record.end() || !number->is_number_integer()) return {};
    const auto kind = number->get<int64_t>();
    if (kind <= 0 || kind >= mergeKinds) return {};
    const auto flag = [&](const char* name) {
        const auto found = record.find(name);
        return found != record.end() && found->is_boolean() && found->get<bool>();
    };
    return {MergeDragItemType(kind), flag("isLock"), flag("isHide"), flag("isBubble")};
}

}  // namespace

// Records lie in the order of the cells, those of the bag behind them.
bool MergeGame::read() {
    const std::string text = MergeData;
    const auto records = text.empty() ? std::nullopt : platform::parseJson(text, "MergeData");
    if (!records || !records->is_array() || records->size() < size_t(cellCount)) return false;
    board_ = {};
    for (size_t i = 0; i < records->size(); ++i) {
        const MergeCell cell = (*records)[i].is_object() ? cellOf((*records)[i]) : MergeCell();
        if (i < size_t(cellCount))
            board_.cells[i] = cell;
        else if (cell.kind != MergeDragItemType::none)
            board_.bag.push_back(cell);
    }
    return true;
}

void MergeGame::load() {
    if (!read()) {
        board_ = MergeBoard::fresh();
        board_.boxes = std::max<int>(board_.boxes, MergeCollect);  // from levels that were won before
        board_.betterBoxes = MergeAdvancedCollect;
        MergeHintCount = 0;
        return store();
    }
    board_.grade = ChequerUnLockGrade;
    countBoxes();
    board_.taps = ClickableCount;
    board_.finished = complete();
}

void MergeGame::store() {
    std::string text = "[";
    int id = 0;
    const auto add = [&](const MergeCell& cell) {
        text += platform::concat(id ? "," : "", R"({"Id":)", id, R"(,"DragItemType":)", int(cell.kind),
                                 R"(,"isLock":)", cell.locked ? "true" : "false", R"(,"isHide":)",
                                 cell.covered ? "true" : "false", cell.bubble ? R"(,"isBubble":true})" : "}");
        ++id;
    };
    for (const MergeCell& cell : board_.cells) add(cell);
    for (const MergeCell& waiting : board_.bag) add(waiting);
    MergeData = text + "]";
    ChequerUnLockGrade = board_.grade;
    MergeCollect = board_.boxes;
    MergeAdvancedCollect = board_.betterBoxes;
    ClickableCount = board_.taps;
    MergeComplete = board_.finished;
}

MergeSteps MergeGame::book(MergeSteps steps) {
    const MergeTable& table = MergeTable::shared();
    const auto credit = [](const std::vector<engine::GameItemConf>& goods) {
        for (const engine::GameItemConf& good : engine::GiftPacks::Instance().open(goods))
            engine::VavaraZodadaData::Instance().ItemsUpdate(
                good.id, engine::GameEnum::OutputType::merge, good.num,
                {.minutes = good.minute, .updateUI = good.props() != propsType::gold});
    };
    for (const MergeStep& step : steps) {
        if (step.what == MergeStep::What::paid) credit(table[step.kind].goods);
        if (step.what == MergeStep::What::burst) credit({{int(propsType::gold), table.bubblePays}});
        if (step.what == MergeStep::What::finished) credit(table.lastGoods());
    }
    store();
    return steps;
}

MergeSteps MergeGame::drop(int from, int to) {
    return book(board_.drop(from, to, MergeTable::shared(), Random::shared()));
}
MergeSteps MergeGame::openBox() {
    return book(board_.openBox(board_.betterBoxes > 0, MergeTable::shared(), Random::shared()));
}
MergeSteps MergeGame::emptyBag() { return book(board_.emptyBag()); }
MergeSteps MergeGame::use(int cell) { return book(board_.use(cell, MergeTable::shared(), Random::shared())); }

MergeSteps MergeGame::burstBubble(int cell) { return book(board_.burstBubble(cell)); }

// --- bubbles that are freed ---

void MergeGame::freeBubble(int cell) {
    board_.freeBubble(cell);
    store();
    MessageCenter::Instance().SendMessage(OnBubbleUnLock, cell);
}

void MergeGame::buyBubble(int cell) {
    if (board_.cells[size_t(cell)].bubble &&
        CoinShop::pay(MergeTable::shared().bubblePrice, engine::GameEnumFunc::GetConsume(propsType::gold)))
        freeBubble(cell);
}

void MergeGame::watchForBubble(int cell) {
    if (!MyAdRotator::current || !MyAdRotator::current->IsVideoLoaded()) return;
    watchedFor_ = cell;
    inWatched_ = board_.cells[size_t(cell)].kind;
    engine::VavaraZodadaData::Instance().VideoRequestType = "MergeBubble";
    MyAdRotator::current->ShowVideoFast();
}

// It may have been moved since: then an equal one is as good.
void MergeGame::UnlockBubble() {
    const int watched = std::exchange(watchedFor_, -1);
    if (watched < 0 || !begun()) return;
    load();
    const auto isIt = [this](const MergeCell& cell) { return cell.bubble && cell.kind == inWatched_; };
    if (isIt(board_.cells[size_t(watched)])) return freeBubble(watched);
    const auto moved = std::ranges::find_if(board_.cells, isIt);
    if (moved != board_.cells.end()) freeBubble(int(moved - board_.cells.begin()));
}

void MergeGame::addBox(bool better) {
    engine::Stored<int>& boxes = better ? MergeAdvancedCollect : MergeCollect;
    boxes = boxes + 1;
}

void MergeGame::countBoxes() {
    board_.boxes = MergeCollect;
    board_.betterBoxes = MergeAdvancedCollect;
}

void MergeGame::beginPeriod() {
    MergeData = "";
    MergeCollect = MergeAdvancedCollect = 0;
}

void MergeGame::forget() {
    beginPeriod();
    ChequerUnLockGrade = 1;
    MergeHintCount = MergeComplete = introduced = FirstMergeGame = FirstEntry = 0;
    invited = "";
}

}  // namespace game
