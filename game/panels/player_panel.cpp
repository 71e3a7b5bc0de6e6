// "Player": any level, goods, and whatever a developer wants to have forgotten.
#ifdef JEWELS_QA

#include "engine/board/kw_map_data.h"
#include "engine/core/configure.h"
#include "engine/core/engine_config.h"
#include "engine/core/kw_game_data.h"
#include "engine/core/output_type.h"
#include "engine/core/props_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "engine/level/game_manager.h"
#include "game/events/super_windmill/super_wind_mill_data.h"
#include "game/flow/game_manager_split.h"
#include "game/home/first_scene.h"
#include "game/hud/header_moves.h"
#include "game/online/session_manager.h"
#include "game/player/rozoza_dori_data.h"
#include "game/ui/transition.h"
#include "platform/ui/developer_panels.h"

namespace game {

namespace {

using engine::GameEnum::propsType;

engine::VavaraZodadaData& player() { return engine::VavaraZodadaData::Instance(); }

void give(auto good, int number, int minutes = 0) {
    player().ItemsUpdate(good, engine::GameEnum::OutputType::none, number, {.minutes = minutes});
}

// The map opens its start window.
void goTo(int level) {
    player().SaveOpendedLevel(level);
    engine::Configure::Instance().level = engine::KwGameData::CurrentLevel = level;
    engine::Engine::Instance().engineConfig.Add("autoPopup", float(level));
    Transition::LoadLevel(FirstScene::mapOfLevel());
}

void win(int movesLeft) {
    if (HeaderMoves::current) HeaderMoves::current->SetMoves(movesLeft);
    GameManagerSplit::PassLevel();
}

const DeveloperPanel panel("Player", [] {
    static int level = player().GetOpendedLevel();
    const int last = engine::KwMapData::Instance().maxLevel;
    ImGui::SetNextItemWidth(110);
    ImGui::InputInt("##level", &level);
    level = std::clamp(level, 1, std::max(last, 1));
    ImGui::SameLine();
    if (ImGui::Button("Go to this level")) goTo(level);
    if (ImGui::Button("Three stars in all levels before"))
        for (int before = 1; before < player().GetOpendedLevel(); ++before)
            player().SaveLevelStatistics(before, 10'000, 3, false);

    bool repeats = engine::Configure::Instance().repeatLevel == 1;
    if (ImGui::Checkbox("Won levels begin again", &repeats))
        engine::Configure::Instance().repeatLevel = int(repeats);

    SuperWindMillData& mill = SuperWindMillData::Instance();
    bool stays = mill.staysForTests == 1;
    if (ImGui::Checkbox("Super windmill, also after lost levels", &stays)) {
        mill.staysForTests = int(stays);
        if (stays) mill.AddWinningStreak(mill.needed);
    }

    panelHeading("Goods");
    if (ImGui::Button("100,000 coins")) give(engine::GameEnum::ITEM_ID::Gold, 100'000);
    ImGui::SameLine();
    if (ImGui::Button("10 lives")) give(propsType::pointLife, 10);
    if (ImGui::Button("10 of each booster"))
        for (const auto& [booster, unlocked] : RozozaDoriData::BoosterUnlockLevels) give(booster, 10);
    if (ImGui::Button("An hour of free boosters before levels"))
        for (propsType booster : {propsType::linePre, propsType::windMillPre, propsType::doubleMissilePre})
            give(booster, 0, 60);

    panelHeading("Forget");
    if (ImGui::Button("Lost levels")) {
        engine::Configure& attempts = engine::Configure::Instance();
        attempts.OneLevelFailCur = attempts.curMaxLevelFail = attempts.curMaxLevelDecCount = 0;
    }
    ImGui::SameLine();
    if (ImGui::Button("Videos watched today")) RozozaDoriData::Instance().UseLevelVideoTimes = 0;
    if (ImGui::Button("Packs of the coin shop")) engine::Configure::Instance().alreadyBuyId = "";

    panelHeading("Since the game was installed");
    ImGui::TextUnformatted(SessionManager::Instance().statistics().c_str());

    if (!engine::GameManager::current) return;
    panelHeading("This level");
    if (ImGui::Button("Win with no moves left")) win(0);
    ImGui::SameLine();
    if (ImGui::Button("with 20 left")) win(20);
});

}  // namespace

}  // namespace game

#endif
