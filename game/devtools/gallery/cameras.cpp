// The page of cameras.
#include "engine/draw/camera.h"
#include "engine/draw/mesh.h"
#include "engine/draw/sprite.h"
#include "engine/object/game.h"
#include "engine/tween/tween.h"
#include "engine/ui/frame.h"
#include "engine/ui/label.h"
#include "engine/ui/touch.h"

namespace game {

using namespace engine;

// Beside an image that shows what a camera draws: a touch there goes through that camera into space and picks
// the nearest thing that it meets.
class SpacePicker : public Component, public Touchable {
 public:
  Ref<Camera> camera;
  Ref<SceneObject> things;  // each child is a ball of `radius`
  Ref<Label> name;
  float radius = 0.9f;

  bool TakesPress() override { return true; }
  void Pressed(const Touch& touch) override {
    const Rect area = Get<Frame>()->WorldArea();
    const Vec2 share = (touch.inWorld - area.Min()) * Vec2{1 / area.width, 1 / area.height};
    const Vec3 from = camera->object->WorldPosition();
    const Vec3 way = Normalized(camera->ViewportToWorld(Vec3(share, 1)) - from);
    SceneObject* nearest = nullptr;
    float shortest = INFINITY;
    for (SceneObject* thing : things->Children()) {
      const Vec3 to = thing->WorldPosition() - from;
      const float along = Dot(to, way);
      if (Length(to - way * along) > radius || along >= shortest) continue;
      nearest = thing, shortest = along;
    }
    name->SetText(nearest ? nearest->name.Text() : "Nothing there");
    if (!nearest) return;
    Tween(nearest).PunchScale(0.35f, 0.5f, 6);
    for (Drawer* drawer : nearest->AllBelow<Drawer>()) {
      Tween(drawer).To(&Drawer::flash, 0, 0.5f).From(0.9f);
    }
  }
};
DESCRIBE(SpacePicker, camera, things, name, radius);

}  // namespace game
