// More of MGExtensionMethods, for lists and objects: for code outside this repository. Of the game only
// developer tools call them.
#pragma once

#include "engine/object/world.h"
#include "game/core/outside/mg_utils.h"
#include "game/core/util/lists.h"

namespace game::MGExtensionMethods {

// --- Lists ---

template <class List, class T>
int IndexOf(const List& list, const T& element) {
  const auto found = std::find(list.begin(), list.end(), element);
  return found == list.end() ? -1 : static_cast<int>(found - list.begin());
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
inline engine::Vec3 GetRandomPosOrNeg(engine::Vec3 v) { return RandomUtility::InsideBox(-v, v); }

// --- JSON and colors ---

inline bool ContainsKey(const engine::Json& json, std::string_view key) {
  return json.IsMap() && json.Find(key);
}
// The texts of a list's elements; nullopt if it is not a list.
std::optional<std::vector<std::string>> ToArrayString(const engine::Json& json);
inline engine::Color ToColor(const std::string& text) { return MGUtils::HexToRGB(text); }
template <class Drawn>
void SetAlpha(Drawn& drawn, float alpha) {
  drawn.color.a = alpha;
}

// --- Objects ---

template <class T>
T& GetOrAddComponent(engine::SceneObject& object) {
  return object.GetOrAdd<T>();
}
// A new component with the values of another one.
template <class T>
T& AddComponent(engine::SceneObject& object, const T& from) {
  T& made = object.Add<T>();
  engine::CopyFields(made, from);
  return made;
}
// Copies the described fields; returns nullptr and copies nothing if the classes differ.
template <class T>
T* GetCopyOf(T& to, const engine::Component& from) {
  if (&to.Class() != &from.Class()) return nullptr;
  engine::CopyFields(to, from);
  return &to;
}
// All of this name, the parent and inactive ones included, depth first.
std::vector<engine::SceneObject*> FindDeepChildren(engine::SceneObject& parent, std::string_view name);
void ZeroToParent(engine::SceneObject& object, bool position = true, bool rotation = true, bool scale = true);

}  // namespace game::MGExtensionMethods
