/*
 * Builds meshes and turns them into batch vertices. The drawer that keeps a mesh at its object's
 * place and the call that shows one for a single frame both end in PutMesh, which checks the
 * indices, asks the batch for room and writes the points there with the picture's atlas region
 * applied.
 */
#include "engine/draw/mesh.h"

#include "engine/draw/stage.h"

namespace engine {

void Mesh::AddQuad(const Point& lowerLeft, const Point& lowerRight, const Point& upperRight,
                   const Point& upperLeft) {
  // New corners are numbered from the points already there: with 4 points the indices become 4, 5,
  // 6, 4, 6, 7. They hold 16 bits, so a mesh must stay within 65,536 points.
  const int first = static_cast<int>(points.size());
  for (const Point* point : {&lowerLeft, &lowerRight, &upperRight, &upperLeft}) points.push_back(*point);
  for (const int corner : {0, 1, 2, 0, 2, 3}) indices.push_back(static_cast<uint16_t>(first + corner));
}

Mesh Mesh::Box(Vec3 size) {
  Mesh box;
  const struct {
    Vec3 out, right;
    float light;
  } sides[] = {{{0, 0, -1}, {1, 0, 0}, 1},    {{0, 0, 1}, {-1, 0, 0}, 0.55f}, {{0, 1, 0}, {1, 0, 0}, 0.9f},
               {{0, -1, 0}, {1, 0, 0}, 0.4f}, {{1, 0, 0}, {0, 0, 1}, 0.7f},   {{-1, 0, 0}, {0, 0, -1}, 0.7f}};
  for (const auto& side : sides) {
    const Vec3 up = Cross(side.right, side.out);
    const auto corner = [&](float x, float y) {
      return Point{(side.out + side.right * x + up * y) * size * 0.5f,
                   {x / 2 + 0.5f, y / 2 + 0.5f},
                   {side.light, side.light, side.light}};
    };
    box.AddQuad(corner(-1, -1), corner(1, -1), corner(1, 1), corner(-1, 1));
  }
  return box;
}

namespace {
void PutMesh(Batch& batch, const Mesh& mesh, const Affine& at, const Picture& picture, Color color,
             const float (&effects)[4], const MaterialUse& material) {
  // Checked before the batch is touched, so a bad mesh throws without leaving unfilled vertices
  // behind.
  for (const uint16_t index : mesh.indices) {
    if (index >= mesh.points.size()) throw std::out_of_range("an index beyond the points of a mesh");
  }
  if (mesh.indices.empty()) return;
  Vertex* to = batch.Triangles(mesh.indices.data(), static_cast<int>(mesh.indices.size()),
                               static_cast<int>(mesh.points.size()), picture.texture, material);
  for (const Mesh::Point& point : mesh.points) {
    // The mesh's v grows upwards, the atlas region's downwards: v = 0 lands on uv.y + height, v =
    // 1 on uv.y.
    const Vec3 place = at.Point(point.at);
    *to = {place.x,
           place.y,
           place.z,
           picture.uv.x + point.uv.x * picture.uv.width,
           picture.uv.y + (1 - point.uv.y) * picture.uv.height,
           Packed(point.color * color),
           {}};
    std::memcpy(to->effects, effects, sizeof effects);
    ++to;
  }
}
}  // namespace

void MeshDrawer::Draw(Batch& batch) {
  const Picture& shown = Shown(picture);
  PutMesh(batch, mesh, object->InWorld(), shown, color.WithAlpha(color.a * fade), {flash, grey, freeze, glow},
          Use(&shown));
}

Rect MeshDrawer::Bounds() const {
  if (mesh.points.empty()) return {};
  const Affine& at = object->InWorld();
  // Starting from zero instead of a point would stretch the bounds to the world's origin.
  Vec2 low = at.Point(mesh.points[0].at).XY(), high = low;
  for (const Mesh::Point& point : mesh.points) {
    const Vec2 place = at.Point(point.at).XY();
    low = {std::min(low.x, place.x), std::min(low.y, place.y)};
    high = {std::max(high.x, place.x), std::max(high.y, place.y)};
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

void DrawOnce(Mesh mesh, OnceLook look) {
  // Taken out first, since `look` moves into the lambda within the same call. The lambda owns the
  // mesh and the material reference, but the picture is a bare pointer and must live until it is
  // drawn.
  const Name layer = look.sortingLayer;
  const int order = look.order;
  Stage::Once(layer, order, [mesh = std::move(mesh), look = std::move(look)](Batch& batch) {
    const Picture& picture = look.picture ? *look.picture : Pictures::White();
    PutMesh(batch, mesh, {}, picture, {}, {0, 0, 0, 0}, {look.material.Get(), nullptr, nullptr, &picture});
  });
}

DESCRIBE(MeshDrawer, picture, color);

}  // namespace engine
