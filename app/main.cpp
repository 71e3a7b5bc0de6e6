#include "game/flow/game_main.h"
#include "platform/app/application.h"
#include "platform/scene/world.h"

int main(int argc, char** argv) {
    platform::Application& application = platform::Application::shared();
    application.title = "Jewels";
    application.name = "jewels";
    application.onStart = [] {
        game::GameMain::StartUp();
        platform::loadScene("Demo");
    };
    return application.run(argc, argv);
}
