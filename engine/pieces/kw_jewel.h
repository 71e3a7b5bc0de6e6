// The piece of the board: one coloured jewel, perhaps with a power-up, and the base of everything else that
// falls like one. Pieces are pooled: a cleared one is switched off and comes back as another. Its operations
// are spread over files by topic: kw_jewel.cpp (life and pictures), jewel_fall.cpp, jewel_hit.cpp,
// jewel_power_up.cpp, jewel_fire.cpp, jewel_color_bomb.cpp, jewel_fly_tnt.cpp, jewel_dye.cpp.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/board/cell_chain.h"
#include "engine/board/ele_base.h"
#include "engine/pieces/hit_args.h"
#include "platform/drawing/renderer.h"

namespace engine {

class AnimatorHandle;
class DropPathInfo;
class Kw_DropMove;
class Kw_Teleporter;

class Kw_Jewel : public EleBase {
    COMPONENT(Kw_Jewel, EleBase)
  public:
    // --- parts of the template; any may be missing ---
    Ref<Object> JewelPic, dyeGo, dyeStarGo, missile, pow, darts, flyTNT, Gold;
    Ref<Object> HorizontalSilver, VerticalSilver;
    Ref<Object> OrbBarEffect, Windwill, Tips, RandomColorEffect;
    Ref<Object> JewelTipsAniObj;  // what the clips below move
    Ref<Component> JewelTipsAni;  // clip player with the piece's named clips
    Ref<Component> animator;      // state machine with "beHit", "lev", "idle_ran"
    Ref<AnimatorHandle> animatorHandle;
    bool IsBomb = false, IsDirt = false, IsFruit = false, IsLadybird = false, IsOwl = false;
    bool IsLilipad = false, IsRandom = false, isMysterBox = false, isMysterBoxVoice = false,
         isSewageTank = false;
    bool IsCutOff = true;

    // --- identity and cell ---
    int id = 0;         // unique for each piece object; 0 is no piece
    std::string color;  // a colour's name, or "orb", "laser", "powerup", "random"; also the object's tag
    int column = -1, row = -1;  // -1, -1 off the board; changed by SetCoordinate alone
    static inline int counter = 0;
    static inline std::vector<int> JewelLockIds;  // while not empty, no piece counts as landed

    // --- state of this life ---
    bool IsActive = false;  // the object is switched on
    bool inMatch = false;
    bool willBeDestroy = false;  // chosen for clearing
    bool isToghtering = false;   // gathering into a power-up
    bool IsPoweruping = false;   // a match turns it into a power-up
    bool IsDestroyed = false;
    bool IsLanded = false;
    bool IsBouncing = false;
    bool moving = false;
    bool swiping = false;
    bool beDyeTarget = false;
    bool orbShooting = false;  // a colour bomb's shot is on its way
    bool IsButterflyAttack = false;
    bool IsEjecting = false;
    int EjectIndex = -1;
    bool inCombinBoom = false;
    bool isDyeChanged = false;
    bool is_double_click = false;
    bool showCollectMissionEffect = true;
    bool canBeAttackByWindmill = true;
    bool inView_mulDiaply = true;  // on the screen that is shown
    bool inResetCache = false;
    bool isBusing = false;
    bool IsCompensateDrop = false;
    bool isFakeJewel = false;  // shown by a teleporter while a real piece passes
    GameEnum::powerUpType fuuuMatchType{};
    int missileCount = 1, flyTntCount = 1;
    int targetPowerUp = 0;
    std::vector<std::function<void()>>
        JewelBeDestroyEvent;  // told at the start of DestroyJewel, then forgotten
    std::function<void()> changeColorComplet;

    // --- falling ---
    GameEnum::moveDir moveDir{};
    Vec3 velocity, gravity, gravityAdd;
    Vec3 startVelocity{0, -5, 0}, startGravity, velocity_initial;
    float velocity_Max = -20;
    float distance_drop_Min = 1.5f, distance_drop_Max = 2.5f;
    float distance_sidedrop_Min = 1.1f, distance_sidedrop_Max = 1.4f;
    float gravityRegion = -50;
    float downTime = 0;
    bool IsDecay = false, speedAdd = true, movingAtCell = false;
    bool GenerateByGamemanager = false, GenerateByTeleporter = false;
    int MoveCoverColumn = -1, MoveCoverRow = -1;
    KwVector2Int nextFallPosition;
    Ref<Kw_Jewel> forwardJewel;  // the piece ahead on the same path
    Ref<Kw_Teleporter> ThroughTeleporter;
    Ref<Kw_DropMove> TeleporterFakeJewel;

    // Shakes of colour bomb and dye.
    float ShakeTime1 = 1.2f, ShakeX1 = 0.04f, ShakeY1 = 0.04f;
    float ShakeTime2 = 1, ShakeX2 = 0.5f, ShakeY2 = 0.5f;
    int ShakeNum1 = 30, ShakeNum2 = 15;
    float OrbDestroyEffectWait = 0.2f;
    float RandomColorTimeIn = 0.2f, RandomColorTimeOut = 0.2f, RandomColorAlpha = 0.5f;

    // --- life (kw_jewel.cpp) ---
    void onCreate() override;
    void onEnable() override;
    void onDisable() override;
    void onUpdate() override;
    void SetCoordinate(int pCol, int pRow);
    void SetItemConfig(std::shared_ptr<N_ItemConfig> config);  // shared, not copied
    void SetColor(std::string_view colorName);
    KwVector2Int GetCurPos() const override { return {column, row}; }
    bool IsBlock() const;   // a falling obstacle
    bool isNormal() const;  // a plain jewel
    bool inView() const;
    bool AllowMove() const { return allowMove_; }
    void SetAllowMove(bool allow, bool record);
    bool beingAttackByWindmill() const { return beingAttackByWindmill_; }
    void setBeingAttackByWindmill(bool value);
    void SetFuuuPath(std::shared_ptr<DropPathInfo> info);
    SavedState GetStateData() const override;
    void SetStateData(const SavedState& state) override;

    void UpdatePic();
    void ResetRenderList();
    void SetJewelPicVisiable(bool visible);
    void ResetScale();
    void PlayResetAni();
    void UpdateSortingOrder_Hint(bool isbeyond_hint);
    void SetSpriteMaskInteraction(MaskInteraction interaction);
    void OnTeleport(GameEnum::moveDir dir, Vec3 targetPos);
    void OnDropCallBack(GameEnum::moveDir dir, Vec3 targetPos);
    void SpawnEffect();
    void SpawnEffectReset();

    // --- power-up (jewel_power_up.cpp) ---
    bool Horizontal = true;  // a line clears its row, not its column
    int PowerUp() const { return powerUp_; }
    GameEnum::powerUpType powerUpType() const { return GameEnum::powerUpType(powerUp_); }
    void setPowerUp(int kind);  // also stamps the time of its making
    double PowerUpTime() const { return powerUpTime_; }

    // --- hits (jewel_hit.cpp) ---
    int hitPoints() const { return hitPoints_; }
    void SetHitPoint(int v, bool beHit, const BeHitInfo& beHitInfo = {});
    void SetShellIceLevel(int level);
    int GetShellIceLevel() const { return iceShellLevel_; }
    void DestroyJewel(bool dontDestory, int _powerup, bool _horizontal, bool _collect);
    void DestroySelf() { DestroyJewel(false, 0, false, true); }
    void Collect();
    bool IsMatchable() const;
    bool IsSpecialJewel() const;
    bool CanBeMissileAttack();
    bool CanBeTrophyChange() const;
    bool CanBeTrophyTarget(std::string_view trophyColor) const;
    bool CanBeBirdTarget() const;

    // --- what kinds of falling elements change ---
    virtual void OnHit(const JewelHit& hit);
    virtual void AddShatterEffect(std::string_view colorName, bool isEffectHit);
    virtual void OnSetHitPoint(int, bool /*beHit*/, const BeHitInfo&) {}
    virtual void DestoryCallBack(int c, int r);
    virtual void ShowRoot(bool) {}
    virtual void OnHitPointChange(int) {}
    virtual void OnLanded();
    virtual bool MissileAttackEle() { return true; }
    virtual void GetEleTargetNumAndType(int&, int&, GameEnum::TargetType&) const {}
    virtual bool CanBeSwaped() const { return true; }
    virtual bool CanBeMatched() const { return true; }
    virtual void OnHitCallBack(int, const BeHitInfo&) {}
    virtual void OnDestroyCallBack() {}
    virtual std::string GetTargetString() const { return {}; }
    virtual void OnSetCoordinate(int, int, int, int) {}
    virtual bool CanBeHitByNeighbor() const { return isSewageTank || IsDirt || IsLilipad || isMysterBox; }
    virtual float GetWaitDestoryTime() const { return 0; }
    virtual void OnBounce() {}
    virtual float DestroyUntilLanded() { return 0; }
    virtual bool CanBeHit(const BeHitInfo&, int /*mortalStrikeIndex*/) const { return true; }
    virtual void OnDroping() {}
    virtual void OnDropingEnd() {}

  private:
    int powerUp_ = 0;
    double powerUpTime_ = 0;  // in seconds of game time
    int hitPoints_ = 2;
    int iceShellLevel_ = 0;
    Ref<Object> iceShell_;
    bool allowMove_ = true;
    bool beingAttackByWindmill_ = false;
    bool collected_ = false;
    bool powerUpDestroy_ = false;             // a power-up taken away without being destroyed
    std::shared_ptr<DropPathInfo> fuuuPath_;  // the planned refill path it follows
    std::vector<Ref<Renderer>> renderers_;
    std::vector<Ref<Object>> effects_;
    SequenceHandle maskSequence_, touchSequence_;
};

}  // namespace engine
