#include "game/start/game_main.h"
#include "platform/app/application.h"

int main(int argc, char** argv) {
    platform::Application& application = platform::Application::shared();
    application.title = "Jewels";
    application.name = "jewels";
    application.alreadyRunning = "IDS_ALREADY_RUNNING";
    application.around = {.top = {0.11f, 0.25f, 0.58f}, .bottom = {0.04f, 0.10f, 0.27f}};
    application.firstScene = "Splash";
    application.onStart = game::GameMain::startGame;
    return application.run(argc, argv);
}
