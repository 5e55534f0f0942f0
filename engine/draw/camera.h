// Cameras. An orthographic one shows 7.2 world units across: the interface's 720. Taller screens see more
// above and below. Several may show different sorting layers, to parts of the screen or into a picture;
// without any the world is seen as if one stood at its origin.
#pragma once

#include "engine/math/transform.h"
#include "engine/object/component.h"

namespace engine {

struct Ray {
  Vec3 from, direction;
};

class Camera : public Component {
 public:
  Camera();
  ~Camera() override;
  // The lowest-order camera that renders to the screen, or nullptr.
  static Camera* Main();

  bool perspective = false;
  float width = 7.2f;      // orthographic: what it shows across
  float fieldOfView = 60;  // perspective: from bottom to top, in degrees
  float near = 0.1f, far = 200;
  int order = 0;            // later ones draw over earlier ones
  std::vector<Name> shows;  // sorting layers; empty: all that no other camera lists
  Rect area{0, 0, 1, 1};    // viewport, 0 to 1 of the screen
  bool clears = false;      // fills its area with the background first; the lowest always does
  Color background = Color::Hex(0x080818);
  float bloom = 0;          // bloom strength: 0.5 is a soft glow
  Name bloomBelow;          // this sorting layer and those above get no bloom: "interface"
  Name into;                // render target: draws into the picture of this name instead
  Vec2 intoSize{512, 512};  // in pixels

  float Aspect() const;  // width by height
  static float ScreenAspect();
  float HalfHeight() const { return width / Aspect() / 2; }
  // The world rectangle that an orthographic camera sees.
  Rect View() const { return Rect::Around(object->WorldPosition().XY(), {width, HalfHeight() * 2}); }

  // Screens count pixels, viewports 0 to 1, both from the lower left; z is the distance in front of the
  // camera.
  Vec3 WorldToViewport(Vec3 world) const;
  Vec3 WorldToScreen(Vec3 world) const;
  Vec3 ViewportToWorld(Vec3 viewport) const;
  Vec3 ScreenToWorld(Vec3 screen) const;
  // For picking: the ray through a screen position, and where it meets the world plane at `z`.
  Ray ScreenRay(Vec2 screen) const;
  Vec3 ScreenToPlane(Vec2 screen, float z = 0) const;

  Mat4 Matrix() const;  // view-projection matrix

 private:
  Rect Area() const;  // viewport, in pixels of its render target
};

// A billboard: turns its object to face the main camera.
class FaceCamera : public Component {
 public:
  void LateUpdate() override;
};

}  // namespace engine
