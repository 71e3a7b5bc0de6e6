// What power-ups do to the board when they go off, on a running level.
#include <gmock/gmock.h>

#include <set>

#include "engine/core/power_up_type.h"
#include "engine/pieces/fly_tnt.h"
#include "engine/pieces/kw_jewel_drop_manager.h"
#include "tests/game/played_level.h"

using namespace engine;
using namespace platform;
using Kind = GameEnum::powerUpType;

namespace {

class Firing : public PlayedLevel {
  protected:
    void openBoard() {
        // The last column has the move that keeps the board from being dealt again.
        open(
            "r g b r g p\n"
            "b r g b r p\n"
            "g b y g b r\n"
            "r g b r g p\n"
            "b r g b r p");
        settle();
        for (int c = 0; c < 5; ++c)
            for (int r = 0; r < 5; ++r) colors_[at(c, r)] = at(c, r)->color;
        EventSystem::Instance().RegisterEventHandle("EVENT_ON_JEWEL_DESTROY", {*this, &Firing::note});
    }
    Kw_Jewel* at(int c, int r) { return controller().level->GetJewel(c, r, true); }
    Kw_Jewel& make(Kind kind, int c, int r) {
        Kw_Jewel* made = at(c, r)->SetPowerUp(int(kind), true);
        runSeconds(0.5);
        return made ? *made : *at(c, r);
    }
    // Pieces of the first board that are gone, by their colour then; "" for all.
    int cleared(std::string_view color) const {
        return int(std::ranges::count_if(destroyed_, [&](const Kw_Jewel* piece) {
            const auto first = colors_.find(piece);
            return first != colors_.end() && (color.empty() || first->second == color);
        }));
    }
    int count(std::string_view color) {
        int found = 0;
        for (int c = 0; c < 5; ++c)
            for (int r = 0; r < 5; ++r) found += at(c, r) && at(c, r)->color == color;
        return found;
    }

    void listen() {
        EventSystem::Instance().RegisterEventHandle("EVENT_AUDIO_PLAY_BY_KEY", {*this, &Firing::hear});
    }
    std::vector<std::string> heard;

  private:
    void hear(const Payload& p) { heard.emplace_back(p[0].asText()); }
    void note(const Payload& p) { destroyed_.insert(p[0].as<Kw_Jewel>()); }

    std::map<const Kw_Jewel*, std::string> colors_;
    std::set<const Kw_Jewel*> destroyed_;
};

}  // namespace

TEST_F(Firing, AColourBombTakesTheColourOfItsPartner) {
    openBoard();
    Kw_Jewel& bomb = make(Kind::WIND_MILL, 2, 2);
    controller().SwipeJewels(bomb, *at(2, 3), false);  // green
    runSeconds(1);
    EXPECT_EQ(cleared("green"), 0) << "they go together";
    settle();
    EXPECT_EQ(cleared("green"), 8);
}

TEST_F(Firing, AColourBombReachesTheLastColumn) {
    openBoard();
    Kw_Jewel& bomb = make(Kind::WIND_MILL, 1, 2);
    const LifeRef<Kw_Jewel> last = at(5, 2);
    controller().SwipeJewels(bomb, *at(1, 3), false);  // red
    settle();
    EXPECT_FALSE(last);
}

// Its move was counted before the two changed places.
TEST_F(Firing, AColourBombFiresAlsoWhenItsPartnerIsTakenOnTheWay) {
    openBoard();
    Kw_Jewel& bomb = make(Kind::WIND_MILL, 2, 2);
    Kw_Jewel& partner = *at(2, 3);  // green
    controller().SwipeJewels(bomb, partner, false);
    runFrames(3);
    partner.OnHit({});
    settle();
    EXPECT_EQ(cleared("green"), 8);
    EXPECT_FALSE(bomb.IsActive);
}

TEST_F(Firing, AMatchOfThePlayerClearsAlsoWhenAColourBombBeginsToShoot) {
    for (const int framesBefore : {0, 3, 6, 9}) {
        restart();
        openBoard();
        Kw_Jewel& bomb = make(Kind::WIND_MILL, 1, 2);
        const LifeRef<Kw_Jewel> pinks[] = {at(5, 4), at(5, 3), at(5, 1)};
        controller().SwipeJewels(*at(5, 2), *at(5, 1), false);
        runFrames(framesBefore);
        bomb.OnHit({});
        runSeconds(1);
        for (const LifeRef<Kw_Jewel>& pink : pinks) EXPECT_FALSE(pink) << framesBefore << "\n" << text();
        settle();
    }
}

TEST_F(Firing, AColourBombHandsOnAPowerUp) {
    openBoard();
    Kw_Jewel& bomb = make(Kind::WIND_MILL, 2, 2);
    controller().SwipeJewels(bomb, make(Kind::LINE, 2, 3), false);
    runSeconds(2.2);
    EXPECT_GT(count("powerup"), 4) << text();
    settle();
    EXPECT_GT(cleared(""), 18);
}

TEST_F(Firing, TwoColourBombsClearTheBoard) {
    openBoard();
    Kw_Jewel& bomb = make(Kind::WIND_MILL, 2, 2);
    controller().SwipeJewels(bomb, make(Kind::WIND_MILL, 2, 3), false);
    settle();
    EXPECT_EQ(cleared(""), 25);
}

TEST_F(Firing, WavesHitTheCellsThatHaveANumber) {
    openBoard();
    const auto waves = std::make_shared<KwMapData::WaveMap>();
    for (size_t c = 0; c < 5; ++c) (*waves)[c][0] = 2, (*waves)[c][1] = 3;
    EventSystem::Instance().PushSynchronizationEvent("EVENT_HIT_ALL_CELL", waves, 3, false, 77);
    runSeconds(0.25);
    EXPECT_EQ(cleared(""), 10);
    settle();
    controller().AirWaves(2, 2, 3);
    EXPECT_TRUE(at(2, 2)->JewelTipsAni->playing("JewelRightDown_A"));
}

TEST_F(Firing, TwoBombsAndANewDealAreHeard) {
    openBoard();
    listen();
    Kw_Jewel& bomb = make(Kind::BOMB, 2, 2);
    controller().SwipeJewels(bomb, make(Kind::BOMB, 2, 3), false);
    runSeconds(1);
    EXPECT_THAT(heard, testing::Not(testing::Contains("combinedExplosionSound")));
    runSeconds(0.5);
    EXPECT_THAT(heard, testing::Contains("combinedExplosionSound"));

    restart();
    open(
        "r g b p r g\n"
        "b p r g b p\n"
        "r g b p r g\n"
        "b p r g b p\n");
    listen();
    settle();
    runFrames(2);
    settle();
    EXPECT_THAT(heard, testing::Contains("ItemResetSound")) << "there was no move";
}

// Whatever happens around two lines before they have met: none stays behind without its picture.
TEST_F(Firing, LinesClearBothPieces) {
    const struct {
        const char* what;
        KwVector2Int cleared;
        int after;  // frames
    } cases[] = {{"the other one goes off early", {3, 2}, 5}, {"the ground gives way", {2, 1}, 2}};
    for (const auto& row : cases) {
        restart();
        openBoard();
        Kw_Jewel &line = *at(2, 2), &partner = *at(3, 2);
        for (Kw_Jewel* piece : {&line, &partner}) piece->SetPowerUp(int(Kind::LINE), false);
        runSeconds(0.5);
        controller().SwipeJewels(line, partner, false);
        runFrames(row.after);
        at(row.cleared.x, row.cleared.y)->OnHit({});
        settle();
        EXPECT_EQ(count("powerup"), 0) << row.what << "\n" << text();
    }
}

TEST_F(Firing, ADyeColoursThePiecesOfItsPartner) {
    openBoard();
    Kw_Jewel& dye = make(Kind::DYE, 2, 2);  // yellow
    controller().SwipeJewels(dye, *at(2, 3), false);
    for (int frame = 0; frame < 600 && dye.IsActive; ++frame) runFrames();
    EXPECT_GE(count("yellow"), 8) << text();
    EXPECT_EQ(cleared("green"), 0);
    settle();
    EXPECT_EQ(KwMapData::Instance().isDyeShooting, 0);
}

// Its cell becomes a power-up and the piece may be in use again, while the drops take their colour from it.
TEST_F(Firing, ADyeInAMatchStaysUntilItsLastDropHasLanded) {
    open(
        "g r g b y b p b b\n"
        "r r b b y p b p b\n"
        "g y g y b b p g y");
    settle();
    Kw_Jewel& dye = make(Kind::DYE, 0, 1);
    const Kw_Jewel& far = *at(8, 1);
    JewelHit match;
    match.dontDestory = true;
    match.powerup = int(Kind::LINE);
    dye.OnHit(match);
    for (int frame = 0; frame < 600 && !dye.isDyeChanged; ++frame) runFrames();
    EXPECT_TRUE(dye.isDyeChanged);
    EXPECT_EQ(far.color, "red") << text();
}

TEST_F(Firing, ALineRunsFromCellToCellOnEachScreen) {
    open(9107);  // tall
    settle();
    const Kw_Jewel &near = *at(1, 16), &far = *at(8, 16);
    controller().start(controller().LineExplosion(nullptr, {0, 16}, nullptr, true, false));
    runSeconds(0.2);
    EXPECT_TRUE(near.IsDestroyed);
    EXPECT_FALSE(far.IsDestroyed);
}

TEST_F(Firing, TargetsThatAreInUseAgainAreLeftAlone) {
    for (const Kind kind : {Kind::WIND_MILL, Kind::DYE}) {
        restart();
        openBoard();
        Kw_Jewel& shooter = make(kind, 2, 2);
        JewelHit hit;
        hit.target = &make(Kind::DARTS, 2, 3);  // clears them one by one
        hit.powerup = int(Kind::DARTS);
        hit.orbSelectColor = "green";
        shooter.OnHit(hit);
        const auto begun = [&] {
            return std::ranges::any_of(shooter.targetList,
                                       [](const auto& target) { return target && target->IsDestroyed; });
        };
        for (int frame = 0; frame < 600 && !begun(); ++frame) runFrames();
        Kw_Jewel& last = *shooter.targetList.back();
        ASSERT_FALSE(last.IsDestroyed);
        const KwVector2Int cell = last.GetCurPos();
        last.DestroyJewel();
        last.object().setActive(true);
        last.SetCoordinate(cell.x, cell.y);
        for (int frame = 0; frame < 600 && shooter.IsActive; ++frame) {
            runFrames();
            ASSERT_FALSE(last.IsDestroyed) << int(kind);
        }
    }
}

TEST_F(Firing, APieceThatIsClearedWhileItTakesAColourComesBackAsItWas) {
    openBoard();
    Kw_Jewel& piece = *at(0, 0);
    const auto picture = [&] { return piece.JewelPic->get<SpriteRenderer>()->picture; };
    const Picture before = picture();
    piece.ChangeJewelColor("yellow");
    runFrames(3);
    piece.DestroyJewel();
    runSeconds(0.5);
    EXPECT_EQ(piece.color, "blue");
    EXPECT_EQ(picture(), before);
}

TEST_F(Firing, DynamiteClearsTheSquareWhereItLands) {
    openBoard();
    controller().start(FlyTNTExplosion(0, 0, false, {0, 0}, false));
    settle();
    EXPECT_EQ(cleared(""), 9);
}

TEST_F(Firing, APowerUpThatIsOwedComesWithTheRefill) {
    openBoard();
    Kw_JewelDropManager& plans = *controller().jewelDropManager;
    for (int row = 0; row < 4; ++row) at(1, row)->DestroyJewel();
    controller().setIsLanded(false);
    plans.AddPowerUpNeedDrop(Kind::LINE);
    std::vector<int> made;
    struct Listener {
        std::vector<int>& made;
        void note(const Payload& p) { made.push_back(p[0].asInt()); }
    } listener{made};
    EventSystem::Instance().RegisterEventHandle("EVENT_JEWEL_POWERUP", {listener, &Listener::note});
    settle();
    EXPECT_THAT(made, testing::Contains(int(Kind::LINE)));
    EXPECT_FALSE(plans.owes(Kind::LINE));
}
