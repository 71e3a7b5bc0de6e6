// The settings of what lies in a cell, as a designer changes them and the level's text has them afterwards.
#include <gmock/gmock.h>

#include "tests/tools/edited_level.h"
#include "tools/editor/cell_fields.h"

namespace tools {
namespace {

using Layer = LevelTool::Layer;
using testing::HasSubstr;

class ChosenCell : public LevelToolTest {
  protected:
    ChosenCell() {
        write("moves 20\n\nboard\n  . . . . .\n  . . . . .\n  . . . . .\n  . . . . .\n");
        tool->revert();
    }
    // Of the item with that field.
    bool set(const std::string& name, int value) {
        for (int layer = 1; layer < engine::LevelConfig::layerCount; ++layer)
            if (const auto item = tool->chosenItem(Layer(layer)))
                for (const CellField* field : fieldsOf(*item))
                    if (field->name == name) return tool->setField(Layer(layer), name, value);
        ADD_FAILURE() << "there is no field " << name;
        return false;
    }
};

TEST_F(ChosenCell, HasItsSettingsInTheText) {
    const struct {
        const char *item, *field;
        int value;
        const char* line;
    } cases[] = {
        {"Mole", "MOLE_INP", 70, "= Mole (MOLE_INP 70)"},
        {"Chain 1", "CHAIN_R", 1, "= Chain 1 (CHAIN_R 1)"},
        {"Soil 2", "SOIL_I", 4, "= Soil 2 (SOIL_I 4)"},
        {"Chain bomb 1", "chainBomb_I", 3, "= Chain bomb 1 (chainBomb_I 3, chainBomb_II 0)"},
        {"Red gun", "RG_D", 3, "= Red gun (RG_D 3)"},
        {"Drill", "Drill_C", 4, "= Drill (Drill_C 4)"},
        {"Shark", "SHARK_L", 2, "= Shark (SHARK_L 2)"},
        {"Cat bag", "Cat_I", 1, "= Cat bag (Cat_I 1)"},
        {"Fox puzzle", "PUZZLE_ID", 2, "= Fox puzzle (PUZZLE_ID 2)"},
        {"Torch switch", "value1", 2, "= Torch switch (value1 2)"},
        {"Fall left", "value2", 0, "= Fall left (value2 0)"},
        {"Teleporter in", "TELID", 3, "= Teleporter in (TELID 3)"},
        {"Large windmill", "BTR14", 7, "= Large windmill (BTR14 7)"},
        {"Colour jars", "BTR22", 0, "= Colour jars (BTR22 0)"},
        {"Gem box", "value1", 4, "= Gem box (value1 4)"},
        {"Fish tank", "FTC", 2, "= Fish tank (FTC 2)"},
        {"Butterfly box", "BBC", 3, "= Butterfly box (BBC 3)"},
    };
    for (const auto& [item, field, value, line] : cases) {
        SCOPED_TRACE(item);
        tool->revert();
        paint(item, {1, 1}, {1, 1});
        tool->chooseCell({1, 1});
        EXPECT_TRUE(set(field, value)) << tool->message();
        EXPECT_THAT(tool->text(), HasSubstr(line));
    }
}

TEST_F(ChosenCell, IsFoundFromEachCellOfSomethingLarge) {
    tool->pick(levels::itemNamed("Ghost wall")->id);
    tool->paint({1, 1}, {3, 2});
    tool->chooseCell({3, 2});
    EXPECT_TRUE(set("CN", 9));
    EXPECT_THAT(tool->text(), HasSubstr("= Ghost wall (W 3, H 2, CN 9)"));
}

TEST_F(ChosenCell, GivesASnakeRoomOrLeavesItAsItIs) {
    paint("Gluttonous snake", {1, 0}, {1, 0});
    tool->chooseCell({1, 0});
    EXPECT_TRUE(set("GSL", 3));
    const std::string longest = tool->text();
    EXPECT_THAT(longest, HasSubstr("board\n  . G . . .\n  . G . . .\n  . G . . .\n  . G . . .\n"));
    EXPECT_FALSE(set("GSL", 4));
    EXPECT_EQ(tool->message(), "It doesn't fit there");
    EXPECT_EQ(tool->text(), longest);
    EXPECT_TRUE(set("GSL", 1));
    EXPECT_THAT(tool->text(), HasSubstr("board\n  . . . . .\n  . . . . .\n  . G . . .\n  . G . . .\n"));
}

TEST_F(ChosenCell, SpawnsWhatItsListsSay) {
    paint("Spawner", {2, 3}, {2, 3});
    tool->chooseCell({2, 3});
    engine::SpawnConfig spawn;
    const int barrel = levels::itemNamed("Barrel 1")->id;
    spawn.itemIds = {barrel, barrel};
    spawn.interval = 2;
    spawn.picks = {{.chance = 40, .itemId = barrel, .boardLimit = 3}};
    EXPECT_TRUE(tool->setSpawner(spawn)) << tool->message();
    const std::string before = tool->text();
    EXPECT_THAT(before,
                HasSubstr("spawner S\n  first Barrel 1, Barrel 1\n  every 3\n  40% Barrel 1, on board 3\n"));
    spawn.picks[0].chance = 0;
    EXPECT_FALSE(tool->setSpawner(spawn));
    EXPECT_THAT(tool->message(), HasSubstr("no number from 1 to 100"));
    EXPECT_EQ(tool->text(), before);
}

TEST_F(ChosenCell, IsPaintedWithTheToolsSettings) {
    tool->pick(levels::itemNamed("Soil 1")->id);
    EXPECT_FALSE(tool->setToolField("MOLE_I", 1));
    EXPECT_TRUE(tool->setToolField("SOIL_I", 3));
    tool->paint({0, 0}, {4, 0});
    EXPECT_THAT(tool->text(), HasSubstr("S = Soil 1 (SOIL_I 3)\n\nboard\n  . . . . .\n  . . . . .\n"
                                        "  . . . . .\n  S S S S S\n"));
    tool->letGo();
    EXPECT_FALSE(tool->canEdit({0, 1}, {0, 1})) << "nothing is picked";
}

TEST_F(ChosenCell, LeavesPiecesWhereItCoversPartOfSomethingLarge) {
    paint("Big wall", {1, 1}, {1, 1});
    tool->pick(levels::itemNamed("Gluttonous snake")->id);
    tool->setToolField("GSL", 2);
    EXPECT_FALSE(tool->canEdit({2, 2}, {2, 2}));
    EXPECT_TRUE(tool->canEdit({2, 1}, {2, 1}));
    tool->paint({2, 1}, {2, 1});
    EXPECT_THAT(tool->text(), HasSubstr("board\n  . . G . .\n  . . G . .\n  . . G . .\n  . . . . .\n"));
}

TEST_F(ChosenCell, GetsTheNumberOfWhatItBelongsTo) {
    paint("Teleporter in", {0, 1}, {1, 1});
    paint("Teleporter out", {3, 3}, {4, 3});
    paint("Chain bomb 1", {3, 0}, {0, 0});  // the bomb is on the right
    EXPECT_THAT(tool->text(), HasSubstr("teleporter A -> Z"));
    const auto numberAt = [&](LevelTool::Cell cell, Layer layer, const char* field) {
        tool->chooseCell(cell);
        return tool->field(layer, field);
    };
    EXPECT_EQ(numberAt({1, 1}, Layer::trans, "TELID"), numberAt({4, 3}, Layer::trans, "TELID"));
    for (const int place : {0, 1, 2, 3})
        EXPECT_EQ(numberAt({3 - place, 0}, Layer::middleJewel, "chainBomb_II"), place);
}

TEST_F(ChosenCell, CanBeKeptAndPaintedElsewhere) {
    paint("Ice 2", {1, 1}, {1, 1});
    paint("Red jewel", {1, 1}, {1, 1});
    paint("Chain 1", {1, 1}, {1, 1});
    tool->chooseCell({1, 1});
    tool->keepCell();
    tool.emplace(folder.path);  // another day
    tool->open("7_small.level");
    tool->revert();
    ASSERT_EQ(tool->ownCells.cellList().size(), 1u);
    tool->pickCell(tool->ownCells.cellList()[0]);
    tool->paint({3, 0}, {4, 0});
    for (const int column : {3, 4}) {
        tool->chooseCell({column, 0});
        for (const auto& [layer, name] : {std::pair{Layer::bottomJewel, "Ice 2"},
                                          {Layer::middleJewel, "Red jewel"},
                                          {Layer::topJewel, "Chain 1"}})
            EXPECT_EQ(tool->chosenItem(layer)->name, name);
    }
    tool->undo();  // both at once
    EXPECT_EQ(tool->text(), written());
    tool->ownCells.remove(0);
    EXPECT_TRUE(KeptCells().cellList().empty());
}

}  // namespace
}  // namespace tools
