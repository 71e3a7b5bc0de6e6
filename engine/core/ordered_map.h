// The map for tables whose order decides results: colours that may drop, spawners, gravity links, level
// targets. It enumerates in the order of insertion; erase() keeps that order and costs a walk over the map. A
// value is changed through it.value(), at() or [], as an entry itself reads as constant.
#pragma once

#include <tsl/ordered_map.h>

#include <vector>

namespace engine {

template <class Key, class Value>
using OrderedMap =
    tsl::ordered_map<Key, Value, std::hash<Key>, std::equal_to<Key>, std::allocator<std::pair<Key, Value>>,
                     std::vector<std::pair<Key, Value>>>;

// The value under the key, or none.
template <class Key, class Value>
Value* findValue(OrderedMap<Key, Value>& map, const std::type_identity_t<Key>& key) {
    auto found = map.find(key);
    return found == map.end() ? nullptr : &found.value();
}
template <class Key, class Value>
const Value* findValue(const OrderedMap<Key, Value>& map, const std::type_identity_t<Key>& key) {
    const auto found = map.find(key);
    return found == map.end() ? nullptr : &found->second;
}

}  // namespace engine
