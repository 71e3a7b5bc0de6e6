// Every change of a piece's colour.
#include "engine/core/triple_asset_manager.h"
#include "engine/pieces/jewel_shorthands.h"

namespace engine {

void Kw_Jewel::ChangeJewelColor(std::string_view colorName, std::function<void()> changed) {
    if (colorName == color || isColorBomb()) return;
    SetColor(colorName);
    changePicture([this, look = std::string(colorName), changed = std::move(changed)] {
        if (changed) changed();
        // It may have become a power-up meanwhile, which counts as of no colour but shows this one.
        const std::string own = std::exchange(color, look);
        UpdatePic();
        color = own;
    });
}

// Its picture turns pale, becomes another one, and comes back.
void Kw_Jewel::changePicture(std::function<void()> change) {
    constexpr float time = 0.2f, palest = 0.5f;
    Object* part = JewelPic.get();
    SpriteRenderer* picture = part ? part->get<SpriteRenderer>() : nullptr;
    if (!picture) return;
    fade_.stop();
    const auto changed = [change = std::move(change)] {
        change();
        // The board may have waited for this with its work after a move.
        KwMapData& map = KwMapData::Instance();
        if (std::exchange(map.updateOnce, false) && !map.isDyeShooting) push("EVENT_START_AUTO_PROCESSCO");
    };
    fade_ = chain().add(fadeTo(*picture, palest, time)).call(changed).add(fadeTo(*picture, 1, time));
}

void Kw_Jewel::SetColorToChangeJewel(std::string_view colorName) {
    SetColor(colorName);
    Object* part = JewelPic.get();
    if (SpriteRenderer* picture = part ? part->get<SpriteRenderer>() : nullptr)
        picture->picture = TripleAssetManager::GetJewelSprite(GameEnumFunc::colorStrToEnum(colorName),
                                                              Kind::CHANGE_COLOR, "change");
}

void Kw_Jewel::SetRandomColor(std::string_view colorName) {
    if (colorName.empty())
        start(takeRandomColor());
    else
        SetColorToChangeJewel(colorName);
}

Sequence Kw_Jewel::takeRandomColor() {
    co_await until([] { return KwMapData::Instance().IsMapLanded() && KwMapData::Instance().allowMove; });
    std::string next(game().GameManager_GetRandomColorWithoutTriple(column, row));
    if (next.empty()) next = color;
    show(RandomColorEffect, true);
    SetColor(next);
    changePicture([this, next] { SetColorToChangeJewel(next); });
}

}  // namespace engine
