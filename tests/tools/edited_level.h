// The level editor without its window, in a folder of its own with one small level.
#pragma once

#include <gtest/gtest.h>

#include <fstream>

#include "platform/storage/files.h"
#include "tests/game/items.h"
#include "tests/platform/temp_folder.h"
#include "tools/editor/level_tool.h"

namespace tools {

class LevelToolTest : public testing::Test, UsesItems {
  protected:
    LevelToolTest() {
        game::ItemConfigsLoader::loadForEditor();
        platform::Files::shared().setUserFolder(folder.path);
        std::filesystem::copy_file("../../content/levels/symbols.txt", folder.path / "symbols.txt");
        write("moves 20\n\nboard\n  . . .\n  . 1 .\n  . . .\n");
        tool.emplace(folder.path);
        EXPECT_TRUE(tool->open("7_small.level")) << tool->message();
    }
    void write(const std::string& text) { std::ofstream(folder.path / "7_small.level") << text; }
    std::string written() { return *platform::readFile(folder.path / "7_small.level"); }
    void paint(std::string_view item, LevelTool::Cell from, LevelTool::Cell to) {
        tool->pick(levels::itemNamed(item)->id);
        tool->paint(from, to);
    }

    TempFolder folder;
    std::optional<LevelTool> tool;
};

}  // namespace tools
