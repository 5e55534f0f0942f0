// Bullets that blow up into a pattern of their own.
#pragma once

#include "engine/particles/effect.h"
#include "engine/sound/sound_source.h"
#include "game/battle/bullets/shots/zedo_services.h"

namespace game {

class MGEBullExplosion;
class ZedoBaseShot;
class ZedoShotCtrl;

class MGEBull : public Component {
 public:
  std::vector<float> explodeDelayRange;  // [min, max], both above 0, or it never explodes; only max is used
  engine::TemplateRef templateExplosion;
  Ref<MGEBullExplosion> explosion;  // in the bullet itself; else a new one comes from the pool
  bool useDefRotation = false;      // the explosion is not turned with the bullet
  bool reuseExp = false;
  float speedMult = 1;  // speed factor of the blast's bullets, from the bullet's shot
  int expBullNumOverride = 0;

  void Explode();
  void Enabled() override { Run(Wait()); }

 private:
  engine::Routine Wait();
  void SpawnExplosion();
};

class MGEBullExplosion : public Component {
 public:
  // Explosions of one id each turn further than the last one, whichever bullet they came from.
  std::string explosionId;
  float explosionRotateStep = 0;
  Ref<ZedoShotCtrl> ctrl;
  Ref<ZedoBaseShot> shot;  // fires where there is no `ctrl`
  Ref<engine::Effect> ps;
  Ref<engine::SoundSource> aSrc;
  float disableDelay = 0;  // seconds that it stays
  Ref<MGEBull> owner;      // who exploded last

  void Explode();

 private:
  engine::Routine Leave();
  float shotOriSpeed = 0;
};

}  // namespace game
