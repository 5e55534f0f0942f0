/*
 * Gives scripted bosses what they share: finding the skeleton, spacing out laser hits, announcing
 * the explosion and destroying the object after death.
 */
#include "game/battle/bosses/scripted/scripted_boss.h"

#include "game/app/game_manager.h"
#include "game/battle/backdrop/bg_fade_color.h"
#include "game/battle/field/kills.h"
#include "game/battle/field/ship_facts.h"

namespace game::bosses {

DESCRIBE(ScriptedBoss, bossName, dieFX, bgColor, laserTakeDmgTimeCD, Meeting);

void ScriptedBoss::Created() {
  EnemyEntity::Created();
  skeleton = object->GetBelow<Skeleton>(true);
  animation = skeleton->Get<SkeletalAnimationCustom>();
  dieFX->onExplosion.Add(this, &ScriptedBoss::Explode);
}

void ScriptedBoss::Disabled() {
  if (state == EnemyState::Die) Destroy(*object);
  EnemyEntity::Disabled();
}

void ScriptedBoss::Explode() {
  AnnounceBossExplosion(*this, dieFX->object->WorldPosition());
  BGFadeColor::LetGo(this, 2.5f);
}

void ScriptedBoss::Meeting() { BossMet().Raise(); }

void ScriptedBoss::CountDown(float& seconds) {
  if (seconds > 0) seconds -= Time().delta;
}

int ScriptedBoss::Difficulty() {
  // The clamp keeps BigBoss1's health factor, 3 - Difficulty(), between 1 and 3, and its number of
  // forms as well.
  return std::clamp(static_cast<int>(GameManager::Instance()->trialModePlay), 0, 2);
}

void ScriptedBoss::HitByLaser(float damage) {
  // Beams that touch the ship together share one countdown, so the first hit holds off the others.
  // Without a ship the countdown is not started.
  if (laserTakeDmgTimeCDRuntime > 0 || !Ship()) return;
  laserTakeDmgTimeCDRuntime = laserTakeDmgTimeCD;
  Ship()->TakeHit(damage);
}

}  // namespace game::bosses
