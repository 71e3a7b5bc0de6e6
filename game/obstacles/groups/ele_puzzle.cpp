#include "game/obstacles/groups/ele_puzzle.h"

#include "engine/core/engine_asset_manager.h"
#include "engine/core/item_type.h"
#include "engine/core/play_sound.h"
#include "engine/core/target_type.h"
#include "engine/level/game_manager.h"
#include "engine/level/settle_hold.h"
#include "game/element_rules/each_element.h"
#include "game/element_rules/level_event_process.h"
#include "game/obstacles/play_clip.h"
#include "platform/base/random.h"
#include "platform/motion/tween.h"
#include "platform/scene/world.h"

namespace game {

using namespace engine;
using GameEnum::puzzelType;

DESCRIBE(ElePuzzle) { c.field("Replacement", &ElePuzzle::Replacement).field("frame", &ElePuzzle::frame_); }

namespace {

EventSystem& bus() { return EventSystem::Instance(); }

template <class Visit>
void eachPuzzle(Visit visit) {
    eachElement(*GameManager::current->level, [&](EleBase& element, GameEnum::itemType type) {
        if (type == GameEnum::itemType::PUZZLE) visit(static_cast<ElePuzzle&>(element));
    });
}

}  // namespace

bool PuzzleHandle::IsAllPuzzleSolved() {
    bool solved = true;
    eachPuzzle([&](const ElePuzzle& piece) { solved = solved && piece.IsResolved(); });
    return solved;
}

void PuzzleHandle::OnPuzzleResolve(const ElePuzzle& last) {
    std::vector<ElePuzzle*> group;
    eachPuzzle([&](ElePuzzle& piece) {
        if (piece.group() == last.group()) group.push_back(&piece);
    });
    if (!std::ranges::all_of(group, &ElePuzzle::IsResolved)) return;
    playSound("PuzzleRevealSound");
    for (ElePuzzle* piece : group) piece->Reveal();
}

// Pictures that lie on their side are those of others.
bool ElePuzzle::lies() const { return puzzelType(itemConfig()->lev) == puzzelType::puzzle32; }

ElePuzzle::Group ElePuzzle::group() const {
    const auto* own = dynamic_cast<const PuzzleItemConf*>(itemConfig()->dynamicValue.get());
    return {puzzelType(itemConfig()->lev), own ? own->dynamicId : -1};
}

HitRule ElePuzzle::hitRule() const {
    return {.ropesProtect = false,
            .handsOn = false,
            .blowTakesAll = false,
            .effectCountsOnce = false,
            .beside = HitRule::Beside::always,
            .pauseAfter = HitRule::none};
}

void ElePuzzle::SetItemConfig(const N_ItemConfig&) {
    constexpr int turnsAround = 4;
    SetLives(Random::shared().range(1, turnsAround));
}

void ElePuzzle::showLives() {
    const puzzelType type = lies() ? puzzelType::puzzle23 : puzzelType(itemConfig()->lev);
    spriteRenderer_->picture = Picture(concat(enumName(type), "_", itemConfig()->externdValue));
    const bool inFrame = HitLives > 0;
    frame_->setActive(inFrame);
    constexpr Vec2 small{0.84f, 0.84f}, whole{1.01f, 1.01f};  // without a gap to the next one
    constexpr Color dull{0.9f, 0.92f, 1, 1};
    Object& tile = spriteRenderer_->object();
    tile.setLocalRotation(degrees());
    tile.setLocalScale(inFrame ? small : whole);
    spriteRenderer_->color = inFrame ? dull : Color();
}

// The two in the middle column of a picture of nine stay free.
void ElePuzzle::AddCirrus(Block* cirrus, int lev) {
    const int tile = itemConfig()->externdValue;
    const bool ofNine = puzzelType(itemConfig()->lev) == puzzelType::puzzle33;
    if (!ofNine || (tile != 4 && tile != 7)) EleCrate::AddCirrus(cirrus, lev);
}

void ElePuzzle::OnHit(const BlockHit& hit) {
    if (!turning_.running() && TakesHit(hit)) turning_ = start(Rotate());
}

Sequence ElePuzzle::Rotate() {
    const SettleHold still;
    constexpr float turnTime = 0.5f;
    playSound("PuzzleTurnSound");
    playClip(object(), "Turn");
    co_await turnTo(spriteRenderer_->object(), degrees() + 90, turnTime);
    SetLives(HitLives - 1);
    if (HitLives > 0) co_return;
    playClip(object(), "Solve");
    EngineAssetManager::Instance().ShowEffect("puzzleSolved", object().position());
    playSound("PuzzleOneOkSound");
    bus().PushSynchronizationEvent("UPDATE_TARGET_NUMBER", &object(), GameEnum::TargetType::Puzzle);
    PuzzleHandle::OnPuzzleResolve(*this);
}

void ElePuzzle::Reveal() {
    EngineAssetManager::Instance().ShowEffect("puzzleReveal", object().position());
    playClip(object(), "Reveal");
    if (Replacement == "Crate") start(becomeCrate());
}

// After the player has seen the whole picture.
Sequence ElePuzzle::becomeCrate() {
    const SettleHold still;
    constexpr float shown = 0.7f;
    constexpr int crate = 140;
    co_await seconds(shown);
    bus().PushSynchronizationEvent("EVENT_ADD_BLOCK", crate, column, row);
    EngineAssetManager::Instance().ShowEffect("crateBreak", object().position());
    destroy(&object());
}

void ElePuzzle::SetStateData(const SavedState& state) {
    SetLives(std::clamp(state.getInt("HitLives", HitLives), 0, 3));
}

}  // namespace game
