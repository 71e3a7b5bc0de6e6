#include "engine/level/kw_map_progress.h"

#include "engine/core/hooks.h"
#include "engine/core/vavara_zodada_data.h"

namespace engine {

void KwMapProgress::RefreshCurLevelTargetData(Level& level) {
    targets_ = SetFuuuValueDict ? SetFuuuValueDict(level) : Targets();
}

int KwMapProgress::GetCurTargetData(GameEnum::TargetType t) {
    const int* left = findValue(targets_, t);
    return left ? *left : -1;
}

int KwMapProgress::GetCurFuuuValue() {
    if (Level* level = KwMapDataDelegate::Instance().GetLevelHander()) RefreshCurLevelTargetData(*level);
    int sum = 0;
    for (const auto& [target, left] : targets_) sum += left;
    for (const auto& [obstacle, left] : specialEleDict) sum += left;
    return sum;
}

void KwMapProgress::setFuuuLifeArray(int curMove, int maxMove, bool afterBuy) {
    if (curMove < 0 || curMove > maxMove || maxMove < 1 || afterBuy) return;
    const float before = float(curMove + 1) / float(maxMove), now = float(curMove) / float(maxMove);
    if (before >= 1) {
        if (samples_[0] == -1) samples_[0] = GetCurFuuuValue();
        return;
    }
    const auto passed = [&](float share) { return now <= share && share < before; };
    const int sample = passed(0.8f)   ? 1
                       : passed(0.6f) ? 2
                       : passed(0.4f) ? 3
                       : passed(0.2f) ? 4
                       : curMove == 3 ? 5
                       : curMove == 1 ? 6
                       : curMove == 0 ? 7
                                      : -1;
    if (sample < 0) return;
    const int left = samples_[size_t(sample)] = GetCurFuuuValue();

    bool& toReport = VavaraZodadaData::Instance().isNeedToSendFuuu;
    const bool nearWin = sample == 6 ? left <= 6 : sample == 7 && left <= 3 && !toReport;
    if (nearWin) toReport = true;
}

std::string KwMapProgress::getFuuuLifeArrayString() {
    std::string text;
    for (int sample : samples_) {
        if (!text.empty()) text += ',';
        text += std::to_string(sample);
    }
    return text;
}

}  // namespace engine
