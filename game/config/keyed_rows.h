// Rows that are asked for by a key of theirs, in the order of their file.
#pragma once

#include <vector>

#include "engine/core/ordered_map.h"

namespace game {

// The first row of a key stays; the build refuses tables in which one stands twice.
template <class Key, class Row>
engine::OrderedMap<Key, Row> keyedRows(std::vector<Row> rows, Key Row::*key) {
    engine::OrderedMap<Key, Row> keyed;
    for (Row& row : rows) {
        const Key rowKey = row.*key;
        keyed.emplace(rowKey, std::move(row));
    }
    return keyed;
}

// The row at a position from 0, or none.
template <class Row>
const Row* rowAt(const std::vector<Row>& rows, int index) {
    return index >= 0 && index < int(rows.size()) ? &rows[size_t(index)] : nullptr;
}

}  // namespace game
