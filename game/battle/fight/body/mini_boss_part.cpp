/*
 * Ties the pieces of a boss to its state machine: a bullet that touches a part costs both of them
 * hit points, and at zero the part is destroyed. SetInfo supplies the hit points, and an owner
 * must be known before anything touches the part. Once DestroyPart has set isDestroyed, bullets
 * and visibility changes are ignored until Enabled or SetInfo clears it.
 */
#include "game/battle/fight/body/mini_boss_part.h"

#include "engine/object/pool.h"
#include "game/battle/field/hit.h"
#include "game/battle/field/run_stats.h"
#include "game/battle/fight/companions/boss_part_thrower.h"
#include "game/battle/fight/machine/mini_boss_state_machine.h"
#include "game/fx/shake.h"

namespace game::fight {

DESCRIBE(MiniBossPart, owner, coll, center, getHitAnim, respawnOnEnable, deactivateOnDestroy,
         activateOnDestroy, deactivateOnDestroyed, prefabFxDestroy, expFxPos, sfxDestroy, onPartDestroyed,
         expAnim, expIdleAnim, expFxScale, partThrower, SetPartBlockDamage, DestroyPart);
DESCRIBE(MiniBossHealthPart, enemyHealth);

void MiniBossPart::Created() {
  if (!owner) owner = object->GetAbove<MiniBossStateMachine>();
  if (!coll) coll = Get<engine::Collider>();
  if (!center) center = object;
}

void MiniBossPart::Enabled() {
  isDestroyed = false;
  // With a ratio of 0, as before the first SetInfo, there is nothing to refill from, so the hit
  // points stay as they are.
  if (respawnOnEnable && partInfo.hpRatio != 0 && owner) {
    SetInfo(partInfo, *owner);
    coll->SetEnabled(true);
  }
  SetHealthBar();
}

void MiniBossPart::SetInfo(PartInfo info, MiniBossStateMachine& boss) {
  partInfo = info, owner = &boss;
  // Fractions are dropped: a base of 1050 at a ratio of 0.25 gives 262, not 262.5.
  hpOrigin = hp = std::trunc(info.hpRatio * static_cast<float>(boss.BaseHP()));
  isDestroyed = false;
  if (healthBar) healthBar->SetValue(1);
}

void MiniBossPart::SetSeen(bool seen) {
  // Without this, a boss coming back into sight would switch the collider of a destroyed part on
  // again.
  if (isDestroyed || owner->IsDead()) return;
  coll->SetEnabled(seen);
  if (!seen && healthBar) healthBar->object->SetActive(false);
}

bool MiniBossPart::IsBlockDamage() const { return owner->IsBlockDamage(); }

void MiniBossPart::Touched(const engine::Contact& contact) {
  auto* bullet = contact.object.Get<IBulletInfo>();
  if (!bullet || IsBlockDamage() || isDestroyed) return;
  const Vec3 at = contact.object.WorldPosition();
  TakedDamage(DamageAgainst(*object, bullet->GetDamage()), at);
  bullet->OnInteractive(at);
  bullet->OnInteractiveWithEntity(*owner);
}

void MiniBossPart::HurtBoss(float damage) { owner->OnPartTakesDamage(*this, damage); }

void MiniBossPart::DestroyPart() {
  // The flag is set before the event is raised, so a listener that calls DestroyPart again ends
  // here, as does a second Break.
  if (std::exchange(isDestroyed, true)) return;
  onPartDestroyed.Raise(this);
  if (coll) coll->SetEnabled(false);
  owner->OnPartDestroyed(*this);
  for (const Ref<SceneObject>& one : deactivateOnDestroy) {
    if (one) one->SetActive(false);
  }
  for (const Ref<SceneObject>& one : activateOnDestroy) {
    if (one) one->SetActive(true);
  }
  if (prefabFxDestroy)
    engine::Spawn(*prefabFxDestroy, {.inWorld = (expFxPos ? expFxPos : center)->WorldPosition()});
  sfxDestroy.PlaySounds();
  DoShakeCamera(1);
  if (deactivateOnDestroyed) {
    object->SetActive(false);
  } else if (auto* beside = Get<engine::Collider>()) {
    // This can be a different collider from coll, which was switched off above.
    beside->SetEnabled(false);
  }
  owner->CheckAttackRequiredParts();
}

}  // namespace game::fight
