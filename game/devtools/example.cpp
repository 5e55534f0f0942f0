// The example of docs/first-scene.md: comets that fly in, wait, shine and leave, and a sky that sends them,
// also where a finger comes down. ./play --scene Example
#include "engine/input/input.h"
#include "engine/object/pool.h"
#include "engine/tween/tween.h"

namespace game {

using namespace engine;

class Comet : public Component {
 public:
  float height = 2;  // where it rests
  float rest = 1;    // seconds
  TemplateRef shine;

  void Enabled() override { Run(Visit()); }

  Routine Visit() {
    object->SetScale(1);
    co_await Tween(object).MoveYTo(height, 0.8f).Ease(Ease::OutBack);
    co_await Seconds(rest);
    Spawn(*shine, {.inWorld = object->WorldPosition()});
    co_await Tween(object).ScaleTo(0, 0.2f).Ease(Ease::InBack);
    object->SetActive(false);  // back to its pool
  }
};
DESCRIBE(Comet, height, rest, shine);

class CometSky : public Component {
 public:
  TemplateRef comet;
  float pause = 0.7f;

  void Start() override { Every(pause, &CometSky::Send); }
  void Update() override {
    const Finger& finger = Input::Get().pointer;
    if (finger.wentDown) SendAt(finger.InWorld().x);
  }
  void Send() { SendAt(App().random.Range(-3.f, 3.f)); }
  void SendAt(float x) { Spawn(*comet, {.position = Vec3{x, -7}}); }
};
DESCRIBE(CometSky, comet, pause, Send);

}  // namespace game
