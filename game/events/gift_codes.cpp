#include "game/events/gift_codes.h"

#include <algorithm>
#include <cctype>
#include <set>

#include "engine/core/output_type.h"
#include "engine/core/props_type.h"
#include "engine/core/stored_value.h"
#include "game/events/server_event_process.h"
#include "game/home/gift_control.h"
#include "game/online/kw_client.h"
#include "game/online/kw_get_info_from_s2c.h"
#include "game/online/session_manager.h"
#include "platform/base/text.h"

namespace game {

namespace {

// One code a line.
using Codes = std::set<std::string>;
engine::Stored<std::string> waiting{"gift_codes_waiting"}, taken{"gift_codes_taken"};

Codes read(const engine::Stored<std::string>& stored) {
    const std::string text = stored;
    Codes codes;
    for (const std::string_view line : platform::split(text, '\n'))
        if (!line.empty()) codes.emplace(line);
    return codes;
}

void write(engine::Stored<std::string>& stored, const Codes& codes) {
    std::string text;
    for (const std::string& code : codes) text += code + '\n';
    stored = text;
}

// However it was typed.
std::string nameOf(std::string code) {
    std::erase_if(code, [](unsigned char c) { return std::isspace(c); });
    std::ranges::transform(code, code.begin(), [](unsigned char c) { return char(std::toupper(c)); });
    return code;
}

// [{"Id":7,"Count":500,"Time":0}, ...], the time in minutes.
std::vector<engine::GameItemConf> readGoods(const std::string& text) {
    std::vector<engine::GameItemConf> goods;
    for (const platform::Json& one : platform::readJson(text)) {
        engine::GameItemConf& good = goods.emplace_back();
        Kw_GetInfoFromS2C::GetLongToInt("Id", one, good.id);
        Kw_GetInfoFromS2C::GetAmount("Count", one, good.num);
        Kw_GetInfoFromS2C::GetAmount("Time", one, good.minute);
    }
    return goods;
}

}  // namespace

bool GiftCodes::enter(const std::string& code) {
    if (read(taken).contains(nameOf(code))) return false;
    Codes codes = read(waiting);
    codes.insert(code);
    write(waiting, codes);
    ServerEventProcess::ExchangeGiftPack(code);
    return true;
}

void GiftCodes::askAgain() {
    for (const std::string& code : read(waiting)) ServerEventProcess::ExchangeGiftPack(code);
}

void GiftCodes::answered(const std::string& code, int64_t status, const std::string& goods) {
    constexpr int64_t good = 0;
    const bool reached = status < Kw_Client::noConnection || status > Kw_Client::notUnderstood;
    if (!reached || (status == good && goods.empty())) return;  // the latter isn't signed by our server
    std::vector<engine::GameItemConf> gift;
    if (!goods.empty()) gift = readGoods(goods);
    Codes codes = read(waiting);
    if (codes.erase(code) == 0) return;
    write(waiting, codes);
    if (goods.empty()) return;
    codes = read(taken);
    codes.insert(nameOf(code));
    write(taken, codes);
    for (const engine::GameItemConf& good : gift)
        if (good.id == int(engine::GameEnum::propsType::gold))
            SessionManager::Instance().count(SessionManager::giftCodeCoins, good.num);
    GiftControl::Give({.goods = std::move(gift), .source = engine::GameEnum::OutputType::giftPack});
}

}  // namespace game
