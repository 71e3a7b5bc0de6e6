// "--edit 7" opens the level editor, and scripts work in it:
//
//   edit 7           opens a level; "last" and parts of a name do, too
//   pick Crate 2     the tool, by its name in tables/game/ToolItemConfig.tsv; or "Eraser"
//   paint 0 8 2 8    from one cell to another, or in one
//   undo, redo, save
//   test, back       plays the level, and returns
//   print level      the text that would be saved
#include <iostream>

#include "engine/core/hooks.h"
#include "game/config/item_configs_loader.h"
#include "platform/app/application.h"
#include "platform/base/log.h"
#include "platform/driver/driver.h"
#include "platform/scene/world.h"
#include "tools/editor/level_tool.h"
#include "tools/editor/test_play.h"

namespace tools {

namespace {

using platform::Application;
using platform::Driver;
using platform::DriverCommand;
using platform::ScriptError;
using platform::ScriptWords;

// Throws what a designer should read.
void openLevel(std::string_view wanted) {
    LevelTool& tool = LevelTool::Instance();
    const std::string name = tool.files().find(wanted);
    if (name.empty()) throw std::runtime_error(platform::concat("there is no level \"", wanted, "\""));
    if (!tool.Open(name)) throw std::runtime_error(tool.message());
}

// Once the game has started.
void prepare() {
    game::ItemConfigsLoader::LoadDataForEditor();
    engine::KwMapDataDelegate::Instance().GetHintLevelIdArrayHander = nullptr;  // tests have no lessons
}

void start(std::string_view level) {
    try {
        prepare();
        openLevel(level);
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        Application::shared().firstScene.clear();
        Application::shared().quit(2);
    }
}

const bool offered = [] {
    Application::shared().addOption("edit", "LEVEL", "change levels: 7, or last", [](std::string_view level) {
        Application& application = Application::shared();
        application.name += "-edit";
        application.title += " - Levels";
        application.firstScene = "LevelEditor";
        application.setWindowSize(1766, 993);
        application.onStart = [before = application.onStart, level = std::string(level)] {
            before();
            start(level);
        };
    });
    return true;
}();

int itemOf(const ScriptWords& words) {
    const std::string name = words.joined();
    return name == "Eraser" ? LevelTool::eraser : levels::itemNamed(name)->id;
}

void paint(const ScriptWords& words) {
    const LevelTool::Cell from{words.integer(0), words.integer(1)};
    LevelTool& tool = LevelTool::Instance();
    const LevelTool::Cell to = words.count() > 2 ? LevelTool::Cell{words.integer(2), words.integer(3)} : from;
    if (!tool.CanEditor(from, to)) throw ScriptError("it doesn't fit there");
    tool.Paint(from, to);
}

void edit(Driver& driver, const ScriptWords& words) {
    if (platform::currentScene() != "LevelEditor") {
        prepare();
        platform::loadScene("LevelEditor");
    }
    openLevel(words.text(0));
    driver.runFrames(2);
}

void save() {
    if (!LevelTool::Instance().Save()) throw ScriptError(LevelTool::Instance().message());
}

// Followed by a frame, which shows what came of it.
template <class Do>
DriverCommand::Run then(Do action) {
    return [action](Driver& driver, const ScriptWords& words) {
        action(words);
        driver.runFrames();
    };
}

const DriverCommand commands[] = {
    {"edit", "LEVEL", edit},
    {"pick", "ITEM ...", then([](const ScriptWords& words) { LevelTool::Instance().Pick(itemOf(words)); })},
    {"paint", "C R [C] [R]", then(paint)},
    {"undo", "", then([](const ScriptWords&) { LevelTool::Instance().Undo(); })},
    {"redo", "", then([](const ScriptWords&) { LevelTool::Instance().Do(); })},
    {"save", "", then([](const ScriptWords&) { save(); })},
    {"test", "", then([](const ScriptWords&) { TestPlay::Start(); })},
    {"back", "", then([](const ScriptWords&) { TestPlay::Back(); })},
};

const platform::DriverValue text("level", "",
                                 [](const ScriptWords&) { return LevelTool::Instance().text(); });

}  // namespace

}  // namespace tools
