// Scenery that moves by itself: it takes a random place, size or spin, wanders, sinks, turns, or faces the
// camera. It uses Game::showRandom, so it never affects gameplay.
#include "engine/draw/camera.h"
#include "engine/object/game.h"
#include "engine/object/math_values.h"
#include "engine/tween/tween.h"
#include "game/core/play_area.h"

namespace game {

using namespace engine;

namespace {
void TurnAboutOwnAxes(SceneObject& object, Vec3 degrees) {
  object.SetRotation(object.Rotation() * Quat::Euler(degrees));
}
}  // namespace

class KtRandomOffset : public Component {
 public:
  Vec3 offset;  // at most so far, to either side of each axis
  bool resetXAxis = false;

  void Enabled() override {
    const auto within = [](float extent) { return FloatRange(-extent, extent).Pick(App().showRandom); };
    const Vec3 at = object->WorldPosition();
    object->SetWorldPosition((resetXAxis ? Vec3{0, at.y, 0} : at) +
                             Vec3{within(offset.x), within(offset.y), within(offset.z)});
  }
};
DESCRIBE(KtRandomOffset, offset, resetXAxis);

class KtRandomScale : public Component {
 public:
  FloatRange randomRange = 1;

  void Enabled() override { object->SetScale(randomRange.Pick(App().showRandom)); }
};
DESCRIBE(KtRandomScale, randomRange);

// Tumbles about a random axis.
class KtRandomRotate : public Component {
 public:
  FloatRange rotateSpeedRange;  // degrees a second
  bool isResetOnEnable = false;

  void Enabled() override {
    Random& random = App().showRandom;
    if (isResetOnEnable)
      object->SetRotation(Quat::Euler(Vec3{random.Unit(), random.Unit(), random.Unit()} * 360));
    const Vec3 direct = random.InSphere();
    spin = direct * rotateSpeedRange.Pick(random);
  }
  void Update() override { TurnAboutOwnAxes(*object, spin * Time().delta); }

 private:
  Vec3 spin;
};
DESCRIBE(KtRandomRotate, rotateSpeedRange, isResetOnEnable);

// Wanders around the place where it started; its turns add up.
class KtRandomPosAndAngle : public Component {
 public:
  bool ignoreMove = false;
  float time = 1, radius = 0, angle = 0;
  Easing ease = Ease::InOutSine;

  void Start() override { originPos = object->WorldPosition(); }
  void Update() override {
    if (!wandering.Running()) wandering = Run(Wander());
  }

 private:
  Routine Wander() {
    Random& random = App().showRandom;
    for (;;) {
      Tween(object).TurnBy(random.Range(-angle, angle), time).Ease(ease);
      const Vec3 to = originPos + random.InCircle(random.Range(radius / 4, radius));
      if (!ignoreMove) Tween(object).InWorld().MoveTo(to, time).Ease(ease);
      co_await Seconds(time);
    }
  }

  Vec3 originPos;
  RunningRoutine wandering;
};
DESCRIBE(KtRandomPosAndAngle, ignoreMove, time, radius, angle, ease);

// Sinks down the screen.
class MoveLinear : public Component {
 public:
  float speed = 0.05f;       // units a tick
  bool disable = true;       // it switches off ...
  float yOutsideCamera = 1;  // ... this far above the screen's lower edge

  void Setup(float unitsATick, float height, bool switchesOff) {
    speed = unitsATick;
    yOutsideCamera = height;
    disable = switchesOff;
  }

  void Update() override {
    const Vec3 at = object->WorldPosition() - Vec3{0, speed * Time().delta / Clock::kTick};
    object->SetWorldPosition(at);
    if (disable && at.y <= UIPosToWorld::Get().yMin + yOutsideCamera) object->SetActive(false);
  }
};
DESCRIBE(MoveLinear, speed, disable, yOutsideCamera);

// One turn about y in each cycle, leaning towards the tilt that it started with.
class AutoRotate : public Component {
 public:
  float rotateCycleDuration = 1;

  void Start() override { originEuler = object->WorldRotation().ToEuler(); }
  void Update() override {
    share = Repeat(share + Time().delta / rotateCycleDuration, 1);
    object->SetRotation(Quat::Euler(Vec3{originEuler.x, 360, originEuler.z} * share));
  }

 private:
  Vec3 originEuler;
  float share = 0;
};
DESCRIBE(AutoRotate, rotateCycleDuration);

// 100 degrees a second about y, whatever others do to its rotation.
class Rotate : public Component {
 public:
  void Start() override { angle = object->WorldRotation().ToEuler(); }
  void Update() override {
    angle.y += 100 * Time().delta;
    object->SetWorldRotation(Quat::Euler(angle));
  }

 private:
  Vec3 angle;
};
DESCRIBE(Rotate);

class RotateUpdate : public Component {
 public:
  float rotateSpeed = 400;  // degrees a second, about z

  void Update() override {
    object->SetWorldRotation(
        Quat::Euler(object->WorldRotation().ToEuler() + Vec3{0, 0, rotateSpeed * Time().delta}));
  }
};
DESCRIBE(RotateUpdate, rotateSpeed);

class AxisRotate : public Component {
 public:
  Vec3 rotate;  // degrees a second, about its own axes

  void Update() override { TurnAboutOwnAxes(*object, rotate * Time().delta); }
};
DESCRIBE(AxisRotate, rotate);

class BillBoard : public Component {
 public:
  void Update() override {
    if (const Camera* camera = Camera::Main()) object->SetWorldRotation(camera->object->WorldRotation());
  }
};
DESCRIBE(BillBoard);

}  // namespace game
