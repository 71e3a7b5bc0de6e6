// What the advertisements between levels have to remember during a run.
#pragma once

#include "engine/core/singleton.h"

namespace game {

class AdData : public engine::Singleton<AdData> {
  public:
    bool requestVideoFailed = false;  // no video could be had from anywhere

    // Every other time it is a video's turn.
    void AddIVedioTimes() { _showInterstitialTimes = (_showInterstitialTimes + 1) % 2; }
    bool IsShowIVedio() const { return ads_ivideo > 0; }

  private:
    int _showInterstitialTimes = 0;
    int ads_ivideo = 1;
};

}  // namespace game
