// A level from its start to its end, with the controller alone: no header, no obstacles' turn, no tutorials.
#include <gmock/gmock.h>

#include "engine/core/power_up_type.h"
#include "engine/core/target_type.h"
#include "engine/level/kw_map_progress.h"
#include "engine/pieces/kw_drop_move.h"
#include "platform/storage/files.h"
#include "tests/game/played_level.h"

using namespace engine;
using namespace platform;
using enum GameEnum::GameModes;
using testing::ElementsAre;

namespace {

class LevelController : public PlayedLevel {
  protected:
    // Notes each push of the event.
    void listenTo(EventId id) {
        EventSystem::Instance().RegisterEventHandle(id, {*this, &LevelController::note});
    }
    void note(EventId id, const Payload& payload) {
        heard.emplace_back(id.text());
        lastPayload.assign(payload.all().begin(), payload.all().end());
    }
    void destroyPieces(std::initializer_list<KwVector2Int> cells) {
        for (KwVector2Int cell : cells) controller().level->GetJewel(cell.x, cell.y, true)->DestroyJewel();
        controller().setIsLanded(false);
    }
    int pieces() {
        int count = 0;
        for (char c : text()) count += std::isalpha(c) != 0;
        return count;
    }
    static constexpr std::string_view saveKey = "level_save";
    std::string saveLevel(int number) {
        LevelSaveDataHandler& save = LevelSaveDataHandler::Instance();
        save.IsEnable = true;
        open(number);
        settle();
        save.TakeLevelSnapshot(controller());
        save.Save();
        return Settings::shared().getText(saveKey);
    }
    bool hasMatch() { return controller().level->FindBestMatch(0, 0)->length > 0; }

    std::vector<std::string> heard;
    std::vector<Value> lastPayload;
};

}  // namespace

TEST_F(LevelController, DealsWhileTheEntranceRuns) {
    open(9101);
    std::vector<GameEnum::GameModes> modes;
    int filledAt = -1;
    for (int frame = 0; frame < 400 && controller().GameMode() != Play; ++frame) {
        if (modes.empty() || modes.back() != controller().GameMode())
            modes.push_back(controller().GameMode());
        if (filledAt < 0 && pieces() == 81) filledAt = frame;
        runFrames();
    }
    EXPECT_THAT(modes, ElementsAre(GameEnum::GameModes::Init, GameEnum::GameModes::Spawn));
    EXPECT_NEAR(filledAt, 2 * (2 * 9 - 1), 2);
    EXPECT_EQ(controller().GameMode(), Play);
    EXPECT_FALSE(hasMatch()) << text();
    EXPECT_EQ(KwMapData::Instance().moveCount, 20);
}

TEST_F(LevelController, SameSeedAndMovesSameBoard) {
    std::string boards[2];
    for (std::string& board : boards) {
        restart();
        open(9101);
        for (int move = 0; move < 8; ++move) {
            settle();
            const Match hint = *controller().level->GetHint();
            controller().SwipeJewels(*hint.jewels[0], *hint.jewels[1], false);
            runFrames();
        }
        settle();
        board = boardText(*controller().level);
    }
    EXPECT_EQ(boards[0], boards[1]);
}

TEST_F(LevelController, RefillsEveryCell) {
    for (int level : {9101, 9102, 9103, 9104, 9105}) {
        restart();
        open(level);
        settle();
        const int before = pieces();
        for (int row : {0, 3})
            for (int column = 0; column < controller().level->Columns; ++column)
                if (Kw_Jewel* jewel = controller().level->GetJewel(column, row, true)) jewel->DestroyJewel();
        controller().setIsLanded(false);
        EXPECT_LT(pieces(), before);
        settle();
        EXPECT_FALSE(controller().CanDrop()) << level;
        if (level == 9101) {
            EXPECT_EQ(pieces(), before);
        }
    }
}

TEST_F(LevelController, ShowsTallLevelsFromTheUpperScreenDown) {
    const KwMapData& map = KwMapData::Instance();
    const auto lowestRowsOf = [&](int level) {
        open(level);
        std::vector<int> rows;
        for (int frame = 0; frame < 900; ++frame) {
            // As if the player had cleared the hard rocks, which hold the camera.
            for (int column = 0; column < controller().level->Columns; ++column)
                for (int row = 0; row < 18; ++row) controller().level->SetBlockLocation(nullptr, column, row);
            runFrames();
            if (rows.empty() || rows.back() != map.bottom) rows.push_back(map.bottom);
        }
        return rows;
    };
    EXPECT_THAT(lowestRowsOf(9235), ElementsAre(0, 12, 6, 0));
    EXPECT_THAT(lowestRowsOf(9107), ElementsAre(0, 9, 0));
    settle();
    EXPECT_TRUE(controller().level->GetJewelInView(4, 8));
    EXPECT_FALSE(controller().level->GetJewelInView(4, 9));
}

TEST_F(LevelController, EachRunningEffectKeepsTheBoardFromRest) {
    open(9101);
    settle();
    KwMapData& map = KwMapData::Instance();
    const struct {
        const char* what;
        std::function<void(bool on)> change;
    } cases[] = {
        {"a waiting obstacle", [&](bool on) { map.eventCountSkipNoMoveCheck = on; }},
        {"a flying power-up", [&](bool on) { map.IsFly = on; }},
        {"an effect that holds all pieces", [&](bool on) { map.eventCountSkipJewelUpdate = on; }},
        {"a line that a missile brought", [&](bool on) { map.hitingAll = on; }},
        {"dye shots", [&](bool on) { map.isDyeShooting = on; }},
        {"an ejected piece", [&](bool on) { map.ejectCount = on; }},
        {"a jumper", [&](bool on) { on ? map.AddJumperLockCell(1, 1) : map.RemoveJumperLockCell(1, 1); }},
        {"a piece about to clear",
         [&](bool on) { controller().level->GetJewel(4, 4, true)->willBeDestroy = on; }},
        {"a falling piece", [&](bool on) { controller().level->GetJewel(4, 4, true)->IsLanded = !on; }},
    };
    for (const auto& row : cases) {
        row.change(true);
        EXPECT_FALSE(controller().isPlayersTurn()) << row.what;
        row.change(false);
        EXPECT_TRUE(controller().isPlayersTurn()) << row.what;
    }
}

TEST_F(LevelController, DealsABoardWithoutMovesAgain) {
    open(
        "r g b p r g\n"
        "b p r g b p\n"
        "r g b p r g\n"
        "b p r g b p\n"
        "r g b p r g\n"
        "b p r g b p");
    ASSERT_EQ(controller().level->GetHint()->length, 0) << text();
    settle();
    EXPECT_GT(controller().level->GetHint()->length, 0) << text();
    EXPECT_EQ(pieces(), 36);
    EXPECT_FALSE(hasMatch());
}

// Something that was in the air may arrive while a window is open.
TEST_F(LevelController, GoesOnWhenTheLastPauseIsOver) {
    open(9101);
    settle();
    constexpr std::string_view colors[] = {"red", "green", "blue", "pink"};
    for (int column = 0; column < 9; ++column)
        for (int row = 0; row < 9; ++row)
            controller().level->GetJewel(column, row, true)->SetColor(colors[(column + row % 2 * 2) % 4]);
    ASSERT_EQ(controller().level->GetHint()->length, 0) << text();
    std::optional<PauseHold> window(std::in_place), video(std::in_place);
    controller().CheckNoMoreMoves();
    EXPECT_EQ(controller().GameMode(), Paused);
    video.reset();
    runFrames(2);
    EXPECT_EQ(controller().GameMode(), Paused);
    window.reset();
    EXPECT_EQ(controller().GameMode(), Play);
    runFrames(2);
    EXPECT_EQ(controller().GameMode(), GameEnum::GameModes::Spawn) << "it has no moves";
}

// The board's own pieces come back, in other places; nothing is spent when it can't be dealt now.
TEST_F(LevelController, ReshufflesOnRequest) {
    open(9101);
    settle();
    std::string before = text();
    controller().level->GetJewel(0, 0, true)->willBeDestroy = true;
    EXPECT_FALSE(controller().UpdateAllJewel());
    EXPECT_TRUE(controller().GameRunning);
    controller().level->GetJewel(0, 0, true)->willBeDestroy = false;
    completed = true;
    EXPECT_FALSE(controller().UpdateAllJewel()) << "a won level goes on to its bonus";
    completed = false;

    EXPECT_TRUE(controller().UpdateAllJewel());
    for (int frame = 0; frame < 300 && !controller().GameRunning; ++frame) runFrames();
    std::string after = text();  // before the new board's matches clear
    EXPECT_NE(before, after);
    std::sort(before.begin(), before.end());
    std::sort(after.begin(), after.end());
    EXPECT_EQ(before, after);
}

TEST_F(LevelController, PointsAtMovesWhileThePlayerIsIdle) {
    open(9101);
    settle();
    listenTo("EVENT_HINTHAND_SHOWHINT");
    std::vector<KwVector2Int> shown;
    for (size_t i = 1; i <= 3; ++i) {
        int frames = 0;
        for (; heard.size() < i && frames < 400; ++frames) runFrames();
        EXPECT_NEAR(frames, 300, 2);
        ASSERT_EQ(heard.size(), i);
        shown.push_back(lastPayload[0].as<Match>()->jewels[0]->GetCurPos());
    }
    EXPECT_EQ(shown[0], shown[1]) << "each move is shown twice";
    EXPECT_NE(shown[1], shown[2]);

    controller().HintHandShowBoo = true;
    runSeconds(8);
    EXPECT_EQ(heard.size(), 3u) << "a tutorial shows its own hand";
}

// Green could make a line here.
TEST_F(LevelController, PointsFirstAtWhatTheLevelAsksFor) {
    targets = {{GameEnum::TargetType::red, 30}};
    open(
        "p g y p b\n"
        "g b g g y\n"
        "b y p b p\n"
        "r p r y b\n"
        "y r b p y\n");
    settle();
    listenTo("EVENT_HINTHAND_SHOWHINT");
    runSeconds(6);
    ASSERT_FALSE(heard.empty());
    EXPECT_EQ(lastPayload[0].as<Match>()->jewels[0]->color, "red");
}

TEST_F(LevelController, GoesOnFromItsSave) {
    LevelSaveDataHandler& save = LevelSaveDataHandler::Instance();
    save.IsEnable = true;
    open(9104);
    settle();
    KwMapData& map = KwMapData::Instance();
    map.moveCount = 7, map.score = 1234;
    controller().level->GetJewel(2, 2, true)->SetPowerUp(int(GameEnum::powerUpType::LINE), true);
    controller().level->GetJewel(3, 2, true)->SetPowerUp(int(GameEnum::powerUpType::BOMB), false);
    controller().level->GetJewel(3, 2, true)->ChangeJewelColor("pink");
    controller().level->GetJewel(4, 2, true)->SetShellIceLevel(1);
    const auto gamesOwn = [] { return Json{{"failPackBuyCount", 3}}; };
    save.customSaveDataFun = gamesOwn;
    controller().CheckNoMoreMoves();
    save.Save();
    const std::string before = boardText(*controller().level);

    const auto goOn = [&](int level) {
        World::shared().clear();  // killed
        save = {};
        save.IsEnable = true;
        save.customSaveDataFun = gamesOwn;
        map.moveCount = map.score = 0;
        save.Init(false, false);
        open(level);
        settle();
    };
    for (int i = 0; i < 2; ++i) {  // killed again before its first move
        goOn(9104);
        EXPECT_EQ(boardText(*controller().level), before);
        EXPECT_EQ(map.moveCount, 7);
        EXPECT_EQ(map.score, 1234);
        EXPECT_EQ(*save.GetCumstomData("failPackBuyCount"), 3);
    }
    // Another level isn't made from it, and its own begins anew.
    goOn(9101);
    EXPECT_EQ(map.moveCount, 20);
    goOn(9104);
    EXPECT_EQ(map.moveCount, 20);
}

TEST_F(LevelController, StaysWonWhenThatHappensAtItsVeryStart) {
    open(9107);
    for (int frame = 0; frame < 900 && controller().GameMode() != GameEnum::GameModes::Play; ++frame)
        runFrames();
    controller().setGameMode(GameEnum::GameModes::LevelCleared);
    runSeconds(1);
    EXPECT_EQ(controller().GameMode(), GameEnum::GameModes::LevelCleared);
}

TEST_F(LevelController, GoesOnWithTheScreenThatWasPlayed) {
    LevelSaveDataHandler& save = LevelSaveDataHandler::Instance();
    save.IsEnable = true;
    open(9107);
    settle();
    for (int column = 0; column < 9; ++column)
        for (int row = 9; row < 18; ++row) controller().level->SetBlockLocation(nullptr, column, row);
    const KwMapData& map = KwMapData::Instance();
    controller().ProcessBestMatch();
    runSeconds(3);
    settle();
    EXPECT_EQ(map.bottom, 0);
    controller().CheckNoMoreMoves();
    save.Save();

    World::shared().clear();  // killed
    save = {};
    save.IsEnable = true;
    save.Init(false, false);
    open(9107);
    EXPECT_TRUE(map.createBySaveData);
    runSeconds(8);
    settle();
    EXPECT_EQ(map.bottom, 0);
}

TEST_F(LevelController, RefusesSavesThatNoLevelWrote) {
    const std::string good = saveLevel(9101);
    LevelSaveDataHandler& save = LevelSaveDataHandler::Instance();
    ASSERT_TRUE(save.Init(false, false));

    const auto with = [&](std::string_view from, std::string_view to) {
        std::string changed = good;
        const size_t at = changed.find(from);
        EXPECT_NE(at, std::string::npos) << from;
        return changed.replace(at, from.size(), to);
    };
    const struct {
        const char* what;
        std::string text;
        bool stays = false;
    } cases[] = {
        {"cut off", good.substr(0, good.size() / 2)},
        {"unknown layer", with("\"middileJewel\"", "\"middle\"")},
        {"cell outside the boards", with("\"row\":0", "\"row\":40")},
        {"unknown item", with("\"itemId\":1", "\"itemId\":77777")},
        {"text for a number", with("\"CurrentMoves\":20", "\"CurrentMoves\":\"x\"")},
        {"moves without end", with("\"CurrentMoves\":20", "\"CurrentMoves\":2000000")},
        {"a number that overflows", with("\"_state\":{", "\"_state\":{\"HitLives\":2000000000,")},
        {"another form of the level", with("\"configMd5\":\"", "\"configMd5\":\"0"), true},
    };
    for (const auto& row : cases) {
        Settings::shared().setText(saveKey, row.text);
        EXPECT_FALSE(save.Init(false, false)) << row.what;
        EXPECT_EQ(!Settings::shared().getText(saveKey).empty(), row.stays) << row.what;
    }
}

// Where earlier versions of the game have left it.
TEST_F(LevelController, TakesOverASaveThatIsAFile) {
    Files& files = Files::shared();
    files.writeUserFile(LevelSaveDataHandler::fileName, saveLevel(9101));
    Settings::shared().remove(saveKey);
    LevelSaveDataHandler& save = LevelSaveDataHandler::Instance();
    EXPECT_TRUE(save.Init(false, false));
    save.DeleteSaveFile();
    EXPECT_FALSE(save.Init(false, false)) << "it is not taken twice";
    EXPECT_FALSE(files.hasUserFile(LevelSaveDataHandler::fileName));
}

TEST_F(LevelController, EndsWhenTheMovesAreUsedUp) {
    open(9101);
    settle();
    listenTo("EVENT_OPEN_OUTOFMOVE_DLG");
    listenTo("EVENT_LEVEL_END_FAIL");
    KwMapData::Instance().moveCount = 0;
    controller().CheckNoMoreMoves();
    runFrames();
    ASSERT_THAT(heard, ElementsAre("EVENT_OPEN_OUTOFMOVE_DLG"));
    EXPECT_EQ(controller().GameMode(), Paused);

    KwMapData::Instance().moveCount = 5;  // bought
    lastPayload[0].asCallback()();
    EXPECT_EQ(controller().GameMode(), Play);
    KwMapData::Instance().moveCount = 0;
    controller().CheckNoMoreMoves();
    runFrames();
    lastPayload[0].asCallback()();
    runFrames(2);
    EXPECT_EQ(controller().GameMode(), OutOfMoves);
    EXPECT_EQ(heard.back(), "EVENT_LEVEL_END_FAIL");
}

TEST_F(LevelController, IsWonOnce) {
    open(9101);
    settle();
    listenTo("EVENT_PROCESS_LEVELCOMPLETE");
    EXPECT_FALSE(controller().IsLevelCompleted());
    completed = true;
    EXPECT_TRUE(controller().IsLevelCompleted());
    EXPECT_FALSE(controller().IsLevelCompleted());
    runFrames(2);
    EXPECT_THAT(heard, ElementsAre("EVENT_PROCESS_LEVELCOMPLETE"));
    EXPECT_EQ(controller().GameMode(), LevelCleared);
    controller().CheckNoMoreMoves();
    EXPECT_EQ(controller().GameMode(), LevelCleared) << "it isn't dealt again";
}

// The last match may have been made in time and clear behind the banner.
TEST_F(LevelController, IsWonByWhatStillClearsWhenTheTimeIsUp) {
    for (bool won : {false, true}) {
        completed = false;
        open(9108);
        settle();
        controller().OnTimeUp();
        runSeconds(0.3f);
        EXPECT_EQ(controller().GameMode(), Paused);
        completed = won;
        for (int frame = 0; frame < 600 && controller().GameMode() == Paused; ++frame) runFrames();
        EXPECT_EQ(controller().GameMode(), won ? LevelCleared : TimeUp);
    }
}

TEST_F(LevelController, IsNotSavedAfterItsEnd) {
    LevelSaveDataHandler::Instance().IsEnable = true;
    open(9101);
    settle();
    listenTo("EVENT_LEVEL_SNAPSHOT");
    for (GameEnum::GameModes over : {OutOfMoves, TimeUp, MissionFailed, LevelCleared, ShowTime, Quit}) {
        controller().setGameMode(over);
        controller().CheckNoMoreMoves();
    }
    EXPECT_THAT(heard, testing::IsEmpty());
    controller().setGameMode(Play);
    controller().CheckNoMoreMoves();
    EXPECT_THAT(heard, ElementsAre("EVENT_LEVEL_SNAPSHOT"));
}

// The copy that a piece leaves in the entrance goes on, even if the piece comes out, is cleared and falls in
// again as another one before the copy is gone.
TEST_F(LevelController, TeleportersSwallowWhatIsLeftBehind) {
    open(9103);
    settle();
    destroyPieces({{7, 0}, {7, 1}, {7, 2}, {7, 3}, {7, 4}, {7, 5}, {7, 6}, {7, 7}});
    Kw_Jewel* passing = nullptr;
    for (int frame = 0; frame < 300 && !passing; ++frame) {
        runFrames();
        if (Kw_Jewel* piece = controller().level->GetJewel(7, 7, true); piece && piece->TeleporterFakeJewel)
            passing = piece;
    }
    ASSERT_TRUE(passing);
    passing->DestroyJewel();
    passing->object().setActive(true);
    passing->SetCoordinate(7, 7);
    passing->object().setPosition({7, 7});
    settle();
    EXPECT_FALSE(findComponent<Kw_DropMove>()) << text();
}

TEST_F(LevelController, PiecesRestInATunnelToItsOwnBeginning) {
    open(9123);
    settle();
    destroyPieces({{3, 2}});
    settle();
    EXPECT_EQ(pieces(), 41) << "nothing new comes in there, and nothing goes round";
}

TEST_F(LevelController, ReportsScoreAndStars) {
    open(9101);
    settle();
    const struct {
        int score;
        const char *star, *reported;
    } cases[] = {{-5, "1", "0"},
                 {999, "1", "999"},
                 {1000, "2", "1000"},
                 {2000, "3", "2000"},
                 {5000000, "3", "999999"}};
    for (const auto& row : cases) {
        KwMapData::Instance().score = row.score;
        controller().SenData(GameEnum::JSON_MESSAGE_TYPE::Quit);
        EXPECT_EQ(controller().UserLevelEnd.star, row.star) << row.score;
        EXPECT_EQ(controller().UserLevelEnd.score, row.reported);
    }
    EXPECT_EQ(controller().UserLevelEnd.type, "Quit");
    EXPECT_THAT(controller().UserLevelEnd.target, ElementsAre("20", "0", "0"));
}

// Wherever pieces come from, the colour bomb changes its mind between two shots.
TEST_F(LevelController, ColourBombsDontTakeTheSameColourTwice) {
    open(
        "r r b b g\n"
        "b b g g r\n"
        "g g r r b\n"
        "y p y p y");
    runSeconds(1);
    EXPECT_EQ(controller().GetMostJewelColorAvoidRepetition(), "red");
    EXPECT_EQ(controller().GetMostJewelColorAvoidRepetition(), "blue");
    EXPECT_EQ(controller().GetMostJewelColorAvoidRepetition(), "green");
    EventSystem::Instance().PushSynchronizationEvent("EVENT_JEWEL_DESTROY_COLORBALL", "blue");
    EXPECT_EQ(controller().GetMostJewelColorAvoidRepetition(), "blue");
}

TEST_F(LevelController, SamplesWhatIsLeftOfItsTargets) {
    open(9101);
    static int left;
    KwMapProgress::SetFuuuValueDict = [](Level&) {
        return KwMapProgress::Targets{{GameEnum::TargetType::red, left}};
    };
    KwMapProgress::clearFuuuLifeArray();
    for (int move : {20, 19, 16, 15, 12, 8, 4, 3, 2, 1, 0}) {
        left = move;
        KwMapProgress::setFuuuLifeArray(move, 20, false);
    }
    EXPECT_EQ(KwMapProgress::getFuuuLifeArrayString(), "20,16,12,8,4,3,1,0");
    EXPECT_EQ(KwMapProgress::GetCurTargetData(GameEnum::TargetType::blue), -1);
    KwMapProgress::SetFuuuValueDict = nullptr;
}

TEST_F(LevelController, LeavesALevelThatCannotBeRead) {
    listenTo("EVENT_GAME_QUIT_WAIT");
    open(12345);
    runSeconds(1);
    EXPECT_THAT(heard, ElementsAre("EVENT_GAME_QUIT_WAIT"));
}
