// Captain W32, the Ripsaw: sweeps, aims, and charges from edge to edge, leaving saws behind.
#include "engine/tween/tween.h"
#include "game/battle/bullets/plain/contact_damage.h"
#include "game/battle/captains/cycles.h"
#include "game/battle/enemies/movement/enemy_movement.h"
#include "game/battle/enemies/special/special_enemy_helper.h"
#include "game/battle/field/ship_facts.h"
#include "game/core/play_area.h"

namespace game::captains {

using namespace engine;

// Lets a saw keep its size for two seconds, then scales it.
class Cap32_Tween : public Component {
 public:
  Ref<SceneObject> target;
  Event<> callback;  // when the scaling is over

  void Init(float scaleTo, float tweenTime) { Run(Scale(scaleTo, tweenTime)); }
  // The size is noted once and put back in Disabled. Otherwise a saw that had shrunk to 0 would
  // still have no size when enabled again.
  void Created() override { oriScale = target->Scale(); }
  void Disabled() override {
    if (target) target->SetScale(oriScale);
  }

 private:
  Routine Scale(float to, float seconds) {
    co_await Seconds(2);
    if (co_await Tween(target).ScaleTo(to, seconds)) callback.Raise();
  }
  Vec3 oriScale;
};
DESCRIBE(Cap32_Tween, target, callback);

class CaptainW32 : public RestlessCaptain {
 public:
  float rotateSpeed = 0;                     // stored only
  float moveSpeed = 0.1f;                    // of the charge, in units a tick
  TemplateRef spinBullet, spinBulletBigger;  // dropped in the charge at the fire levels 2 and 3
  std::vector<Vec2> pos{{-2, 4.5f}, {2, 4.5f}, {-2, 1.5f}, {2, 1.5f}};  // the firing points

  int GetDamage() const { return damage; }

 private:
  static constexpr int kTrack = 2, kCharge = 2;

  bool CanUse(int skill) const override { return skill == kCharge || RestlessCaptain::CanUse(skill); }
  // At most four entries are offered, since Skill has a branch for 0 to 3 only.
  SkillSet Skills() const override { return {0, std::min(EntryCount(), 4)}; }
  Routine Skill(int skill) override {
    if (skill == 0) co_await SweepOrStand();
    if (skill == 1) co_await AimedVolley();
    if (skill == kCharge) co_await BouncingCharge();
    if (skill == 3) co_await VolleyFromFiringPoint();
    Straighten();
    skeAnim->Fade(kTrack);
  }

  float Show(Name animation, bool loop = false) {
    return Animate(animation, {.track = kTrack, .loop = loop});
  }
  void Straighten() {
    // Following goes off before the turn back to 0, as the two would pull the captain in different
    // directions.
    allowRotate = false;
    Tween(object).TurnTo(0, 0.2f);
  }

  Routine SweepOrStand() {
    LogInfo("Start Skill 1 of " + object->Describe());
    if (Rules().Below(2) == 0) {
      Movement()->StopRandomMove();
      // The sweep starts at the side it is already on: from x = -1 it goes to -2.2 in half a
      // second, then across to 2.2 in three.
      const float from = object->WorldPosition().x < 0 ? -2.2f : 2.2f;
      co_await Tween(object).InWorld().MoveXTo(from, 0.5f).Ease(Ease::Linear);
      // Not awaited, so that it fires while the move below is under way. The standing branch has
      // no move and awaits the same routine.
      Run(FireEverySecond(true));
      co_await Tween(object).InWorld().MoveXTo(-from, 3).Ease(Ease::Linear);
      Movement()->StartRandomMove();
    } else {
      co_await FireEverySecond(false);
    }
    captainSkillControls[0]->StopAllShoot();
    co_await Seconds(Entry(0).delayEnd);
  }

  Routine FireEverySecond(bool sweeps) {
    for (int shot = 0; shot < Entry(1).timeAction; ++shot) {
      Show(Entry(0).animationName);
      // In a sweep every second shot has the captain's own fire level if that is above 1: at level
      // 2 the shots go 0, 2, 0, 2. At lower levels all are 0. Standing, each shot draws 0 or 1.
      const int inSweep = fireIndex > 1 && shot % 2 == 1 ? fireIndex : 0;
      Shoot(0, sweeps ? inSweep : Rules().Below(2));
      co_await Seconds(1);
    }
  }

  // The pause also follows the last volley: three volleys with a pause of 2 take six seconds.
  Routine Volleys(int skill, float pause) {
    for (int shot = 0; shot < Entry(skill).timeAction; ++shot) {
      Shoot(skill);
      Show(Entry(skill).animationName);
      co_await Seconds(pause);
    }
  }

  Routine AimedVolley() {
    LogInfo("Start Skill 2 of " + object->Describe());
    Movement()->StopRandomMove();
    co_await Seconds(Show("shoot1"));
    allowRotate = true;
    co_await Volleys(1, 1);
    Straighten();
    Movement()->StartRandomMove();
    captainSkillControls[1]->StopAllShoot();
    co_await Seconds(Entry(1).delayEnd);
  }

  Routine VolleyFromFiringPoint() {
    co_await Seconds(Show("shoot3"));
    LogInfo("Start Skill 4 of " + object->Describe());
    co_await Seconds(Entry(3).delayStart);
    if (Rules().Below(2) == 0) {
      const Vec2 here = object->WorldPosition().XY();
      // From (1, 2) this picks (2, 1.5), about 1.1 units away. Of equally near points the first in
      // the list wins. The list must not be empty, because the minimum of an empty range is
      // undefined.
      const Vec2 nearest = std::ranges::min(pos, {}, [here](Vec2 point) { return Distance(here, point); });
      co_await Tween(object).InWorld().MoveTo(nearest, 0.5f).Ease(Ease::Linear);
    }
    skeAnim->Fade(kTrack);
    co_await Volleys(3, 2);
    co_await Seconds(Entry(3).delayEnd);
  }

  // --- The charge ---

  Routine BouncingCharge() {
    Movement()->StopRandomMove();
    co_await Tween(object).InWorld().MoveTo(PlaceInside(), 0.5f);
    LogInfo("Start Skill 3 of " + object->Describe());
    SpecialEnemyHelper::RotateToPlayer(*object, ShipPosition(), 0.2f);
    co_await Seconds(Show("shoot2"));
    Show(Entry(2).animationName, true);
    co_await Seconds(1);
    co_await Bounce();
    // The closing animation replaces the looping one on the same track. Its length is waited for
    // only at the end, so that it plays while the captain straightens.
    const float closes = Show("shoot2-end");
    Straighten();
    Movement()->StartRandomMove();
    co_await Seconds(closes + Entry(2).delayEnd);
  }

  // Where it is, or a place nearby that is well inside the screen.
  Vec2 PlaceInside() const {
    constexpr int kDraws = 32;
    const Vec2 here = object->WorldPosition().XY();
    Vec2 target = here;
    // The first pass tests the present place, so a captain that is well inside stays where it is.
    // Up to 31 drawn places are tested after that; the 32nd is not, and goes through Claim
    // instead.
    for (int draw = 0; draw < kDraws; ++draw) {
      if (UIPosToWorld::IsInsideScreen3(target)) return target;
      target = here + Rules().InCircle(2);
    }
    UIPosToWorld::Claim(target, {1, 1});
    return target;
  }

  // At each edge it turns to the ship again, until it has bounced three times and is in the upper half.
  Routine Bounce() {
    // Drawn once, so the saws of one charge are evenly spaced in time.
    const float sawInterval = Rules().Range(0.5f, 1.f);
    Vec3 lastPosBounce = object->WorldPosition();
    for (int bounceTimes = 0;;) {
      co_await NextStep();
      // It moves against its own up direction, so turning it is what steers it. At 0.1 a step, ten
      // steps cover one unit.
      const Vec3 at = object->WorldPosition() - object->Up() * moveSpeed;
      object->SetWorldPosition(at);
      if ((sinceSaw += Time().delta) >= sawInterval) {
        sinceSaw = 0;
        DropSaw();
      }
      if (!UIPosToWorld::IsInsideScreen3(at) && at != lastPosBounce) {
        ++bounceTimes;
        lastPosBounce = at;
        RotateToPlayerUpdate(1);
      }
      // Both parts must hold: after a third bounce at the lower edge it flies on until y is above
      // 0. A dead ship ends the charge at once, wherever the captain is.
      if ((bounceTimes > 2 && at.y > 0) || (Ship() && Ship()->IsDead())) co_return;
    }
  }

  void DropSaw() {
    if (fireIndex < 2) return;
    const bool isBig = fireIndex > 2;
    SceneObject* saw =
        SpecialEnemyHelper::Show(isBig ? spinBulletBigger : spinBullet, object->WorldPosition());
    if (!saw) return;
    const float shrinks = isBig ? 5 : 3.75f;
    // The last argument covers the two seconds that Cap32_Tween waits and the shrinking after
    // them: 7 for a big saw, 5.75 for a small one.
    saw->Get<OnTriggerTickingDmg>()->Init(static_cast<float>(GetDamage()), 0.5f, 0.1f, 2 + shrinks);
    saw->Get<Cap32_Tween>()->Init(0, shrinks);
  }

  float sinceSaw = 0;  // seconds of charging; it runs on from one charge to the next
};
DESCRIBE(CaptainW32, rotateSpeed, moveSpeed, spinBullet, spinBulletBigger, pos);

}  // namespace game::captains
