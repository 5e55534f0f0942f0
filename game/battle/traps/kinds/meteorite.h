// A rock that drifts along its down axis, and can be pushed or shot to pieces for experience and a drop. Its
// `timeMove` is its speed.
#pragma once

#include "engine/collision/contact.h"
#include "game/battle/field/meteorite_facts.h"
#include "game/battle/traps/trap_base.h"
#include "game/fx/sound_fx.h"

namespace game::traps {

class Meteorite : public TrapBase,
                  public IMeteorite,
                  public ITakeDamage,
                  public IObjectCanAttack,
                  public IAffectedByBoosterBomb {
 public:
  float dropRatio = 0;  // percent
  DropBoosterType dropType = DropBoosterType::Random;
  float maxSize = 1.2f, minSize = 0.8f;
  float health = 0;
  Ref<Effect> crashEff;
  std::vector<Ref<engine::Drawer>> rends;
  std::array<SoundFxToPlay, 3> sfxExps;
  engine::Event<> explode;
  float maxLifeTime = 25;

  // Draws a random size, a health that grows with it, and a speed that varies by a fifth.
  void Setup(float x, float y, float baseHealth, float speed, float angle, float ratio, DropBoosterType drop,
             TrapCallback onDestroyed, TrapCallback onDisappeared);
  // Scale and damage stay as the caller set them.
  void SetupWithoutRandom(float x, float y, float newHealth, float speed, float angle, float ratio,
                          DropBoosterType drop, TrapCallback onDisappeared);

  float TakedDamage(float amount) override {
    return TakedDamage(amount, object->WorldPosition(), 0, {}, nullptr);
  }
  float TakedDamage(float amount, Vec3 at, float critRatio,
                    const engine::Callback<SceneObject*>& onTargetKilled,
                    const IDamageSourceInfo* source) override;
  bool IsBlockDamage() const override { return false; }
  void ApplyForce(Vec2 force, float duration) override;
  SceneObject* GetObjectTarget() override { return health > 0 && !isExploded ? object : nullptr; }
  void OnBoosterBombExplodeHit() override { Explosion(); }
  void Coll() override { Explosion(); }
  void Explosion() override;

  void Created() override { coll = Get<engine::Collider>(); }
  void Update() override;
  void Touched(const engine::Contact& contact) override;
  void Disabled() override;

 private:
  void StartFromLevel(const TrapData& data) override;
  void SetWhole(bool whole);

  Ref<engine::Collider> coll;
  bool isMove = false, isExploded = false;
  double timeStartSetup = 0, timeStartApplyExternalForce = 0;
  TrapCallback onDestroyedByPlayer;
  Vec2 externalForce;
  float externalForceDuration = 0;
};

}  // namespace game::traps
