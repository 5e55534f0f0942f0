// Bidirectional text: which parts run from right to left.
#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

namespace engine {

// Writes each character's embedding level: odd ones are right-to-left. Returns whether the paragraph is.
bool FindDirections(std::u32string_view paragraph, uint8_t* levels);

}  // namespace engine
