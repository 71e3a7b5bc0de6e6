// What a board element stores of itself in the save of a running level: short keys with their values, in
// order. Every element writes its own with stateData and reads it back with readState.
#pragma once

#include "platform/scene/value.h"

namespace engine {

class SavedState {
  public:
    // Out of line, since every source that knows a board element sees this class.
    SavedState();
    SavedState(const SavedState&);
    SavedState(SavedState&&) noexcept;
    SavedState& operator=(const SavedState&);
    SavedState& operator=(SavedState&&) noexcept;
    ~SavedState();
    SavedState(std::initializer_list<std::pair<std::string_view, Value>> entries);

    bool empty() const;
    bool has(std::string_view key) const { return find(key) != nullptr; }
    const Value* find(std::string_view key) const;
    // The whole number under the key, or the fallback when it is missing or of another kind.
    int getInt(std::string_view key, int fallback) const;
    bool getBool(std::string_view key, bool fallback) const;
    void set(std::string_view key, Value value);
    void clear();
    const ValueMap& entries() const { return entries_; }

  private:
    ValueMap entries_;
};

}  // namespace engine
