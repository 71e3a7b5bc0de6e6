#include "game/flow/game_main.h"
#include "platform/app/application.h"

int main(int argc, char** argv) {
    platform::Application& application = platform::Application::shared();
    application.title = "Jewels";
    application.name = "jewels";
    application.firstScene = "Splash";
    application.onStart = game::GameMain::Start;
    return application.run(argc, argv);
}
