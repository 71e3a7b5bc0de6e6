#include "tools/editor/board/editor_board.h"

#include <algorithm>
#include <cmath>

#include "engine/core/enum_facts.h"
#include "platform/drawing/camera.h"
#include "platform/drawing/line_renderer.h"
#include "platform/input/input.h"
#include "platform/scene/world.h"

namespace tools {

using engine::LevelConfig;

DESCRIBE(EditorBoard) {}

namespace {

constexpr int rowsInView = 9;
constexpr float smallBoardCameraY = 2.5f, largeBoardCameraY = 3.5f;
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

void EditorBoard::onStart() { empty_.emplace(); }

void EditorBoard::onUpdate() {
    const LevelTool& tool = LevelTool::instance();
    if (!tool.level()) return;
    readMouse();
    readKeys();
    if (shown_ != tool.changes() || shownView_ != BoardView::current) show();
    outline();
}

void EditorBoard::show() {
    const LevelTool& tool = LevelTool::instance();
    shown_ = tool.changes();
    if (std::exchange(BoardView::current.level, tool.name()) != tool.name()) BoardView::current.bottom = 0;
    scrollTo(BoardView::current.bottom);
    shownView_ = BoardView::current;
    display_.create(*tool.level());
}

void EditorBoard::scrollTo(int bottom) {
    const LevelConfig& level = *LevelTool::instance().level();
    bottom = BoardView::current.bottom = std::clamp(bottom, 0, std::max(level.rows - rowsInView, 0));
    const bool small = level.rows < 10 || level.isTall();
    Camera& camera = *Camera::main();
    camera.setHalfHeight(small ? 8 : 10);
    camera.object().setPosition({float(level.columns - 1) / 2,
                                 (small ? smallBoardCameraY : largeBoardCameraY) + float(bottom),
                                 camera.object().position().z});
}

EditorBoard::Cell EditorBoard::cellUnderMouse() const {
    return engine::cellAt(Camera::main()->screenToWorld(Input::shared().mousePosition()));
}

void EditorBoard::readMouse() {
    LevelTool& tool = LevelTool::instance();
    const Input& input = Input::shared();
    const Cell cell = cellUnderMouse();
    if (input.wentUp(MouseButton::right)) pressed_.reset(), tool.letGo();
    if (input.wentDown(MouseButton::left)) pressed_ = cell;
    if (!input.wentUp(MouseButton::left)) return;
    const auto from = std::exchange(pressed_, std::nullopt);
    if (!from || !tool.level()->isInside(cell)) return;
    if (tool.picked() == -1)
        tool.chooseCell(cell);
    else
        tool.paint(tool.level()->isInside(*from) ? *from : cell, cell);
}

void EditorBoard::readKeys() {
    LevelTool& tool = LevelTool::instance();
    if (wentDown("Delete")) tool.deleteInLayer();
    if (isDown("Left Ctrl")) {
        if (wentDown("S")) tool.save();
        if (wentDown("Z")) tool.undo();
        if (wentDown("Y")) tool.redo();
        if (wentDown("C")) tool.copy();
        if (wentDown("V")) tool.paste();
        return;
    }
    if (wentDown("Up")) BoardView::current.bottom += rowsInView;
    if (wentDown("Down")) BoardView::current.bottom -= rowsInView;
    if (wentDown("Left")) tool.next(-1);
    if (wentDown("Right")) tool.next();
}

void EditorBoard::outline() {
    const LevelTool& tool = LevelTool::instance();
    destroy(outlines_.get());
    outlines_ = &createObject("Outlines");
    if (tool.selected()) addOutline(*outlines_, *tool.selected(), *tool.selected(), chosen);
    const Cell cell = cellUnderMouse();
    if (tool.picked() == -1 || !tool.level()->isInside(cell)) return;
    const auto items = tool.pickedItems();
    const Cell from = pressed_.value_or(cell);
    const Color color = tool.canEdit(from, cell) ? fits : doesNotFit;
    const auto footprint =
        items.empty() ? std::vector<engine::ItemConfig::FootprintCell>() : items.front()->footprintCells();
    if (footprint.size() < 2 || engine::EnumFacts::isResizable(items.front()->itemType))
        return addOutline(*outlines_, from, cell, color);
    Cell first = cell, last = cell;
    for (const auto& part : footprint) {
        first = {std::min(first.x, cell.x + part.column), std::min(first.y, cell.y + part.row)};
        last = {std::max(last.x, cell.x + part.column), std::max(last.y, cell.y + part.row)};
    }
    addOutline(*outlines_, first, last, color);
}

}  // namespace tools
