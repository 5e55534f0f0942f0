// An object's collision layer, by number. layers.h has their names.
#pragma once

#include <cstdint>

namespace engine {

struct Layer {
  uint8_t number = 0;
  friend bool operator==(Layer, Layer) = default;
};

}  // namespace engine
