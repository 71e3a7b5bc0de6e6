// Sound effects by their key, which is the name of a file in content/sounds:
//
//   playSound("JewelSwapSound");                    // one that plays begins again
//   playSound("MapHop1Sound", SoundWay::repeat);    // up to three are heard together
//   playSound("CreateFire1", SoundWay::solo);       // one that plays goes on alone
//
// They begin with the next frame, in scenes that have a GameAudio.
#pragma once

#include <string_view>

namespace engine {

enum class SoundWay { again, repeat, solo, loop };

void playSound(std::string_view key, SoundWay way = SoundWay::again);
void stopSound(std::string_view key);  // fades it out

}  // namespace engine
