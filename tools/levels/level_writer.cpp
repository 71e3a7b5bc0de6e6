#include "tools/levels/level_writer.h"

#include <algorithm>

#include "items/spawner_type.h"
#include "tools/levels/setting_texts.h"
#include "tools/levels/text.h"

namespace tools::levels {

using engine::LevelConfig;
using engine::CellMath::cellKey;

LevelWriter::LevelWriter(std::string_view text, const LevelConfig& level, const Symbols& common)
    : source_(readStatements(text)),
      lines_(text),
      parts_(readParts(source_, common, faults_)),
      old_(openLevel(level.id, text, common, faults_)),
      new_(level) {
    if (!old_) throw Fault("the level's file can't be read any more: " + faults_.text());
    sameSize_ = old_->columns == new_.columns && old_->rows == new_.rows;
}

std::string LevelWriter::write() {
    addSigns(parts_.symbols);
    if (parts_.symbols.common()) addSigns(*parts_.symbols.common());
    writeSettings();
    writeLines();
    writeBelts();
    writeTeleporters();
    addThings();
    writeBoard();
    return lines_.text();
}

void LevelWriter::writeSettings() {
    int previous = source_.front().head.number - 1;
    for (const SettingText& setting : settingTexts) {
        const auto statement = std::ranges::find_if(source_, [&](const Statement& candidate) {
            return wordAndRest(candidate.head.text).first == setting.word;
        });
        const std::string text = setting.write(new_);
        const std::string line = concat(setting.word, " ", text);
        const int number = statement == source_.end() ? 0 : statement->head.number;
        if (text != setting.write(*old_)) {
            if (number && text.empty())
                lines_.remove(number);
            else if (number)
                lines_.replace(number, line);
            else
                lines_.addAfter(previous, line);
        }
        if (number) previous = number;
    }
}

// --- lines above the board ---

void LevelWriter::put(std::vector<int>& unneeded, const std::string& line) {
    if (unneeded.empty()) return addAboveBoard(line);
    lines_.replace(unneeded.front(), line);
    unneeded.erase(unneeded.begin());
}

// Behind the last statement there; apart from settings, which have a paragraph of their own.
void LevelWriter::addAboveBoard(std::string line) {
    if (!lastAdded_) {
        const Statement* last = nullptr;
        for (const Statement& statement : source_)
            if (statement.head.number < parts_.board->head.number) last = &statement;
        lastAdded_ = !last                ? parts_.board->head.number - 1
                     : last->body.empty() ? last->head.number
                                          : last->body.back().number;
        const auto isLast = [&](const SettingText& setting) {
            return last && wordAndRest(last->head.text).first == setting.word;
        };
        if (std::ranges::any_of(settingTexts, isLast)) lines_.addAfter(lastAdded_, "");
    }
    lines_.addAfter(lastAdded_, std::move(line));
}

// --- signs ---

void LevelWriter::addSigns(const Symbols& symbols) {
    for (const auto& [sign, symbol] : symbols.own()) {
        const bool hidden = std::ranges::count(signs_, sign, &Sign::sign) > 0;
        if (hidden || symbol.tunnel) continue;
        const auto meanings = meaningsOf(symbol);
        signs_.push_back({sign, {meanings.begin(), meanings.end()}});
    }
}

char LevelWriter::freeSign(std::string_view name) const {
    auto isFree = [&](char sign) {
        return std::ranges::count(signs_, sign, &Sign::sign) == 0 && !parts_.symbols.own().contains(sign);
    };
    std::string wishes;
    for (const char letter : name)
        if (std::isalpha(static_cast<unsigned char>(letter)))
            wishes += {char(std::toupper(letter)), char(std::tolower(letter))};
    for (char sign = 'A'; sign <= 'Z'; ++sign) wishes += {sign, char(std::tolower(sign))};
    wishes += "123456789$%&*/:;?@~!\"'()[]{}=\\`";
    const auto found = std::ranges::find_if(wishes, isFree);
    if (found == wishes.end()) throw Fault("there are no signs left for all that lies on this board");
    return *found;
}

// A line that gives a thing a sign of its own.
char LevelWriter::define(const std::string& meaning) {
    const Thing& thing = things_.at(meaning);
    const bool spawner = thing.item && thing.item->itemType == engine::ItemTypes::spawner;
    const auto details = spawner ? spawnerLines(thing.item->spawnConfig) : std::vector<std::string>();
    const std::string description = descriptionOf(new_, thing);
    const char sign = freeSign(description);
    signs_.push_back({sign, {meaning}});
    addAboveBoard(details.empty() ? concat(sign, " = ", description) : concat("spawner ", sign));
    for (const std::string& line : details) addAboveBoard(line);
    return sign;
}

// As few as possible; the level's own win over the common ones.
std::string LevelWriter::signsFor(const Meanings& wanted) {
    std::optional<std::string> best;
    auto search = [&](auto& self, const Meanings& rest, const std::string& chosen) -> void {
        if (best && chosen.size() >= best->size()) return;
        if (rest.empty()) {
            best = chosen;
            return;
        }
        for (const Sign& sign : signs_) {
            if (!sign.meanings.contains(*rest.begin()) || !std::ranges::includes(rest, sign.meanings))
                continue;
            Meanings left;
            std::ranges::set_difference(rest, sign.meanings, std::inserter(left, left.end()));
            self(self, left, chosen + sign.sign);
        }
    };
    search(search, wanted, "");
    if (best) return *best;
    for (const std::string& meaning : wanted)
        if (std::ranges::count(signs_, Meanings{meaning}, &Sign::meanings) == 0) define(meaning);
    return signsFor(wanted);
}

// Those of large things that still lie there: such a thing has the same sign in all of its cells.
std::string LevelWriter::largeSigns(std::string_view before, const Meanings& wanted) const {
    std::string kept;
    for (const char sign : before) {
        const auto known = std::ranges::find(signs_, sign, &Sign::sign);
        const auto isLarge = [&](const std::string& meaning) {
            const auto thing = things_.find(meaning);
            return thing != things_.end() && thing->second.cells.size() > 1;
        };
        if (known != signs_.end() && std::ranges::includes(wanted, known->meanings) &&
            std::ranges::any_of(known->meanings, isLarge))
            kept += sign;
    }
    return kept;
}

void LevelWriter::addThings() {
    auto add = [&](const LevelConfig& level, Picture& picture) {
        for (Thing& thing : thingsOf(level)) {
            if (picture.isStated(thing.layer, thing.anchor)) continue;
            for (const Cell cell : thing.cells) picture.add(cell, thing.meaning);
            if (&level == &new_) things_.emplace(thing.meaning, std::move(thing));
        }
    };
    add(*old_, before_);
    add(new_, after_);
}

// --- the picture ---

void LevelWriter::writeBoard() {
    static const std::string anyPiece = meaningsOf({.items = {{itemNamed("Random jewel"), {}}}}).front();
    const std::vector<Line>& body = parts_.board->body;
    std::vector<std::vector<std::string>> rows;
    bool fits = sameSize_;
    for (int row = new_.rows - 1; row >= 0; --row) {
        auto& signs = rows.emplace_back();
        std::vector<std::string_view> before;
        if (sameSize_) before = parts(body[size_t(new_.rows - 1 - row)].text, ' ');
        for (int column = 0; column < new_.columns; ++column) {
            const int key = cellKey(column, row);
            const Meanings& wanted = after_.cells[key];
            if (sameSize_ && wanted == before_.cells[key]) {
                signs.emplace_back(before[size_t(column)]);
            } else if (wanted.empty()) {
                things_.try_emplace(anyPiece, Thing{.item = itemNamed("Random jewel")});
                signs.push_back(signsFor({anyPiece}));
            } else {
                const std::string kept =
                    sameSize_ ? largeSigns(before[size_t(column)], wanted) : std::string();
                Meanings rest = wanted;
                for (const char sign : kept)
                    for (const std::string& meaning : std::ranges::find(signs_, sign, &Sign::sign)->meanings)
                        rest.erase(meaning);
                signs.push_back(kept + (rest.empty() ? "" : signsFor(rest)));
            }
        }
    }
    for (size_t i = 0; fits && i < rows.size(); ++i) fits = replaceInPlace(body[i], rows[i]);
    if (!fits) alignRows(rows);
    forgetSigns(rows);
}

// False when a cell has grown and doesn't fit any more.
bool LevelWriter::replaceInPlace(const Line& row, const std::vector<std::string>& signs) {
    const std::string old(lines_.content(row.number));
    std::string line;
    size_t at = 0;
    bool changed = false;
    for (const std::string& cell : signs) {
        const size_t begin = old.find_first_not_of(" \t", at);
        at = std::min(old.find_first_of(" \t\r", begin), old.size());
        if (line.size() > begin || (!line.empty() && line.size() == begin)) return false;
        line += old.substr(line.size(), begin - line.size()) + cell;
        changed |= old.compare(begin, at - begin, cell) != 0;
        if (line.size() < at) line.resize(at, ' ');
    }
    if (changed) lines_.replace(row.number, line.substr(0, line.find_last_not_of(' ') + 1));
    return true;
}

void LevelWriter::alignRows(const std::vector<std::vector<std::string>>& rows) {
    const std::vector<Line>& body = parts_.board->body;
    std::vector<size_t> widths(size_t(new_.columns));
    for (const auto& row : rows)
        for (size_t column = 0; column < row.size(); ++column)
            widths[column] = std::max(widths[column], row[column].size());
    for (size_t i = 0; i < rows.size(); ++i) {
        std::string line = " ";
        for (size_t column = 0; column < rows[i].size(); ++column) {
            line += ' ' + rows[i][column];
            if (column + 1 < rows[i].size()) line.append(widths[column] - rows[i][column].size(), ' ');
        }
        if (i < body.size())
            lines_.replace(body[i].number, line);
        else
            lines_.addAfter(body.back().number, line);
    }
    for (size_t i = rows.size(); i < body.size(); ++i) lines_.remove(body[i].number);
}

// Those that the edit took out of the picture. What it never had stands there for later.
void LevelWriter::forgetSigns(const std::vector<std::vector<std::string>>& rows) {
    std::set<char> gone;
    for (const Line& line : parts_.board->body) gone.insert(line.text.begin(), line.text.end());
    for (const auto& row : rows)
        for (const std::string& cell : row)
            for (const char sign : cell) gone.erase(sign);
    for (const auto& [head, body] : source_) {
        const auto [word, rest] = wordAndRest(head.text);
        const bool defines = rest.starts_with("= ") || word == "spawner";
        if (!defines || !gone.contains(word == "spawner" ? rest.front() : word.front())) continue;
        lines_.remove(head.number);
        for (const Line& line : body) lines_.remove(line.number);
    }
}

}  // namespace tools::levels
