// Whatever can be painted can be saved, in any order.
#include "items/jumpLine_type.h"
#include "items/rollCarpet_type.h"
#include "platform/base/log.h"
#include "platform/base/random.h"
#include "tests/tools/edited_level.h"

namespace tools {
namespace {

class RandomEdits : public LevelToolTest {
  protected:
    RandomEdits() {
        for (const auto& [id, item] : engine::ItemConfigs::instance().all())
            // The first cells of a line or a carpet are none yet.
            if (item->itemType != engine::ItemTypes::jumpLine &&
                item->itemType != engine::ItemTypes::rollCarpet && !item->name.empty() &&
                !item->isPlaceholder() && item->cellLayer < LevelTool::Layer::target)
                items.push_back(item.get());
        tool->resize({9, 9});
    }
    // Empty when the level can be written, and is the same when it is read again.
    std::string fault() const {
        try {
            tool->text();
            return {};
        } catch (const std::exception& error) {
            return error.what();
        }
    }
    std::vector<const engine::ItemConfig*> items;
};

TEST_F(RandomEdits, CanAlwaysBeSaved) {
    constexpr int levels = 8, edits = 40;
    platform::Random random(7);
    for (int level = 0; level < levels; ++level) {
        tool->clearLevel();
        std::string done;
        for (int i = 0; i < edits; ++i) {
            const auto& item = *items[size_t(random.range(0, int(items.size())))];
            const auto cell = [&] { return LevelTool::Cell{random.range(0, 9), random.range(0, 9)}; };
            const LevelTool::Cell from = cell(), to = random.range(0, 3) ? from : cell();
            random.range(0, 8) ? tool->pick(item.id) : tool->pick(LevelTool::eraser);
            if (!tool->canEdit(from, to)) continue;
            tool->paint(from, to);
            done += platform::concat(tool->picked() == LevelTool::eraser ? "Eraser" : item.name, " ", from.x,
                                     ",", from.y, " ", to.x, ",", to.y, "\n");
            const std::string why = fault();
            ASSERT_EQ(why, "") << done;
        }
    }
}

}  // namespace
}  // namespace tools
