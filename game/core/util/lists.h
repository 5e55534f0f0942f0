// Helpers for lists and maps.
#pragma once

#include "game/core/util/random_utility.h"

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
int IndexOf(const List& list, const T& element) {
  const auto found = std::find(list.begin(), list.end(), element);
  return found == list.end() ? -1 : static_cast<int>(found - list.begin());
}
template <class List, class T>
bool Contains(const List& list, const T& element) {
  return IndexOf(list, element) >= 0;
}
template <class List>
auto& GetLastElement(List& list) {
  return list.back();
}
template <class List>
auto& GetRandomElement(List& list) {
  return Rules().Pick(list);
}
template <class T>
bool AddDistinct(std::vector<T>& list, const T& item) {
  if (Contains(list, item)) return false;
  list.push_back(item);
  return true;
}
template <class T>
bool RemoveSafely(std::vector<T>& list, const T& element) {
  const auto found = std::find(list.begin(), list.end(), element);
  if (found == list.end()) return false;
  list.erase(found);
  return true;
}
template <class Map, class Key, class T>
void AddOrSet(Map& map, const Key& key, T value) {
  map[key] = std::move(value);
}
template <class T>
void Shuffle(std::vector<T>& list) {
  Rules().Shuffle(list);
}
// Both lists get the same swaps, so that pairs stay together. The second is at least as long.
template <class T, class U>
void ShuffleWithOther(std::vector<T>& list, std::vector<U>& other) {
  for (int i = static_cast<int>(list.size()) - 1; i > 0; --i) {
    const int j = Rules().Below(i + 1);
    std::swap(list[i], list[j]);
    std::swap(other[i], other[j]);
  }
}
// A random integer between the list's first two numbers, inclusive.
inline int GetRandomBetween(const std::vector<int>& ends) { return Rules().Within(ends.at(0), ends.at(1)); }
template <class T>
bool IsInRange(T value, T min, T max) {
  return min <= value && value <= max;
}

}  // namespace MGExtensionMethods

namespace MathExtensions {
inline float Sum(const std::vector<float>& values) {
  float sum = 0;
  for (const float value : values) sum += value;
  return sum;
}
// The same values in a random order.
inline std::vector<int> Mix(std::vector<int> values) {
  Rules().Shuffle(values);
  return values;
}
}  // namespace MathExtensions

}  // namespace game
