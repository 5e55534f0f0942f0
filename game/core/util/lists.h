// Helpers for lists.
#pragma once

#include <algorithm>
#include <vector>

namespace game {

namespace ArrayExtension {
// The element at the index, or the first or last one where it lies outside. The list has at least one.
template <class List>
auto& GetElementClamp(List& list, int index) {
  return list[std::clamp(index, 0, static_cast<int>(list.size()) - 1)];
}
// Removes in constant time: the last element takes the removed one's place.
template <class T>
void RemoveBySwapBack(std::vector<T>& list, int index) {
  if (index != static_cast<int>(list.size()) - 1) list[index] = std::move(list.back());
  list.pop_back();
}
}  // namespace ArrayExtension

namespace MGExtensionMethods {
template <class List, class T>
bool Contains(const List& list, const T& element) {
  return std::find(list.begin(), list.end(), element) != list.end();
}
}  // namespace MGExtensionMethods

}  // namespace game
