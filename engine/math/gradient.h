// A color that changes along 0 to 1.
#pragma once

#include <initializer_list>
#include <vector>

#include "engine/math/vec.h"

namespace engine {

// Colors keyed over time, kept sorted by the constructor that takes a vector; the list form goes
// through it as well.
class Gradient {
 public:
  struct Key {
    float time = 0;
    Color color;
    friend bool operator==(const Key&, const Key&) = default;
  };

  Gradient() = default;  // white
  // A single key gives this color at every time. Implicit, so a plain Color serves as a Gradient.
  Gradient(Color color) : keys{{0, color}} {}
  Gradient(std::initializer_list<Key> keys) : Gradient(std::vector<Key>(keys)) {}
  explicit Gradient(std::vector<Key> keys);  // in any order

  Color At(float time) const;
  const std::vector<Key>& Keys() const { return keys; }
  friend bool operator==(const Gradient&, const Gradient&) = default;

 private:
  std::vector<Key> keys;
};

}  // namespace engine
