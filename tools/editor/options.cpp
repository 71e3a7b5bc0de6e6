// "--edit 7" opens the level editor.
#include <iostream>

#include "platform/app/application.h"
#include "tools/editor/commands.h"

namespace tools {

namespace {

using platform::Application;

void start(std::string_view level) {
    try {
        openEditor(level);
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

}  // namespace

}  // namespace tools
