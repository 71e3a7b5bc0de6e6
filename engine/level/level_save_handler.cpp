#include "engine/board/block.h"
#include "engine/board/item_configs.h"
#include "engine/board/level_data.h"
#include "engine/board/level_loader.h"
#include "engine/core/cipher.h"
#include "engine/core/goods_type.h"
#include "engine/core/item_type.h"
#include "engine/core/output_type.h"
#include "engine/core/player.h"
#include "engine/core/player_lives.h"
#include "engine/core/text_codec.h"
#include "engine/level/level_controller.h"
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

bool LevelSaver::init(bool encrypt, bool debug) {
    isDebug_ = debug, isEncrypted_ = encrypt;
    try {
        hasSaveData = load();
    } catch (const ValueError& error) {
        hasSaveData = false;
        if (!isDebug_) save_ = "";
        logError("The save of a level was refused: ", error.what());
        EventSystem::instance().sendNow("EVENT_SEND_EXCEPTION_LOGEVENT", refusedSave, error.what());
    }
    logInfo("InitLevelSaveData:", hasSaveData ? "True" : "False");
    if (const int life = paidLife; life && !hasSaveData) {
        paidLife = 0;
        giveBack(life);
    }
    for (const int good : take(usedSinceSave_)) giveBack(good);
    owes_ = true;
    if (!hasSaveData) giveAllBack();
    return hasSaveData;
}

void LevelSaver::giveAllBack() {
    for (const int good : takeOwed()) giveBack(good);
    for (const int good : take(usedInSave_)) giveBack(good);
    if (const int coins = coinsPaid_)
        Player::instance().changeGoods(GameEnum::GoodsId::gold, GameEnum::OutputType::none, coins);
    coinsPaid_.reset();
}

void LevelSaver::giveBack(int good) const {
    if (good == int(GameEnum::GoodsId::pointLife)) return PlayerLives::instance().giveLifeBack();
    Player::instance().changeGoods(good, GameEnum::OutputType::none, 1);
}

void LevelSaver::noteUsed(int good) {
    if (isEnabled) usedSinceSave_ += concat(good, " ");
}

void LevelSaver::noteComing(int good) {
    if (isEnabled) comingSinceSave_ += concat(good, " ");
}

void LevelSaver::noteCoins(int coins) {
    if (isEnabled) coinsPaid_ += coins;
}

std::vector<int> LevelSaver::takeOwed() {
    return std::exchange(owes_, false) ? take(comingSinceSave_) : std::vector<int>();
}

// The file goes when the settings that have its text were there at a start: before that they may never have
// been written.
void LevelSaver::takeOverFile() {
    Files& files = Files::shared();
    if (!files.hasUserFile(fileName)) return;
    if (save_.exists())
        files.deleteUserFile(fileName);
    else
        save_ = files.readUserFile(fileName).value_or("");
}

bool LevelSaver::load() {
    if (!isEnabled) return false;
    takeOverFile();
    std::optional<std::string> text = save_;
    if (text->empty()) {
        logInfo("[LevelSave] No level was saved.");
        return false;
    }
    if (isEncrypted_) text = AESEncrypt::aesDecrypt(*text);
    levelSaveData = LevelSaveData::fromJson(text.value_or(""));
    if (levelSaveData.configMd5.empty()) throw ValueError("it names no level");
    if (levelSaveData.configMd5 == levelHash(levelSaveData.levelId)) return true;
    logInfo("[LevelSave] Level config changed, skipping load.");
    return false;
}

std::string LevelSaver::levelHash(int id) {
    std::string& hash = levelConfigHashDict_[id];
    if (hash.empty())
        if (const auto config = LevelLoader::loadLevelConfig(id))
            hash = MD5Hash::md5Of(config->contentText());
    return hash;
}

void LevelSaver::save() {
    if (!isEnabled) return;
    levelSaveData.configMd5 = levelHash(levelSaveData.levelId);
    std::string text = levelSaveData.toJson();
    if (isEncrypted_) text = AESEncrypt::aesEncrypt(text).value_or("");
    save_ = text;
    if (const std::string used = usedSinceSave_; !used.empty()) usedInSave_ += used;
    usedSinceSave_.reset();
    if (!owes_) comingSinceSave_.reset();
    logInfo("Save level save data!");
}

void LevelSaver::deleteSaveFile() {
    hasSaveData = false;
    paidLife = 0;
    usedSinceSave_.reset();
    usedInSave_.reset();
    coinsPaid_.reset();
    comingSinceSave_.reset();
    owes_ = false;
    if (!isDebug_ && isEnabled) save_ = "";
}

void LevelSaver::giveUp() {
    if (hasSaveData && whenGivenUp) whenGivenUp();
    deleteSaveFile();
}

const Json* LevelSaver::customData(std::string_view key) const {
    const auto found = levelSaveData.gameData.find(key);
    return found == levelSaveData.gameData.end() ? nullptr : &*found;
}

void LevelSaver::prepareLevelStart(int level) {
    startIsPaid_ = false;
    if (!hasSaveData) return;
    if (levelSaveData.levelId != level) return giveUp();
    BoardState& map = BoardState::instance();
    Player& player = Player::instance();
    player.levelCategory = levelSaveData.levelCategory;
    map.choseLine = levelSaveData.choseLine;
    map.choseDoubleMissile = levelSaveData.choseDoubleMissile;
    map.choseWindmill = levelSaveData.choseWindmill;
    player.showChosenItem = levelSaveData.showChosenItem;
    // The save stays until the next one, should the game be killed again.
    if (levelSaveData.lessonWaits) hasSaveData = false, startIsPaid_ = true;
}

void LevelSaver::restore(LevelController& controller) {
    BoardState& map = BoardState::instance();
    map.moveCount = levelSaveData.currentMoves;
    map.score = levelSaveData.currentScore;
    map.targetInfoDict = levelSaveData.targetInfoDict;
    map.hasAdDoubleMissile = levelSaveData.hasAdDoubleMissile;
    map.fromSave = true;
    map.dropDecayNum = levelSaveData.dropDecayNum;
    map.dropDecayRound = levelSaveData.dropDecayRound;
    if (map.dropDecayNum >= JewelPool::pointPerColor) controller.colorRepeats.set(map.dropDecayRound);
    ItemStatistics::dataInGame = levelSaveData.dataInGame;
    Player::instance().movePurchases = levelSaveData.movePurchases;
    PlayerLives::instance().moveOffersTaken = levelSaveData.moveOffersTaken;
    PlayerLives::instance().levelOfBrokenVideo = levelSaveData.levelOfBrokenVideo;
    controller.reshuffles = levelSaveData.reshuffles;
    controller.movesWithoutPowerUp = levelSaveData.movesWithoutPowerUp;
    controller.movesWithPowerUp = levelSaveData.movesWithPowerUp;
}

void LevelSaver::takeLevelSnapshot(const LevelController& controller) {
    if (!isEnabled || AutoTestRobot::isMiniGame) return;  // a small game begins anew
    logInfo("All elements are stable, take a snapshot of the level");
    const BoardState& map = BoardState::instance();
    const Player& player = Player::instance();
    LevelSaveData save;
    save.levelCategory = player.levelCategory;
    save.levelId = controller.level->levelNumber;
    save.currentMoves = map.moveCount;
    save.currentScore = map.score;
    save.lessonWaits = controller.lessonWaits();
    save.targetInfoDict = map.targetInfoDict;
    save.dataInGame = ItemStatistics::dataInGame;
    save.movePurchases = player.movePurchases;
    save.moveOffersTaken = PlayerLives::instance().moveOffersTaken;
    save.levelOfBrokenVideo = PlayerLives::instance().levelOfBrokenVideo;
    save.reshuffles = controller.reshuffles;
    save.movesWithoutPowerUp = controller.movesWithoutPowerUp;
    save.movesWithPowerUp = controller.movesWithPowerUp;
    save.hasAdDoubleMissile = map.hasAdDoubleMissile;
    save.dropDecayNum = std::min(map.dropDecayNum, 100);
    save.dropDecayRound = map.dropDecayRound;
    save.choseLine = map.choseLine;
    save.choseDoubleMissile = map.choseDoubleMissile;
    save.choseWindmill = map.choseWindmill;
    save.showChosenItem = player.showChosenItem;
    levelSaveData = std::move(save);
    saveElements(controller);

    if (customSaveDataFun) levelSaveData.gameData.update(customSaveDataFun());
    if (gameSaveDataFun) gameSaveDataFun(levelSaveData);
    EventSystem::instance().sendNow("EVENT_LEVEL_SNAPSHOT");
}

void LevelSaver::saveElements(const LevelController& controller) {
    using enum GameEnum::CellLayer;
    const Level& level = *controller.level;
    const auto add = [this](Cell cell, const ItemConfig* config, SavedState state) {
        if (config)
            levelSaveData.addElement(config->dataType,
                                     ElementSaveData::make(cell, *config, std::move(state)));
    };
    const auto eachCell = [&](auto call) {
        for (int column = 0; column < level.columns; ++column)
            for (int row = 0; row < level.rows; ++row) call(column, row);
    };

    eachCell([&](int column, int row) {
        for (GameEnum::CellLayer layer : {drop, trans}) {
            const auto& config = level.levelConfig->itemAt(layer, column, row);
            if (config && config->itemType == GameEnum::ItemType::TELEPORTER)
                add({column, row}, config.get(), {});
        }
    });
    for (const auto& [key, spawn] : level.levelData->spawnDict)
        add(spawn->currentCell(), spawn->itemConfig.get(), spawn->stateData());
    for (const auto& [key, rope] : BoardState::instance().ropeDict)
        if (rope && rope->object().activeInTree())
            add(rope->currentCell(), rope->itemConfig.get(), rope->stateData());

    eachCell([&](int column, int row) {
        const Jewel* jewel = controller.jewelPool->restingJewelAt(column, row);
        if (!jewel || jewel->willBeDestroyed || !jewel->isActive || jewel->isDestroyed) return;
        const ItemConfigs& items = ItemConfigs::instance();
        int id = items.idOf(*jewel);
        SavedState state = jewel->stateData();
        if (id < 0 && jewel->powerUp() > 0) {  // no item has this kind: its plain piece, and what it became
            const auto plain = items.jewel(jewel->originalColor());
            id = plain ? plain->id : -1;
            state.set("PowerUp", jewel->powerUp());
            state.set("Horizontal", int(jewel->isHorizontal));
        }
        const auto config = items.copyOf(id);
        if (!config) {
            logError("SaveEleData Error: jewelItemConfig is null. col:", column, ", row:", row);
            return;
        }
        if (jewel->itemConfig()) config->dynamicValue = jewel->itemConfig()->dynamicValue;
        add(jewel->currentCell(), config.get(), std::move(state));
    });
    // A block of several cells comes once for each of them, always with its own place.
    eachCell([&](int column, int row) {
        if (const Block* block = level.topBlockMap.get(column, row).get();
            block && block->itemType != GameEnum::ItemType::FossilGrass)
            add(block->currentCell(), block->itemConfig().get(), block->stateData());
    });
    eachCell([&](int column, int row) {
        if (const Block* block = level.blockMap.get(column, row).get())
            add(block->currentCell(), block->itemConfig().get(), block->stateData());
    });
}

}  // namespace engine
