#include "game/shop/board_offer.h"

#include <algorithm>

#include "engine/core/goods_type.h"
#include "engine/core/stored_value.h"
#include "game/hooks.h"
#include "game/shop/purchaser.h"
#include "platform/base/text.h"
#include "platform/scene/world.h"

namespace game {

namespace {

std::vector<const BoardOffer*>& offers() {
    static std::vector<const BoardOffer*> all;
    return all;
}

const engine::GoodsItem moves{int(engine::GameEnum::GoodsType::fiveMove), 1};

bool hasMoves(const std::vector<engine::GoodsItem>& goods) {
    return std::ranges::find(goods, moves) != goods.end();
}
void addMoves(std::vector<engine::GoodsItem>& goods) {
    if (!hasMoves(goods)) goods.insert(goods.begin(), moves);
}

// The products that promised moves, with a space between them: an order may be paid long after the level.
engine::Stored<std::string> promisedWith{"board_offer_promised"};

bool takePromise(std::string_view product) {
    const std::string before = promisedWith;
    std::string others;
    bool promised = false;
    for (const std::string_view word : platform::split(before, ' ')) {
        promised |= word == product;
        if (word != product && !word.empty()) others += platform::concat(others.empty() ? "" : " ", word);
    }
    promisedWith = others;
    return promised;
}

}  // namespace

BoardOffer::BoardOffer(Place place, std::optional<Card> (*card)()) : place_(place), card_(card) {
    offers().insert(std::ranges::upper_bound(offers(), place, {}, &BoardOffer::place_), this);
}
BoardOffer::~BoardOffer() { std::erase(offers(), this); }

std::vector<BoardOffer::Card> BoardOffer::cards() {
    std::vector<Card> cards;
    if (!Store::current) return cards;
    for (const BoardOffer* offer : offers())
        if (auto card = offer->card_()) cards.push_back(std::move(*card));
    for (Card& card : cards) addMoves(card.goods);
    return cards;
}

void BoardOffer::buy(const Card& card) {
    takePromise(card.product);
    promisedWith += platform::concat(" ", card.product);
    if (card.buy)
        card.buy(card.product);
    else
        Purchaser::instance().buyProduct(card.product);
}

std::vector<engine::GoodsItem> BoardOffer::withMoves(std::string_view product,
                                                     std::vector<engine::GoodsItem> goods) {
    if (takePromise(product)) addMoves(goods);
    if (hasMoves(goods)) Hooks::levelGoesOn();
    return goods;
}

}  // namespace game
