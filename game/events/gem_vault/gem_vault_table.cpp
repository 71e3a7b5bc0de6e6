#include "game/events/gem_vault/gem_vault_table.h"

#include <algorithm>

#include "engine/core/table_file.h"
#include "game/events/gem_vault/gem_vault_data.h"
#include "platform/base/log.h"
#include "platform/base/text.h"
#include "platform/drawing/pictures.h"
#include "platform/scene/content_check.h"
#include "platform/storage/files.h"
#include "tables/GemVault_generated.h"

namespace game {

namespace {

constexpr std::string_view tableFile = "GameData/GemVault.data";

// "2x1 red, 1x1 blue": columns, rows and colour of each.
void readGems(GemVaultInfo& stage, std::string_view list) {
    for (const std::string_view entry : split(list, ',')) {
        const std::string_view gem = trim(entry);
        const std::string_view size = gem.substr(0, gem.find(' ')), colour = trim(gem.substr(size.size()));
        const std::vector<std::string_view> sides = split(size, 'x');
        const auto columns = parseInt(sides.front()), rows = parseInt(sides.back());
        if (sides.size() != 2 || !columns || !rows || *columns < 1 || *rows < 1 || *columns > 9 || *rows > 9)
            throw engine::TableFile::Damaged(concat("no size of a gem: ", gem));
        stage.gems.push_back({.id = int(stage.gems.size()), .columns = int(*columns), .rows = int(*rows)});
        stage.pictures.push_back(concat("vaultGem", size, "_", colour));
    }
}

const std::vector<GemVaultInfo>& stages() {
    static const auto table =
        engine::TableFile::read(tableFile).rows<GemVaultListFlatBuf>([](const GemVaultFlatBuf& row) {
            GemVaultInfo stage;
            stage.index = row.ID();
            stage.awards = engine::tableAwards(row, GemVaultFlatBuf::VT_AWARD1ID, 8);
            readGems(stage, engine::tableText(row.Gems()));
            stage.colour = engine::tableText(row.Colour());
            return stage;
        });
    return table;
}

std::string_view faultOf(const GemVaultInfo& stage) {
    constexpr size_t mostGems = 10;  // that can be stored
    if (stage.awards.empty()) return "has an empty chest";
    if (stage.gems.empty() || stage.gems.size() > mostGems) return "has no gems, or too many";
    if (!Pictures::shared().has(Picture(concat("vaultGate_", stage.colour))))
        return "has no gate in its colour";
    for (uint64_t seed = 0; seed < 50; ++seed) {
        Random random(seed);
        if (GemVaultWall::deal(stage.side(), stage.gems, random).gems.size() < stage.gems.size())
            return "has gems that don't fit into its wall";
    }
    const auto isForTwo = [](const GemVaultRectangle& gem) { return gem.columns * gem.rows == 2; };
    if (stage.index == 1 && std::ranges::none_of(stage.gems, isForTwo))
        return "has no gem behind two bricks, for those who are new to it";
    return "";
}

const ContentCheck check([](std::span<const WrittenField>) {
    if (!Files::shared().hasApplicationFile(tableFile)) return;  // content without a game
    const auto fault = [](int stage, std::string_view what) {
        contentFault("tables/game/GemVault.tsv", 0, concat("stage ", stage, " ", what));
    };
    for (int number = 1; number <= GemVaultData::stages; ++number) {
        const GemVaultInfo* stage = GemVaultTable::find(number);
        if (const std::string_view what = stage ? faultOf(*stage) : "is missing"; !what.empty())
            fault(number, what);
        for (const std::string& picture : stage ? stage->pictures : std::vector<std::string>())
            if (!Pictures::shared().has(Picture(picture))) fault(number, concat("has no picture ", picture));
    }
});

}  // namespace

const GemVaultInfo* GemVaultTable::find(int id) {
    const auto found = std::ranges::find(stages(), id, &GemVaultInfo::index);
    return found == stages().end() ? nullptr : &*found;
}

}  // namespace game
