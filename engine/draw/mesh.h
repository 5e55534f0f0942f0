// Meshes: arbitrary triangles, made or changed by code.
//
//   MeshDrawer    keeps one at its object's place
//   DrawOnce      shows one in the next frame only, for all cameras, without an object
#pragma once

#include "engine/draw/drawer.h"

namespace engine {

struct Mesh {
  struct Point {
    Vec3 at;
    Vec2 uv;  // 0 to 1 in the picture, from its lower left
    Color color;
  };
  std::vector<Point> points;
  std::vector<uint16_t> indices;  // three for each triangle; no back-face culling

  void Clear() { points.clear(), indices.clear(); }
  void AddQuad(const Point& lowerLeft, const Point& lowerRight, const Point& upperRight,
               const Point& upperLeft);
  // Around the origin, its sides darker the more they turn away. Draw it with a material that has depth.
  static Mesh Box(Vec3 size);
};

class MeshDrawer : public Drawer {
 public:
  Mesh mesh;
  PictureRef picture;
  Color color;

  void Draw(Batch& batch) override;
  Rect Bounds() const override;
};

struct OnceLook {
  Name sortingLayer;
  int order = 0;
  const Picture* picture = nullptr;
  MaterialRef material;
};
void DrawOnce(Mesh mesh, OnceLook look = {});

}  // namespace engine
