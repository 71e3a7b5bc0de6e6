#include "game/events/hard_road/hard_level_control.h"

#include "engine/core/configure.h"
#include "engine/core/event_system.h"
#include "engine/core/kw_game_data.h"
#include "engine/core/play_sound.h"
#include "game/config/config_manager.h"
#include "game/config/localization.h"
#include "game/home/open_map.h"
#include "game/ui/goods/item_icon_control.h"
#include "game/ui/popup_create.h"
#include "platform/base/log.h"
#include "platform/motion/tween.h"
#include "platform/scene/world.h"

namespace game {

using State = HardLevelButtonControl::State;

DESCRIBE(HardLevelButtonControl) {
    using C = HardLevelButtonControl;
    c.field("BtnPic", &C::BtnPic_).field("number", &C::number_).field("StarPic", &C::StarPic_);
    c.operation("OpenLevelWin", &C::OpenLevelWin);
}

DESCRIBE(HardLevelMoreBoxBtnControl) {
    using C = HardLevelMoreBoxBtnControl;
    c.field("ground", &C::ground_).field("box", &C::box_).field("id", &C::id_);
    c.field("ClosedObj", &C::ClosedObj_).field("PassedObj", &C::PassedObj_);
    c.operation("Click", &C::Click);
}

DESCRIBE(HardLevelControl) {
    using C = HardLevelControl;
    c.field("id", &C::id_).field("LevelBtnList", &C::LevelBtnList_).field("RoadPic", &C::RoadPic_);
    c.field("GhostPic", &C::GhostPic_).field("roads", &C::roads_).field("HeadPic", &C::HeadPic_);
    c.field("GiftItem", &C::GiftItem_).field("GiftBox", &C::GiftBox_).field("ready", &C::ready_);
    c.operation("GetGiftBtn", &C::GetGiftBtn);
}

namespace {

// Closed, or open and empty.
void showBox(Image& box, Object& ready, const HardLevelConf& road) {
    const bool taken = HardLevels::isGet(road);
    box.picture = taken ? Picture("chestOpen") : Picture("chest");
    ready.setActive(!taken && HardLevels::passed(road) == int(road.levels.size()));
}

}  // namespace

void HardLevelButtonControl::Init(int level, int place, State state) {
    static const Picture faces[] = {Picture("levelOpened_hard"), Picture("levelCurrent_hard"),
                                    Picture("levelLocked_hard")};
    levelId_ = level;
    state_ = state;
    BtnPic_->picture = faces[int(state)];
    number_->setText(std::to_string(place));
    for (int i = 0; i < int(StarPic_.size()); ++i)
        StarPic_[size_t(i)]->setActive(i < HardLevels::stars(level));
}

void HardLevelButtonControl::OpenLevelWin() {
    if (state_ == State::locked) return;
    OpenMap& map = *OpenMap::current;
    if (!engine::Configure::Instance().canPlay()) return map.LifeButtonClick();
    HardLevels::choose(levelId_);
    engine::KwGameData::CurrentLevel = levelId_;
    map.ObjectivesButtonClick();
}

void HardLevelMoreBoxBtnControl::SetInfo(const HardLevelConf& road, bool chosen) {
    road_ = &road;
    const bool open = HardLevels::isOpen(road);
    ground_->picture = chosen ? Picture("slotChosen") : Picture("slot");
    box_->picture = HardLevels::isGet(road) ? Picture("chestOpen") : Picture("chest");
    id_->setText(open ? std::to_string(road.id)
                      : Localization::With("IDS_COMMON_LEVELENDWINDOW_WIN_1", road.openlevel));
    ClosedObj_->setActive(!open);
    PassedObj_->setActive(HardLevels::isGet(road));
}

void HardLevelMoreBoxBtnControl::Click() {
    HardLevelControl& window = *object().getInParents<HardLevelControl>();
    if (HardLevels::isOpen(*road_) && !window.isMoving()) window.Init(*road_, false);
}

void HardLevelControl::open(const HardLevelConf& road, bool isFirst) {
    if (Object* opened = PopupCreate::OpenOnce(window, "CanvasH"))
        opened->get<HardLevelControl>()->Init(road, isFirst);
}

void HardLevelControl::Init(const HardLevelConf& road, bool isFirst) {
    hardLevel_ = &road;
    id_->setText(Localization::With("IDS_COMMON_LEVELENDWINDOW_WIN_11", road.id));
    showList();
    destroyChildren(*GiftItem_);
    for (const engine::GameItemConf& good : road.award)
        clone(Template("game/ui/frame/ItemIconInGift"), GiftItem_.get())
            ->get<ItemIconControl>()
            ->SetInfo(good);

    const int passed = HardLevels::passed(road);
    const bool moves = isFirst && passed > 0 && !HardLevels::isGet(road);
    show(moves ? passed - 1 : passed);
    if (moves) moving_ = start(RoadMove(passed - 1));
}

void HardLevelControl::showList() {
    const auto& roads = ConfigManager::Instance().hardLevelConfMan.rows();
    while (roads_->childCount() < int(roads.size()))
        clone(Template("UI/LevelMap/HardLevel/HardLevelBox"), roads_.get());
    for (int i = 0; const HardLevelConf& road : roads)
        roads_->child(i++)->get<HardLevelMoreBoxBtnControl>()->SetInfo(road, &road == hardLevel_);
}

void HardLevelControl::show(int passed) {
    const int last = int(LevelBtnList_.size()) - 1;
    for (int i = 0; i <= last; ++i) {
        const size_t at = size_t(i);
        const State state = !HardLevels::isOpen(*hardLevel_) || i > passed ? State::locked
                            : i < passed                                   ? State::passed
                                                                           : State::current;
        LevelBtnList_[at]->Init(hardLevel_->levels[at], i + 1, state);
        GhostPic_[at]->setActive(i >= passed);
        RoadPic_[at]->setValue(i < passed ? 1 : 0);
    }
    const Vec3 button = LevelBtnList_[size_t(std::min(passed, last))]->object().localPosition();
    HeadPic_->setLocalPosition({button.x, HeadPic_->localPosition().y, 0});
    showBox(*GiftBox_, *ready_, *hardLevel_);
}

Sequence HardLevelControl::RoadMove(int index) {
    constexpr std::string_view sounds[] = {"Ghost1DestroySound", "Ghost2DestroySound", "Ghost3DestroySound"};
    constexpr float time = 1;
    const size_t at = size_t(index);
    const bool last = at + 1 == LevelBtnList_.size();
    co_await seconds(0.4);  // the window has just opened
    engine::playSound(sounds[at]);
    GhostPic_[at]->get<ClipPlayer>()->play("Die");
    co_await seconds(time);
    change(*RoadPic_[at], &Slider::value, &Slider::setValue, 1.0f, time);
    if (!last) moveLocalXTo(*HeadPic_, LevelBtnList_[at + 1]->object().localPosition().x, time);
    co_await seconds(time);
    show(index + 1);
    co_await seconds(0.5);
    if (last)
        GetGiftBtn();
    else
        LevelBtnList_[at + 1]->OpenLevelWin();
}

void HardLevelControl::GetGiftBtn() {
    if (HardLevels::takeBox(*hardLevel_)) Init(*hardLevel_, false);
}

DESCRIBE(HardLevelBtnGhostControl) {
    using C = HardLevelBtnGhostControl;
    c.field("GhostPic", &C::GhostPic_).field("box", &C::box_).field("ready", &C::ready_);
    c.operation("OpenWin", &C::OpenWin);
}

// Its box was taken.
const engine::EventTable<HardLevelBtnGhostControl> HardLevelBtnGhostControl::events = {
    {"EVENT_UPDATE_HARD_LEVEL",
     [](HardLevelBtnGhostControl& mark, const engine::Payload&) {
         if (mark.hardLevel_) mark.Init(*mark.hardLevel_);
     }},
};

void HardLevelBtnGhostControl::Init(const HardLevelConf& road) {
    hardLevel_ = &road;
    for (size_t i = 0; i < GhostPic_.size(); ++i) GhostPic_[i]->setActive(int(i) >= HardLevels::passed(road));
    showBox(*box_, *ready_, road);
}

void HardLevelBtnGhostControl::OpenWin() {
    if (!OpenMap::current->uiLevelInMovingPerson) HardLevelControl::open(*hardLevel_, false);
}

}  // namespace game
