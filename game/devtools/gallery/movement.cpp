// Movements that several pages use.
#include "engine/clip/clip_player.h"
#include "engine/draw/line.h"
#include "engine/draw/sprite.h"
#include "engine/object/pool.h"
#include "engine/tween/tween.h"
#include "engine/ui/label.h"
#include "engine/ui/properties.h"

namespace game {

using namespace engine;

// Carries its object around the place where it began: in a ring, or in an eight if `eight` is set.
class Orbit : public Component {
 public:
  Vec2 reach{1, 1};
  float seconds = 4, phase = 0;  // 0 to 1
  float depth = 0;               // how far it goes behind and before the middle
  bool eight = false, faces = false;

  // The middle is read once, and Update sets the position from it, so a later move of the object
  // by other code is overwritten.
  void Start() override { middle = object->Position(); }
  void Update() override {
    // The phase is a share of a round: with 4 seconds and a phase of 0.25, the object is at 180
    // degrees after one second.
    const float turn = (static_cast<float>(Time().time) / seconds + phase) * 360;
    // The place one degree further on gives the direction of flight, for the ring and the eight
    // alike.
    const Vec2 at = Place(turn), next = Place(turn + 1);
    object->SetPosition(middle + Vec3(at, -depth * Direction(turn).y));
    // The 90 degrees are taken off for pictures that point up when they are not turned.
    if (faces) object->SetAngle(AngleOf(next - at) - 90);
  }

 private:
  Vec2 Place(float turn) const {
    const Vec2 at = Direction(turn);
    // For the eight, y is 2xy, the sine of twice the angle. At 45 degrees that is (0.71, 1), and
    // wherever x is 0, y is 0 too, which is the crossing in the middle.
    return reach * (eight ? Vec2{at.x, 2 * at.x * at.y} : at);
  }
  Vec3 middle;
};
DESCRIBE(Orbit, reach, seconds, phase, depth, eight, faces);

// Flies in, is hit, explodes, and is back.
class Explodes : public Component {
 public:
  TemplateRef effect;
  float pause = 2;

  void Start() override { Run(Live()); }

 private:
  Routine Live() {
    Sprite& sprite = *Get<Sprite>();
    // With the default pause a round takes 2 + 3 * 0.14 + 1.2 = 3.62 seconds; the growing happens
    // within the pause.
    while (true) {
      Tween(object).ScaleTo(1, 0.4f).From(Vec3{0, 0, 1}).Ease(Ease::OutBack);
      co_await Seconds(pause);
      for (int hit = 0; hit < 3; ++hit) {
        // Flash and shake last 0.12 seconds and the wait 0.14, so each hit is over before the next
        // begins.
        Tween(sprite).To(&Sprite::flash, 0, 0.12f).From(0.9f);
        Tween(object).ShakePosition(0.06f, 0.12f);
        co_await Seconds(0.14f);
      }
      Spawn(*effect, {.inWorld = object->WorldPosition()});
      // Hidden by its scale alone; the tween at the top of the next round brings it back.
      object->SetScale(0);
      co_await Seconds(1.2f);
    }
  }
};
DESCRIBE(Explodes, effect, pause);

// The page of tweens.
class TweenShow : public Component {
 public:
  Ref<SceneObject> mover, jumper, follower, shaken, punched, turned;
  Ref<Line> way;
  std::vector<Ref<SceneObject>> steps;
  Ref<Label> gold;

  void Start() override {
    Tween(mover).MoveXTo(2.7f, 1.4f).Ease(Ease::InOutBack).BackAndForth();
    Run(Repeat());
    const std::vector<Vec3> points{{-2.9f, -0.4f}, {-1.6f, 0.7f}, {0, -0.3f},
                                   {1.4f, 0.7f},   {2.9f, 0},     {1.2f, -0.5f}};
    const Path path(points, PathKind::CatmullRom, true);
    // The line is drawn from the same path that the follower takes, in 81 points from 0 to 1, so
    // it shows the true way.
    for (int i = 0; i <= 80; ++i) way->points.push_back(path.At(static_cast<float>(i) / 80));
    Tween(follower).MoveAlong(path, 5).Facing().Ease(Ease::Linear).Loop();
  }

 private:
  Routine Repeat() {
    float side = 1;
    while (true) {
      Tween(jumper).JumpTo({2.7f * side, 0.14f}, 0.5f, 4, 1.8f).Ease(Ease::Linear);
      Tween(shaken).ShakePosition(0.14f, 1);
      Tween(punched).PunchScale(0.4f, 1, 6);
      // Half a turn each round, so it stands as it began after every second one.
      Tween(turned).TurnBy(180, 1).Ease(Ease::InOutCubic);
      Tween line = Sequence();
      // Each step takes 0.36 seconds, one after another, so up to six of them fit into the wait of
      // 2.2 seconds below.
      for (const Ref<SceneObject>& step : steps) {
        line.Append(Tween(step).ScaleTo(1.5f, 0.16f).Ease(Ease::OutCubic));
        line.Append(Tween(step).ScaleTo(1, 0.2f).Ease(Ease::OutBack));
      }
      line.Start();
      // The lambda keeps its own copy of the reference, because it is called long after this line
      // has run.
      Tween(gold).Roll(0, 125000, 1.6f, [label = gold](int now) { label->SetText(Format("{0:N0}", now)); });
      co_await Seconds(2.2f);
      // The jumper's next goal is on the other side, so it goes to and fro between -2.7 and 2.7.
      side = -side;
    }
  }
};
DESCRIBE(TweenShow, mover, jumper, follower, shaken, punched, turned, way, steps, gold);

// Hears the events of the clip player beside it.
class ClipShow : public Component {
 public:
  TemplateRef burst;
  Ref<Label> state;

  void Update() override { state->SetText(Get<ClipPlayer>()->Current()); }
  void Burst() { Spawn(*burst, {.inWorld = object->WorldPosition()}); }
};
// Burst is listed here so that an event in a clip can reach it by name.
DESCRIBE(ClipShow, burst, state, Burst);

}  // namespace game
