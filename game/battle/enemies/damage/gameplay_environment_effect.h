// The battle's combat hub: every hit on anything hostile is reported here and counted. Drones and skills
// read the counts, listen to hits and kills, and may let hits explode for a while.
#pragma once

#include "engine/object/template.h"
#include "game/battle/field/damage.h"
#include "game/core/singletons.h"
#include "game/fx/shake.h"
#include "game/fx/sound_fx.h"

namespace game {

using engine::Event;

class EnemyEntity;

class GameplayEnvironmentEffect : public TessarSingleton<GameplayEnvironmentEffect> {
 public:
  // --- What an explosion looks and sounds like ---
  engine::TemplateRef vfxCriticalExplode;
  SoundFxToPlay sfxCriticalExplode;
  ShakingConfig shakeOnCriticalExplode;

  // --- Called by whatever was hit, with the damage taken and whether it died ---
  void OnEnemyTakedDamage(EnemyEntity&, Vec3 position, float damage, bool isDie) {
    Report(position, damage, isDie);
  }
  void OnEntityTakedDamage(ITakeDamage&, Vec3 position, float damage, bool isDie) {
    Report(position, damage, isDie);
  }
  void TriggerKillCount();
  void NotifyPlayerTakedHitByCollision() { onPlayerTakedHitByCollision.Raise(); }

  Event<Vec3, float, bool> onEntityHit;
  Event<> onEntityDie, onPlayerTakedHitByCollision;

  float CountTotalDamage() const { return totalDamage; }
  int CountTotalHit() const { return totalHits; }
  int CountTotalKills() const { return totalKills; }
  void ResetCount() { totalDamage = 0, totalHits = totalKills = 0; }

  // --- Hits explode, at most one in each interval ---
  bool isEnableRandomCriticalExplode = false;
  float criticalExplodeInterval = 0.5f, criticalExplodeIntervalVariance = 0.1f;  // seconds
  float criticalExplodeRadius = 1;
  float criticalExplodeDamageScale = 1;  // of the hit that set it off
  void EnableExplodeCritical(float interval, float intervalVariance, float radius, float damageScale);
  void DisableExplodeCritical() { isEnableRandomCriticalExplode = false; }
  // Totals since the last EnableExplodeCritical.
  float criticalExplodeTotalDamage = 0;
  int criticalExplodeTotalHits = 0, criticalExplodeTotalKills = 0;

  void Created() override;

 private:
  void Report(Vec3 position, float damage, bool isDie);
  void Explode(Vec3 at, float hitDamage);
  void CountExplosionKill() { ++criticalExplodeTotalKills; }

  float totalDamage = 0;
  int totalHits = 0, totalKills = 0;
  bool isCriticalExploding = false;
  double nextTimeMakeCriticalExplode = 0;
};

}  // namespace game
