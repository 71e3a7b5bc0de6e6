// How ice comes onto the board of a running level: out of ice carvings and ice chests that break, and thrown
// by ejectors. The Ice target counts the ice, and the carvings and chests that are still whole.
#pragma once

namespace game::IceHandle {

bool CanAddIce(int pCol, int pRow);
void AddIce(int c, int r, int addIceLevel);  // where there is none yet

// Call these as soon as the last life is gone: from then on the target counts what is coming.
// Of an ice carving: two layers on the four by four cells around its anchor.
void CreateIce(int col, int row);
// Of an ice chest: the same around each cell of the board, in a wave from the given one that takes `speed`
// seconds for each cell of its way.
void CreateIceAllScreen(int col, int row, float speed, float delay);

// Throws up to `num` blocks of ice onto free cells, no more than the GrassEjected target still needs.
void EjectIce(int num, int column, int row);

}  // namespace game::IceHandle
