/*
 * Flies a thrown card and settles what it does to the things it meets. StartShoot stores the
 * charge and arms the flight; until then Update returns at once. Each tick Update steers, moves
 * and spins the card, and when the flight time is up it hands over to OnLifeTimeEnded, while
 * Touched passes contacts that take damage to OnCollided. Piercing cards strike and count there,
 * whereas exploding cards hide themselves and run a routine that strikes a whole box. Both end in
 * Finish, which deactivates the object.
 */
#include "game/battle/skills/weapons/elemental_card.h"

#include "game/core/play_area.h"
#include "game/fx/looks/shared_effects.h"

namespace game::skills {

DESCRIBE(WeaponObjectElementalCard, maxDurationFly, durationPush, rotateAroundSpeedOverTime, rotateAnchor,
         maxHomingAngle, checkHomingTargetInterval, radiusCheckHomingTarget);

namespace {

// The nearest that takes damage, among so many colliders.
SceneObject* VictimNear(Vec2 at, float radius, int looked) {
  // With looked at 1, as homing asks, a single result that takes no damage gives null even if a
  // victim is also in the radius.
  for (const LifeRef<SceneObject>& target : TargetsIn(Probe::Circle(at, radius), looked)) {
    if (target->Get<ITakeDamage>()) return target.Get();
  }
  return nullptr;
}

}  // namespace

void WeaponObjectElementalCard::StartShoot(Vec2 direction, const CardCharge& loaded) {
  // Stored first, because BeginFlight below and the OnStartShoot overrides read it.
  charge = loaded;
  BeginFlight(direction, charge.size, charge.isEvolved);
  // Finish only deactivates the object, so whatever an earlier flight left behind has to be reset
  // here.
  rotateAnchor->SetAngle(0);
  homingTarget = {};
  // The first search waits a full interval. With homing on and the defaults of 0.5 s and a 1 s
  // flight, one search runs just after 0.5 s and the next would be due after the flight has ended.
  nextTimeCheckHomingTarget = checkHomingTargetInterval;
  isFlying = true;
  OnStartShoot();
}

void WeaponObjectElementalCard::Update() {
  if (!isFlying) return;
  // Clearing isFlying makes the end of life run once, even though an exploding card stays active
  // for some ticks afterwards.
  if (SecondsFlown() > maxDurationFly) {
    isFlying = false;
    return OnLifeTimeEnded();
  }
  if (maxHomingAngle > 0) Home();
  Advance(charge.flySpeed);
  // Spins only the anchor, not the flight direction. At 720 degrees a second, a tick of 1/60 s
  // adds 12 degrees.
  rotateAnchor->SetAngle(rotateAnchor->Angle() +
                         rotateAroundSpeedOverTime(SecondsFlown()) * engine::Time().delta);
  if (charge.isAffectBullet) ClearTouchedBullets();
  OnUpdate();
}

void WeaponObjectElementalCard::Home() {
  // Searches at intervals but turns on every tick. A search that finds nothing keeps the former
  // target.
  if (SecondsFlown() > nextTimeCheckHomingTarget) {
    nextTimeCheckHomingTarget = SecondsFlown() + checkHomingTargetInterval;
    if (SceneObject* found = VictimNear(Position(), radiusCheckHomingTarget, 1)) homingTarget = found;
  }
  if (homingTarget) TurnTowards(*homingTarget, maxHomingAngle);
}

void WeaponObjectElementalCard::Touched(const engine::Contact& contact) {
  // Things that take no damage neither use up a hit nor set off an explosion.
  if (contact.object.Get<ITakeDamage>()) OnCollided(contact.object);
}

// --- Cards that pierce ---

class WeaponObjectElementalCardRegular : public WeaponObjectElementalCard {
 public:
  TemplateRef prefabVfxHit, prefabVfxHitEvolved;

  ElementalCardType CardType() const override { return ElementalCardType::COMMON; }

 protected:
  // An override of this has to call it, or a card thrown again starts with its old hits.
  void OnStartShoot() override { countHits = 0; }
  void OnCollided(SceneObject& target) override {
    ShowShared(isEvolved ? prefabVfxHitEvolved : prefabVfxHit, target.WorldPosition(), charge.size);
    Strike(target, {.damage = charge.damage,
                    .critRatio = charge.critRatio,
                    .push = PushAlong(way, charge.pushForce, /*least=*/0.01f),
                    .pushDuration = durationPush});
    // Counts this hit before comparing: with maxNumHits 2 the first contact gives 1 and the card
    // flies on, the second gives 2 and ends it.
    if (++countHits >= charge.maxNumHits) Finish();
  }
  void OnLifeTimeEnded() override {
    // Only the effect depends on the screen test; the card finishes either way.
    if (UIPosToWorld::IsInsideScreen(Position() * 0.9f)) ShowShared(prefabVfxHit, Position(), charge.size);
    Finish();
  }

 private:
  int countHits = 0;
};
DESCRIBE(WeaponObjectElementalCardRegular, prefabVfxHit, prefabVfxHitEvolved);

// The jagged line of a zap. It ends early when the card or the enemy does.
class ElectricCardLine : public SkillProjectile {
 public:
  float jag = 0.14f;  // how far its corners stray

  void Join(SceneObject& card, SceneObject& target, const engine::Gradient& colors, float seconds) {
    from = &card;
    to = &target;
    timeEnd = engine::Time().time + seconds;
    Get<engine::Line>()->colors = colors;
  }

  void LateUpdate() override {
    constexpr int kSegments = 6;
    if (!from || !to || engine::Time().time > timeEnd) return object->SetActive(false);
    std::vector<Vec3>& points = Get<engine::Line>()->points;
    // Rebuilt from scratch on each call, so the line follows both ends as they move.
    points = {from->WorldPosition()};
    // Six segments need seven points: the two ends and five corners between them, the third at the
    // midpoint before it strays.
    for (int i = 1; i < kSegments; ++i) {
      const Vec3 straight = Lerp(points[0], to->WorldPosition(), static_cast<float>(i) / kSegments);
      // Draws from showRandom, not from Rules(), which the throws use.
      points.push_back(straight + engine::App().showRandom.InSphere(jag).XY());
    }
    points.push_back(to->WorldPosition());
  }

 private:
  LifeRef<SceneObject> from, to;
  double timeEnd = 0;
};
DESCRIBE(ElectricCardLine, jag);

// Also zaps one enemy nearby at an interval. Zaps neither push nor use up its hits.
class WeaponObjectElementalCardElectric : public WeaponObjectElementalCardRegular {
 public:
  static constexpr int MAX_HIT_CHECK_STRIKE = 3;

  float durationShowElectricLine = 0.25f;
  TemplateRef vfxStrikeHit, prefabElectricLine;
  engine::Gradient electricLineGradient, electricLineGradientEvolved;

  ElementalCardType CardType() const override { return ElementalCardType::ELECTRICITY; }

 private:
  void OnStartShoot() override {
    WeaponObjectElementalCardRegular::OnStartShoot();
    nextTimeStrike = charge.intervalStrike;
  }
  void OnUpdate() override {
    if (SecondsFlown() <= nextTimeStrike) return;
    // Set before the search, so finding nobody also costs an interval. It counts from now: with an
    // interval of 1, a zap at 1.02 s puts the next after 2.02 s.
    nextTimeStrike = SecondsFlown() + charge.intervalStrike;
    SceneObject* target = VictimNear(Position(), charge.radiusCheckStrike, MAX_HIT_CHECK_STRIKE);
    if (!target) return;
    dealer->Launch<ElectricCardLine>(prefabElectricLine, Position())
        .Join(*object, *target, isEvolved ? electricLineGradientEvolved : electricLineGradient,
              durationShowElectricLine);
    Strike(*target, {.damage = charge.damageStrike, .critRatio = charge.critRatio, .vfxHit = &vfxStrikeHit});
  }

  float nextTimeStrike = 0;  // in seconds flown
};
DESCRIBE(WeaponObjectElementalCardElectric, durationShowElectricLine, vfxStrikeHit, prefabElectricLine,
         electricLineGradient, electricLineGradientEvolved);

// --- Cards that explode ---

// Bursts into a box on its first contact, or where its flight ends if that is well inside the screen.
class ExplodingElementalCard : public WeaponObjectElementalCard {
 public:
  static constexpr int MAX_HIT_ON_EXPLODE = 20;

  Vec2 explodeArea{1, 1};  // along the flight, and across it
  float extrapolateExplosionPosition = 0.25f;
  int collisionCheckCountPerFrame = 10;
  TemplateRef prefabVfxExplode, prefabVfxExplodeEvolved;
  SoundFxToPlay sfxExplode;

 private:
  virtual void ApplyElement(ITakedElementalEffect& victim) const = 0;

  void OnStartShoot() override { isTriggeredExplode = false; }
  void OnCollided(SceneObject&) override { TriggerExplode(); }
  void OnLifeTimeEnded() override {
    if (UIPosToWorld::IsInsideScreen(Position() * 0.8f)) TriggerExplode();
    // A running explosion calls Finish itself. Finishing here as well would deactivate the card
    // before its targets are struck.
    if (!isTriggeredExplode) Finish();
  }

  void TriggerExplode() {
    // The card is hidden but still active, so more contacts or the end of its flight can arrive;
    // only the first trigger counts.
    if (std::exchange(isTriggeredExplode, true)) return;
    ShowLook(false);
    // The centre is fixed now, a little ahead of the card, and does not follow any later movement.
    Run(Explode(Position() + way * extrapolateExplosionPosition));
  }

  Routine Explode(Vec2 at) {
    const Probe box = Probe::Box(at, explodeArea * charge.explodeScale, engine::AngleOf(way));
    // The blast is drawn blowing down, so its upper side points back.
    PlayEffect(isEvolved ? prefabVfxExplodeEvolved : prefabVfxExplode, at, charge.explodeScale, -way);
    sfxExplode.PlaySound();
    co_await engine::NextTick();
    // Targets are gathered after the wait, so whoever is in the box by then is struck. At 10 a
    // tick, a full 20 take two batches.
    co_await HandleEach(TargetsIn(box, MAX_HIT_ON_EXPLODE, charge.isAffectBullet),
                        {.eachTick = collisionCheckCountPerFrame, .waitsFirst = true},
                        [this](SceneObject& target) { Hit(target); });
    // Comes last because Hit still reads charge and way from this card.
    Finish();
  }

  void Hit(SceneObject& target) {
    Strike(target, {.damage = charge.explodeDamage,
                    .push = PushAlong(way, charge.pushForce),
                    .pushDuration = durationPush,
                    .clearsBullets = charge.isAffectBullet});
    // Checked after the strike, so a target it put out of action gets no burn or freeze.
    auto* survivor = target.Awake() ? target.Get<ITakedElementalEffect>() : nullptr;
    if (survivor) ApplyElement(*survivor);
  }

  bool isTriggeredExplode = false;
};
DESCRIBE(ExplodingElementalCard, explodeArea, extrapolateExplosionPosition, collisionCheckCountPerFrame,
         prefabVfxExplode, prefabVfxExplodeEvolved, sfxExplode);

// The duration can arrive negative: without the mythical perk the weapon multiplies it by -1.
class WeaponObjectElementalCardFire : public ExplodingElementalCard {
  ElementalCardType CardType() const override { return ElementalCardType::FIRE; }
  void ApplyElement(ITakedElementalEffect& victim) const override {
    victim.ApplyBurn(charge.burnDamage, charge.durationBurn, /*interval=*/0);
  }
};
DESCRIBE(WeaponObjectElementalCardFire);

class WeaponObjectElementalCardIce : public ExplodingElementalCard {
  ElementalCardType CardType() const override { return ElementalCardType::ICE; }
  void ApplyElement(ITakedElementalEffect& victim) const override {
    victim.ApplyFreeze(charge.durationFreeze);
  }
};
DESCRIBE(WeaponObjectElementalCardIce);

}  // namespace game::skills
