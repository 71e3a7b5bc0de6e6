// The gem vault: levels bring pickaxes, each breaks a brick, and the gems behind the bricks open five gates,
// one after the other, with a chest behind each. The wall is in gem_vault_wall.h. Whatever a blow decides is
// stored in its frame; the window shows it afterwards.
#pragma once

#include "engine/core/singleton.h"
#include "engine/core/stored_value.h"
#include "game/events/gem_vault/gem_vault_wall.h"

namespace game {

class GemVaultData : public engine::Singleton<GemVaultData> {
  public:
    static constexpr int stages = 5, firstPickaxes = 2;

    engine::Stored<int> pickaxeCount{"GemVault_PickaxeCount", firstPickaxes, {0, 100'000}};
    engine::Stored<int> stage{"GemVault_Stage", 0, {0, stages}};  // gates that are open
    engine::Stored<int> guideWasShown{"GemVault_ShowedGuide"};    // the player has looked into it
    // A new period has begun while this vault still had chests or could be dug: it stays until its window
    // closes.
    engine::Stored<int> delayReset{"GemVault_DelayReset"};

    GemVaultWall wall();  // of the present stage; none behind the last one

    // What a blow has done.
    struct Dug {
        std::vector<int> bricks;
        std::vector<GemVaultRectangle> gems;  // that are free now
        bool opensGate = false;               // they were the last ones: the next stage has begun
    };
    Dug breakBrick(int brick);  // for a pickaxe; nothing without one, or when there is no brick

    bool canRevealAll() const;  // there are pickaxes for all that is left of all walls
    Dug revealAll();            // the rest of this wall; costs nothing

    bool isAwardClaimed(int chest) const;
    bool canClaimAward(int chest) const { return chest < stage && !isAwardClaimed(chest); }
    int unclaimedAwardCount() const;
    void claimAward(int chest);

    int addPickaxes(int count);  // answers how many; after a new period has begun they are for its vault
    bool canDig() const { return stage < stages && pickaxeCount > 0; }
    bool isComplete() const { return stage == stages && unclaimedAwardCount() == 0 && delayReset == 0; }
    bool isOver() const;  // its time, or that of its period

    void beginPeriod();
    void endPeriod();  // the window of a vault whose time is over has closed
    void reset();

  private:
    Dug store(const GemVaultWall& wall, Dug dug);

    engine::Stored<std::string> brokenBricks_{"GemVault_NotAliveBricks"};
    engine::Stored<std::string> gemsLeft_{"GemVault_AliveGem"};         // their codes
    engine::Stored<std::string> claimedAwards_{"GemVault_AwardIsGet"};  // 1 for each chest that was taken
    engine::Stored<int> nextPickaxes_{"GemVault_NextPickaxeCount", 0, {0, 100'000}};
};

}  // namespace game
