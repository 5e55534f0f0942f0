/*
 * Ways of hurting the ship by touch or nearness, which differ in their timing. Contact-driven
 * components pass each contact through IsShip, then call TakeHit or RamShip on entry, after a
 * cooldown, or whenever a running sum reaches a whole number. OnTriggerTickingDmg and
 * TrailDmgBullet don't wait for contacts: a timer makes them search the ship's layer in a circle
 * or along a line. Cooldowns, sums and timers start afresh when an object is enabled or Init is
 * called, so reused objects carry nothing over.
 */
#include "game/battle/bullets/plain/contact_damage.h"

#include "engine/collision/collisions.h"
#include "game/battle/bullets/plain/bullet_enemy.h"
#include "game/battle/field/ship_facts.h"

namespace game {

DESCRIBE(KtShipTakeDamage, damage, takeDamageType, delay, timeCD, bossDmgRatio, SetDamage, ApplyBossDmg);
DESCRIBE(CollWithShip, coll, onHit);
DESCRIBE(CollWithShipContinuously, coll, onContact);
DESCRIBE(KtTriggerWithShip, timeCD);
DESCRIBE(KtDelayColl2D, delay, coll);
DESCRIBE(KtBlockBullet, blockEntity);
DESCRIBE(OnTriggerTickingDmg);
DESCRIBE(TrailDmgBullet);

namespace {
// Also false while there is no ship, so callers may use Ship() right after it without a check of
// their own.
bool IsShip(const Contact& contact) { return contact.object.tag == "Player" && Ship(); }

// What hurts ten times a second takes a tenth each time.
float TenthOf(float damage) { return std::clamp(damage / 10, 1.f, 100.f); }

engine::LayerMask ShipLayer() { return engine::LayerMask::Of("Player"); }
}  // namespace

// --- KtShipTakeDamage ---

void KtShipTakeDamage::ApplyBossDmg(float bossBaseDmg) {
  // Rounds up, so a small share still hurts: 0.1 of 25 is 2.5 and gives 3. The small subtraction
  // keeps a product that float error puts just above a whole number from being rounded up to the
  // next. A ratio of 0 or less leaves damage as it was set.
  if (bossDmgRatio > 0) damage = static_cast<int>(std::ceil(bossDmgRatio * bossBaseDmg - 1e-4f));
}
void KtShipTakeDamage::Enabled() { next = engine::Time().time + delay; }
void KtShipTakeDamage::Touched(const Contact& contact) {
  if (takeDamageType == TakeDamageType::OneShot && IsShip(contact))
    Ship()->TakeHit(static_cast<float>(damage));
}
void KtShipTakeDamage::Touching(const Contact& contact) {
  const double now = engine::Time().time;
  if (takeDamageType != TakeDamageType::ByTime || now < next || !IsShip(contact)) return;
  // Counted from this hit and not from the planned time, so time spent outside is not made up for
  // by a burst of hits.
  next = now + timeCD;
  Ship()->TakeHit(static_cast<float>(damage));
}

// --- With the damage of their own object ---

void CollWithShip::Created() {
  if (!coll) coll = Get<engine::Collider>();
}
void CollWithShip::Touched(const Contact& contact) {
  if (!IsShip(contact)) return;
  // Read before onHit is raised, so a listener that changes the damage does not alter this hit.
  const int damage = Get<IGetDamage>()->GetDamage();
  onHit.Raise();
  // Ends the contact after one hit; Enabled switches the collider on again for the next use.
  coll->SetEnabled(false);
  RamShip(static_cast<float>(damage));
}

void CollWithShipContinuously::Created() {
  if (!coll) coll = Get<engine::Collider>();
}
void CollWithShipContinuously::Enabled() {
  coll->SetEnabled(true);
  damageAccumulated = 0;
}
// The ship takes whole numbers.
void CollWithShipContinuously::Touching(const Contact& contact) {
  if (!IsShip(contact)) return;
  IGetDamage* const source = damageSource ? damageSource.Get() : Get<IGetDamage>();
  // Collects fractions until they make a whole point. With 30 damage a second and a delta of 0.02,
  // a call adds 0.6: the first hits for nothing, the second reaches 1.2, hits for 1 and keeps 0.2.
  damageAccumulated += engine::Time().delta * static_cast<float>(source->GetDamage());
  const float whole = std::floor(damageAccumulated);
  damageAccumulated -= whole;
  if (whole >= 1) Ship()->TakeHit(whole);
  // Raised on every contact with the ship, even when no whole point was due.
  onContact.Raise();
}

// --- KtTriggerWithShip ---

void KtTriggerWithShip::Created() {
  // Exchange uses both interfaces unchecked, so the component switches itself off if either is
  // lacking.
  if (!Get<ITakeDamage>() || !Get<IGetDamage>()) SetEnabled(false);
}
void KtTriggerWithShip::Touched(const Contact& contact) {
  if (IsShip(contact)) Exchange();
}
void KtTriggerWithShip::Touching(const Contact& contact) {
  if (engine::Time().time < next || !IsShip(contact)) return;
  next = engine::Time().time + timeCD;
  Exchange();
}
void KtTriggerWithShip::Exchange() {
  // Read once before anybody is hurt, so both sides take the same amount even if the first hit
  // changes what GetDamage returns.
  const auto damage = static_cast<float>(Get<IGetDamage>()->GetDamage());
  Get<ITakeDamage>()->TakedDamageOnEntity(damage);
  RamShip(damage);
}

// --- Contacts ---

void KtDelayColl2D::Created() {
  if (!coll) coll = Get<engine::Collider>();
}
engine::Routine KtDelayColl2D::Wait() {
  coll->SetEnabled(false);
  co_await engine::Seconds(delay);
  coll->SetEnabled(true);
}

void KtBlockBullet::Touched(const Contact& contact) {
  if (blockEntity == BlockEntity::Enemy && contact.object.tag == "bull") contact.object.SetActive(false);
}

// --- Areas and trails ---

void OnTriggerTickingDmg::Init(float parentDmg, float radius, float repeatRate, float disableTime) {
  // A second Init replaces the running timers instead of adding to them.
  CancelAll();
  dmg = parentDmg;
  searched = radius / 2;
  Tick();
  Every(repeatRate, &OnTriggerTickingDmg::Tick);
  After(disableTime, &OnTriggerTickingDmg::Leave);
}
void OnTriggerTickingDmg::Tick() {
  const auto around = engine::Probe::Circle(object->WorldPosition().XY(), searched);
  // TenthOf keeps the hit between 1 and 100: a dmg of 50 takes 5, and one of 3 still takes 1.
  if (engine::Colliders().First(around, ShipLayer()) && Ship()) Ship()->TakeHit(TenthOf(dmg));
}

void TrailDmgBullet::Enabled() {
  // The searched line starts here, so the bullet must be in place before it is activated.
  spawnPos = object->WorldPosition().XY();
  Every(0.1f, &TrailDmgBullet::Check, engine::TimeKind::Game, 0);
}
void TrailDmgBullet::Check() {
  const auto way = engine::Probe::Line(object->WorldPosition().XY(), spawnPos);
  // Unlike the ticking area this rounds down: 25 becomes 2.5 and hits for 2. The lower bound of 1
  // in TenthOf keeps the result from reaching 0.
  if (engine::Colliders().First(way, ShipLayer()) && Ship())
    Ship()->TakeHit(std::floor(TenthOf(static_cast<float>(Get<BulletEnemy>()->damage))));
}

}  // namespace game
