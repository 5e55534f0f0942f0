// Turrets: enemies that fire only from a meteorite. One roams, calls for a meteorite, flies onto it, unfolds,
// and fires blocks of a skill drawn by chance until the meteorite leaves the screen; then it roams again.
// A subclass only says how a block is fired.
#pragma once

#include "engine/asset/config.h"
#include "game/battle/bullets/shots/zedo_base_shot.h"
#include "game/battle/enemies/attack/aim_to_player.h"
#include "game/battle/enemies/entity/enemy_entity.h"
#include "game/battle/enemies/turrets/meteorites.h"

namespace game {

enum class SpecialPhase { None, MovetoBongke, FollowBongke, OutingBongke, RandomMove, Attack, Idle };
ENUM_NAMES(SpecialPhase, None, MovetoBongke, FollowBongke, OutingBongke, RandomMove, Attack, Idle);

struct SpecialTurretSO {
  struct SkillLevel {
    float intervalBlock = 1;  // seconds before a block
    float intervalFire = 1;   // after each of its shots
    int fireCountInBlock = 1;
  };
  struct SkillConfig {
    std::vector<SkillLevel> skillLevels;
  };
  std::vector<SkillConfig> skillConfig;  // in the order of the turret's skills
};

class SpecialTurretSkillBase : public Component {
 public:
  std::vector<Ref<ZedoBaseShot>> zedoShoots;  // by level

  void Shoot(int level) { zedoShoots.at(level)->Shot(); }
  void SetDamage(int damage);
};

class SpecialTurrentBase : public EnemyEntity {
 public:
  static constexpr int kFireIndex = 4;  // the level of all skills

  engine::ConfigRef<SpecialTurretSO> specialTurretSO;
  std::vector<Ref<SpecialTurretSkillBase>> skills;
  Ref<engine::Skeleton> skeAnim;
  Ref<VelmAimToPlayExt> aimTarget;  // optional
  TemplateRef efxDie;

  SpecialPhase specialPhase = SpecialPhase::None;  // ChangeSpecialPhase sets it
  Bongke bongke;
  static int& SharedDamage();  // of the turret that was set up last; for shots that bullets carry

  void Setup(std::shared_ptr<const EnemyData> data,
             engine::Callback<EnemyEntity*> onDisappeared = {}) override;
  void ChangeSpecialPhase(SpecialPhase phase);  // begins it; it goes on from there by itself
  void ChangeState(EnemyState to);              // with the animation, aim or effect that belongs to it
  virtual void DieState();                      // its end, without a kill

  void Enabled() override;
  void Update() override;

 protected:
  DeathHabits HowItDies() const override { return {.isQuiet = true}; }
  void FinishDeath() override { DieState(); }
  using SkillLevel = SpecialTurretSO::SkillLevel;
  virtual engine::Routine Fire(SpecialTurretSkillBase& skill, SkillLevel level) = 0;
  virtual void Roams() {}
  virtual void Lands() {}

 private:
  void Enter(SpecialPhase phase);
  void OnStartRandomMoveAction();
  engine::Routine FindHost();
  engine::Routine GetBongke();
  engine::Routine Ride(SpecialPhase from);
  engine::Routine PhaseFollowBongke();
  engine::Routine PhaseIdleOnBongke();
  engine::Routine PhaseAttackWithBongke();
  void PhaseOutBongke();
  const SkillLevel& SelectedLevel() const;
  void Tell(engine::Routine next);

  int skillSelected = 0;  // for the next block
  engine::RunningRoutine story;
};

}  // namespace game
