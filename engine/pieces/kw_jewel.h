// The piece of the board: one coloured jewel, perhaps with a power-up, and the base of everything else that
// falls like one. Pieces are pooled: a cleared one is switched off and comes back as another. Its operations
// are spread over files by topic: kw_jewel.cpp (life), jewel_look.cpp (pictures, clips, hints),
// jewel_fall.cpp, jewel_hit.cpp, jewel_power_up.cpp, jewel_fire.cpp, jewel_color.cpp. What a power-up does
// when it goes off is in power_ups/, a source for each kind.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/board/ele_base.h"
#include "engine/pieces/hit_args.h"
#include "engine/rules/cell_chain.h"
#include "platform/drawing/sprite_renderer.h"
#include "platform/motion/clip_player.h"
#include "platform/motion/state_machine.h"
#include "platform/motion/tween.h"

namespace engine {

class DropPathInfo;
class Kw_DropMove;
class Kw_Teleporter;

// How a piece is made into a power-up.
struct PowerUpMaking {
    bool IsLeavesSpread = false;
    bool appearEffect = true;
    bool collect = false;    // the old piece counts for the level's targets
    bool spawn = false;      // as part of a deal, without a sound
    bool newObject = false;  // another piece takes its place, out of a burst of light
};

class Kw_Jewel : public EleBase {
    COMPONENT(Kw_Jewel, EleBase)
  public:
    // --- parts of the template; any may be missing ---
    Ref<Object> JewelPic, dyeGo, dyeStarGo, missile, pow, darts, flyTNT, Gold;
    Ref<Object> HorizontalSilver, VerticalSilver;
    Ref<Object> OrbBarEffect, Windwill, RandomColorEffect, IceShell;
    Ref<Object> Tips;              // lights it up while the hint points at it
    Ref<Object> Twinkle;           // shown now and then while it rests; hides itself
    Ref<ClipPlayer> JewelTipsAni;  // plays the piece's named clips on its own object
    Ref<StateMachine> animator;    // with "beHit", "lev", "idle_ran"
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
    bool isDyeChanged = false;
    bool showCollectMissionEffect = true;
    bool canBeAttackByWindmill = true;
    bool inView_mulDiaply = true;  // on the screen that is shown
    bool inResetCache = false;
    bool isFakeJewel = false;  // shown by a teleporter while a real piece passes
    int missileCount = 1, flyTntCount = 1;
    int targetPowerUp = 0;                      // that a colour bomb or a dye gives to its targets
    std::vector<LifeRef<Kw_Jewel>> targetList;  // of a colour bomb or a dye, while they are on the board
    // Told at the start of DestroyJewel, then forgotten.
    std::vector<std::function<void()>> JewelBeDestroyEvent;

    // --- falling; speeds in cells a second, negative whatever the direction ---
    GameEnum::moveDir moveDir{};
    float velocity = 0;
    float velocity_initial = 0;  // after a stop
    float gravity = 0;
    bool movingAtCell = false;  // reached its cell in this frame
    // Set by the maker of a new piece, which then looks once for the piece ahead.
    bool GenerateByGamemanager = false, GenerateByTeleporter = false;
    LifeRef<Kw_Jewel> forwardJewel;  // the piece ahead on the same path
    Ref<Kw_Teleporter> ThroughTeleporter;
    Ref<Kw_DropMove> TeleporterFakeJewel;

    // --- life (kw_jewel.cpp) ---
    void onCreate() override;
    void onEnable() override;
    void onDisable() override;
    void SetCoordinate(int pCol, int pRow);
    void SetItemConfig(std::shared_ptr<N_ItemConfig> config);  // shared, not copied
    void SetColor(std::string_view colorName);
    KwVector2Int GetCurPos() const override { return {column, row}; }
    bool IsBlock() const { return _itemConfig && _itemConfig->IsFallingBlock(); }
    bool isNormal() const;  // a plain jewel
    bool inView() const;
    bool AllowMove() const { return allowMove_; }
    void SetAllowMove(bool allow, bool record);
    bool beingAttackByWindmill() const { return beingAttackByWindmill_; }
    void setBeingAttackByWindmill(bool value);
    // It was made for this planned way and forgets it where it leaves it.
    void SetFuuuPath(std::shared_ptr<DropPathInfo> info);
    SavedState GetStateData() const override;
    void SetStateData(const SavedState& state) override;

    // --- look (jewel_look.cpp) ---
    void UpdatePic();
    void ResetRenderList();  // after parts were added or taken away
    void SetJewelPicVisiable(bool visible);
    void ResetScale();
    void PlayAni(std::string_view clip);
    void PlayResetAni() { PlayAni("JewelNormal_A"); }
    void UpdateSortingOrder_Hint(bool isbeyond_hint);  // above the hint's overlay or back
    void SetJewelMaxAni();                             // in front of its neighbours, for a swap
    void ResetJewelMaxAniTips();                       // and back
    void SetJewelMinAni() { ResetJewelMaxAniTips(); }
    void SetSpriteMaskInteraction(MaskInteraction interaction);
    // Hidden by masks until it has reached the place: out of a teleporter, or into the board.
    void OnTeleport(GameEnum::moveDir dir, Vec3 targetPos);
    void OnDropCallBack(GameEnum::moveDir dir, Vec3 targetPos) { OnTeleport(dir, targetPos); }
    void SpawnEffect();  // fades away and is switched off, for a deal
    void OnTouch() { glow(true, touchGlowRate); }
    void OnTouchRelease() { glow(false, touchGlowRate); }
    void SetJewelTipsAni();  // the idle hint points at it
    void HideTipes();

    // --- fall (jewel_fall.cpp) ---
    void onUpdate() override;
    KwVector2Int GetNextFallPositionGravity() const;
    bool IsJewelLanded() const;  // rests, and has nowhere to fall
    bool IsCellLock() const;
    bool IsLocked() const { return iceShellLevel_ > 0 || IsCellLock(); }
    bool CanDrop() const;
    void StopBounce();
    void ResetMove();

    // --- hits (jewel_hit.cpp) ---
    int hitPoints() const { return hitPoints_; }
    void SetHitPoint(int v, bool beHit, const BeHitInfo& beHitInfo = {});
    void SetShellIceLevel(int level);
    int GetShellIceLevel() const { return iceShellLevel_; }
    // With dontDestory it keeps its cell: something else happens to it there.
    void DestroyJewel(bool dontDestory = false, bool collect = true);
    void DestroySelf() { DestroyJewel(); }
    void Collect();
    bool IsMatchable() const;
    bool IsSpecialJewel() const;
    bool CanBeMissileAttack();
    bool CanBeTrophyChange() const;
    bool CanBeTrophyTarget(std::string_view trophyColor) const;
    bool CanBeBirdTarget() const;

    // --- power-up (jewel_power_up.cpp) ---
    bool Horizontal = true;                   // a line clears its row, not its column
    int PowerUp() const { return powerUp_; }  // the kind it carries
    GameEnum::powerUpType powerUpType() const { return GameEnum::powerUpType(powerUp_); }
    GameEnum::powerUpType GetJewelPowerUp() const;       // the kind it counts as
    void setPowerUp(int kind);                           // the kind alone; also stamps the time of its making
    double PowerUpTime() const { return powerUpTime_; }  // in seconds of game time
    void setPowerUpTime(double seconds) { powerUpTime_ = seconds; }
    // Turns it into a power-up with all that shows. When another piece took its place, the answer is that one
    // and this one is gone.
    Kw_Jewel* SetPowerUp(int kind, bool horizontal, const PowerUpMaking& how = {});
    void ResetPowerUp();       // back to a plain piece
    void UpdateJewelSprite();  // shows the picture of its kind
    bool IsPowerupCanBeTap() const;
    // Shows an effect on it for that long.
    Object* AddEffect(std::string_view key, float time);

    // --- for what it does when it goes off (power_ups/) ---
    bool isColorBomb() const { return color == "orb"; }
    Vec3 cellPosition() const { return {float(column), float(row)}; }
    const std::string& originalColor() const { return originalColor_; }  // of its template
    // Lets what else is in the cell feel the hit, and what is around it.
    void reportHit(const JewelHit& hit, bool neighbors, bool isEffectHit);
    void score();

    // --- change of colour (jewel_color.cpp) ---
    // `changed` is called when the picture changes; not at all when it has that colour already.
    void ChangeJewelColor(std::string_view colorName, std::function<void()> changed = {});
    // Of a bubble: its colour and picture. Without a name it takes a colour that makes no line, once the
    // board rests.
    void SetColorToChangeJewel(std::string_view colorName);
    void SetRandomColor(std::string_view colorName);

    // --- what kinds of falling elements change ---
    virtual void OnHit(const JewelHit& hit);
    virtual void AddShatterEffect(std::string_view colorName = {}, bool isEffectHit = false);
    virtual void OnSetHitPoint(int, bool /*beHit*/, const BeHitInfo&) {}
    virtual void DestoryCallBack(int c, int r);
    virtual void ShowRoot(bool) {}
    virtual void OnHitPointChange(int) {}
    virtual void OnLanded();
    virtual bool MissileAttackEle() { return true; }
    virtual void GetEleTargetNumAndType(int&, int&, GameEnum::TargetType&) const {}
    virtual bool CanBeSwaped() const { return true; }
    virtual void OnHitCallBack(int, const BeHitInfo&) {}
    virtual void OnDestroyCallBack() {}
    virtual std::string GetTargetString() const { return {}; }
    virtual void OnSetCoordinate(int, int, int, int) {}
    virtual bool CanBeHitByNeighbor() const { return isSewageTank || IsDirt || IsLilipad || isMysterBox; }
    virtual float GetWaitDestoryTime() const { return 0; }
    virtual void OnBounce() {}
    virtual float DestroyUntilLanded() { return 0; }
    // Asked once for each hit that reaches it. Kinds with lives of their own count them here, and let only
    // the last one through.
    virtual bool CanBeHit(const BeHitInfo&, int /*mortalStrikeIndex*/) { return true; }
    virtual void OnDroping() {}
    virtual void OnDropingEnd() {}

  private:
    static constexpr float touchGlowRate = 2, hintGlowRate = 0.25f;  // brightness a second

    void forgetPath();
    void resetLook();
    void twinkle();
    void glow(bool on, float rate);
    Sequence endHint();
    Sequence waitBehindMask(GameEnum::moveDir dir, Vec3 targetPos);
    Sequence fadeAway();

    bool leaveBoardAsFruit();
    bool exitIsHeld() const;
    void chooseNextMove();
    void startMove(KwVector2Int next);
    void land();
    void playLandingClip();
    void travel();
    const Kw_Jewel* findPieceInWay();
    void leaveCell(bool waits, bool arrived);
    Vec3 placeAfterArrival(Vec3 moved);
    Kw_Jewel* findPieceAhead() const;
    bool followsPieceAhead() const;

    Kw_Jewel* PowerUpCreateNewGo(int kind, bool horizontal, const PowerUpMaking& how);
    void PowerUpInCurrentGo(int kind, bool horizontal, const PowerUpMaking& how);

    bool withstands(const JewelHit& hit);
    void hitBlockLike(const JewelHit& hit);
    void passHitToCell();
    void startClearing(const JewelHit& hit);
    Sequence OnHitEffect(JewelHit hit);
    Sequence ProcessLastHit(JewelHit hit);
    Sequence clearPlain(JewelHit hit);
    void changePicture(std::function<void()> change);
    Sequence takeRandomColor();

    std::string originalColor_;
    int powerUp_ = 0;
    double powerUpTime_ = 0;
    int hitPoints_ = 2;
    int iceShellLevel_ = 0;
    bool allowMove_ = true;
    bool beingAttackByWindmill_ = false;
    bool collected_ = false;
    bool powerUpDestroy_ = false;  // a power-up taken away without being destroyed
    std::shared_ptr<DropPathInfo> fuuuPath_;
    KwVector2Int leavingCell_{-1, -1};
    std::vector<Ref<Renderer>> renderers_;
    std::vector<Ref<Object>> effects_;
    SequenceHandle maskSequence_, hintSequence_;
    TweenHandle glow_, fade_;
};

}  // namespace engine
