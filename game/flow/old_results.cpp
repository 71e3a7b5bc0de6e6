#include "game/flow/old_results.h"

#include "engine/board/board.h"
#include "engine/core/text_codec.h"
#include "game/player/player.h"
#include "game/player/player_goods.h"
#include "platform/base/log.h"
#include "platform/base/text.h"
#include "platform/storage/settings.h"

namespace game {

using platform::concat;

namespace {

// Without "old-" they would be the player's own.
std::string keyOf(int level, std::string_view what) { return concat("old-level", level, '-', what); }
std::string keyOf(int booster) { return concat("old-booster", booster); }

int read(const std::string& key) {
    return engine::TextCodec::decryptInt(platform::Settings::shared().getText(key), 0);
}
void write(const std::string& key, int value) {
    if (read(key) != value) platform::Settings::shared().setText(key, engine::TextCodec::encryptInt(value));
}

bool improve(int level, int stars, int score) {
    const int before = OldResults::starsOf(level);
    const bool better = stars > before || (stars == before && score > OldResults::bestScore(level));
    if (level < 1 || level > OldResults::lastLevel || !better) return false;
    write(keyOf(level, "stars"), stars);
    write(keyOf(level, "score"), score);
    return true;
}

bool restore(std::string_view entry) {
    constexpr int mostStars = 3;
    const std::vector<std::string_view> parts = platform::split(entry, ',');
    if (parts.size() != 3) return false;
    const int level = engine::TextCodec::decryptInt(parts[0], 0),
              stars = engine::TextCodec::decryptInt(parts[1], 0),
              score = engine::TextCodec::decryptInt(parts[2], 0);
    const bool sound = level <= Player::instance().mapLevels && stars >= 1 && stars <= mostStars;
    return sound && score > 0 && improve(level, stars, score);
}

}  // namespace

int OldResults::bestScore(int level) { return read(keyOf(level, "score")); }
int OldResults::starsOf(int level) { return read(keyOf(level, "stars")); }
int OldResults::booster(int number) { return read(keyOf(number)); }

void OldResults::save(int level, int stars, int score) {
    improve(level, stars, score);
    for (int number = 0; number < boosters; ++number) {
        const HeldGood* good = PlayerGoods::instance().held(engine::GameEnum::GoodsType(number));
        write(keyOf(number), good ? good->count() : 0);
    }
}

int OldResults::restoreProgress(std::string_view progressData) {
    int better = 0;
    for (const std::string_view entry : platform::split(progressData, '-')) better += restore(entry);
    return better;
}

}  // namespace game
