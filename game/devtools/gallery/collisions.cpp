// The page of collision shapes.
#include "engine/collision/collider.h"
#include "engine/collision/contact.h"
#include "engine/draw/line.h"
#include "engine/draw/mesh.h"
#include "engine/object/pool.h"

namespace game {

using namespace engine;

// Draws the collider beside it, and lights it while it touches another.
class ShapeLight : public Component {
 public:
  Color dark = Color::Hex(0x4C6FD8), light = Color::Hex(0xFFD24A);
  TemplateRef spark;

  void Touched(const Contact& contact) override {
    // Touches are counted, not flagged: with two others touching, the end of one leaves 1 and the
    // shape stays lit.
    ++touching;
    if (spark) Spawn(*spark, {.inWorld = Vec3(contact.point)});
  }
  void Parted(const Contact&) override { --touching; }
  void LateUpdate() override {
    const Outline& outline = Get<Collider>()->InWorld();
    Line& line = *Get<Line>();
    // The outline is in world coordinates, so the line has to read its points that way too; Fill
    // turns them back into local ones for the mesh.
    line.inWorld = true;
    // This has to come before Fill, which uses the points and the closed flag that are set here.
    Trace(outline, line);
    // At 5 a second a full change takes 0.2 seconds, and one that is broken off goes on from where
    // it stands.
    lit = MoveTowards(lit, touching > 0 ? 1.f : 0.f, Time().delta * 5);
    line.color = Lerp(dark, light, lit);
    line.widthFactor = 1 + lit;
    if (line.closed) Fill(line, outline.Center());
  }

 private:
  void Fill(const Line& line, Vec2 center) {
    const Color color = line.color.WithAlpha(0.15f + 0.25f * lit);
    Mesh& mesh = Get<MeshDrawer>()->mesh;
    mesh.Clear();
    // The center is mesh point 0, so line point i becomes mesh point i + 1. With 4 line points the
    // last triangle is 0, 4, 1, which closes the fan.
    mesh.points.push_back({object->ToLocal(Vec3(center)), {}, color});
    const int count = static_cast<int>(line.points.size());
    for (int i = 0; i < count; ++i) {
      mesh.points.push_back({object->ToLocal(line.points[i]), {}, color});
      for (const int index : {0, i + 1, (i + 1) % count + 1}) {
        mesh.indices.push_back(static_cast<uint16_t>(index));
      }
    }
  }
  // A chain as it is; else the farthest point in every direction, which draws all that is round or has
  // corners that stand out.
  static void Trace(const Outline& outline, Line& line) {
    line.points.clear();
    // One corner with a radius is a circle and two are a capsule, so both count as closed.
    line.closed = outline.closed || outline.corners.size() < 3;
    if (!line.closed || outline.radius == 0) {
      for (const Vec2 corner : outline.corners) line.points.push_back(Vec3(corner));
      return;
    }
    // This takes 60 directions, 6 degrees apart. A single corner thus gives a ring of 60 points at
    // the radius.
    for (int turn = 0; turn < 360; turn += 6) {
      const Vec2 way = Direction(static_cast<float>(turn));
      Vec2 farthest = outline.corners[0];
      for (const Vec2 corner : outline.corners) {
        if (Dot(corner, way) > Dot(farthest, way)) farthest = corner;
      }
      line.points.push_back(Vec3(farthest + way * outline.radius));
    }
  }

  int touching = 0;
  float lit = 0;
};
DESCRIBE(ShapeLight, dark, light, spark);

}  // namespace game
