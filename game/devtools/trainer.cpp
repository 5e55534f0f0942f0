// The scene "TestTrainer": a mini-boss made of the ready-made pieces that no boss of the game uses. A scene
// spawner places it, and it plays its attacks in their order. See
// assets/templates/gallery/parts/trainer.json.
//
//   ./play --scene TestTrainer --level 4        begins with the fourth attack
#include "engine/object/game.h"
#include "game/battle/field/event_names.h"
#include "game/battle/fight/body/boss_looks.h"
#include "game/battle/fight/companions/boss_part_thrower.h"
#include "game/battle/fight/machine/mini_boss_state_attack.h"
#include "game/battle/miniboss/flash_machine/throw_orb.h"
#include "game/battle/miniboss/shooting/lobbed_bullets.h"
#include "game/core/game_event_manager.h"

namespace game::trainer {
namespace {

using namespace engine;
using namespace fight;
using namespace miniboss;

// Does for the boss what a level and a boss class of its own would.
class Trainer : public Component {
 public:
  static constexpr int kOrder = -1;  // starts before the boss does
  int hp = 60000, damage = 10;
  Ref<MiniBossCustomMaterialRuntime> materials;

  void Start() override {
    MiniBossStateMachine& boss = *Get<MiniBossStateMachine>();
    boss.forcedFirstAttack =
        std::max(App().options.level - 1, 0) % static_cast<int>(boss.statesAttack.size());
    boss.Setup(hp, damage, 0);
    for (const Ref<MiniBossPart>& part : boss.bossParts) part->onPartDestroyed.Add(this, &Trainer::Lose);
    GameEventManager::TriggerEvent(KtCommonDatas::StartPlayLevel);  // the ship flies in
  }
  void Flash() { materials->Flash(0, 0.6f); }
  void Leave() { Destroy(*object); }

 private:
  void Lose(MiniBossPart* part) {
    part->partThrower->ThrowPart(
        {part->object->WorldPosition().x < object->WorldPosition().x ? -0.4f : 0.4f, 0.6f});
  }
};
DESCRIBE(Trainer, hp, damage, materials, Flash, Leave);

// Orbs to random places, and a bullet from each marked point below it; all lie there for a while.
class TrainerThrows : public MiniBossStateAttack {
 public:
  TemplateRef gliding;

 protected:
  Routine Attack() override {
    thrown = Get<MiniBoss002ThrowOrb>()->ThrowOrb(5, kFlight);
    for (MiniBossSpawnBulletPoint* point : object->AllBelow<MiniBossSpawnBulletPoint>()) {
      co_await Seconds(point->delay);
      const Vec3 from = point->object->WorldPosition();
      SceneObject& bullet = Spawn(*gliding, {.inWorld = from});
      bullet.Get<MiniBossFixedPositionBullet>()->FlyToPosition(from.XY() + point->InitVelocity() * kFlight,
                                                               kFlight);
      thrown.emplace_back(&bullet);
    }
    co_await Seconds(kFlight + 1);
  }

  void CleanUp() override {
    for (const LifeRef<SceneObject>& one : std::exchange(thrown, {})) {
      if (one) one->SetActive(false);
    }
  }

 private:
  static constexpr float kFlight = 1.2f;
  std::vector<LifeRef<SceneObject>> thrown;
};
DESCRIBE(TrainerThrows, gliding);

// The pattern shooters below it, one after the other.
class TrainerShooters : public MiniBossStateAttack {
 protected:
  Routine Attack() override {
    for (MiniBossShooterBase* shooter : object->AllBelow<MiniBossShooterBase>()) {
      SetUpShooter(*shooter);
      shooter->SetUpDamage(baseDamage);
      co_await shooter->StartShoot();
    }
  }

  void CleanUp() override {
    for (MiniBossShooterBase* shooter : object->AllBelow<MiniBossShooterBase>()) shooter->StopShoot();
  }
};
DESCRIBE(TrainerShooters);

}  // namespace
}  // namespace game::trainer
