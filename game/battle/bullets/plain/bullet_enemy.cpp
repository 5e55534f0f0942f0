/*
 * Handles what enemy bullets pass on, how contacts become effects and when the bullets go away. On
 * enabling, BulletEnemy copies its damage into the shots it carries and switches its collider on.
 * Hit shows the effect and then disables the collider or the object, and Touching repeats Hit at a
 * limited rate during lasting contact. EBull flies against its own upper side and sends leaving
 * the limits, as well as certain tags, to HitFlore.
 */
#include "game/battle/bullets/plain/bullet_enemy.h"

#include "game/battle/bullets/shots/zedo_shot_ctrl.h"
#include "game/core/pools/pool_by_id.h"
#include "game/fx/vfx_control.h"

namespace game {

DESCRIBE(BulletEnemy, damage, impactPoint, col, stayCheckFreqency, disableOnHit, disableColOnly,
         colAutoDisableTime, hitEff, usingFlyPoolForHitEff, impactUsesBulletScale, impactUsesBulletRotation,
         SpawnHitEff);
DESCRIBE(DamageBase, damage, damageType);
DESCRIBE(EBull, speed, canPierceShield, vertDesOffset, horiDesOffset, floorDestroyDelay, visualContainer,
         HitFlore, DestroyByDestroyer);

void BulletEnemy::Created() {
  if (!col) col = Get<engine::Collider>();
}

void BulletEnemy::Enabled() {
  burst.Join(object->WorldPosition().XY());
  // A bullet that fires hands its damage on.
  if (const auto* controller = Get<ZedoShotCtrl>()) {
    // With a controller, just the shots in its list get the damage, not others that lie below the
    // object.
    for (const ShotInfo& info : controller->shotList) {
      if (info.shotObj) info.shotObj->damage = static_cast<float>(damage);
    }
  } else {
    for (ZedoBaseShot* shot : object->AllBelow<ZedoBaseShot>()) shot->damage = static_cast<float>(damage);
  }
  // Lets the first lasting touch after enabling count at once.
  nextStayCheck = 0;
  if (!col) return;
  // A hit or the timer may have switched it off during an earlier use.
  col->SetEnabled(true);
  if (colAutoDisableTime > 0) After(colAutoDisableTime, &BulletEnemy::SwitchOffCollider);
}
void BulletEnemy::SwitchOffCollider() { col->SetEnabled(false); }

void BulletEnemy::Hit(const Contact&) {
  SpawnHitEff();
  if (!disableOnHit) return;
  if (disableColOnly) {
    if (col) col->SetEnabled(false);
  } else {
    object->SetActive(false);
  }
}

void BulletEnemy::Touching(const Contact& contact) {
  // With stayCheckFreqency at 0.5, a touch at 10 seconds counts and the next one counts from 10.5.
  // At 0 or below, lasting contact does nothing.
  if (stayCheckFreqency <= 0 || engine::Time().time < nextStayCheck) return;
  nextStayCheck = engine::Time().time + stayCheckFreqency;
  Hit(contact);
}

engine::Vec3 BulletEnemy::ImpactPoint() const {
  return impactPoint ? impactPoint->WorldPosition() : object->WorldPosition() - object->Up() * 0.2f;
}
void BulletEnemy::SpawnHitEff() {
  if (!hitEff || !usingFlyPoolForHitEff) return KtVfxRuntime::ShowHitBulletEnemyEff(ImpactPoint());
  SceneObject& shown = PoolByID::Instance()->GetInstance(
      *hitEff, ImpactPoint(), impactUsesBulletRotation ? object->WorldRotation() : engine::Quat());
  if (impactUsesBulletScale) shown.SetScale(object->Scale());
}

// --- What falls ---

// A pattern bullet's edges are watched by its flight.
void EBull::Enabled() {
  // With speed 0 and no ZedoBullet above it, Fall still runs and just watches the limits.
  if (speed != 0 || !object->GetAbove<ZedoBullet>()) Run(Fall());
}
engine::Routine EBull::Fall() {
  while (true) {
    object->SetWorldPosition(object->WorldPosition() - object->Up() * (speed * engine::Time().delta));
    if (IsOutside(object->WorldPosition(), SideLimit(), HeightLimit())) HitFlore();
    co_await engine::NextTick();
  }
}

void EBull::Touched(const Contact& contact) {
  const engine::Name tag = contact.object.tag;
  // Piercing matters for the shield tag alone; the other two tags lead to HitFlore regardless.
  if (tag == "BombDrone9Explose" || tag == "destroyall" || (tag == "shield" && !canPierceShield)) {
    HitFlore();
  } else if (tag == "flore") {
    if (floorDestroyDelay == 0) return HitFlore();
    Run(HitFloreLater());
  }
}
engine::Routine EBull::HitFloreLater() {
  co_await engine::Seconds(floorDestroyDelay);
  HitFlore();
}

}  // namespace game
