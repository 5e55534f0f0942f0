// Lines through points, and trails behind moving objects.
#pragma once

#include "engine/draw/ribbon.h"

namespace engine {

class Band : public Drawer {  // base of Line and Trail
 public:
  Curve width = 10;       // along 0 to 1, in interface units
  float widthFactor = 1;  // multiplies it
  Gradient colors;        // along 0 to 1
  Color color;            // multiplies them
  PictureRef picture;     // runs upwards along it
  float tile = 0;         // the picture repeats at this length, in interface units; 0: it is stretched
  float scroll = 0;       // pictures a second, towards the end

  void SetWidths(float start, float end) { width = Curve{{0, start}, {1, end}}; }
  float StartWidth() const { return width.At(0); }
  float EndWidth() const { return width.At(1); }

 protected:
  RibbonLook Look() const;
  void DrawBand(Batch& batch, std::span<const RibbonPoint> band) const;
};

class Line : public Band {
 public:
  std::vector<Vec3> points;
  bool inWorld = false;  // else the points move with the object
  bool closed = false;

  void Draw(Batch& batch) override;
  Rect Bounds() const override;

 private:
  const std::vector<RibbonPoint>& Lay() const;
};

// A trail restarts at its object's position whenever it is enabled, so a pooled one keeps no old points.
class Trail : public Band {
 public:
  float time = 0.5f;  // seconds that a point stays
  bool emitting = true;
  float spacing = 5;  // minimum distance between points, in interface units

  void Clear();
  struct Point {
    Vec3 at;
    double born;  // in game time
    bool begins;
  };
  const std::vector<Point>& Points() const { return points; }  // oldest first

  void Enabled() override { Clear(); }
  void LateUpdate() override;
  void Draw(Batch& batch) override;
  Rect Bounds() const override;

 private:
  const std::vector<RibbonPoint>& Lay() const;
  std::vector<Point> points;
  bool wasEmitting = false;
};

}  // namespace engine
