#include "game/boosters/begin_item_win.h"

#include "engine/core/engine_asset_manager.h"
#include "engine/core/output_type.h"
#include "engine/core/power_up_type.h"
#include "engine/core/props_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "engine/level/game_manager.h"
#include "engine/level/level_save_data.h"
#include "game/events/winning_streak_data.h"
#include "game/hud/header_moves.h"
#include "game/player/game_watcher.h"
#include "game/player/rozoza_dori_data.h"
#include "game/ui/popup.h"
#include "game/ui/popup_create.h"
#include "game/ui/rising_notes.h"
#include "platform/base/random.h"
#include "platform/drawing/image.h"
#include "platform/motion/clip_player.h"
#include "platform/motion/tween.h"
#include "platform/scene/world.h"
#include "platform/ui/layouts.h"

namespace game {

using engine::GameItemConf;
using engine::GameManager;
using engine::Kw_Jewel;
using engine::PropsTargetJewel;
using engine::GameEnum::powerUpType;
using engine::GameEnum::propsType;

namespace {

struct PowerUpGood {
    propsType good;
    powerUpType powerUp;
};
constexpr PowerUpGood powerUpGoods[] = {
    {propsType::linePre, powerUpType::LINE},          {propsType::line, powerUpType::LINE},
    {propsType::doubleMissilePre, powerUpType::BOMB}, {propsType::boom, powerUpType::BOMB},
    {propsType::windMillPre, powerUpType::WIND_MILL}, {propsType::windMill, powerUpType::WIND_MILL},
    {propsType::preRocket, powerUpType::MISSILE},
};

const PowerUpGood* find(propsType good) {
    const PowerUpGood* row = std::ranges::find(powerUpGoods, good, &PowerUpGood::good);
    return row == std::end(powerUpGoods) ? nullptr : row;
}

}  // namespace

DESCRIBE(BeginItemWinControl) {
    c.field("itemRoot", &BeginItemWinControl::itemRoot_).field("icon", &BeginItemWinControl::icon_);
    c.field("HatIcon", &BeginItemWinControl::HatIcon_);
}

void BeginItemWinControl::onCreate() {
    current = this;
    const WinningStreakData& data = WinningStreakData::Instance();
    const bool shown = data.IsOpenWinningStreak() && data.IsWinningStreakEffective();
    for (size_t i = 0; i < HatIcon_.size(); ++i)
        HatIcon_[i]->setActive(shown && int(i) < data.curWinningStreak);
}

void BeginItemWinControl::BuyMoveShowItem(std::vector<GameItemConf> goods,
                                          std::vector<PropsTargetJewel> targets,
                                          std::function<void()> arrived) {
    if (!GameManager::current) return;
    Object* window = PopupCreate::OpenPopup(Template("UI/Play/BeginTarget/BeginItemWin"), true);
    auto* control = window ? window->get<BeginItemWinControl>() : nullptr;
    if (!control) return;
    std::vector<GameItemConf> single;  // two of a good come one by one
    for (const GameItemConf& item : goods)
        single.insert(single.end(), size_t(std::max(item.num, 1)), {item.id, 1});
    if (targets.empty())
        targets =
            GameManager::current->getLevel()->GetRandomNonePowerUpJewelListAvoidClose(int(single.size()));
    std::vector<Good> bound;
    for (const GameItemConf& item : single) {
        bound.push_back(control->bind(item, targets));
        const bool used = HeaderMoves::movesOf(item.props()) > 0 || bound.back().target.jewel;
        if (used && !arrived) engine::LevelSaveDataHandler::Instance().noteComing(item.id);
    }
    control->arrived_ = std::move(arrived);
    control->start(control->PlayActionB(std::move(bound)));
}

BeginItemWinControl::Good BeginItemWinControl::bind(const GameItemConf& item,
                                                    std::vector<PropsTargetJewel>& targets) {
    Good good{item, clone(icon_, itemRoot_.get()), {}};
    const std::string& picture = RozozaDoriData::Instance().GetProp(item.props())->config.GetNormalIcon();
    Image* image = good.icon ? good.icon->getInChildren<Image>(true) : nullptr;
    if (image) image->picture = engine::EngineAssetManager::GetSprite(picture);

    const PowerUpGood* powerUp = find(item.props());
    if (!powerUp) return good;
    std::vector<PropsTargetJewel*> open;
    for (PropsTargetJewel& target : targets)
        if (!target.seted && target.jewel) open.push_back(&target);
    if (open.empty()) {
        // Nothing on the board can take it: it stays the player's.
        engine::VavaraZodadaData::Instance().ItemsUpdate(item.id, engine::GameEnum::OutputType::none, 1);
        destroy(good.icon.get());
        return good;
    }
    // The last one is kept for the last good.
    const int choice = std::max(int(open.size()) - 1, 1);
    PropsTargetJewel& chosen = *open[size_t(Random::shared().range(0, choice))];
    chosen.seted = true;
    chosen.powerUp = int(powerUp->powerUp);
    chosen.horizontal = powerUp->powerUp != powerUpType::LINE || Random::shared().range(0, 2) == 0;
    good.target = chosen;
    constexpr float across = 90;  // the picture shows a line upright
    if (image && powerUp->powerUp == powerUpType::LINE && chosen.horizontal)
        image->object().setLocalRotation(across);
    return good;
}

Sequence BeginItemWinControl::PlayActionB(std::vector<Good> goods) {
    constexpr float shootStartWait = 0.5f, shootInterval = 0.5f, shootEndWait = 0.5f;
    const engine::PauseHold pause;
    co_await seconds(shootStartWait);
    itemRoot_->get<Layout>()->setEnabled(false);  // those that wait keep their places
    for (const Good& good : goods) {
        shoot(good);
        co_await seconds(shootInterval);
    }
    co_await seconds(shootEndWait);
    co_await until([this] { return moveCount_ == 0; });

    current = nullptr;
    if (arrived_) arrived_();
    for (const Good& good : goods) GameWatcher::AddCount(good.item.props(), 1);
    if (auto* popup = object().get<Popup>()) popup->Close(true);
}

void BeginItemWinControl::shoot(const Good& good) {
    const HeaderMoves* counter = HeaderMoves::current.get();
    const bool moves = HeaderMoves::movesOf(good.item.props()) > 0;
    const Text* number = moves && counter ? counter->moveText() : nullptr;
    if (!good.icon || !(number || good.target.jewel)) return land(good);

    // Above the window, which it leaves.
    good.icon->setParent(object().parent());
    const Vec3 from = good.icon->position();
    const Vec3 to = number ? number->object().position() : good.target.jewel->object().position();
    constexpr float height = 4, flight = 0.7f;
    const Vec3 over = (from + to) * 0.5f + Vec3{0, height};
    ++moveCount_;
    moveAlong(*good.icon, over, to, flight)
        .ease(Ease::inOutQuad)
        .onEnd([self = Ref<BeginItemWinControl>(this), good] {
            if (!self) return;  // the level has ended
            --self->moveCount_;
            self->land(good);
        });
    scaleTo(*good.icon, 0.6f, flight);
}

// Another piece takes it where the chosen one was cleared on the way. With none on the board it stays the
// player's.
void BeginItemWinControl::place(const Good& good) {
    Kw_Jewel* piece = good.target.jewel.get();
    if (!piece || piece->IsDestroyed) piece = GameManager::current->getLevel()->GetRandomNonePowerUpJewel();
    if (piece)
        piece->SetPowerUp(good.target.powerUp, good.target.horizontal);
    else
        engine::VavaraZodadaData::Instance().ItemsUpdate(good.item.id, engine::GameEnum::OutputType::none, 1);
}

void BeginItemWinControl::land(const Good& good) {
    if (HeaderMoves::movesOf(good.item.props()) > 0 && HeaderMoves::current) {
        HeaderMoves::current->AddMoveByProps(good.item.props());
        arrivalNotes().play();
    }
    if (good.target.powerUp > 0) place(good);
    if (good.icon) good.icon->get<ClipPlayer>()->play("Hide");
}

}  // namespace game
