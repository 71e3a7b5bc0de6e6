#include "game/merge/merge_panel.h"

#include <algorithm>

#include "engine/board/kw_map_data.h"
#include "engine/core/configure.h"
#include "engine/core/kw_game_data.h"
#include "engine/core/play_sound.h"
#include "engine/core/switch_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/home/open_map.h"
#include "game/live/event_period.h"
#include "game/live/switch_runtime_man.h"
#include "game/ui/popup.h"
#include "game/ui/popup_create.h"
#include "platform/scene/world.h"
#include "platform/ui/layout_rect.h"

namespace game {

DESCRIBE(MergePanel) {
    using C = MergePanel;
    c.field("board", &C::board_).field("cells", &C::cells_).field("itemRoot", &C::itemRoot_);
    c.field("tree", &C::tree_)
        .field("time", &C::time_)
        .field("BoxBtn", &C::BoxBtn_)
        .field("boxPicture", &C::boxPicture_);
    c.field("CabinetBtn", &C::CabinetBtn_).field("playLevelBtn", &C::playLevelBtn_);
    c.field("BoxBtnRedText", &C::BoxBtnRedText_);
    c.field("CabinetBtnRedText", &C::CabinetBtnRedText_);
    c.field("scrollRect", &C::scrollRect_).field("previewBubble", &C::previewBubble_);
    c.field("clickItem", &C::clickItem_);
    c.field("NewFlyItem", &C::NewFlyItem_).field("Root", &C::Root_);
    c.operation("OnClickBoxBtn", &C::OnClickBoxBtn).operation("OnClickCabinetBtn", &C::OnClickCabinetBtn);
    c.operation("OnClickHintBtn", &C::OnClickHintBtn);
    c.operation("OnClickPlayLevelBtn", &C::OnClickPlayLevelBtn);
}

namespace {

MergeGame& merge() { return MergeGame::Instance(); }
engine::EventSystem& bus() { return engine::EventSystem::Instance(); }

}  // namespace

void MergePanel::messages(auto&& each) {
    each(OnMergeDrop, &MergePanel::drop);
    each(OnDoubleClickDragItem, &MergePanel::use);
    each(OpenMergePropAwardTip, &MergePanel::preview);
    each(OnMergeBubbleClick, &MergePanel::OnBubbleClick);
    each(game::OnOpenBubbleTip, &MergePanel::OnOpenBubbleTip);
    each(OnBreakBubble, &MergePanel::burst);
    each(OnSetIconActive, &MergePanel::RefreshScrollRect);
    each(OpenMergeHelp, &MergePanel::OnClickHintBtn);
    each(OnRefreshBoxNum, &MergePanel::RefreshBoxNum);
}

void MergePanel::onCreate() {
    current = this;
    MessageCenter::Instance().listen(*this);
    merge().load();
    merge().FirstMergeGame = 1;
}

void MergePanel::onStart() {
    fitBoard();
    makeCells();
    const int grade = merge().board().grade;
    for (int i = 1; i <= 12; ++i) {
        stages_[size_t(i)] = clone(Template("UI/Merge/Stage"), scrollRect_->content.get())->get<SliderData>();
        stages_[size_t(i)]->Init(i, grade);
    }
    const int left = SwitchRuntimeMan::Instance().GetActivityCloseTime(engine::GameEnum::switchType::Merge);
    time_->setActive(left != EventPeriod::noEnd);
    RefreshPanel();
    scrollBar(barPosition(), 0);
}

void MergePanel::onDestroy() {
    MessageCenter::Instance().forget(*this);
    // Whatever still flew belongs to the player already.
    bus().PushEvent("EVENT_UPDATE_LIFEANDCOIN");
    bus().PushEvent("EVENT_UPDATE_ACTIVITY_ICON");
}

// As large as the screen has room for between the bar above and the buttons below.
void MergePanel::fitBoard() {
    constexpr float above = 420, below = 460, beside = 70;
    const Vec2 room = object().rect()->size(), size = board_->rect()->size();
    const float scale = std::min((room.y - above - below) / size.y, (room.x - beside) / size.x);
    board_->setLocalScale({scale, scale});
    board_->rect()->setAnchoredPosition({0, (below - above) / 2});
}

void MergePanel::makeCells() {
    for (int cell = 0; cell < MergeBoard::cellCount; ++cell) {
        clone(Template("UI/Merge/Cell"), cells_.get())->get<ChequerItem>()->Init(cell);
        if (merge().board().cells[size_t(cell)].kind != MergeDragItemType::none) make(cell);
    }
}

DragItem* MergePanel::make(int cell) {
    DragItem* made = clone(Template("UI/Merge/DragItem"), itemRoot_.get())->get<DragItem>();
    made->Init(cell, merge().board().cells[size_t(cell)]);
    things_[size_t(cell)] = made;
    return made;
}

void MergePanel::RefreshPanel() {
    const MergeBoard& board = merge().board();
    BoxBtn_->object().setActive(board.hasBoxes());
    boxPicture_->picture = Picture(board.betterBoxes > 0 ? "mergeBoxBetter" : "mergeBox");
    BoxBtnRedText_->setText(std::to_string(board.boxes + board.betterBoxes));
    playLevelBtn_->object().setActive(!board.hasBoxes());
    CabinetBtn_->object().setActive(!board.bag.empty());
    CabinetBtnRedText_->setText(std::to_string(board.bag.size()));
    tree_->setActive(board.treeStands());
}

void MergePanel::RefreshBoxNum() {
    merge().countBoxes();
    RefreshPanel();
}

// --- the bar ---

float MergePanel::barPosition() const { return std::clamp(float(merge().board().grade - 3) / 7, 0.0f, 1.0f); }

void MergePanel::scrollBar(float position, float time) {
    change(*scrollRect_, &ScrollView::horizontalPosition, &ScrollView::setHorizontalPosition, position, time);
}

// What the first new grade shows: the way is long, but worth it.
void MergePanel::RefreshScrollRect(int) {
    constexpr int lessonOfGoal = 4;
    if (merge().MergeHintCount == lessonOfGoal) start(HintMoveScroll());
}

Sequence MergePanel::HintMoveScroll() {
    co_await seconds(0.5);
    scrollBar(1, 0.5f);
    co_await seconds(0.5);
    stages_[12]->ShowAwards();
    co_await seconds(1);
    MessageCenter::Instance().SendMessage(OnMergeEvent, MergeEvent::goalShown);
    co_await seconds(0.8);
    previewBubble_->Hide();
    scrollBar(barPosition(), 0.5f);
}

// --- buttons ---

void MergePanel::OnClickBoxBtn() {
    engine::playSound("MergeClickBox");
    play(merge().openBox());
}

void MergePanel::OnClickCabinetBtn() { play(merge().emptyBag()); }

void MergePanel::OnClickHintBtn() {
    merge().FirstEntry = 1;
    Object* help = PopupCreate::OpenPopup(Template("UI/Merge/MergeHelp"), false, "CanvasH");
    if (help)
        help->get<Popup>()->closeCallBack = [](bool) {
            MessageCenter::Instance().SendMessage(OnMergeEvent, MergeEvent::helpClosed);
        };
}

// Levels bring boxes.
void MergePanel::OnClickPlayLevelBtn() {
    const engine::VavaraZodadaData& player = engine::VavaraZodadaData::Instance();
    const engine::Configure& lives = engine::Configure::Instance();
    object().get<Popup>()->Close();
    OpenMap* map = OpenMap::current.get();
    if (!map || player.completedLevel >= engine::KwMapData::Instance().maxLevel) return;
    engine::KwGameData::CurrentLevel = player.openedLevel;
    if (lives.life() > 0 || lives.timerInfinite() > 0)
        map->ObjectivesButtonClick();
    else
        map->LifeButtonClick();
}

// --- what things report ---

// An equal that the thing nearly touches wins over the cell in which its middle lies.
int MergePanel::cellFor(int from, Vec2 place) const {
    constexpr float half = ChequerItem::size / 2;
    const float generous = 25 / board_->localScale().x;
    int found = -1;
    float nearest = generous;
    for (int cell = 0; cell < MergeBoard::cellCount; ++cell) {
        const Vec2 way = place - ChequerItem::placeOf(cell).xy();
        const Vec2 outside{std::max(std::abs(way.x) - half, 0.0f), std::max(std::abs(way.y) - half, 0.0f)};
        const float distance = outside.length();
        const bool merges = merge().board().merges(from, cell);
        if (distance > nearest || (!merges && (distance > 0 || found >= 0))) continue;
        found = cell;
        nearest = merges ? distance : generous;
        if (merges && distance == 0) break;
    }
    return found < 0 ? from : found;
}

void MergePanel::drop(int cell, Vec2 place) { play(merge().drop(cell, cellFor(cell, place))); }

void MergePanel::use(int cell) {
    const MergeSteps steps = merge().use(cell);
    if (steps.empty()) return;
    const bool last = things_[size_t(cell)]->content().kind == MergeDragItemType::Drag12;
    if (last) things_[size_t(cell)]->give();
    play(steps);
    MessageCenter::Instance().SendMessage(OnMergeEvent,
                                          last ? MergeEvent::lastTapped : MergeEvent::collected);
}

// A second press on the same thing only closes it.
void MergePanel::preview(MergeDragItemType kind, Vec3 place) {
    const std::vector<engine::GameItemConf>& goods = MergeTable::shared()[kind].goods;
    if (goods.empty() || std::exchange(closedByPress_, MergeDragItemType::none) == kind) return;
    previewed_ = kind;
    previewBubble_->Show(goods, place);
}

void MergePanel::OnBubbleClick(int cell, Vec3 place) { clickItem_->Init(cell, place); }

void MergePanel::OnOpenBubbleTip(int cell) {
    Object* tip = PopupCreate::OpenPopup(Template("UI/Merge/BubbleTip"), false, "CanvasH");
    if (tip) tip->get<BubbleTip>()->Init(cell);
}

void MergePanel::burst(int cell) { play(merge().burstBubble(cell)); }

void MergePanel::onPressInside(const PointerEvent& event) {
    closedByPress_ = previewBubble_->object().active() ? previewed_ : MergeDragItemType::none;
    previewBubble_->Hide();
    const Object* pressed = event.under();
    if (!pressed || !pressed->isInside(&clickItem_->object())) clickItem_->Hide();
}

void MergePanel::onUpdate() {
    if (scrollRect_->dragging()) previewBubble_->Hide();
}

}  // namespace game
