#include "tools/similar/similar_levels.h"

#include <algorithm>

#include "platform/base/log.h"
#include "platform/base/text.h"
#include "platform/storage/files.h"

namespace tools {

using platform::concat;
using platform::parseInt;
using platform::parseNumber;
using platform::split;

namespace {

constexpr int layers = engine::LevelConfig::layerCount;
constexpr int background = int(LevelLayer::fixBackground);

// What a player notices first weighs most. Which way pieces fall isn't compared.
int weightOf(LevelLayer layer) {
    using enum LevelLayer;
    if (layer == gravity) return 0;
    if (layer == middleJewel) return 10;
    return layer == bottomJewel || layer == topJewel ? 7 : 1;
}

// 0 for the same, 2 for quite different.
int differenceOf(int layer, const ComparedLevel::Item& one, const ComparedLevel::Item& other) {
    if (!one.id && !other.id) return 0;
    if (!one.id || !other.id) return 2;
    const bool sameKind = one.kind == other.kind;
    if (layer == background) return sameKind ? 0 : 2;
    return one.id == other.id ? 0 : sameKind ? 1 : 2;
}

// "0.73"; what is less than a hundredth is cut off.
std::string cut(double value) { return concat(double(int(value * 100)) / 100); }

// "12,15,0.73,|0|1|1|0.85"
std::string textOf(const Similarity& info) {
    std::string text = concat(info.first, ",", info.second, ",", cut(info.value), ",");
    for (const auto& [layer, value] : info.byLayer) text += concat("|", int(layer), "|", cut(value));
    return text;
}

std::optional<Similarity> readInfo(std::string_view text) {
    const auto parts = split(text, ',');
    if (parts.size() != 4) return {};
    const auto level1 = parseInt(parts[0]), level2 = parseInt(parts[1]);
    const auto value = parseNumber(parts[2]);
    if (!level1 || !level2 || !value) return {};
    Similarity info{int(*level1), int(*level2), *value, {}};
    const auto ofLayers = split(parts[3], '|');  // the first is empty
    for (size_t i = 1; i + 1 < ofLayers.size(); i += 2) {
        const auto layer = parseInt(ofLayers[i]);
        const auto similarity = parseNumber(ofLayers[i + 1]);
        if (!layer || *layer < 0 || *layer >= layers || !similarity) return {};
        info.byLayer[LevelLayer(*layer)] = *similarity;
    }
    return info;
}

}  // namespace

ComparedLevel::ComparedLevel(const engine::LevelConfig& level)
    : id(level.id), columns(level.columns), rows(level.rows), items_(size_t(layers * columns * rows)) {
    auto item = items_.begin();
    for (int layer = 0; layer < layers; ++layer)
        for (int column = 0; column < columns; ++column)
            for (int row = 0; row < rows; ++row, ++item)
                if (const auto& config = level.itemAt(LevelLayer(layer), column, row))
                    *item = {config->id, layer == background ? config->level : int(config->itemType)};
}

const ComparedLevel::Item& ComparedLevel::at(int layer, int column, int row) const {
    static const Item nothing;
    if (column >= columns || row >= rows) return nothing;
    return items_[size_t((layer * columns + column) * rows + row)];
}

double Similarity::similarityIn(std::optional<LevelLayer> layer) const {
    if (!layer) return value;
    const auto found = byLayer.find(*layer);
    return found == byLayer.end() ? 0 : found->second;
}

Similarity SimilarLevels::compare(const ComparedLevel& left, const ComparedLevel& right) {
    Similarity info{left.id, right.id, 0, {}};
    const int columns = std::max(left.columns, right.columns), rows = std::max(left.rows, right.rows);
    double sum = 0;
    int weights = 0;
    for (int layer = 0; layer < layers; ++layer) {
        const int weight = weightOf(LevelLayer(layer));
        int cells = 0, difference = 0;
        for (int column = 0; weight > 0 && column < columns; ++column)
            for (int row = 0; row < rows; ++row) {
                const ComparedLevel::Item &one = left.at(layer, column, row),
                                          &other = right.at(layer, column, row);
                // Holes are part of a board's shape; elsewhere nothing is like nothing everywhere.
                cells += one.id || other.id || layer == background;
                difference += differenceOf(layer, one, other);
            }
        if (cells == 0) continue;
        const double similarity = 1 - difference / (2.0 * cells);
        info.byLayer[LevelLayer(layer)] = similarity;
        sum += weight * similarity;
        weights += weight;
    }
    info.value = weights > 0 ? sum / weights : 0;
    return info;
}

void SimilarLevels::clear() {
    levels_.clear();
    similar_.clear();
}

void SimilarLevels::add(const engine::LevelConfig& level) {
    const ComparedLevel& added = levels_.emplace_back(level);
    std::vector<Similarity>& own = similar_[added.id];
    for (const ComparedLevel& other : levels_) {
        if (&other == &added) continue;
        Similarity info = compare(other, added);
        similar_[other.id].push_back(info);
        std::swap(info.first, info.second);
        own.push_back(std::move(info));
    }
}

bool SimilarLevels::save() const {
    std::string text;
    for (const auto& [level, others] : similar_) {
        text += concat(level, ":");
        for (const Similarity& info : others) text += textOf(info) + ";";
        text += "\n";
    }
    return platform::Files::shared().writeUserFile(dataFile, text);
}

bool SimilarLevels::load() {
    const platform::Files& files = platform::Files::shared();
    if (!files.hasUserFile(dataFile)) return false;
    const std::string text = files.readUserFile(dataFile).value_or("");
    clear();
    for (const std::string_view line : split(text, '\n')) {
        const auto level = parseInt(line.substr(0, line.find(':')));
        if (!level || line.find(':') == line.npos) continue;
        std::vector<Similarity>& others = similar_[int(*level)];
        for (const std::string_view record : split(line.substr(line.find(':') + 1), ';')) {
            if (record.empty()) continue;
            if (auto info = readInfo(record))
                others.push_back(std::move(*info));
            else
                platform::logError("Formart error, ", record);
        }
    }
    return true;
}

std::vector<std::vector<int>> SimilarLevels::similarGroups(double least,
                                                           std::optional<LevelLayer> layer) const {
    std::vector<std::vector<int>> groups;
    for (const auto& [level, others] : similar_) {
        std::vector<int> group{level};
        for (const Similarity& info : others)
            if (info.similarityIn(layer) >= least) group.push_back(info.second);
        std::ranges::sort(group);
        if (group.size() > 1 && std::ranges::find(groups, group) == groups.end())
            groups.push_back(std::move(group));
    }
    std::string text;
    for (size_t i = 0; i < groups.size(); ++i) {
        text += concat("[", i, "]: ");
        for (const int level : groups[i]) text += concat(level, ",");
        text += "\n";
    }
    platform::Files::shared().writeUserFile(layer ? backgroundResultFile : resultFile, text);
    return groups;
}

}  // namespace tools
