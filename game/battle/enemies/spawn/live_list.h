// Objects that are in play now, each once, in the order in which they came.
#pragma once

#include "game/battle/field/damage.h"

namespace game {

class LiveList {
 public:
  void Add(SceneObject& object) {
    if (Find(object) == objects.end()) objects.emplace_back(&object);
  }
  void Remove(const SceneObject& object) {
    if (const auto found = Find(object); found != objects.end()) objects.erase(found);
  }
  int Count() const { return static_cast<int>(objects.size()); }
  const std::vector<engine::Ref<SceneObject>>& All() const { return objects; }

 private:
  std::vector<engine::Ref<SceneObject>>::const_iterator Find(const SceneObject& object) const {
    return std::find(objects.begin(), objects.end(), &object);
  }
  std::vector<engine::Ref<SceneObject>> objects;
};

}  // namespace game
