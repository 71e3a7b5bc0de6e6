// What the advertisements between levels have to remember during a run.
#pragma once

#include "engine/core/singleton.h"

namespace game {

class AdData : public engine::Singleton<AdData> {
  public:
    bool noVideoFound = false;  // no video could be had from anywhere
    double earned = 0;          // since the end of a level was last reported; a millionth is 1

    // Every other time it is a video's turn.
    void countInterstitialVideo() { adTurn_ = (adTurn_ + 1) % 2; }
    bool showsInterstitialVideo() const { return showsVideos_ > 0; }

  private:
    int adTurn_ = 0;
    int showsVideos_ = 1;
};

}  // namespace game
