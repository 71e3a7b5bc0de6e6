#include "tools/levels/symbols.h"

#include <algorithm>

#include "platform/base/text.h"
#include "tools/levels/text.h"

namespace tools::levels {

using engine::ItemConfigs;

namespace {

std::string lower(std::string_view text) {
    std::string result(text);
    std::ranges::transform(result, result.begin(), [](unsigned char c) { return char(std::tolower(c)); });
    return result;
}

// A number, a colour or a direction.
int settingOf(std::string_view text) {
    if (const auto number = platform::parseInt(text)) return int(*number);
    if (const auto color = engine::enumByName<engine::PieceColor>(text)) return int(*color);
    if (const auto direction = engine::enumByName<engine::GameEnum::Direction4>(text)) return int(*direction);
    throw Fault("\"" + std::string(text) + "\" is no number, colour or direction");
}

Symbol::Item itemOf(std::string_view text) {
    const size_t open = text.find('(');
    Symbol::Item item{itemNamed(platform::trim(text.substr(0, open))), {}};
    if (open == text.npos) return item;
    if (!text.ends_with(')')) throw Fault("settings stand in brackets: Crate 1 (value1 3)");
    const std::string_view settings = text.substr(open + 1, text.size() - open - 2);
    for (const std::string_view part : platform::split(settings, ',')) {
        const std::string_view setting = platform::trim(part);
        const size_t blank = setting.find(' ');
        if (blank == setting.npos) throw Fault("a setting is a name and its value: value1 3");
        item.settings.emplace_back(setting.substr(0, blank),
                                   settingOf(platform::trim(setting.substr(blank))));
    }
    return item;
}

}  // namespace

SharedItemConfig itemNamed(std::string_view name) {
    const auto id = platform::parseInt(name);
    bool isTarget = false;
    for (const auto& [itemId, item] : ItemConfigs::instance().all()) {
        if (id ? itemId != *id : lower(item->name) != lower(name)) continue;
        if (item->cellLayer != engine::GameEnum::CellLayer::target) return item;
        isTarget = true;
    }
    if (isTarget) throw Fault(concat("\"", name, "\" is a target: what stands on a board has another name"));
    throw Fault("there is no item \"" + std::string(name) + "\" in tables/game/ToolItemConfig.tsv");
}

bool Symbols::define(const std::string& line) {
    if (line.size() < 4 || line.substr(1, 3) != " = ") return false;
    Symbol& symbol = add(line.substr(0, 1));
    std::string_view rest = std::string_view(line).substr(4);
    while (true) {
        const size_t plus = rest.find(" + ");
        const std::string_view part = platform::trim(rest.substr(0, plus));
        if (part == "No piece")
            symbol.noPiece = true;
        else
            symbol.items.push_back(itemOf(part));
        if (plus == rest.npos) return true;
        rest.remove_prefix(plus + 3);
    }
}

Symbol& Symbols::add(std::string_view name) {
    if (name.size() != 1) throw Fault("\"" + std::string(name) + "\" is not one sign");
    const auto [symbol, isNew] = symbols_.try_emplace(name[0]);
    if (!isNew) throw Fault(std::string(name) + " has a meaning already");
    return symbol->second;
}

const Symbol& Symbols::find(char sign) const {
    if (const auto symbol = symbols_.find(sign); symbol != symbols_.end()) return symbol->second;
    if (!common_) throw Fault(std::string("nothing says what ") + sign + " means");
    return common_->find(sign);
}

}  // namespace tools::levels
