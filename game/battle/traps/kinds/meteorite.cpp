/*
 * Moves a rock, lets it take damage and breaks it. Bullets arrive through Touched and other damage
 * through TakedDamage; both lower the same health and end in Explosion, which pays out once. A
 * broken rock stays active but hidden for a second, then leaves. One that drifts out or grows too
 * old leaves without any payout.
 */
#include "game/battle/traps/kinds/meteorite.h"

#include "game/battle/enemies/damage/gameplay_environment_effect.h"
#include "game/battle/field/hit.h"
#include "game/battle/traps/trap_effects.h"
#include "game/core/play_area.h"
#include "game/core/util/effects.h"
#include "game/core/util/random_utility.h"

namespace game::traps {

using engine::Time;

DESCRIBE(Meteorite, dropRatio, dropType, maxSize, minSize, health, crashEff, rends, sfxExps, explode,
         maxLifeTime);

void Meteorite::StartFromLevel(const TrapData& data) {
  // Starts at least 1 above the top edge: with the top at 5, a record's 3 becomes 6 and a 9 stays.
  const float aboveTheScreen = std::max(data.pos.y, UIPosToWorld::Get().yMax + 1);
  Setup(data.pos.x, aboveTheScreen, static_cast<float>(data.health), data.timeMove, data.angle,
        data.dropRatio, data.dropType, {}, {});
}

void Meteorite::Setup(float x, float y, float baseHealth, float speed, float angle, float ratio,
                      DropBoosterType drop, TrapCallback onDestroyed, TrapCallback onDisappeared) {
  const float randVal = Rules().Range(minSize, maxSize);
  const float largeness = maxSize > minSize ? (randVal - minSize) / (maxSize - minSize) : 1;
  // Health grows faster than size. With sizes from 0.8 to 1.2 and a base health of 100, the
  // smallest gets 40, one of size 1 gets 75 and the largest 120. Equal limits count as largest,
  // which avoids dividing by zero.
  const float share = randVal / ((minSize + maxSize) / 2) * (largeness + 1) / 2;
  object->SetScale(randVal);
  SetupWithoutRandom(x, y, baseHealth * share, speed + Rules().Range(-speed / 5, speed / 5), angle, ratio,
                     drop, std::move(onDisappeared));
  // Must follow the call above, which clears this callback.
  onDestroyedByPlayer = std::move(onDestroyed);
}

void Meteorite::SetupWithoutRandom(float x, float y, float newHealth, float speed, float angle, float ratio,
                                   DropBoosterType drop, TrapCallback onDisappeared) {
  object->SetWorldPosition({x, y, 0});
  object->SetAngle(angle);
  timeMove = speed;
  dropRatio = ratio;
  dropType = drop;
  health = newHealth;
  timeStartSetup = Time().time;
  externalForceDuration = 0;
  callbackOnDisabled = std::move(onDisappeared);
  onDestroyedByPlayer = {};
  SetWhole(true);
}

// Movement, collider and drawing switch together, so a broken rock can't be touched while its
// object stays active for the crash effect.
void Meteorite::SetWhole(bool whole) {
  isMove = whole;
  isExploded = !whole;
  coll->SetEnabled(whole);
  for (const Ref<engine::Drawer>& rend : rends) rend->SetEnabled(whole);
}

void Meteorite::Update() {
  if (!isMove) return;
  Vec3 velocity = object->Up() * -timeMove;
  // Very short pushes are skipped, which also keeps the division from a zero duration. The push
  // fades slowly at first: halfway through, a force of 4 still adds 3.
  if (externalForceDuration > 0.005f) {
    const float progress =
        static_cast<float>(Time().time - timeStartApplyExternalForce) / externalForceDuration;
    if (progress < 1) velocity += Vec3(externalForce * (1 - progress * progress));
  }
  const Vec3 at = object->WorldPosition() + velocity * Time().delta;
  object->SetWorldPosition(at);
  // The age limit catches rocks that a tilt or a push keeps from reaching the bottom.
  if (at.y <= UIPosToWorld::Get().yMin - 3 || Time().time - timeStartSetup > maxLifeTime) Leave();
}

// A new push replaces the one still running; they don't add up.
void Meteorite::ApplyForce(Vec2 force, float duration) {
  externalForce = force;
  externalForceDuration = duration;
  timeStartApplyExternalForce = Time().time;
}

float Meteorite::TakedDamage(float amount, Vec3 at, float critRatio,
                             const engine::Callback<SceneObject*>& onTargetKilled, const IDamageSourceInfo*) {
  if (isExploded) return 0;
  const float dealt = TakeDamageUtility::ApplyCritAndShowDamageText(amount, critRatio, at);
  health -= dealt;
  if (health <= 0) {
    Coll();
    onTargetKilled(object);
  }
  if (GameplayEnvironmentEffect::Exists())
    GameplayEnvironmentEffect::Instance()->OnEntityTakedDamage(*this, object->WorldPosition(), amount,
                                                               health <= 0);
  // The full damage is returned, even beyond the health that was left: 30 dealt to a rock with 10
  // gives 30.
  return dealt;
}

void Meteorite::Touched(const engine::Contact& contact) {
  auto* bullet = contact.object.tag == "bull" ? contact.object.Get<IBulletInfo>() : nullptr;
  if (!bullet) return;
  // Position and damage are read before the bullet is switched off below.
  const Vec3 at = contact.object.WorldPosition();
  const float amount = bullet->GetDamage();
  health -= amount;
  if (health <= 0) Explosion();
  contact.object.SetActive(false);
  bullet->OnInteractive(at);
  if (DamageNumbers()) DamageNumbers()->SpawnTextDamage(static_cast<int>(amount), at + Vec3{0, 0.85f});
}

void Meteorite::Explosion() {
  // Several hits can arrive for one rock, and only the first may drop an item and call back.
  if (isExploded) return;
  SetWhole(false);
  MeteoriteBurst().Raise();
  engine::App().showRandom.Pick(sfxExps).PlaySound();
  ParticleSystemExtension::PlayIfExisted(crashEff.Get());
  if (DropBonus()) DropBonus()->DropItem(dropType, object->WorldPosition(), dropRatio);
  onDestroyedByPlayer(this);
  // The delay leaves the crash effect time to show, since leaving switches it off.
  After<TrapBase>(1, &Meteorite::Leave);
  explode.Raise();
}

void Meteorite::Disabled() {
  isMove = false;
  SwitchOff({crashEff.Get()});
  TrapBase::Disabled();
}

}  // namespace game::traps
