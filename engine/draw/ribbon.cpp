/*
 * Turns points into quads. DrawRibbon splits the points into strips, walks along each and sets
 * down stations: at the points, where colors or width change, and where the picture repeats.
 * PutStrip then joins neighboring stations by quads, between which color and width run straight.
 * RibbonBounds estimates the covered area from the points alone.
 */
#include "engine/draw/ribbon.h"

namespace engine {

namespace {

constexpr float kFeather =
    0.008f;  // how wide a plain ribbon's edge fades: under a pixel of the smallest screen

// One cut through the ribbon.
struct Station {
  Vec3 at;
  Vec2 side;  // to its left edge, for a width of 2
  // `along` is where width and color are sampled; `length` is the way from the strip's start in
  // world units, which places the picture.
  float along, length;
};

// Where the ribbon must be cut apart from its points, so that keys of width and color are met.
void CollectCuts(const RibbonLook& look, std::vector<float>& cuts) {
  cuts.clear();
  for (const Gradient::Key& key : look.colors.Keys()) cuts.push_back(key.time);
  // A changing width is met at 13 places, 0, 1/12 and so on to 1; a constant one needs none.
  if (!look.width.IsConstant()) {
    constexpr int kSteps = 12;
    for (int i = 0; i <= kSteps; ++i) cuts.push_back(float(i) / kSteps);
  }
  std::sort(cuts.begin(), cuts.end());
}

// Half the angle between two ways, stretched so that the band keeps its width around a corner.
Vec2 Mitre(Vec2 before, Vec2 after) {
  const Vec2 a{-before.y, before.x}, b{-after.y, after.x};
  const Vec2 middle = Normalized(a + b);
  // The cosine of half the turn; dividing by it makes the side longer. From (1, 0) to (0, 1) it is
  // 0.71 and the result (-1, 1). Under 0.35, a turn of some 139 degrees, the spike would grow too
  // long, so the corner is left unstretched.
  const float share = Dot(middle, b);
  return share < 0.35f ? b : middle / share;
}

void PutStrip(Batch& batch, const std::vector<Station>& stations, const RibbonLook& look, float whole,
              const float (&effects)[4], const MaterialUse& material) {
  const int count = static_cast<int>(stations.size()) - 1;
  if (count < 1) return;
  const bool plain = !look.picture;
  // A plain ribbon takes three quads for each piece: the band and a fading edge on both sides.
  const int lanes = plain ? 3 : 1;
  const Rect uv = plain ? Rect{-1, -1, 0, 0} : look.picture->uv;
  const Texture* texture = plain ? nullptr : look.picture->texture;
  // The loop below must fill exactly these quads: 12 vertices for a plain piece, 4 for one with a
  // picture.
  Vertex* to = batch.Quads(count * lanes, texture, material);
  // `across` is 1 at the left edge and -1 at the right, and `edge` moves further out in world
  // units. v counts upwards here but downwards in the texture, hence the 1 - v.
  const auto put = [&](const Station& station, float across, float edge, float v, Color color) {
    const float half = look.width.At(station.along) * look.widthFactor / 2;
    const Vec2 side = station.side * (half * across + edge);
    *to = {station.at.x + side.x,
           station.at.y + side.y,
           station.at.z,
           uv.x + (0.5f - across / 2) * uv.width,
           uv.y + (1 - v) * uv.height,
           Packed(color),
           {}};
    std::memcpy(to->effects, effects, sizeof effects);
    ++to;
  };
  for (int i = 0; i < count; ++i) {
    const Station &a = stations[i], &b = stations[i + 1];
    const Color ca = look.colors.At(a.along) * look.color, cb = look.colors.At(b.along) * look.color;
    if (plain) {
      const Color ea = ca.WithAlpha(0), eb = cb.WithAlpha(0);
      put(a, 1, 0, 0, ca), put(a, -1, 0, 0, ca), put(b, -1, 0, 0, cb), put(b, 1, 0, 0, cb);
      put(a, 1, kFeather, 0, ea), put(a, 1, 0, 0, ca), put(b, 1, 0, 0, cb), put(b, 1, kFeather, 0, eb);
      put(a, -1, 0, 0, ca), put(a, -1, -kFeather, 0, ea), put(b, -1, -kFeather, 0, eb), put(b, -1, 0, 0, cb);
    } else {
      // Stations stand wherever the picture begins anew, so each piece lies within one.
      const float from = a.length / whole - look.shift, past = b.length / whole - look.shift;
      // The middle tells which repeat the piece lies in, as its ends may round to a neighbor. With
      // a tile of 2 and no shift, a piece from 2 to 4 runs from 1 to 2, so `first` is 1 and v goes
      // from 0 to 1.
      const float first = std::floor((from + past) / 2);
      put(a, 1, 0, Clamp01(from - first), ca), put(a, -1, 0, Clamp01(from - first), ca);
      put(b, -1, 0, Clamp01(past - first), cb), put(b, 1, 0, Clamp01(past - first), cb);
    }
  }
}

}  // namespace

void DrawRibbon(Batch& batch, std::span<const RibbonPoint> points, const RibbonLook& look,
                const float (&effects)[4], const MaterialUse& material) {
  // Shared by all calls to spare allocations, so two calls must not overlap.
  static std::vector<float> cuts;
  static std::vector<Station> stations;
  CollectCuts(look, cuts);
  for (size_t first = 0, past = 0; first < points.size(); first = past) {
    for (past = first + 1; past < points.size() && !points[past].begins;) ++past;
    float total = 0;
    for (size_t i = first + 1; i < past; ++i) total += Distance(points[i - 1].at, points[i].at);
    // Drops single points too, and keeps the tile, which is divided by later, above zero.
    if (total < 1e-5f) continue;
    // Limits a strip to about 200 repeats: a tile of 0.1 on a length of 100 becomes 0.5.
    const float tile = !look.picture ? 0 : look.tile > 0 ? std::max(look.tile, total / 200) : total;
    stations.clear();
    Vec2 before;
    float length = 0;
    for (size_t i = first; i + 1 < past; ++i) {
      const RibbonPoint &a = points[i], &b = points[i + 1];
      const float far = Distance(a.at, b.at);
      // Points in the same place give no direction; `before` keeps the last one that counted.
      if (far < 1e-6f) continue;
      const Vec2 way = Normalized((b.at - a.at).XY());
      const Vec2 straight{-way.y, way.x};
      if (stations.empty()) {
        stations.push_back({a.at, straight, a.along, 0});
      } else {
        // The last station is this piece's start. Its side was square to the piece before, as the
        // turn wasn't known yet.
        stations.back().side = Mitre(before, way);
      }
      // Cuts inside this piece, in order: both kinds are sorted by themselves.
      const auto cutAt = [&](float share) {
        // A cut this close to an end would double the station that stands there.
        if (share <= 1e-4f || share >= 1 - 1e-4f) return;
        stations.push_back(
            {Lerp(a.at, b.at, share), straight, Lerp(a.along, b.along, share), length + far * share});
      };
      const size_t begin = stations.size();
      const float change = b.along - a.along;
      if (change != 0) {
        for (const float cut : cuts) cutAt((cut - a.along) / change);
      }
      if (tile > 0) {
        const float shift = look.shift - std::floor(look.shift);
        // Repeats begin at (n + shift) * tile: with a tile of 2 and a shift of 0.25 at 0.5, 2.5
        // and so on. The small addend skips one that falls on the piece's start.
        for (float at = (std::ceil(length / tile - shift + 1e-4f) + shift) * tile; at < length + far;
             at += tile) {
          cutAt((at - length) / far);
        }
      }
      // Mixes both kinds of cuts by length; stations before `begin` are in place already.
      std::sort(stations.begin() + begin, stations.end(),
                [](const Station& x, const Station& y) { return x.length < y.length; });
      length += far;
      stations.push_back({b.at, straight, b.along, length});
      before = way;
    }
    PutStrip(batch, stations, look, tile, effects, material);
  }
}

Rect RibbonBounds(std::span<const RibbonPoint> points, const RibbonLook& look) {
  if (points.empty()) return {};
  Vec2 low = points[0].at.XY(), high = low;
  for (const RibbonPoint& point : points) {
    low = {std::min(low.x, point.at.x), std::min(low.y, point.at.y)};
    high = {std::max(high.x, point.at.x), std::max(high.y, point.at.y)};
  }
  float widest = 0;
  for (const Curve::Key& key : look.width.Keys()) widest = std::max(widest, std::abs(key.value));
  // Adds the full width on each side, though a straight piece reaches out only by half. A width of
  // 0.5 gives 0.508.
  const float room = widest * std::abs(look.widthFactor) + kFeather;
  return {low.x - room, low.y - room, high.x - low.x + room * 2, high.y - low.y + room * 2};
}

}  // namespace engine
