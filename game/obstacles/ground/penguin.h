// A penguin under the ice. As soon as its cells are free of ice and of ice carvings, it wakes up and flies to
// its target.
#pragma once

#include "engine/board/laid_element.h"
#include "platform/scene/object.h"

namespace game {

class Penguin : public engine::LaidElement {
    COMPONENT(Penguin, LaidElement)
  public:
    void init(int c, int r, std::shared_ptr<engine::ItemConfig> config) override;
    engine::Cell currentCell() const override { return cell_; }  // its lower left one
    bool isGone() const override { return collected_; }

    // To all of them: what lay over that cell has gone; ice has come, become thinner or gone somewhere.
    static void uncovered(engine::Cell cell);
    static void iceChanged();

    bool covers(engine::Cell cell) const;

  private:
    void collectIfUncovered();
    void showUnderIce();  // or hides it, as long as a carving stands over it
    enum class Above { nothing, ice, carving };
    Above above() const;
    Sequence wake();

    engine::Cell cell_;
    bool collected_ = false;
    Ref<Object> penguinPicture_, penguinGroundPicture_;  // awake, and frozen
};

}  // namespace game
