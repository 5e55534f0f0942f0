// SamuraiZ throws spinning mines to points near the ship. Each shows where its rays will burn, and bursts
// into them. Mines that were thrown go off whatever becomes of the boss.
#include "engine/draw/properties.h"
#include "engine/object/pool.h"
#include "game/battle/fight/motion/areas.h"
#include "game/battle/miniboss/samurai_z/attack_bases.h"
#include "game/battle/miniboss/shooting/in_turns.h"

namespace game::miniboss {
namespace {

using namespace engine;
using namespace fight;

// Shoots out along its object's right side, and back. Its zone covers the whole length all that time.
class MiniBoss007BombRay : public Component {
 public:
  Ref<Line> lineRenderer;
  Ref<Collider> collider2D;
  float lineLength = 40;
  float durationAppear = 0.1f, durationHold = 0.05f, durationDisappear = 0.1f;
  Easing easeAppear = Ease::OutQuad, easeDisappear = Ease::OutQuad;
  Event<Collider*> triggerEntered;

  void Activate() {
    // Ends a sequence left from an earlier use and draws the line in, so a pooled ray grows from 0
    // again.
    Deactivate();
    collider2D->SetEnabled(true);
    // By default 0.1 + 0.05 + 0.1, so 0.25 seconds in all. That fits into the mine's
    // explodeDuration of 0.5, after which the ray is taken away.
    explodeSequence = Sequence()
                          .Append(Stretch(lineLength, durationAppear).Ease(easeAppear))
                          .Wait(durationHold)
                          .Append(Stretch(0, durationDisappear).Ease(easeDisappear))
                          .OnEnd(this, &MiniBoss007BombRay::Deactivate);
  }

  void Deactivate() {
    explodeSequence.End();
    collider2D->SetEnabled(false);
    // Point 1 is the tip, which Stretch moves along x. The line needs at least two points, or at()
    // throws.
    lineRenderer->points.at(1).x = 0;
  }

  // The ray does no damage itself. It passes the contact on to the mine that listens.
  void Touched(const Contact& contact) override { triggerEntered.Raise(&contact.other); }

 private:
  Tween Stretch(float length, float seconds) {
    return Tween(lineRenderer).To(LinePoint(1), Vec3{length, 0, 0}, seconds);
  }
  RunningTween explodeSequence;
};
DESCRIBE(MiniBoss007BombRay, lineRenderer, collider2D, lineLength, durationAppear, easeAppear, durationHold,
         durationDisappear, easeDisappear);

// A mine goes from StartShoot through Fly and Explode to Burst, which deactivates it at the end.
// Explode can also be called before the flight is over. Warning lines and rays are pooled objects
// that the mine borrows as spokes at the same angles and gives back, so each ray comes out where
// its line was.
class MiniBoss007Bomb : public Component {
 public:
  Ref<Drawer> renderer;
  Easing easeMove = Ease::OutQuad, easeRotate = Ease::OutQuad;
  // The first numRays of these are used, so the order matters: 2 give one straight line, 4 a
  // cross, and 8 add the diagonals.
  std::vector<float> explodeAngles{0, 180, 90, 270, 45, 225, 135, 315};
  int numRays = 4;  // 4 make a cross, 8 a star
  // The warning.
  Ref<SceneObject> lineNotifyContainer;  // turns the lines and rays with the mine
  TemplateRef prefabLineNotify;
  Gradient lineNotifyColorOnFly, lineNotifyColorOnPrepareExplode;
  Ref<Effect> effectPrepareExplode;
  float prepareDuration = 0.5f;
  // The burst.
  TemplateRef prefabBombRay;
  Ref<Collider> explodeCollider;
  Ref<Effect> effectExplode;
  int shakeOnExplode = 1;
  // The burst can hurt for the first time. The second keeps the mine active but unseen, with its
  // zone off.
  float explodeDuration = 0.5f, delayDisappear = 3;
  float damage = 1;
  Burst burst;  // of the mines that are thrown together

  // A mine may come back from the pool as Burst left it, hidden and lit. Without this it would fly
  // unseen, and Explode would do nothing.
  void Enabled() override {
    renderer->SetEnabled(true);
    explodeCollider->SetEnabled(false);
    isLit = false;
  }

  void SetDamage(float to) { damage = to; }
  void StartShoot(int rays, Vec2 position, float rotateAngle, float duration) {
    numRays = rays;
    flight = Run(Fly(position, rotateAngle, duration));
  }
  void Explode() {  // after its fuse, and where it is: it flies no farther
    // The end of the flight and a call from elsewhere may both come here, but only the first
    // starts a burst.
    if (std::exchange(isLit, true)) return;
    // Burst runs as a separate routine, so stopping the flight doesn't touch it. When Fly itself
    // made the call, it has nothing left to do.
    flight.Stop();
    Run(Burst());
  }

  void Touched(const Contact& contact) override { InflictDamage(&contact.other); }

 private:
  using Spokes = std::vector<LifeRef<SceneObject>>;

  Routine Fly(Vec2 position, float rotateAngle, float duration) {
    lines = TakeSpokes(prefabLineNotify);
    Paint(lines, lineNotifyColorOnFly);
    // The turn is joined to the move, so both take the same time and the mine lights when they are
    // done.
    co_await Owned(Sequence()
                       .Append(Tween(object).InWorld().MoveTo(position, duration).Ease(easeMove))
                       .Join(Tween(object).TurnBy(rotateAngle, duration).Ease(easeRotate)));
    Explode();
  }

  Routine Burst() {
    // Cleared before any zone is on, so a reused mine can hurt again.
    hasHurt = false;
    PlayIfExisted(effectPrepareExplode.Get());
    Paint(lines, lineNotifyColorOnPrepareExplode);
    co_await Seconds(prepareDuration);

    // The exchange leaves no lines behind in the member, so they can't be given back twice after
    // the pool has lent them to another mine.
    GiveBack(std::exchange(lines, {}));
    renderer->SetEnabled(false);
    PlayIfExisted(effectExplode.Get());
    explodeCollider->SetEnabled(true);
    const Spokes rays = TakeSpokes(prefabBombRay);
    for (const LifeRef<SceneObject>& ray : rays) {
      // Listens before the ray is activated, so that the first contact is not missed.
      ray->Get<MiniBoss007BombRay>()->triggerEntered.Add(this, &MiniBoss007Bomb::InflictDamage);
      ray->Get<MiniBoss007BombRay>()->Activate();
    }
    DoShakeCamera(shakeOnExplode);
    co_await Seconds(explodeDuration);

    explodeCollider->SetEnabled(false);
    // Must come before the rays are given back: a pooled ray that another mine takes would
    // otherwise still report to this one.
    for (const LifeRef<SceneObject>& ray : rays)
      ray->Get<MiniBoss007BombRay>()->triggerEntered.RemoveOwner(this);
    GiveBack(rays);
    co_await Seconds(delayDisappear);
    // With the defaults this comes 0.5 + 0.5 + 3 = 4 seconds after Explode.
    object->SetActive(false);
  }

  Spokes TakeSpokes(const TemplateRef& kind) const {
    Spokes spokes;
    // Limited by both counts: 12 rays with 8 angles make 8. std::cmp_less compares by true value,
    // so a negative numRays makes none instead of turning into a huge unsigned number.
    for (size_t i = 0; i < explodeAngles.size() && std::cmp_less(i, numRays); ++i) {
      spokes.emplace_back(&Spawn(
          *kind, {.parent = lineNotifyContainer.Get(), .position = Vec3{}, .angle = explodeAngles[i]}));
    }
    return spokes;
  }

  static void GiveBack(const Spokes& spokes) {
    for (const LifeRef<SceneObject>& spoke : spokes) {
      // Let go of first, so the spoke no longer hangs on this mine when it is used again.
      spoke->SetParent(nullptr);
      spoke->SetActive(false);
    }
  }

  static void Paint(const Spokes& lines, const Gradient& colors) {
    for (const LifeRef<SceneObject>& line : lines) line->Get<Line>()->colors = colors;
  }

  // Its own zone and all its rays together hurt the ship once.
  void InflictDamage(Collider* other) {
    // The exchange stands last, so contact with something else, or with no ship there, doesn't use
    // up the one hit.
    if (other->object->tag != "Player" || !Ship() || std::exchange(hasHurt, true)) return;
    const float hit = Rounded(damage);
    // The burst has the last word on whether this hit counts. If it refuses, hasHurt stays set and
    // this mine won't try again.
    if (burst.Hurts(hit)) Ship()->TakeHitInCollision(hit);
  }

  Spokes lines;
  RunningRoutine flight;
  bool isLit = false, hasHurt = false;
};
DESCRIBE(MiniBoss007Bomb, renderer, easeMove, easeRotate, explodeAngles, numRays, lineNotifyContainer,
         prefabLineNotify, lineNotifyColorOnFly, lineNotifyColorOnPrepareExplode, effectPrepareExplode,
         prepareDuration, prefabBombRay, explodeCollider, effectExplode, shakeOnExplode, explodeDuration,
         delayDisappear, damage, Explode);

class MiniBoss007StateAttackSpaceMine : public MiniBoss007CastingAttack {
 public:
  // One entry for each mine. A volley takes as many entries as there are launch points.
  struct BombShootPattern {
    std::vector<int> numRays{4, 4};
    std::vector<float> startAngle{0, 90}, rotateAngle{360, 360};
    std::vector<Vec2> destinationOffset{{-1, 0}, {1, 0}};  // from the aimed point

    // The shortest list counts: lengths 4, 4, 3 and 4 give 3 complete entries, and what lies
    // beyond is not used.
    size_t MinNumConfig() const {
      return std::min({numRays.size(), startAngle.size(), rotateAngle.size(), destinationOffset.size()});
    }
  };

  std::vector<BombShootPattern> bombShootPatterns;
  std::vector<Ref<SceneObject>> shootPositions;
  TemplateRef prefabBomb;
  // The offsets are added after this limit, so a mine itself may land outside the area.
  Rect areaBombDestinationLimit{-1, -1, 2, 2};  // of the aimed point, in play-area units
  std::vector<Ref<Effect>> effectsOnShoot;
  float bombMoveDuration = 1, damageMultiplier = 1, delayAfterShoot = 1;

  const BombShootPattern& CurrentShootPattern() const {
    // Throws while the index is still -1, so Attack moves on to a pattern before it reads one.
    return bombShootPatterns.at(currentShootPatternIndex);
  }

 protected:
  Routine Attack() override {
    for (int shot = 0; shot < numOfShoots; ++shot) {
      co_await moveControl->MoveTo(RandomPlaceIn(areaLimitMove));
      // One pattern serves all volleys of a stop, and the next stop moves on.
      NextInTurn(bombShootPatterns, currentShootPatternIndex);
      // Whole volleys only: 5 entries with 2 launch points make 2 volleys, and the fifth entry is
      // not thrown. This also keeps Throw inside the lists. Without launch points there is no
      // volley, and no division by 0.
      const size_t volleys =
          shootPositions.empty() ? 0 : CurrentShootPattern().MinNumConfig() / shootPositions.size();
      for (size_t volley = 0; volley < volleys; ++volley) {
        co_await WindUp();
        // With 2 launch points, volley 0 starts at entry 0 and volley 1 at entry 2.
        Throw(volley * shootPositions.size());
        PlayAnim(animBetweenShoot);
        ParticleSystemExtension::PlayParticlesGroup(effectsOnShoot);
        co_await Seconds(shootDuration - timeShoot);
      }
      co_await Seconds(delayAfterShoot);
    }
    co_await Perform(miniBossPostStates);
  }

 private:
  void Throw(size_t entry) const {
    const BombShootPattern& pattern = CurrentShootPattern();
    // Read once, at the release, so all mines of a volley spread around the same point even if the
    // ship moves on.
    const Vec2 aim = UIPosToWorld::ClampInsideArea(areaBombDestinationLimit, TargetPosition());
    for (const Ref<SceneObject>& from : shootPositions) {
      SceneObject& made =
          Spawn(*prefabBomb, {.angle = pattern.startAngle[entry], .inWorld = from->WorldPosition()});
      MiniBoss007Bomb& mine = *made.Get<MiniBoss007Bomb>();
      // Set on each throw, as a mine from the pool may still have the damage of its last one.
      mine.SetDamage(damageMultiplier * baseDamage);
      mine.burst.Join(aim);
      mine.StartShoot(pattern.numRays[entry], aim + pattern.destinationOffset[entry],
                      pattern.rotateAngle[entry], bombMoveDuration);
      ++entry;
    }
  }

  // Not reset when the attack ends, so the next attack goes on with the patterns where this one
  // stopped.
  int currentShootPatternIndex = -1;
};
DESCRIBE(MiniBoss007StateAttackSpaceMine::BombShootPattern, numRays, startAngle, rotateAngle,
         destinationOffset);
DESCRIBE(MiniBoss007StateAttackSpaceMine, bombShootPatterns, shootPositions, prefabBomb,
         areaBombDestinationLimit, effectsOnShoot, bombMoveDuration, damageMultiplier, delayAfterShoot);

}  // namespace
}  // namespace game::miniboss
