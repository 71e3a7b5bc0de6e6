#include "engine/board/block.h"
#include "engine/board/item_configs.h"
#include "engine/board/level_data.h"
#include "engine/board/level_loader.h"
#include "engine/core/cipher.h"
#include "engine/core/configure.h"
#include "engine/core/item_type.h"
#include "engine/core/output_type.h"
#include "engine/core/props_type.h"
#include "engine/core/text_codec.h"
#include "engine/core/vavara_zodada_data.h"
#include "engine/level/game_manager.h"
#include "engine/level/level_save_data.h"
#include "engine/level/robots.h"
#include "engine/pieces/item_statistics.h"
#include "platform/base/log.h"
#include "platform/base/text.h"
#include "platform/storage/files.h"

namespace engine {

namespace {

constexpr int refusedSave = 16;  // the number under which such faults are reported

// The numbers in a list that is stored as a text, which is empty afterwards.
std::vector<int> take(Stored<std::string>& list) {
    std::vector<int> numbers;
    const std::string text = list;
    for (const std::string_view word : split(text, ' '))
        if (const auto number = parseInt(word); number && std::in_range<int>(*number))
            numbers.push_back(int(*number));
    list.reset();
    return numbers;
}

}  // namespace

bool LevelSaveDataHandler::Init(bool encrypt, bool debug) {
    IsDebug_ = debug, IsEncrypt_ = encrypt;
    try {
        HasSaveData = load();
    } catch (const ValueError& error) {
        HasSaveData = false;
        if (!IsDebug_) save_ = "";
        logError("The save of a level was refused: ", error.what());
        EventSystem::Instance().PushSynchronizationEvent("EVENT_SEND_EXCEPTION_LOGEVENT", refusedSave,
                                                         error.what());
    }
    logInfo("InitLevelSaveData:", HasSaveData ? "True" : "False");
    if (const int life = paidLife; life && !HasSaveData) {
        paidLife = 0;
        giveBack(life);
    }
    for (const int good : take(usedSinceSave_)) giveBack(good);
    owes_ = true;
    if (!HasSaveData)
        for (const int good : takeOwed()) giveBack(good);
    return HasSaveData;
}

void LevelSaveDataHandler::giveBack(int good) const {
    if (good == int(GameEnum::ITEM_ID::PointLife)) return Configure::Instance().giveLifeBack();
    VavaraZodadaData::Instance().ItemsUpdate(good, GameEnum::OutputType::none, 1);
}

void LevelSaveDataHandler::noteUsed(int good) {
    if (IsEnable) usedSinceSave_ += concat(good, " ");
}

void LevelSaveDataHandler::noteComing(int good) {
    if (IsEnable) comingSinceSave_ += concat(good, " ");
}

std::vector<int> LevelSaveDataHandler::takeOwed() {
    return std::exchange(owes_, false) ? take(comingSinceSave_) : std::vector<int>();
}

// The file goes when the settings that have its text were there at a start: before that they may never have
// been written.
void LevelSaveDataHandler::takeOverFile() {
    Files& files = Files::shared();
    if (!files.hasUserFile(fileName)) return;
    if (save_.exists())
        files.deleteUserFile(fileName);
    else
        save_ = files.readUserFile(fileName).value_or("");
}

bool LevelSaveDataHandler::load() {
    if (!IsEnable) return false;
    takeOverFile();
    std::optional<std::string> text = save_;
    if (text->empty()) {
        logInfo("[LevelSave] No level was saved.");
        return false;
    }
    if (IsEncrypt_) text = AESEncrypt::AesDecrypt(*text);
    levelSaveData = LevelSaveData::fromJson(text.value_or(""));
    if (levelSaveData.configMd5.empty()) throw ValueError("it names no level");
    if (levelSaveData.configMd5 == GetLevelConfigHashCode(levelSaveData.LevelId)) return true;
    logInfo("[LevelSave] Level config changed, skipping load.");
    return false;
}

std::string LevelSaveDataHandler::GetLevelConfigHashCode(int id) {
    std::string& hash = levelConfigHashDict_[id];
    if (hash.empty())
        if (const auto config = LevelLoader::LoadLevelConfig(id))
            hash = MD5Hash::CalculateMD5Hash(config->GetJsonStr());
    return hash;
}

void LevelSaveDataHandler::Save() {
    if (!IsEnable) return;
    levelSaveData.configMd5 = GetLevelConfigHashCode(levelSaveData.LevelId);
    std::string text = levelSaveData.toJson();
    if (IsEncrypt_) text = AESEncrypt::AesEncrypt(text).value_or("");
    save_ = text;
    usedSinceSave_.reset();
    if (!owes_) comingSinceSave_.reset();
    logInfo("Save level save data!");
}

void LevelSaveDataHandler::DeleteSaveFile() {
    HasSaveData = false;
    paidLife = 0;
    usedSinceSave_.reset();
    comingSinceSave_.reset();
    owes_ = false;
    if (!IsDebug_ && IsEnable) save_ = "";
}

const Json* LevelSaveDataHandler::GetCumstomData(std::string_view key) const {
    const auto found = levelSaveData.CustomSaveData.find(key);
    return found == levelSaveData.CustomSaveData.end() ? nullptr : &*found;
}

void LevelSaveDataHandler::prepareLevelStart(int level) {
    if (!HasSaveData) return;
    if (levelSaveData.LevelId != level) return DeleteSaveFile();
    KwMapData& map = KwMapData::Instance();
    VavaraZodadaData& player = VavaraZodadaData::Instance();
    player.levelCateGory = levelSaveData.levelCategory;
    map.beginChooseOne = levelSaveData.BeginChooseOne;
    map.beginChooseTwo = levelSaveData.BeginChooseTwo;
    map.beginChooseThree = levelSaveData.BeginChooseThree;
    player.showChoosedItem = levelSaveData.showChoosedItem;
}

void LevelSaveDataHandler::SetBySaveData(GameManager& controller) {
    KwMapData& map = KwMapData::Instance();
    map.moveCount = levelSaveData.CurrentMoves;
    map.score = levelSaveData.CurrentScore;
    map.targetInfoDict = levelSaveData.targetInfoDict;
    map.haveAdDoubleMissile = levelSaveData.HaveAdDoubleMissile;
    map.createBySaveData = true;
    map.dropDecayNum = levelSaveData.DropDecayNum;
    map.dropDecayRound = levelSaveData.DropDecayRound;
    if (map.dropDecayNum >= PoolManager::POINT_PER_COLOR) controller.decayDropInfoMan.Set(map.dropDecayRound);
    ItemStatistics::DataInGame = levelSaveData.DataInGame;
    VavaraZodadaData::Instance().buyMoveTimesCurLevel = levelSaveData.buyMoveTimesCurLevel;
    Configure::Instance().AddMoveTimes = levelSaveData.AddMoveTimes;
    Configure::Instance().AddMoveFailId = levelSaveData.AddMoveFailId;
    controller.NoMatchResetTimes_RECORD = levelSaveData.NoMatchResetTimes_RECORD;
    controller.SwipNoPowerUPMoves_RECORD = levelSaveData.SwipNoPowerUPMoves_RECORD;
    controller.SwipHasPowerUPMoves_RECORD = levelSaveData.SwipHasPowerUPMoves_RECORD;
}

void LevelSaveDataHandler::TakeLevelSnapshot(const GameManager& controller) {
    if (!IsEnable || AutoTestRobot::isMiniGame) return;  // a small game begins anew
    logInfo("All elements are stable, take a snapshot of the level");
    const KwMapData& map = KwMapData::Instance();
    const VavaraZodadaData& player = VavaraZodadaData::Instance();
    LevelSaveData save;
    save.levelCategory = player.levelCateGory;
    save.LevelId = controller.level->LevelNumber;
    save.CurrentMoves = map.moveCount;
    save.CurrentScore = map.score;
    save.targetInfoDict = map.targetInfoDict;
    save.DataInGame = ItemStatistics::DataInGame;
    save.buyMoveTimesCurLevel = player.buyMoveTimesCurLevel;
    save.AddMoveTimes = Configure::Instance().AddMoveTimes;
    save.AddMoveFailId = Configure::Instance().AddMoveFailId;
    save.NoMatchResetTimes_RECORD = controller.NoMatchResetTimes_RECORD;
    save.SwipNoPowerUPMoves_RECORD = controller.SwipNoPowerUPMoves_RECORD;
    save.SwipHasPowerUPMoves_RECORD = controller.SwipHasPowerUPMoves_RECORD;
    save.HaveAdDoubleMissile = map.haveAdDoubleMissile;
    save.DropDecayNum = std::min(map.dropDecayNum, 100);
    save.DropDecayRound = map.dropDecayRound;
    save.BeginChooseOne = map.beginChooseOne;
    save.BeginChooseTwo = map.beginChooseTwo;
    save.BeginChooseThree = map.beginChooseThree;
    save.showChoosedItem = player.showChoosedItem;
    levelSaveData = std::move(save);
    SaveEleData(controller);

    if (customSaveDataFun) levelSaveData.CustomSaveData.update(customSaveDataFun());
    if (gameSaveDataFun) gameSaveDataFun(levelSaveData);
    EventSystem::Instance().PushSynchronizationEvent("EVENT_LEVEL_SNAPSHOT");
}

void LevelSaveDataHandler::SaveEleData(const GameManager& controller) {
    using enum GameEnum::itemDataType;
    const Level& level = *controller.level;
    const auto add = [this](KwVector2Int cell, const N_ItemConfig* config, SavedState state) {
        if (config)
            levelSaveData.AddElementSaveData(
                config->dataType, ElementSaveData::CreateAElementSaveData(cell, *config, std::move(state)));
    };
    const auto eachCell = [&](auto call) {
        for (int column = 0; column < level.Columns; ++column)
            for (int row = 0; row < level.Rows; ++row) call(column, row);
    };

    eachCell([&](int column, int row) {
        for (GameEnum::itemDataType layer : {drop, trans}) {
            const auto& config = level.levConfig->GetItemConfigInGird(layer, column, row);
            if (config && config->itemType == GameEnum::itemType::TELEPORTER)
                add({column, row}, config.get(), {});
        }
    });
    for (const auto& [key, spawn] : level.levData->spawnDict)
        add(spawn->GetCurPos(), spawn->itemConfig.get(), spawn->GetStateData());
    for (const auto& [key, rope] : KwMapData::Instance().ropeDict)
        if (rope && rope->object().activeInTree())
            add(rope->GetCurPos(), rope->itemConfig.get(), rope->GetStateData());

    eachCell([&](int column, int row) {
        const Kw_Jewel* jewel = controller.poolManager->GetJewelAtLocation(column, row);
        if (!jewel || jewel->willBeDestroy || !jewel->IsActive || jewel->IsDestroyed) return;
        const int id = N_ItemConfigs::Instance().GetItemIdInConfig(*jewel);
        const auto config = N_ItemConfigs::Instance().GetANewItemConfig(id);
        if (!config) {
            logError("SaveEleData Error: jewelItemConfig is null. col:", column, ", row:", row);
            return;
        }
        if (jewel->itemConfig()) config->dynamicValue = jewel->itemConfig()->dynamicValue;
        add(jewel->GetCurPos(), config.get(), jewel->GetStateData());
    });
    // A block of several cells comes once for each of them, always with its own place.
    eachCell([&](int column, int row) {
        if (const Block* block = level.topBlockMap.get(column, row).get();
            block && block->itemType != GameEnum::itemType::FossilGrass)
            add(block->GetCurPos(), block->itemConfig().get(), block->GetStateData());
    });
    eachCell([&](int column, int row) {
        if (const Block* block = level.BlockMap.get(column, row).get())
            add(block->GetCurPos(), block->itemConfig().get(), block->GetStateData());
    });
}

}  // namespace engine
