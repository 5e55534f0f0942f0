// Turns a rasterized glyph into a signed distance field.
#pragma once

#include <cstdint>
#include <vector>

namespace engine {

// `coverage` holds 0 to 255 a pixel. The field has `reach` pixels more on each side; in it 0 lies that far
// outside the letter's edge, 255 that far inside.
std::vector<uint8_t> DistanceField(const uint8_t* coverage, int width, int height, int pitch, int reach);

}  // namespace engine
