// Random play with many power-ups: whatever the player does, the board comes to rest and nothing is left
// behind. By hand for longer: RANDOM_PLAY=500 ./game_tests --gtest_filter='RandomPlay*'
// The game of a level and seed that failed: RANDOM_PLAY=9103:227
#include <cstring>

#include "engine/core/power_up_type.h"
#include "engine/pieces/move_des_data.h"
#include "engine/pieces/moving_jewel_manager.h"
#include "game/home/game_event_process.h"
#include "tests/game/played_level.h"

using namespace engine;
using namespace platform;

namespace {

class RandomPlay : public PlayedLevel {
  protected:
    static constexpr int moves = 25;

    RandomPlay() { game::GameEventProcess::Instance().Create(); }
    static int chance(int below) { return Random::shared().range(0, below); }

    // Also of kinds that no match makes.
    void givePowerUps() {
        using enum GameEnum::powerUpType;
        constexpr std::array kinds = {LINE, BOMB, MISSILE, WIND_MILL, DYE, POW, DARTS, FLYTNT};
        const KwMapData& map = KwMapData::Instance();
        for (int i = 0; i < 3; ++i)
            if (Kw_Jewel* piece = controller().level->GetJewel(chance(9), map.bottom + chance(9), true);
                piece && piece->isNormal() && piece->IsLanded && !piece->IsDestroyed && !piece->inMatch &&
                !piece->swiping)
                piece->SetPowerUp(int(kinds[size_t(chance(kinds.size()))]), chance(2) == 0);
    }

    void useBooster() {
        constexpr std::string_view names[] = {"Lightening", "HVHit", "Glove"};
        const std::string_view name = names[chance(3)];
        const int column = chance(KwMapData::Instance().col), row = KwMapData::Instance().bottom + chance(9);
        if (name != "Glove") return controller().processBooster(column, row, name);
        if (Kw_Jewel* piece = controller().level->GetJewel(column, row, true))
            controller().processBooster(piece, name, Actions::Up);
    }

    // One of the possible moves, or a power-up in any direction; none while the board takes no gestures.
    void move() {
        EventSystem::Instance().PushSynchronizationEvent("EVENT_HEADERMOVE_SETMOVE", moves);
        // Its wind blows for a while first, and the player may move meanwhile.
        if (chance(15) == 0) controller().processBooster(0, 0, "Storm");
        if (controller().GameMode() != GameEnum::GameModes::Play || !KwMapData::Instance().allowMove ||
            MovingJewelManager::Instance().IsJewelMoving())
            return;
        if (chance(3) == 0) givePowerUps();
        if (chance(10) == 0) return useBooster();
        std::vector<Kw_Jewel*> powerUps;
        for (Kw_Jewel* piece : PoolManager::Instance()->GetJewels())
            if (piece->IsActive && piece->PowerUp() > 0) powerUps.push_back(piece);
        if (!powerUps.empty() && chance(2) == 0) {
            Kw_Jewel& piece = *powerUps[size_t(chance(int(powerUps.size())))];
            const KwVector2Int cell = piece.GetCurPos() + GameDefine::NEIGHBOR_OFFSET[chance(4)];
            if (Kw_Jewel* other = controller().level->GetJewel(cell.x, cell.y, true))
                return controller().SwipeJewels(piece, *other, false);
        }
        const std::vector<Match> moves = controller().level->GetHintList();
        if (moves.empty()) return;
        const Match& chosen = moves[size_t(chance(int(moves.size())))];
        if (chosen.jewels[0] && chosen.jewels[1])
            controller().SwipeJewels(*chosen.jewels[0], *chosen.jewels[1], false);
    }

    std::string leftBehind() {
        std::string found;
        const auto note = [&](bool wrong, const auto&... what) {
            if (wrong) found += concat(what..., "\n");
        };
        const KwMapData& map = KwMapData::Instance();
        note(map.eventCountSkipJewelUpdate, "a pause of all falls");
        note(map.eventCountSkipJewelSwip, "a pause of all swaps");
        note(map.eventCountSkipNoMoveCheck, "a pause of the search for moves");
        note(map.flyingEleCount, "something in the air");
        note(map.hitingAll || map.IsEffectBombTime || map.isDyeShooting, "an effect of the whole board");
        for (int c = 0; c < map.col; ++c)
            for (int r = 0; r < map.row; ++r) {
                note(MoveDesData::Instance().GetLockMap(c, r), "a locked cell ", c, " ", r);
                const Kw_Jewel* piece = controller().level->GetJewel(c, r, true);
                if (!piece) continue;
                note(piece->object().position() != Vec3{float(c), float(r)}, "a piece beside its cell ", c,
                     " ", r);
                note(piece->inMatch || piece->willBeDestroy || piece->isToghtering || piece->IsPoweruping ||
                         piece->IsDestroyed || piece->orbShooting || piece->beingAttackByWindmill(),
                     "a piece marked for clearing ", c, " ", r);
                note(piece->JewelPic && !piece->JewelPic->active() && piece->PowerUp() == 0,
                     "an invisible piece ", c, " ", r);
                note(piece->color == "powerup" && piece->PowerUp() == 0, "a piece without a colour ", c, " ",
                     r);
                note(piece->swiping || !piece->AllowMove(), "a piece that can't be moved ", c, " ", r);
            }
        return found;
    }

    void play(int level, int seed) {
        SCOPED_TRACE(concat("level ", level, ", seed ", seed));
        restart();
        Clock::shared().moveWallClock(seed * 0.001);  // a level takes its chances from there
        open(level);
        if (controller().level->TimeLimit > 0) return;  // it would end meanwhile
        settle();
        for (int i = 0; i < moves && !HasFailure(); ++i) {
            const std::string before = text();
            move();
            for (int more = i % 2 * 4; more > 0; --more) {  // while the board still moves
                runFrames(1 + chance(40));
                move();
            }
            runFrames(2);
            settle();
            runFrames(30);  // late matches
            settle();
            EXPECT_EQ(leftBehind(), "") << "after move " << i << " from\n" << before << "\nto\n" << text();
        }
    }
};

}  // namespace

TEST_F(RandomPlay, LeavesNothingBehind) {
    const char* wanted = std::getenv("RANDOM_PLAY");
    if (const char* seed = wanted ? std::strchr(wanted, ':') : nullptr)
        return play(std::atoi(wanted), std::atoi(seed + 1));
    const int seeds = wanted ? std::atoi(wanted) : 1;
    std::vector<int> levels = testLevels();
    for (int level = 1; LevelLoader::LoadLevelConfig(level); ++level) levels.push_back(level);
    for (int level : levels)
        for (int seed = 1; seed <= seeds && !HasFailure(); ++seed) play(level, seed);
}
