// The level controller's part of the camera: screens of tall levels, its way out at the end of a level, and
// the board that pops up when a level begins.
#include "engine/board/block.h"
#include "engine/level/game_manager.h"
#include "engine/level/play_new_scene_objs.h"
#include "platform/drawing/clip_area.h"
#include "platform/motion/tween.h"

namespace engine {

namespace {

void hide(Component& element) {
    Object& object = element.object();
    OpacityGroup* group = object.get<OpacityGroup>();
    if (!group) group = &object.add<OpacityGroup>();
    group->alpha = 0;
}

void popUp(Component& element) {
    Object& object = element.object();
    OpacityGroup* group = object.get<OpacityGroup>();
    if (!group || group->alpha > 0) return;  // a large block lies in several cells
    group->alpha = 1;
    if (auto* piece = dynamic_cast<Kw_Jewel*>(&element)) return piece->PlayAni("Appear");
    constexpr float time = 0.25f;
    const Vec2 size = object.localScale();
    object.setLocalScale({});
    scaleTo(object, size, time).ease(Ease::outBack);
}

// The piece and the blocks of a cell that are in view; true when there were any.
bool forEachIn(const Level& level, KwVector2Int cell, void (*action)(Component&)) {
    Kw_Jewel* piece = level.GetJewel(cell.x, cell.y, false);
    Component* const found[] = {piece && piece->inView() ? piece : nullptr,
                                level.GetTopBlockAtLocationInView(cell.x, cell.y),
                                level.GetMiddleBlockAtLocationInView(cell.x, cell.y)};
    for (Component* element : found)
        if (element) action(*element);
    return std::ranges::any_of(found, [](const Component* element) { return element != nullptr; });
}

}  // namespace

DisplaySize* GameManager::displaySize() {
    const PlayNewSceneObjs* scene = PlayNewSceneObjs::instance();
    return scene ? scene->displaySize.get() : nullptr;
}

bool GameManager::IsNeedToNextDisplay() const { return level->IsMulDisplay() && !level->CheckMine(); }

void GameManager::MoveToNextDisplay() {
    if (!movingOn_.running()) movingOn_ = start(moveOn());
}

// Out of view nothing is cleared or refilled, and the board would never come to rest again: another match of
// this screen may still run.
Sequence GameManager::moveOn() {
    co_await until([this] { return GameMode() == GameEnum::GameModes::Play && isSettled(); });
    setGameMode(GameEnum::GameModes::MulDisplayMoveing);
    // Not before the new rows are in view, which is told the same way.
    const auto arrived = [](bool) {
        EventSystem::Instance().PushEvent("EVENT_GAMEMANAGER_SETGAMEMODE", GameEnum::GameModes::Play);
        EventSystem::Instance().PushEvent("EVENT_START_AUTO_PROCESSCO");
    };
    if (DisplaySize* display = displaySize())
        level->mulDisplay.MoveNext(*display, arrived, DisplaySize::Y_OFFSET_MulDisplay_MoveToBottom);
    else
        arrived(false);
}

Sequence GameManager::Camera_LevelEnd_MoveOut() {
    EventSystem::Instance().PushEvent("EVENT_LEVEL_END_CAMERA_MOVEUP_START");
    if (const PlayNewSceneObjs* scene = PlayNewSceneObjs::instance(); scene && scene->GameCamera) {
        const Ref<Object> camera = &scene->GameCamera->object();
        while (camera->position().y < 20) {
            camera->setPosition(camera->position() + Vec3{0, 1});
            co_await nextFrame();
        }
        camera->setPosition(camera->position() + Vec3{20, 0});
    }
    EventSystem::Instance().PushSynchronizationEvent("EVENT_LEVEL_END_CAMERA_MOVEUP_END", ValueList{});
}

void GameManager::SetAll_JewelAndBlock_Invisible() {
    // Other screens of a tall level are just there when the camera comes to them.
    const KwMapData& map = KwMapData::Instance();
    for (int column = 0; column < level->Columns; ++column)
        for (int row = map.bottom; row <= map.top; ++row) forEachIn(*level, {column, row}, hide);
}

bool GameManager::popUpCell(KwVector2Int cell) { return forEachIn(*level, cell, popUp); }

}  // namespace engine
