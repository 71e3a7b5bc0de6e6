#include "game/obstacles/fire/ele_fire.h"

#include <array>
#include <functional>

#include "engine/board/ask_board.h"
#include "engine/board/busy_count.h"
#include "engine/core/engine_asset_manager.h"
#include "engine/core/engine_config.h"
#include "engine/core/hooks.h"
#include "engine/core/item_type.h"
#include "engine/core/play_sound.h"
#include "engine/core/power_up_type.h"
#include "engine/level/game_manager.h"
#include "engine/level/settle_hold.h"
#include "game/element_rules/level_event_process.h"
#include "game/element_rules/missile_kind.h"
#include "game/element_rules/remaining_work.h"
#include "game/obstacles/play_clip.h"
#include "platform/motion/tween.h"

namespace game {

using namespace engine;
using GameEnum::itemType;

DESCRIBE(EleFire) {
    using C = EleFire;
    c.field("SpreadDelay", &C::SpreadDelay).field("FastSpread", &C::FastSpread).field("IsBlaze", &C::IsBlaze);
    c.field("restless", &C::restless_);
}

namespace {

constexpr int fireItem = 148;

EventSystem& bus() { return EventSystem::Instance(); }
const KwMapData& map() { return KwMapData::Instance(); }

// Pieces that a kind burns besides plain ones.
struct Appetite {
    bool fruit, randomColors, powerUps;
};
constexpr std::array<Appetite, size_t(EleFire::Kind::count)> appetites{{
    {false, false, false},
    {false, false, false},
    {true, false, true},
    {true, true, false},
    {true, true, false},
}};

bool burns(const Kw_Jewel& piece, Appetite appetite) {
    if (piece.IsBomb || piece.IsLilipad || piece.isMysterBox || piece.isSewageTank || piece.IsDirt ||
        piece.IsBlock() || piece.IsDestroyed || piece.IsLocked() || !piece.AllowMove() || !piece.inView())
        return false;
    const bool fits =
        appetite.powerUps ? piece.powerUpType() != GameEnum::powerUpType::WIND_MILL : piece.PowerUp() == 0;
    return fits && (appetite.fruit || !piece.IsFruit) && (appetite.randomColors || !piece.IsRandom);
}

// What burns is lost: it counts for nothing, and fruit comes anew.
void burn(Kw_Jewel& piece) {
    if (piece.IsFruit) ++KwMapData::Instance().BananaLeft;
    EngineAssetManager::Instance().ShowEffect("burnAway", piece.object().position());
    piece.DestroyJewel(false, false);
    bus().PushSynchronizationEvent("EVENT_GAMEMANAGER_ONJEWELMOVE");
}

// Row by row from below.
std::vector<EleFire*> all() {
    std::vector<EleFire*> found;
    const Level& level = *GameManager::current->level;
    for (int row = 0; row < level.Rows; ++row)
        for (int column = 0; column < level.Columns; ++column)
            if (auto* fire = dynamic_cast<EleFire*>(level.GetMiddleBlockAtLocation(column, row));
                fire && fire->isOn())
                found.push_back(fire);
    return found;
}

bool isTorch(const EleFire* fire) { return fire->itemType == itemType::FIREBASKET; }

// Enough of the board burns already.
bool isFull() {
    const auto fires = int(std::ranges::count_if(all(), std::not_fn(isTorch)));
    const int share = map().availableGirdCount > 0 ? fires * 100 / map().availableGirdCount : 0;
    return share >= int(Engine::Instance().engineConfig.Get("FireSpreadThreshold"));
}

// Of the present move.
using Kinds = std::array<bool, size_t(EleFire::Kind::count)>;
Kinds putOut{};
SequenceHandle spreading;

Sequence spreadAtRest() {
    co_await until([] { return GameManager::current->isPlayersTurn(); });
    if (GameManager::current->GameMode() != GameEnum::GameModes::Play) co_return;
    constexpr float untilItIsSeen = 0.35f;
    const SettleHold still;
    Kinds done = putOut;
    for (EleFire* fire : all()) {
        if (!fire->isDue()) continue;
        bool& ofItsKind = done[size_t(fire->kind())];
        ofItsKind = ofItsKind || fire->Spread();
        fire->StartAgain();
    }
    bus().PushSynchronizationEvent("EVETN_IS_FIRE_TARGET_UPDATE");
    co_await seconds(untilItIsSeen);
}

// Torches wait as long as there is a fire that can spread.
void moveBegins(LevelEventProcess& host, const Payload&) {
    putOut = {};
    std::vector<EleFire*> fires = all();
    const auto spreads = [](const EleFire* fire) { return !isTorch(fire) && fire->CanFireMove(); };
    const bool fireMoves = std::ranges::any_of(fires, spreads);
    std::erase_if(fires, [&](const EleFire* fire) { return fireMoves ? !spreads(fire) : !isTorch(fire); });
    for (EleFire* fire : fires) fire->MoveBegins();
    if (std::ranges::any_of(fires, &EleFire::isDue) && !spreading.running())
        spreading = host.start(spreadAtRest());
}

const ElementEvents events = {{"EVENT_PROCESS_AFTER_MOVE", moveBegins}};
const MissileKind missiles({itemType::FIRE}, livesOf);
const RemainingWork work({itemType::FIRE}, livesOf);

}  // namespace

bool EleFire::CanFireMove() const {
    for (const KwVector2Int offset : GameDefine::NEIGHBOR_OFFSET) {
        const Kw_Jewel* piece =
            askPieces(&PoolManager::GetJewelAtLocationInView, column + offset.x, row + offset.y);
        if (piece && piece->PowerUp() == 0 && !piece->IsFruit && !piece->IsRandom) return true;
    }
    return false;
}

// --- its moves ---

void EleFire::MoveBegins() {
    counter_ = std::min(counter_ + 1, SpreadDelay);
    showCounter();
}

void EleFire::StartAgain() {
    counter_ = 0;
    showCounter();
}

void EleFire::showCounter() {
    if (restless_) restless_->setActive(isOn() && counter_ >= SpreadDelay - 1);
}

SavedState EleFire::GetStateData() const {
    SavedState state = EleCrate::GetStateData();
    state.set("counter", counter_);
    return state;
}

void EleFire::SetStateData(const SavedState& state) {
    EleCrate::SetStateData(state);
    counter_ = std::clamp(state.getInt("counter", 0), 0, SpreadDelay);
    showCounter();
}

void EleFire::DestoryCallBack() { putOut[size_t(kind())] = true; }

// --- how it spreads ---

std::vector<Kw_Jewel*> EleFire::fuel() const {
    std::vector<Kw_Jewel*> pieces;
    for (const KwVector2Int cell : map().GetNeighborCells(column, row, false))
        if (Kw_Jewel* piece = askPieces(&PoolManager::GetJewelAtLocation, cell.x, cell.y);
            piece && burns(*piece, appetites[size_t(kind())]))
            pieces.push_back(piece);
    return pieces;
}

bool EleFire::Spread() {
    const Kind own = kind();
    if (own == Kind::blaze) {
        if (fuel().empty()) return false;
        LevelEventProcess::current->start(BlazeSpread());
        return true;
    }
    if (!isTorch(this) && isFull()) return false;
    const std::vector<Kw_Jewel*> pieces = fuel();
    if (pieces.empty()) return false;
    playClip(object(), "Spread");
    if (own == Kind::inferno || own == Kind::bigTorch) {
        playSound(own == Kind::inferno ? "CreateFire1" : "CreateFire2");
        for (Kw_Jewel* piece : pieces) burn(*piece);
        return true;
    }
    // They come in random order.
    const KwVector2Int cell = pieces.front()->GetCurPos();
    playSound("CreateFire1");
    burn(*pieces.front());
    bus().PushSynchronizationEvent("EVENT_ADD_BLOCK", fireItem, cell.x, cell.y);
    Block* fire = askLevel(&Level::GetMiddleBlockAtLocation, cell.x, cell.y);
    // It leaps over.
    if (Object* flame = fire ? fire->object().child("Body") : nullptr) {
        constexpr float leapTime = 0.3f;
        flame->setPosition({object().position().xy(), flame->position().z});
        moveLocalTo(*flame, Vec2{}, leapTime).ease(Ease::outBack);
    }
    return true;
}

// From each piece that it burns it goes on to those around.
Sequence EleFire::BlazeSpread() {
    constexpr int rounds = 4;
    constexpr float interval = 0.1f;
    const BusyCount piecesStand(&KwMapData::eventCountSkipJewelUpdate);
    const SettleHold still;
    playSound("CreateFire1");
    std::vector<KwVector2Int> around = map().GetNeighborCells(column, row, false);
    for (int round = 0; round < rounds; ++round)
        for (size_t i = 0; i < around.size(); ++i) {
            const KwVector2Int cell = around[i];
            Kw_Jewel* piece = askPieces(&PoolManager::GetJewelAtLocation, cell.x, cell.y);
            if (!piece || !burns(*piece, appetites[size_t(Kind::blaze)])) continue;
            burn(*piece);
            around = map().GetNeighborCells(cell.x, cell.y, false);
            co_await seconds(interval);
        }
}

}  // namespace game
