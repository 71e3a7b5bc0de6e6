// The level editor without its window, on a copy of some levels.
#include <gmock/gmock.h>

#include "platform/drawing/camera.h"
#include "platform/input/input.h"
#include "tests/platform/world_fixture.h"
#include "tests/tools/edited_level.h"

namespace tools {
namespace {

using Layer = LevelTool::Layer;

TEST_F(LevelToolTest, SavesWhatWasPainted) {
    paint("Crate 2", {0, 2}, {2, 2});
    EXPECT_TRUE(tool->isUnsaved("7_small.level"));
    tool->pick(LevelTool::eraser);
    tool->paint({1, 1}, {1, 1});
    EXPECT_TRUE(tool->save()) << tool->message();
    EXPECT_FALSE(tool->isUnsaved("7_small.level"));
    EXPECT_EQ(written(), "moves 20\n\nboard\n  2 2 2\n  . , .\n  . . .\n");
}

TEST_F(LevelToolTest, GoesBackAndOnInItsSteps) {
    const std::string first = tool->text();
    paint("Crate 2", {0, 0}, {0, 0});
    const std::string second = tool->text();
    paint("Ice 1", {0, 0}, {2, 0});
    paint("Ice 1", {0, 0}, {2, 0});  // nothing new: no step
    tool->undo();
    EXPECT_EQ(tool->text(), second);
    tool->undo();
    tool->undo();
    EXPECT_EQ(tool->text(), first);
    EXPECT_FALSE(tool->isUnsaved("7_small.level"));
    tool->redo();
    EXPECT_EQ(tool->text(), second);
    paint("Crate 1", {2, 2}, {2, 2});
    const std::string other = tool->text();
    tool->redo();  // the old way on is gone
    EXPECT_EQ(tool->text(), other);
}

TEST_F(LevelToolTest, GoesBackAndOnInSettingsToo) {
    std::vector<std::string> steps{tool->text()};
    const auto note = [&] { steps.push_back(tool->text()); };
    tool->set("moves", "25"), note();
    paint("Crate 1", {2, 2}, {2, 2}), note();
    tool->chooseCell({1, 1});
    tool->setField(Layer::middleJewel, "value1", 3), note();
    tool->copy();
    tool->chooseCell({0, 0});
    tool->paste(), note();
    static int field = 0;
    LevelTool::typing = [] { return field; };
    for (field = 7; const char* typed : {"3", "30"}) tool->set("moves", typed);
    field = 0, note();
    for (auto step = steps.rbegin(); step != steps.rend(); ++step, tool->undo())
        EXPECT_EQ(tool->text(), *step);
    for (const std::string& step : steps) {
        EXPECT_EQ(tool->text(), step);
        tool->redo();
    }
}

TEST_F(LevelToolTest, KeepsWhatIsntSavedForTheNextStart) {
    paint("Crate 2", {0, 0}, {0, 0});
    const std::string changed = tool->text();
    tool.emplace(folder.path);
    tool->open("7_small.level");
    EXPECT_EQ(tool->text(), changed);
    EXPECT_TRUE(tool->isUnsaved("7_small.level"));
    tool->revert();
    EXPECT_EQ(tool->text(), written());
}

TEST_F(LevelToolTest, DoesntOverwriteWhatSomebodyElseChanged) {
    paint("Crate 2", {0, 0}, {0, 0});
    write("moves 5\n\nboard\n  . . .\n");
    EXPECT_FALSE(tool->save());
    EXPECT_THAT(tool->message(), testing::HasSubstr("somebody else"));
    EXPECT_EQ(written(), "moves 5\n\nboard\n  . . .\n");
    EXPECT_TRUE(tool->save(true)) << tool->message();
    EXPECT_EQ(written(), tool->text());
}

TEST_F(LevelToolTest, RefusesWhatDoesntFit) {
    const struct {
        const char* item;
        LevelTool::Cell from, to;
        bool fits;
    } cases[] = {
        {"Big wall", {0, 0}, {1, 1}, true},    {"Big wall", {0, 0}, {2, 2}, false},
        {"Ghost wall", {0, 0}, {0, 0}, false}, {"Ghost wall", {0, 0}, {0, 2}, false},
        {"Ghost wall", {0, 0}, {1, 1}, true},  {"Spawner", {0, 2}, {0, 2}, true},
        {"Spawner", {0, 0}, {0, 0}, false},
    };
    for (const auto& [item, from, to, fits] : cases) {
        tool->pick(levels::itemNamed(item)->id);
        EXPECT_EQ(tool->canEdit(from, to), fits) << item << ' ' << from.x << ' ' << to.y;
    }
}

TEST_F(LevelToolTest, TakesAwayTheFirstOfSeveralCarpets) {
    tool->resize({3, 5});
    paint("Carpet 1", {0, 4}, {2, 4});
    paint("Carpet 2", {0, 2}, {2, 2});
    paint("Carpet 3", {0, 0}, {2, 0});
    paint("Crate 1", {0, 4}, {2, 4});
    EXPECT_EQ(
        tool->text(),
        "moves 20\n\ncarpet 0,2 2,2\ncarpet 0,0 2,0\n\nboard\n  1 1 1\n  . . .\n  . . .\n  . . .\n  . . .\n");
}

TEST_F(LevelToolTest, CopiesAnItemOntoOthers) {
    tool->chooseCell({1, 1});
    tool->copy();
    tool->chooseCell({2, 0});
    tool->paste();
    EXPECT_EQ(tool->text(), "moves 20\n\nboard\n  . . .\n  . 1 .\n  . . 1\n");
}

// On the real screen, in a level that isn't saved.
class LevelEditorScene : public WorldTest, UsesItems {
  protected:
    LevelEditorScene() {
        platform::Files::shared().setUserFolder(folder.path);
        tool.open("test/9101_plain.level");
        platform::loadScene("LevelEditor");
        runFrames(2);
    }
    ~LevelEditorScene() override { tool.revert(); }

    void mouse(platform::InputEvent::Kind kind, LevelTool::Cell cell) {
        const auto place = platform::Camera::main()->worldToScreen({float(cell.x), float(cell.y)});
        platform::Input::shared().add({kind, int(platform::MouseButton::left), place});
        runFrames();
    }
    int itemAt(LevelTool::Cell cell) const {
        return tool.level()->itemAt(Layer::middleJewel, cell.x, cell.y)->id;
    }

    TempFolder folder;
    LevelTool& tool = (game::ItemConfigsLoader::loadForEditor(), LevelTool::instance());  // names come first
};

TEST_F(LevelEditorScene, PaintsAndChoosesWithTheMouse) {
    using enum platform::InputEvent::Kind;
    const int crate = levels::itemNamed("Crate 2")->id;
    tool.pick(crate);
    mouse(mouseDown, {1, 8});
    mouse(mouseMove, {3, 8});
    mouse(mouseUp, {3, 8});
    EXPECT_NE(itemAt({0, 8}), crate);
    for (int column : {1, 2, 3}) EXPECT_EQ(itemAt({column, 8}), crate) << column;
    tool.letGo();
    mouse(mouseDown, {2, 8});
    mouse(mouseUp, {2, 8});
    EXPECT_EQ(tool.selected(), (LevelTool::Cell{2, 8}));
    EXPECT_EQ(log.lines, std::vector<std::string>());
}

}  // namespace
}  // namespace tools
