#include "game/shop/board_offer.h"

#include <algorithm>

#include "engine/core/goods_type.h"
#include "engine/core/stored_value.h"
#include "game/hooks.h"
#include "game/shop/purchaser.h"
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

// The product that promised moves: its order may be paid long after the level.
engine::Stored<std::string> promisedWith{"board_offer_promised"};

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
    promisedWith = card.product;
    if (card.buy)
        card.buy(card.product);
    else
        Purchaser::instance().buyProduct(card.product);
}

std::vector<engine::GoodsItem> BoardOffer::withMoves(std::string_view product,
                                                     std::vector<engine::GoodsItem> goods) {
    if (promisedWith.get() == product) {
        promisedWith = "";
        addMoves(goods);
    }
    if (hasMoves(goods)) Hooks::levelGoesOn();
    return goods;
}

}  // namespace game
