#include "engine/text/distance_field.h"

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

// For each pixel the distance to the nearest one that is touched: first along columns, then, column by column
// outwards, across them. The inner loops run along rows without branches, so that they are vectorized.
std::vector<float> DistancesTo(const std::vector<uint8_t>& touched, int width, int height, int reach) {
  const float far = 2.f * reach + 2;
  // The nearest touched pixel in the column: how many rows away it is, and where in it the edge runs.
  std::vector<float> rows(touched.size(), far), edges(touched.size());
  for (const bool downwards : {true, false}) {
    std::vector<float> lastRows(width, far), lastEdges(width);
    for (int step = 0; step < height; ++step) {
      const int start = (downwards ? step : height - 1 - step) * width;
      for (int x = 0; x < width; ++x) {
        const uint8_t c = touched[start + x];
        const float onward = std::min(lastRows[x] + 1, far), lastEdge = lastEdges[x],
                    ownEdge = 0.5f - c / 255.f;
        const bool isOwnNearer = (c > 0) & (ownEdge < onward + lastEdge);
        const float row = lastRows[x] = isOwnNearer ? 0 : onward;
        const float edge = lastEdges[x] = isOwnNearer ? ownEdge : lastEdge;
        const float keptRow = rows[start + x], keptEdge = edges[start + x];
        const bool isNearer = row + edge < keptRow + keptEdge;
        rows[start + x] = isNearer ? row : keptRow;
        edges[start + x] = isNearer ? edge : keptEdge;
      }
    }
  }

  std::vector<float> distances(touched.size()), across(width);
  for (int start = 0; start < width * height; start += width) {
    float* const distance = &distances[start];
    const float *const row = &rows[start], *const edge = &edges[start];
    float longest = 0;
    for (int x = 0; x < width; ++x) longest = std::max(longest, distance[x] = row[x] + edge[x]);
    for (int away = 1; away <= reach + 1 && away - 0.5f < longest; ++away) {
      for (int x = 0; x < width; ++x)
        across[x] = __builtin_elementwise_sqrt(away * away + row[x] * row[x]) + edge[x];  // sets no errno
      for (int x = away; x < width; ++x) distance[x] = std::min(distance[x], across[x - away]);
      for (int x = away; x < width; ++x) distance[x - away] = std::min(distance[x - away], across[x]);
    }
  }
  return distances;
}

}  // namespace

// A pixel that the edge crosses tells its distance by its coverage. Every other pixel looks for the nearest
// one that the other side touches.
std::vector<uint8_t> DistanceField(const uint8_t* coverage, int innerWidth, int innerHeight, int pitch,
                                   int reach) {
  const int width = innerWidth + 2 * reach, height = innerHeight + 2 * reach;
  std::vector<uint8_t> covered(width * height), bare(width * height), field(width * height);
  for (int y = 0; y < innerHeight; ++y) {
    std::copy_n(coverage + y * pitch, innerWidth, &covered[(y + reach) * width + reach]);
  }
  std::ranges::transform(covered, bare.begin(), [](uint8_t c) { return 255 - c; });
  const std::vector<float> toCovered = DistancesTo(covered, width, height, reach);
  const std::vector<float> toBare = DistancesTo(bare, width, height, reach);
  for (size_t i = 0; i < field.size(); ++i) {
    const uint8_t c = covered[i];
    const float outside = c == 0 ? toCovered[i] : c == 255 ? -toBare[i] : 0.5f - c / 255.f;
    field[i] = static_cast<uint8_t>(std::clamp(127.5f - outside * 127.5f / reach, 0.f, 255.f) + 0.5f);
  }
  return field;
}

}  // namespace engine
