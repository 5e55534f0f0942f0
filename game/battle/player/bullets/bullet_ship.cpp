/*
 * Arms, flies and retires the ship's pooled bullets. Launch takes one from its pool and calls the
 * virtual Setup, so that each kind resets its own state; Update then moves it through
 * BulletMovement and counts down its lifetime, while Touched counts its contacts. Weaving bullets
 * take their amplitude and speed factor from SetConfig, and a blast launches a whole fan with the
 * same shot data.
 */
#include "game/battle/player/bullets/bullet_ship.h"

#include "engine/collision/contact.h"
#include "engine/object/pool.h"
#include "engine/object/scoped.h"
#include "game/battle/field/enemy_facts.h"
#include "game/battle/field/hit.h"
#include "game/core/util/random_utility.h"
#include "game/fx/vfx_control.h"

namespace game {

DESCRIBE(BulletShipNEW, hitEff, collNumber, critRatio, groupID);
DESCRIBE(BulletTEShipNEW, rangeSinVal, rotateAngleSpeed, lertSpeed, timeRotate, startSpeed, decreaseSpeed,
         accelerationVal);
DESCRIBE(BulletShip, hitEff, dmgMult, damage, critRatio, collNumber);
DESCRIBE(ShipBulletExplosion, bulletRef, prePoolNumber, speed, scale, bulletTimelife, offsetPosRange);
DESCRIBE(ShipShieldExplosion);

namespace {

// False for an object without an enemy above it, so such a contact can spend the bullet.
bool IsDeadEnemy(SceneObject& touched) {
  const auto* enemy = touched.GetAbove<IEnemy>();
  return enemy && enemy->HealthRatio() <= 0;
}

void ShowHitAhead(const SceneObject& bullet) {
  KtVfxRuntime::ShowShipBulletHit(bullet.WorldPosition() + bullet.Up() * 0.35f);
}

// Weaving bullets share one counter, from 1 to 30, so that their amplitudes make a repeating pattern.
float NextWeaveShare() {
  static engine::Scoped<int> weightAngle(engine::Scope::App);
  const int step = *weightAngle + 1;
  *weightAngle = step % 30;
  // The integer division makes whole radians: steps 1 and 2 give 0 and so no weave at all, step 3
  // gives 1 and a share of about 0.84.
  const int radians = step * step / 5;
  return std::abs(std::sin(static_cast<float>(radians)));
}

}  // namespace

BulletShipNEW& BulletShipNEW::Launch(const engine::TemplateRef& bullet, const BulletShot& shot) {
  BulletShipNEW& made = *Spawn(*bullet, {.inWorld = shot.position}).Get<BulletShipNEW>();
  made.Setup(shot);
  return made;
}

void BulletShipNEW::Setup(const BulletShot& shot) {
  damage = TakeDamageUtility::RollWhenArmed(shot.damage);
  speed = shot.speed;
  timelife = shot.lifetime;
  startAngle = static_cast<float>(shot.angle);
  callbacks = shot.callbacks;
  target = shot.target;
  collCounter = collNumber;
  struck = false;
  object->SetWorldPosition(shot.position);
  object->SetAngle(startAngle);
  object->SetScale(shot.scale);
}

void BulletShipNEW::Update() {
  const float seconds = engine::Time().delta;
  if (seconds == 0) return;
  BulletMovement(seconds);
  timelife -= seconds;
  if (timelife <= 0) object->SetActive(false);
}

// Its target calls this, before the bullet itself hears of the contact.
void BulletShipNEW::OnInteractive(Vec3 at) {
  struck = true;
  callbacks.onInteractiveAction(at);
}

// It flies on through an enemy that was dead already, but not through one that it killed.
void BulletShipNEW::Touched(const engine::Contact& contact) {
  // The exchange stands first, so the flag is cleared at each contact and cannot carry over to the
  // next.
  const bool passes = !std::exchange(struck, false) && IsDeadEnemy(contact.object);
  if (hitEff) ShowHitAhead(*object);
  // Passing through a dead enemy also lowers the count, which can fall below 0: with collNumber 1,
  // the bullet flies on at 0 and ends at its next live contact.
  if (--collCounter <= 0 && !passes) object->SetActive(false);
}

// --- Weaving ---

void BulletTEShipNEW::Setup(const BulletShot& shot) {
  // rangeSinRuntime and speedMutiply are not reset here, so they last from the previous flight
  // until SetConfig is called.
  BulletShipNEW::Setup(shot);
  valTime = 0;
  angleCurrent = startAngle;
  sinDelta = Rules().Range(0.f, 360.f);
}

void BulletTEShipNEW::SetConfig(float range) {
  // With a rangeSinVal of 30 and a range of 1, the amplitude falls between 22.5 and 30 degrees.
  rangeSinRuntime = Rules().Range(0.75f, 1.f) * rangeSinVal * range;
}
void BulletTEShipNEW::SetConfig(float range, float speedFactor) {
  SetConfig(range * NextWeaveShare());
  speedMutiply = speedFactor;
}
void BulletTEShipNEW::SetConfig(float range, float speedFactor, float scale) {
  SetConfig(range, speedFactor);
  // Setup writes the scale too, so this has to come after it.
  object->SetScale(scale);
}

void BulletTEShipNEW::BulletMovement(float seconds) {
  if (valTime < timeRotate) {
    const float sign = startAngle > 0 ? 1 : -1;
    const float weave = rangeSinRuntime * std::sin(sinDelta + valTime * rotateAngleSpeed * sign);
    // The weave swings about upright, and the start angle is only where the easing begins. The cap
    // at 1 keeps a long frame from overshooting.
    angleCurrent += (weave - angleCurrent) * std::min(1.f, seconds * lertSpeed);
  } else {
    angleCurrent *= 0.6f;
  }
  object->SetAngle(angleCurrent);
  // With startSpeed 3 and decreaseSpeed 2, the factor is 3 at launch, 2 after 0.25 seconds, and 1
  // from 0.5 seconds on.
  const float launch = startSpeed - std::min(1.f, valTime * decreaseSpeed) * (startSpeed - 1);
  Advance((valTime * valTime * accelerationVal + 1) * speed * speedMutiply * launch * seconds);
  valTime += seconds;
}

// --- Plain ---

void BulletShip::Setup(float withDamage, int angle, float withSpeed, Vec3 position) {
  damage = withDamage;
  speed = withSpeed;
  object->SetWorldPosition(position);
  object->SetAngle(static_cast<float>(angle));
}

void BulletShip::Update() {
  object->SetWorldPosition(object->WorldPosition() + object->Up() * (speed * engine::Time().delta));
}

void BulletShip::Touched(const engine::Contact& contact) {
  if (hitEff) ShowHitAhead(*object);
  // There is no struck flag here, so an enemy at zero health lets the bullet pass, even if this
  // contact killed it.
  if (--collCounter <= 0 && !IsDeadEnemy(contact.object)) object->SetActive(false);
}

// --- Blasts ---

void ShipBulletExplosion::Init() const { PoolOf(*bulletRef).Fill(prePoolNumber); }

void ShipBulletExplosion::Setup(float withDamage, Vec3 at, int count, Callback<Vec3> whenHit) {
  damage = withDamage;
  spawnPos = at;
  bulletNumber = count;
  onInteractiveAction = std::move(whenHit);
}

// The step is a whole number of degrees: an odd fan is symmetric, an even one starts at the far right.
void ShipBulletExplosion::Fire(SceneObject* target) const {
  // Five fragments get a step of 45, from -90 to 90; four get 60, at -90, -30, 30 and 90; a single
  // one goes straight up. The lower bound avoids a division by zero for one fragment, and above 21
  // the step stays 9, so the fan grows wider than a half circle.
  const int step = 180 / std::clamp(bulletNumber - 1, 1, 20);
  const int first = bulletNumber % 2 == 0 ? -90 : -(bulletNumber / 2) * step;
  for (int i = 0; i < bulletNumber; ++i) {
    const int angle = first + i * step;
    const Vec3 way = engine::Direction(static_cast<float>(angle + 90));
    BulletShipNEW::Launch(bulletRef, {damage,
                                      angle,
                                      speed,
                                      scale,
                                      bulletTimelife,
                                      spawnPos + way * offsetPosRange,
                                      {.onInteractiveAction = onInteractiveAction},
                                      target});
  }
}

void ShipShieldExplosion::Touched(const engine::Contact& contact) {
  if (contact.object.tag == "Ebull") contact.object.SetActive(false);
}

}  // namespace game
