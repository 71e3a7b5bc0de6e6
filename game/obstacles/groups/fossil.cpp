// A fossil lies buried below tufts of grass, one on each of its cells. They take the hits; with the last of
// them it is dug out and flies to its target.
#include "engine/board/level_data.h"
#include "engine/board/live_level.h"
#include "engine/core/play_sound.h"
#include "engine/level/parts/matches.h"
#include "engine/level/tell_level.h"
#include "game/element_rules/missile_kind.h"
#include "game/element_rules/remaining_work.h"
#include "game/obstacles/crate.h"
#include "game/obstacles/fly_target.h"
#include "items/fossilCover_type.h"
#include "platform/base/log.h"
#include "platform/scene/world.h"

namespace game {

using namespace engine;

class Fossil;

// Its lives are the layers that are left.
class FossilGrass : public Crate {
    COMPONENT(FossilGrass, Crate)
  public:
    Ref<Fossil> fossil;

    void onStart() override;
    void onHit(const BlockHit& hit) override;

  protected:
    void playHitSound() const override { playSound("HighCloudHitSound", SoundWay::repeat); }
    void onBroken() override;
};

class Fossil : public Crate {
    COMPONENT(Fossil, Crate)
  public:
    void onStart() override;
    void onDestroy() override;
    void onHit(const BlockHit&) override {}
    void setLocation(int column, int row) override;
    bool coversManyCells() const override { return true; }
    void readState(const SavedState& state) override;
    SavedState stateData() const override;

    size_t tuftsLeft() const;
    void collectWhenBare();  // one is gone

  protected:
    void init(const ItemRecord*) override { spriteRenderer_->picture = Picture(itemConfig()->icon); }

  private:
    static std::string savedKey(const ItemConfig::FootprintCell& cell) {
        return concat("fossilGrassLives", cell.column, cell.row);
    }
    void addFossilGrass(int c, int r);
    void collectWhole();

    std::vector<Ref<FossilGrass>> grass_;  // by the cells of its item
};

DESCRIBE(FossilGrass) {}
DESCRIBE(Fossil) {}

namespace {

constexpr int grassItem = 2149;

Board* level() { return builtBoard(); }

const MissileKind missiles({ItemTypes::fossilCover}, livesOf, MissileTier::obstacles, nullptr,
                           [](const Element& element) {
                               const auto& tuft = static_cast<const FossilGrass&>(element);
                               return tuft.fossil && tuft.fossil->tuftsLeft() == 1;
                           });
const RemainingWork work({ItemTypes::fossilCover}, livesOf);

}  // namespace

// --- the grass ---

// Neighbours are turned differently and lie over each other.
void FossilGrass::onStart() {
    const int turn = (column + row) % 4;
    for (SpriteRenderer* layer : object().getAllInChildren<SpriteRenderer>(true)) {
        layer->object().setLocalRotation(float(turn) * 90);
        layer->order += turn;
    }
}

// Whatever reaches its cell counts.
void FossilGrass::onHit(const BlockHit& hit) {
    if (livesLeft > 1 && hit.blowIndex == -1)
        loseLife();
    else if (livesLeft > 0)
        breakUp(hit.blowIndex);
}

void FossilGrass::onBroken() {
    if (fossil) fossil->collectWhenBare();
}

// --- the fossil ---

void Fossil::setLocation(int column, int row) {
    Crate::setLocation(column, row);
    if (!grass_.empty()) return;
    for (const auto& cell : itemConfig()->footprintCells())
        addFossilGrass(this->column + cell.column, this->row + cell.row);
}

void Fossil::addFossilGrass(int c, int r) {
    const auto made = LevelCell::createItem(grassItem, c, r, false);
    auto* tuft = made ? dynamic_cast<FossilGrass*>(made->block.get()) : nullptr;
    grass_.emplace_back(tuft);
    if (!tuft) return;
    tuft->fossil = this;
    if (level()) level()->setTopBlock(tuft, c, r);
}

// The grass stands where the picture is, which in an editor isn't where the cell is.
void Fossil::onStart() {
    const auto& offset = itemConfig()->displayOffset;
    const Vec2 anchor = object().position().xy() - Vec2{offset[0], offset[1]};
    for (const Ref<FossilGrass>& tuft : grass_)
        if (tuft)
            tuft->object().setPosition(anchor + Vec2{float(tuft->column - column), float(tuft->row - row)});
}

void Fossil::onDestroy() {
    for (const Ref<FossilGrass>& tuft : grass_)
        if (tuft) destroy(&tuft->object());
}

size_t Fossil::tuftsLeft() const {
    return size_t(
        std::ranges::count_if(grass_, [](const auto& tuft) { return tuft && tuft->livesLeft > 0; }));
}

void Fossil::collectWhenBare() {
    if (tuftsLeft() == 0) collectWhole();
}

void Fossil::collectWhole() {
    livesLeft = 0;
    leaveCells();
    const Cell size = itemConfig()->sizeInCells();
    const int area = size.x * size.y;
    auto* flight = object().get<FlyTarget>();
    flight->clip = area == 1                              ? "CollectS"
                   : size.x > 4 || size.y > 4 || area > 7 ? "CollectXL"
                   : area > 3                             ? "CollectL"
                                                          : "CollectM";
    flight->leave();
    tellLevelLater(&LevelMatches::resolveBest);
}

// In a save, the lowest layer of a tuft alone is 0, and -1 stands for none.
SavedState Fossil::stateData() const {
    SavedState state;
    const auto cells = itemConfig()->footprintCells();
    for (size_t i = 0; i < cells.size(); ++i)
        state.set(savedKey(cells[i]), (grass_[i] ? grass_[i]->livesLeft : 0) - 1);
    return state;
}

void Fossil::readState(const SavedState& state) {
    const auto cells = itemConfig()->footprintCells();
    for (size_t i = 0; i < cells.size(); ++i) {
        FossilGrass* tuft = grass_[i].get();
        if (!tuft) continue;
        const int lives = state.getInt(savedKey(cells[i]), tuft->livesLeft - 1) + 1;
        if (lives > 0) {
            tuft->readState({{"HitLives", lives}});
        } else if (tuftsLeft() > 1) {  // without any, nothing would ever dig it out
            if (level()) level()->setTopBlock(nullptr, tuft->column, tuft->row);
            destroyNow(&tuft->object());
        }
    }
}

}  // namespace game
