#include "engine/text/distance_field.h"

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

// The nearest pixel of the other side in a column: how far it is, and where in it the edge runs.
struct NearestEdge {
  int rows;
  float edge;
};

}  // namespace

// A pixel that the edge crosses tells its distance by its coverage. Every other pixel looks for the nearest
// one that the other side touches: first along columns, then, column by column outwards, across them.
std::vector<uint8_t> DistanceField(const uint8_t* coverage, int innerWidth, int innerHeight, int pitch,
                                   int reach) {
  const int width = innerWidth + 2 * reach, height = innerHeight + 2 * reach;
  const int far = 2 * reach + 2;
  std::vector<uint8_t> covered(width * height);
  for (int y = 0; y < innerHeight; ++y) {
    std::copy_n(coverage + y * pitch, innerWidth, &covered[(y + reach) * width + reach]);
  }

  std::vector<NearestEdge> columns[2];  // to what is covered, to what is not
  for (int side = 0; side < 2; ++side) {
    columns[side].assign(width * height, {far, 0});
    const auto sweep = [&](int x, int from, int to, int step) {
      NearestEdge nearest{far, 0};
      for (int y = from; y != to; y += step) {
        const uint8_t c = side == 0 ? covered[y * width + x] : 255 - covered[y * width + x];
        nearest.rows = std::min(nearest.rows + 1, far);
        const float edge = 0.5f - c / 255.f;
        if (c > 0 && edge < nearest.rows + nearest.edge) nearest = {0, edge};
        NearestEdge& kept = columns[side][y * width + x];
        if (nearest.rows + nearest.edge < kept.rows + kept.edge) kept = nearest;
      }
    };
    for (int x = 0; x < width; ++x) sweep(x, 0, height, 1), sweep(x, height - 1, -1, -1);
  }

  std::vector<uint8_t> field(width * height);
  for (int y = 0; y < height; ++y) {
    for (int x = 0; x < width; ++x) {
      const uint8_t c = covered[y * width + x];
      float outside = 0.5f - c / 255.f;
      if (c == 0 || c == 255) {
        const NearestEdge* row = &columns[c == 0 ? 0 : 1][y * width];
        float distance = row[x].rows + row[x].edge;
        const auto look = [&](int at, int away) {
          const float squared = static_cast<float>(away * away + row[at].rows * row[at].rows);
          distance = std::min(distance, std::sqrt(squared) + row[at].edge);
        };
        for (int away = 1; away <= reach + 1 && away - 0.5f < distance; ++away) {
          if (x >= away) look(x - away, away);
          if (x + away < width) look(x + away, away);
        }
        outside = c == 0 ? distance : -distance;
      }
      field[y * width + x] =
          static_cast<uint8_t>(std::clamp(127.5f - outside * 127.5f / reach, 0.f, 255.f) + 0.5f);
    }
  }
  return field;
}

}  // namespace engine
