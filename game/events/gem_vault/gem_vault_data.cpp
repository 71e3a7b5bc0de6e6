#include "game/events/gem_vault/gem_vault_data.h"

#include <algorithm>

#include "engine/core/output_type.h"
#include "engine/core/switch_type.h"
#include "game/events/gem_vault/gem_vault_conf.h"
#include "game/home/gift_control.h"
#include "game/live/live_event.h"
#include "game/live/switch_runtime_man.h"
#include "game/online/fire_base_ab_version.h"
#include "platform/base/text.h"

namespace game {

using engine::GameEnum::switchType;

namespace {

GemVaultData& vault() { return GemVaultData::Instance(); }

bool isInTime() { return SwitchRuntimeMan::Instance().isInTime(switchType::GemVault); }

// Lists are stored as "1|0|0".
std::string textOf(const std::vector<int>& list) {
    std::string text;
    for (const int number : list) text += (text.empty() ? "" : "|") + std::to_string(number);
    return text;
}

std::vector<int> listOf(const std::string& text) {
    std::vector<int> list;
    for (const std::string_view part : platform::split(text, '|'))
        if (const auto number = platform::parseInt(part)) list.push_back(int(*number));
    return list;
}

const LiveEvent event(
    switchType::GemVault,
    {.window = "UI/Events/gemVaultPop",
     .picture = "gemVault",
     .thing = "dropItemGemPickaxe",
     .extra = "UI/Events/gemVaultTime",
     .opensItself =
         [](LiveEvent::Moment moment) {
             return moment == LiveEvent::Moment::level && vault().ShowedGuide == 0;
         },
     .waiting = [] { return vault().AwardNotGetCount(); },
     .complete = [] { return vault().isComplete(); },
     .hasEnough = [] { return vault().Stage == GemVaultData::stages; },
     .allowed = [] { return FireBaseABVersion::GetABValue(FireBaseABVersion::AB_GEM_VAULT) != 0; },
     .newPeriod = [] { vault().BeginPeriod(); },
     .wiped =
         [] {
             vault().Reset();
             vault().PickaxeCount.reset();
             vault().ShowedGuide.reset();
         },
     .goesOn = [] { return vault().ShowedGuide == 1 && vault().canDig(); },
     .levels = {.won = [](const LevelResult&, int gain) { return vault().AddPickaxes(gain); }},
     .give = [](int pickaxes) { vault().AddPickaxes(pickaxes); }});

}  // namespace

GemVaultWall GemVaultData::wall() {
    const GemVaultInfo* stage = GemVaultConfMan::GetInfo(Stage + 1);
    if (!stage) return {};
    GemVaultWall wall{.side = stage->side(), .broken = listOf(NotAliveBricks_), .gems = {}};
    for (const int code : listOf(AliveGem_)) {
        GemVaultRectangle gem = GemVaultRectangle::fromCode(code);
        if (code < 1000 || gem.ID >= int(stage->gems.size())) continue;
        gem.columns = stage->gems[size_t(gem.ID)].columns;
        gem.rows = stage->gems[size_t(gem.ID)].rows;
        wall.gems.push_back(gem);
    }
    if (wall.isSound()) return wall;
    wall = GemVaultWall::deal(stage->side(), stage->gems, platform::Random::shared());
    store(wall, {});
    return wall;
}

GemVaultData::Dug GemVaultData::store(const GemVaultWall& wall, Dug dug) {
    std::vector<int> codes;
    for (const GemVaultRectangle& gem : wall.gems) codes.push_back(gem.code());
    NotAliveBricks_ = textOf(wall.broken);
    AliveGem_ = textOf(codes);
    if (!codes.empty()) return dug;
    Stage += 1;
    NotAliveBricks_.reset();
    AliveGem_.reset();
    dug.opensGate = true;
    return dug;
}

GemVaultData::Dug GemVaultData::breakBrick(int brick) {
    GemVaultWall now = wall();
    if (PickaxeCount < 1 || !now.isIntact(brick)) return {};
    PickaxeCount = PickaxeCount - 1;
    std::vector<GemVaultRectangle> free = now.breakBrick(brick);
    return store(now, {.bricks = {brick}, .gems = std::move(free)});
}

bool GemVaultData::CanRevealAll() const {
    if (Stage >= stages) return false;
    int left = -int(listOf(NotAliveBricks_).size());
    for (int stage = Stage + 1; stage <= stages; ++stage)
        if (const GemVaultInfo* info = GemVaultConfMan::GetInfo(stage)) left += info->side() * info->side();
    return PickaxeCount >= left;
}

GemVaultData::Dug GemVaultData::RevealAll() {
    if (!CanRevealAll()) return {};
    GemVaultWall now = wall();
    Dug dug{.bricks = {}, .gems = now.gems};
    for (int brick = 0; brick < now.side * now.side; ++brick)
        if (now.isIntact(brick)) dug.bricks.push_back(brick);
    now.gems.clear();
    return store(now, std::move(dug));
}

bool GemVaultData::IsAwardGot(int chest) const {
    const std::vector<int> got = listOf(AwardIsGet_);
    return size_t(chest) < got.size() && got[size_t(chest)] == 1;
}

int GemVaultData::AwardNotGetCount() const {
    int count = 0;
    for (int chest = 0; chest < Stage; ++chest) count += !IsAwardGot(chest);
    return count;
}

void GemVaultData::GetAward(int chest) {
    const GemVaultInfo* stage = GemVaultConfMan::GetInfo(chest + 1);
    if (!stage || !CanGetAward(chest)) return;
    std::vector<int> got = listOf(AwardIsGet_);
    got.resize(stages);
    got[size_t(chest)] = 1;
    AwardIsGet_ = textOf(got);
    GiftControl::Give({.window = rewardChest,
                       .goods = stage->awardItemList,
                       .source = engine::GameEnum::OutputType::ad,
                       .title = "IDS_GEM_VAULT_1"});
}

int GemVaultData::AddPickaxes(int count) {
    if (delayReset == 1)
        nextPickaxes_ += count;
    else if (Stage < stages)
        PickaxeCount += count;
    else
        return 0;
    return count;
}

bool GemVaultData::isOver() const { return delayReset == 1 || !isInTime(); }

// Who has never looked into it has nothing to end: only pickaxes, which he keeps. Weeks also begin on days on
// which it is closed.
void GemVaultData::BeginPeriod() {
    if (ShowedGuide == 0 || !isInTime()) return;
    if (AwardNotGetCount() > 0 || canDig())
        delayReset = 1;
    else
        Reset();
}

void GemVaultData::EndPeriod() {
    for (int chest = 0; chest < stages; ++chest) GetAward(chest);
    if (delayReset == 1)
        Reset();
    else
        PickaxeCount = 0;
}

void GemVaultData::Reset() {
    PickaxeCount = firstPickaxes + nextPickaxes_;
    Stage.reset();
    delayReset.reset();
    nextPickaxes_.reset();
    NotAliveBricks_.reset();
    AliveGem_.reset();
    AwardIsGet_.reset();
}

}  // namespace game
