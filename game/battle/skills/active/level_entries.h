// Settings that a template lists entry by entry.
#pragma once

#include <algorithm>
#include <vector>

namespace game::skills {

// Beyond the end of the list its last entry counts. The list must not be empty.
template <class T>
const T& EntryAt(const std::vector<T>& entries, int index) {
  return entries[std::clamp(index, 0, static_cast<int>(entries.size()) - 1)];
}

}  // namespace game::skills
