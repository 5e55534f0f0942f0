// Lines and meshes that change with every picture.
#include "engine/draw/line.h"
#include "engine/draw/mesh.h"
#include "engine/object/game.h"

namespace game {

using namespace engine;

// A wave that runs along the line beside it.
class WaveLine : public Component {
 public:
  float length = 1.6f, height = 0.4f, waves = 1.5f, seconds = 1;
  int pieces = 48;

  void Update() override {
    std::vector<Vec3>& points = Get<Line>()->points;
    // Both ends count, so 48 pieces need 49 points.
    points.resize(pieces + 1);
    const float now = static_cast<float>(Time().time) / seconds;
    for (int i = 0; i <= pieces; ++i) {
      const float at = static_cast<float>(i) / static_cast<float>(pieces);
      // The strength is 0 at both ends and full in the middle, so the ends of the line stay still.
      const float strength = std::sin(at * kPi) * height;
      // Subtracting the time makes the wave run towards positive x, one wave length in each span
      // of `seconds`.
      points[i] = {(at - 0.5f) * length, std::sin((at * waves - now) * 2 * kPi) * strength};
    }
  }
};
DESCRIBE(WaveLine, length, height, waves, seconds, pieces);

// A bolt that strikes anew several times a second. All lines below its object show it.
class BoltLine : public Component {
 public:
  Vec2 from, to{0, 1};
  float jitter = 0.16f, every = 0.07f;
  int pieces = 9;

  void Start() override { Every(every, &BoltLine::Strike); }
  void Strike() {
    std::vector<Vec3> points{Vec3(from)};
    // Only the points between the ends are moved, so the bolt always joins `from` and `to`. Nine
    // pieces give 8 such points, 10 with the ends.
    for (int i = 1; i < pieces; ++i) {
      const float share = static_cast<float>(i) / static_cast<float>(pieces);
      points.push_back(Vec3(Lerp(from, to, share) + App().showRandom.InCircle(jitter)));
    }
    points.push_back(Vec3(to));
    // The points are made once and copied, so lines of different looks lie exactly on each other.
    for (Line* line : object->AllBelow<Line>()) line->points = points;
  }
};
DESCRIBE(BoltLine, from, to, jitter, every, pieces);

// A picture on cloth that the wind moves.
class FlagMesh : public Component {
 public:
  Vec2 size{1.6f, 1.1f};
  float wind = 0.12f;

  void Update() override {
    constexpr int kColumns = 16;
    Mesh& mesh = Get<MeshDrawer>()->mesh;
    // The mesh is built anew for each picture; without the clear, the old quads would pile up.
    mesh.Clear();
    const float now = static_cast<float>(Time().time) * 5;
    const auto point = [&](int column, float v) {
      const float u = static_cast<float>(column) / kColumns;
      // The factor u holds the edge at u = 0 still and lets the wave grow towards the free edge.
      // The light runs with the same phase, between 0.6 and 1, and so shades the folds.
      const float wave = std::sin(now - u * 7) * u, light = 0.8f + 0.2f * std::cos(now - u * 7);
      const Vec2 at = (Vec2{u, v} - Vec2{0.5f, 0.5f}) * size + Vec2{0, wave * wind};
      return Mesh::Point{Vec3(at), {u, v}, Color{light, light, light}};
    };
    // Neighboring quads compute their common edge from the same column, so no gap opens between
    // them.
    for (int i = 0; i < kColumns; ++i)
      mesh.AddQuad(point(i, 0), point(i + 1, 0), point(i + 1, 1), point(i, 1));
  }
};
DESCRIBE(FlagMesh, size, wind);

// A soft body: a ring of points around a middle, each with a beat of its own.
class JellyMesh : public Component {
 public:
  float radius = 0.6f, softness = 0.12f;
  int corners = 40;
  Color inner, outer;

  void Update() override {
    Mesh& mesh = Get<MeshDrawer>()->mesh;
    mesh.Clear();
    const float now = static_cast<float>(Time().time);
    // The middle is point 0, so corner i of the ring is point i + 1.
    mesh.points.push_back({{}, {0.5f, 0.5f}, inner});
    for (int i = 0; i < corners; ++i) {
      const float turn = 360.f * static_cast<float>(i) / static_cast<float>(corners), angle = turn * kRadians;
      // The angle is multiplied by whole numbers, so the beat meets itself where the ring closes.
      // It stays within 1.6 either way, which keeps the default radius between 0.408 and 0.792.
      const float beat = std::sin(angle * 3 + now * 3) + 0.6f * std::sin(angle * 5 - now * 4.3f);
      // The picture coordinates leave out the beat, so the picture is stretched along with the
      // body.
      mesh.points.push_back({Vec3(Direction(turn) * (radius + beat * softness)),
                             Direction(turn) * 0.5f + Vec2{0.5f, 0.5f}, outer});
      // With 40 corners, the last triangle is 0, 40, 1.
      const int next = (i + 1) % corners;
      for (const int index : {0, i + 1, next + 1}) mesh.indices.push_back(static_cast<uint16_t>(index));
    }
  }
};
DESCRIBE(JellyMesh, radius, softness, corners, inner, outer);

// A solid box that turns in space.
class BoxMesh : public Component {
 public:
  Vec3 size{1, 1, 1}, turns{30, 60, 0};  // degrees a second

  // Built only once, so a later change of size does not show.
  void Created() override { Get<MeshDrawer>()->mesh = Mesh::Box(size); }
  // The angle comes from the whole time, not from steps added up: 30 degrees a second make 90
  // after three seconds, at any frame rate.
  void Update() override { object->SetRotation(Quat::Euler(turns * static_cast<float>(Time().time))); }
};
DESCRIBE(BoxMesh, size, turns);

// Fireflies without objects: shown for one picture each.
class OnceMesh : public Component {
 public:
  PictureRef picture;
  int count = 14;
  float reach = 0.8f;

  void LateUpdate() override {
    Mesh mesh;
    const float now = static_cast<float>(Time().time);
    for (int i = 0; i < count; ++i) {
      // The offset of 2.4 for each firefly keeps them out of step. The size swings between 0.05
      // and 0.15, and the quad's side is twice that.
      const float own = static_cast<float>(i) * 2.4f, size = 0.1f + 0.05f * std::sin(now * 3 + own);
      // Different rates for x and y make the paths wander, but never farther than `reach` on
      // either axis.
      const Vec2 at = Vec2{std::sin(now * 0.9f + own), std::sin(now * 1.3f + own * 1.7f)} * reach;
      const auto corner = [&](float u, float v) {
        const Vec2 from = at + Vec2{u - 0.5f, v - 0.5f} * (size * 2);
        // The corners go out in world coordinates, as DrawOnce is given no object that would place
        // them.
        return Mesh::Point{object->ToWorld(Vec3(from)), {u, v}, Color::Hex(0x6CFF9A)};
      };
      mesh.AddQuad(corner(0, 0), corner(1, 0), corner(1, 1), corner(0, 1));
    }
    DrawOnce(std::move(mesh), {.sortingLayer = "effects", .picture = &*picture, .material = Name("add")});
  }
};
DESCRIBE(OnceMesh, picture, count, reach);

}  // namespace game
