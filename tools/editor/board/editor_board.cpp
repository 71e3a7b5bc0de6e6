#include "tools/editor/board/editor_board.h"

#include <algorithm>
#include <cmath>

#include "engine/core/game_enum_func.h"
#include "platform/drawing/camera.h"
#include "platform/drawing/line_renderer.h"
#include "platform/input/input.h"
#include "platform/scene/world.h"

namespace tools {

using namespace platform;
using engine::N_LevelConfig;

DESCRIBE(EditorBoard) {}

namespace {

constexpr int rowsInView = 9;
constexpr float CAMERA_Y = 2.5f, CAMERA_Y_MORETHEN_9 = 3.5f;
constexpr Color chosen{1, 0.85f, 0.2f}, fits{0.4f, 1, 0.45f}, doesNotFit{1, 0.3f, 0.25f};

bool wentDown(std::string_view key) {
    const auto code = keyNamed(key);
    return code && Input::shared().wentDown(*code);
}

bool isDown(std::string_view key) {
    const auto code = keyNamed(key);
    return code && Input::shared().isDown(*code);
}

void addOutline(Object& parent, LevelTool::Cell from, LevelTool::Cell to, Color color) {
    const float left = float(std::min(from.x, to.x)) - 0.5f, right = float(std::max(from.x, to.x)) + 0.5f;
    const float bottom = float(std::min(from.y, to.y)) - 0.5f, top = float(std::max(from.y, to.y)) + 0.5f;
    auto& line = createObject("Outline", &parent).add<LineRenderer>();
    line.points = {{left, bottom}, {left, top}, {right, top}, {right, bottom}, {left, bottom}};
    line.widths = {0.07f};
    line.color = color;
    line.layer = SortingLayer::Effect;
}

}  // namespace

// A tall level that was played has left only one screen of its rows to be seen.
void EditorBoard::onStart() { setBoardBand(0, 1); }

void EditorBoard::onUpdate() {
    const LevelTool& tool = LevelTool::Instance();
    if (!tool.level()) return;
    readMouse();
    readKeys();
    if (shown_ != tool.changes() || shownView_ != BoardView::current) show();
    outline();
}

void EditorBoard::show() {
    const LevelTool& tool = LevelTool::Instance();
    shown_ = tool.changes();
    if (std::exchange(BoardView::current.level, tool.name()) != tool.name()) BoardView::current.bottom = 0;
    ResetY(BoardView::current.bottom);
    shownView_ = BoardView::current;
    display_.Create(*tool.level());
}

void EditorBoard::ResetY(int bottom) {
    const N_LevelConfig& level = *LevelTool::Instance().level();
    bottom = BoardView::current.bottom = std::clamp(bottom, 0, std::max(level.row - rowsInView, 0));
    const bool small = level.row < 10 || level.IsMulDisplay();
    Camera& camera = *Camera::main();
    camera.setHalfHeight(small ? 8 : 10);
    camera.object().setPosition({float(level.col - 1) / 2,
                                 (small ? CAMERA_Y : CAMERA_Y_MORETHEN_9) + float(bottom),
                                 camera.object().position().z});
}

EditorBoard::Cell EditorBoard::GetCellPos() const {
    const Vec3 place = Camera::main()->screenToWorld(Input::shared().mousePosition());
    return {int(std::floor(place.x + 0.5f)), int(std::floor(place.y + 0.5f))};
}

void EditorBoard::readMouse() {
    LevelTool& tool = LevelTool::Instance();
    const Input& input = Input::shared();
    const Cell cell = GetCellPos();
    if (input.wentUp(MouseButton::right)) pressed_.reset(), tool.LetGo();
    if (input.wentDown(MouseButton::left)) pressed_ = cell;
    if (!input.wentUp(MouseButton::left)) return;
    const auto from = std::exchange(pressed_, std::nullopt);
    if (!from || !tool.level()->IsInside(cell)) return;
    if (tool.picked() == -1)
        tool.ClickAGird(cell);
    else
        tool.Paint(tool.level()->IsInside(*from) ? *from : cell, cell);
}

void EditorBoard::readKeys() {
    LevelTool& tool = LevelTool::Instance();
    if (wentDown("Delete")) tool.Delete();
    if (isDown("Left Ctrl")) {
        if (wentDown("S")) tool.Save();
        if (wentDown("Z")) tool.Undo();
        if (wentDown("Y")) tool.Do();
        if (wentDown("C")) tool.Copy();
        if (wentDown("V")) tool.Paste();
        return;
    }
    if (wentDown("Up")) BoardView::current.bottom += rowsInView;
    if (wentDown("Down")) BoardView::current.bottom -= rowsInView;
    if (wentDown("Left")) tool.Next(-1);
    if (wentDown("Right")) tool.Next();
}

void EditorBoard::outline() {
    const LevelTool& tool = LevelTool::Instance();
    destroy(outlines_.get());
    outlines_ = &createObject("Outlines");
    if (tool.selected()) addOutline(*outlines_, *tool.selected(), *tool.selected(), chosen);
    const Cell cell = GetCellPos();
    if (tool.picked() == -1 || !tool.level()->IsInside(cell)) return;
    const auto items = tool.pickedItems();
    const Cell from = pressed_.value_or(cell);
    const Color color = tool.CanEditor(from, cell) ? fits : doesNotFit;
    const auto footprint =
        items.empty() ? std::vector<engine::N_ItemConfig::FootprintCell>() : items.front()->GetNeedsGirds();
    if (footprint.size() < 2 || engine::GameEnumFunc::IsChangeAbleSize(items.front()->itemType))
        return addOutline(*outlines_, from, cell, color);
    Cell first = cell, last = cell;
    for (const auto& part : footprint) {
        first = {std::min(first.x, cell.x + part.column), std::min(first.y, cell.y + part.row)};
        last = {std::max(last.x, cell.x + part.column), std::max(last.y, cell.y + part.row)};
    }
    addOutline(*outlines_, first, last, color);
}

}  // namespace tools
