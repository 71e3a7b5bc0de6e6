// The small numbers that belong to one item of one cell of a level, such as the first values of a ghost wall.
// A level file packs each into one whole number with its key (layer, column, row, which number of the item);
// in memory the key stands in a map. Files of version 0 have another layout, which only reading knows.
#pragma once

#include <optional>
#include <span>
#include <vector>

#include "engine/core/ordered_map.h"

namespace engine::CellValues {

inline constexpr int maxValue = 16383;  // the largest that a file can hold

// Key to value, in the order of the file. The value -1 stands for none.
using Values = OrderedMap<int, int>;

// A field that doesn't fit counts as 0, with a log line.
int makeKey(int layer, int column, int row, int index);
int pack(int key, int value);
int keyOf(int v);
int valueOf(int v);

std::vector<int> toList(const Values& values);
// Keys of an old file come out in the present layout. None when two entries have the same key.
std::optional<Values> fromList(std::span<const int> numbers, int version);

}  // namespace engine::CellValues
