#include "game/merge/merge_panel.h"

#include <algorithm>

#include "engine/board/kw_map_data.h"
#include "engine/core/configure.h"
#include "engine/core/kw_game_data.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/map/map_scene.h"
#include "game/merge/merge_hint.h"
#include "game/ui/popup.h"
#include "game/ui/popup_create.h"
#include "platform/scene/world.h"
#include "platform/ui/layout_rect.h"

namespace game {

DESCRIBE(MergePanel) {
    using C = MergePanel;
    c.field("board", &C::board_).field("cells", &C::cells_).field("itemRoot", &C::itemRoot_);
    c.field("frame", &C::frame_).field("BoxBtn", &C::BoxBtn_).field("boxPicture", &C::boxPicture_);
    c.field("CabinetBtn", &C::CabinetBtn_).field("playLevelBtn", &C::playLevelBtn_);
    c.field("BoxBtnRedText", &C::BoxBtnRedText_);
    c.field("CabinetBtnRedText", &C::CabinetBtnRedText_).field("coins", &C::coins_);
    c.field("scrollRect", &C::scrollRect_).field("previewBubble", &C::previewBubble_);
    c.field("NewFlyItem", &C::NewFlyItem_).field("Root", &C::Root_);
    c.operation("OnClickBoxBtn", &C::OnClickBoxBtn).operation("OnClickCabinetBtn", &C::OnClickCabinetBtn);
    c.operation("OnClickHintBtn", &C::OnClickHintBtn);
    c.operation("OnClickPlayLevelBtn", &C::OnClickPlayLevelBtn);
}

namespace {

MergeGame& merge() { return MergeGame::Instance(); }
engine::EventSystem& bus() { return engine::EventSystem::Instance(); }

}  // namespace

Vec3 MergePanel::placeOf(int cell) {
    const auto column = float(cell % MergeBoard::columns), row = float(cell / MergeBoard::columns);
    return {(column - 0.5f * (MergeBoard::columns - 1)) * cellSize,
            (0.5f * (MergeBoard::rows - 1) - row) * cellSize, 0};
}

void MergePanel::onCreate() {
    current = this;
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
    showCoins();
    RefreshPanel();
    scrollBar(barPosition(), 0);
    hint_ = Root_->getInChildren<MergeHint>(true);
    hint_->begin(*this);
}

void MergePanel::onDestroy() {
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
        Object* ground = clone(Template("UI/Merge/Cell"), cells_.get());
        ground->setLocalPosition(placeOf(cell));
        const bool odd = (cell / MergeBoard::columns + cell % MergeBoard::columns) % 2 != 0;
        ground->get<Image>()->picture = Picture(odd ? "mergeCellB" : "mergeCellA");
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
}

void MergePanel::showCoins() const {
    coins_->setText(std::to_string(engine::VavaraZodadaData::Instance().playerCoin()));
}

// --- the bar ---

float MergePanel::barPosition() const { return std::clamp(float(merge().board().grade - 3) / 7, 0.0f, 1.0f); }

void MergePanel::scrollBar(float position, float time) {
    change(*scrollRect_, &ScrollView::horizontalPosition, &ScrollView::setHorizontalPosition, position, time);
}

// --- buttons ---

void MergePanel::OnClickBoxBtn() {
    bus().PushEvent("EVENT_AUDIO_PLAY_BY_KEY", "MergeClickBox");
    play(merge().openBox());
}

void MergePanel::OnClickCabinetBtn() { play(merge().emptyBag()); }

void MergePanel::OnClickHintBtn() {
    merge().FirstEntry = 1;
    Object* help = PopupCreate::OpenPopup(Template("UI/Merge/MergeHelp"), false, "CanvasH");
    if (help)
        help->get<Popup>()->closeCallBack = [self = Ref<MergePanel>(this)](bool) {
            if (self) self->hint_->report(MergeHint::Event::helpClosed);
        };
}

// Levels bring boxes.
void MergePanel::OnClickPlayLevelBtn() {
    const engine::VavaraZodadaData& player = engine::VavaraZodadaData::Instance();
    const engine::Configure& lives = engine::Configure::Instance();
    object().get<Popup>()->Close();
    MapScene* map = MapScene::instance.get();
    if (!map || player.completedLevel >= engine::KwMapData::Instance().maxLevel) return;
    engine::KwGameData::CurrentLevel = player.openedLevel;
    if (lives.life() > 0 || lives.timerInfinite() > 0)
        map->ObjectivesButtonClick();
    else
        map->LifeButtonClick();
}

// --- what things report ---

bool MergePanel::hold(DragItem& thing) {
    if (held_) return false;
    held_ = &thing;
    select(thing.cell());
    return true;
}

void MergePanel::letGo(const DragItem& thing) {
    if (held_.get() != &thing) return;
    held_ = nullptr;
    for (const Ref<DragItem>& other : things_)
        if (other) other->Show(false);
}

void MergePanel::glowFor(const DragItem& held) {
    constexpr float reach = 2.1f * cellSize;
    for (const Ref<DragItem>& other : things_)
        if (other)
            other->Show(!other->content().locked && merge().board().merges(held.cell(), other->cell()) &&
                        (other->object().localPosition() - held.object().localPosition()).xy().length() <=
                            reach);
}

bool MergePanel::mayDrag() const { return hint_->allowsDrag(); }

void MergePanel::dragBegan(const DragItem&) {
    select(-1);
    hint_->report(MergeHint::Event::dragBegan);
}

// An equal that the thing nearly touches wins over the cell in which its middle lies.
int MergePanel::cellFor(const DragItem& dropped) const {
    const Vec2 place = dropped.object().localPosition().xy();
    const float generous = 25 / board_->localScale().x;
    int found = -1;
    float nearest = generous;
    for (int cell = 0; cell < MergeBoard::cellCount; ++cell) {
        const Vec2 way = place - placeOf(cell).xy();
        const Vec2 outside{std::max(std::abs(way.x) - cellSize / 2, 0.0f),
                           std::max(std::abs(way.y) - cellSize / 2, 0.0f)};
        const float distance = outside.length();
        const bool merges = merge().board().merges(dropped.cell(), cell);
        if (distance > nearest || (!merges && (distance > 0 || found >= 0))) continue;
        found = cell;
        nearest = merges ? distance : generous;
        if (merges && distance == 0) break;
    }
    return found < 0 ? dropped.cell() : found;
}

void MergePanel::drop(DragItem& thing) { play(merge().drop(thing.cell(), cellFor(thing))); }

void MergePanel::use(DragItem& thing) {
    const MergeDragItemType kind = thing.content().kind;
    const MergeSteps steps = merge().use(thing.cell());
    if (steps.empty()) return;
    if (kind == MergeDragItemType::Drag12) thing.give();
    play(steps);
    hint_->report(kind == MergeDragItemType::Drag12 ? MergeHint::Event::lastTapped
                                                    : MergeHint::Event::collected);
}

DragItem* MergePanel::find(MergeDragItemType kind) const {
    const auto found = std::ranges::find_if(
        things_, [=](const Ref<DragItem>& thing) { return thing && thing->content() == MergeCell{kind}; });
    return found == things_.end() ? nullptr : found->get();
}

void MergePanel::select(int cell) {
    frame_->setActive(cell >= 0);
    if (cell < 0) return;
    frame_->setLocalPosition(placeOf(cell));
    frame_->setLocalScale({0.7f, 0.7f});
    scaleTo(*frame_, 1, 0.3f).ease(Ease::outBack);
}

// A second press on the same thing only closes it.
void MergePanel::preview(MergeDragItemType kind, Object& place) {
    if (std::exchange(closedByPress_, MergeDragItemType::none) == kind) return;
    previewed_ = kind;
    previewBubble_->Show(MergeTable::shared()[kind].goods, place.position());
}

void MergePanel::onPressInside(const PointerEvent&) {
    closedByPress_ = previewBubble_->object().active() ? previewed_ : MergeDragItemType::none;
    previewBubble_->Hide();
}

void MergePanel::onUpdate() {
    if (scrollRect_->dragging()) previewBubble_->Hide();
}

}  // namespace game
