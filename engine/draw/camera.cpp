/*
 * Converts positions between world, viewport and screen, and builds the matrix for drawing. Area
 * gives the viewport in pixels and is the link between viewport and screen. The way from the world
 * uses the matrix, while the way back is computed from the object's axes, so a change to the lens
 * has to be made in both.
 */
#include "engine/draw/camera.h"

#include "engine/draw/screen.h"

namespace engine {

float Camera::ScreenAspect() {
  return Screen::Exists() ? float(Screen::Get().Width()) / Screen::Get().Height() : 720.f / 1280;
}

Rect Camera::Area() const {
  // A render target's size goes before the screen's. An area of {0.5, 0, 0.5, 1} on 800 by 600
  // pixels gives {400, 0, 400, 600}.
  const bool screen = into.Empty() && Screen::Exists();
  const Vec2 whole = !into.Empty() ? intoSize
                     : screen      ? Vec2(Screen::Get().Width(), Screen::Get().Height())
                                   : Vec2(720, 1280);
  return {area.x * whole.x, area.y * whole.y, area.width * whole.x, area.height * whole.y};
}
float Camera::Aspect() const {
  const Rect pixels = Area();
  return pixels.width / pixels.height;
}

Mat4 Camera::Matrix() const {
  const Affine& at = object->InWorld();
  // Unit axes keep the object's scale from zooming the view.
  const Affine unscaled{Normalized(at.x), Normalized(at.y), Normalized(at.z), at.origin};
  // Width 7.2 at aspect 0.5625 gives 6.4. The orthographic lens ignores near and far.
  const float height = HalfHeight();
  const Mat4 lens = perspective ? Mat4::Perspective(fieldOfView, Aspect(), near, far)
                                : Mat4::Orthographic(-width / 2, width / 2, -height, height, -1000, 1000);
  return lens * Mat4::Of(unscaled.Inverse());
}

Vec3 Camera::WorldToViewport(Vec3 world) const {
  const Vec4 seen = Matrix() * Vec4{world.x, world.y, world.z, 1};
  // Distance along the view direction, not the depth of the projection, so that ViewportToWorld
  // can take it back.
  const float depth = Dot(world - object->WorldPosition(), object->Forward());
  return {(seen.x / seen.w + 1) / 2, (seen.y / seen.w + 1) / 2, depth};
}
Vec3 Camera::WorldToScreen(Vec3 world) const {
  const Vec3 share = WorldToViewport(world);
  const Rect pixels = Area();
  return {pixels.x + share.x * pixels.width, pixels.y + share.y * pixels.height, share.z};
}

Vec3 Camera::ViewportToWorld(Vec3 viewport) const {
  // In perspective it grows with distance: 60 degrees at z = 10 gives about 5.77.
  const float halfHeight = perspective ? std::tan(fieldOfView / 2 * kRadians) * viewport.z : HalfHeight();
  const Vec2 across = (viewport.XY() * 2 - Vec2{1, 1}) * Vec2{halfHeight * Aspect(), halfHeight};
  return object->WorldPosition() + object->Right() * across.x + object->Up() * across.y +
         object->Forward() * viewport.z;
}
Vec3 Camera::ScreenToWorld(Vec3 screen) const {
  const Rect pixels = Area();
  return ViewportToWorld(
      {(screen.x - pixels.x) / pixels.width, (screen.y - pixels.y) / pixels.height, screen.z});
}

Ray Camera::ScreenRay(Vec2 screen) const {
  // At z = 0 a perspective view shrinks to the camera's own position; an orthographic ray starts
  // at the back of its depth range.
  const Vec3 near = ScreenToWorld({screen, perspective ? 0.f : -1000.f}), far = ScreenToWorld({screen, 1});
  return {near, Normalized(far - near)};
}
Vec3 Camera::ScreenToPlane(Vec2 screen, float z) const {
  const Ray ray = ScreenRay(screen);
  // A ray parallel to the plane gives its start, which avoids dividing by zero.
  return ray.direction.z == 0 ? ray.from : ray.from + ray.direction * ((z - ray.from.z) / ray.direction.z);
}

void FaceCamera::LateUpdate() {
  if (const Camera* camera = Camera::Main()) object->SetWorldRotation(camera->object->WorldRotation());
}

DESCRIBE(FaceCamera);
DESCRIBE(Camera, perspective, width, fieldOfView, near, far, order, shows, area, clears, background, bloom,
         bloomBelow, into, intoSize);

}  // namespace engine
