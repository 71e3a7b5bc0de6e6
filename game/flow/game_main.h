// Makes the engine ready for this game: its settings, the answers that the engine asks for, the tables.
// Whoever starts the program calls it once, before the first level and before anything asks for a table.
#pragma once

namespace game::GameMain {

void StartUp();

// The parts of it that tests and tools may want alone.
void SetEngineDelegate();        // KwMapDataDelegate and the loader of items
void SetConfigManagerHandler();  // ConfigManagerHandle

}  // namespace game::GameMain
