// Which parts of a text run from right to left.
#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

namespace engine {

// Each character's level: odd ones run to the left. Returns whether the paragraph itself does.
bool FindDirections(std::u32string_view paragraph, uint8_t* levels);

}  // namespace engine
