/*
 * Runs a turret's round from roaming to riding a meteorite and back. Two things drive it: `story`,
 * the one routine that times the search, the unfolding, the rests and the blocks, and Update(),
 * which pulls the turret to its host and cuts the story short when the host is lost. They meet in
 * `specialPhase`, which tells Update() what to do in a tick. The movement's callbacks start the
 * roaming and the search.
 */
#include "game/battle/enemies/turrets/turret.h"

#include "engine/object/scoped.h"
#include "engine/tween/tween.h"
#include "engine/value/log.h"
#include "game/app/game_manager.h"
#include "game/battle/enemies/movement/enemy_movement.h"
#include "game/battle/enemies/special/special_enemy_helper.h"
#include "game/core/util/random_utility.h"

namespace game {

using engine::Seconds;
using TurretSkillLevel = SpecialTurretSO::SkillLevel;
using TurretSkillConfig = SpecialTurretSO::SkillConfig;

DESCRIBE(TurretSkillLevel, intervalBlock, intervalFire, fireCountInBlock);
DESCRIBE(TurretSkillConfig, skillLevels);
DESCRIBE(SpecialTurretSO, skillConfig);
DESCRIBE(SpecialTurretSkillBase, zedoShoots);
DESCRIBE(SpecialTurrentBase, specialTurretSO, skills, skeAnim, aimTarget, efxDie);

void SpecialTurretSkillBase::SetDamage(int damage) {
  for (const Ref<ZedoBaseShot>& shot : zedoShoots) shot->SetDamage(damage);
}

// --- Its life ---

int& SpecialTurrentBase::SharedDamage() {
  static engine::Scoped<int> damage(engine::Scope::Battle);
  return *damage;
}

void SpecialTurrentBase::Enabled() {
  EnemyEntity::Enabled();
  state = EnemyState::Fly;
  specialPhase = SpecialPhase::None;
  bongke = {};
  object->SetScale(1);
  // A turret may have been switched off in the middle of a block, with its scale and animation
  // speed still changed.
  skeAnim->speed = 1;
  if (aimTarget) aimTarget->isAim = false;
  Movement()->onDoneStartActionExtension.Add(this, [this] { ChangeSpecialPhase(SpecialPhase::RandomMove); });
  Movement()->onStartRandomMoveAction.Add(this, &SpecialTurrentBase::OnStartRandomMoveAction);
}

void SpecialTurrentBase::Setup(std::shared_ptr<const EnemyData> data,
                               engine::Callback<EnemyEntity*> onDisappeared) {
  EnemyEntity::Setup(std::move(data), std::move(onDisappeared));
  if (skeAnim->Data().skins.size() > 1)
    skeAnim->SetSkin(GameManager::Instance()->trialModePlay == TrialModePlay::NORMAL ? "1" : "2");
  // Read after the base class has had the data. All turrets write to this one value, while the
  // skills below get their own.
  SharedDamage() = entityDamageBase;
  for (const Ref<SpecialTurretSkillBase>& skill : skills) skill->SetDamage(entityDamageBase);
}

void SpecialTurrentBase::ChangeState(EnemyState to) {
  state = to;
  if (to == EnemyState::Die) DieState();
  if (to == EnemyState::Attack && aimTarget) aimTarget->SetActiveAim();
  if (to == EnemyState::Idle) skeAnim->Play("idle", {.loop = true});
}

void SpecialTurrentBase::DieState() { SpecialEnemyHelper::Explode(*object, efxDie, "EnemySpecial_Die"); }

// --- From meteorite to meteorite ---

void SpecialTurrentBase::ChangeSpecialPhase(SpecialPhase phase) {
  using enum SpecialPhase;
  // Ride() enters these phases itself, so Enter() isn't called here.
  if (phase == FollowBongke || phase == Idle || phase == Attack) return Tell(Ride(phase));
  story.Stop();
  Enter(phase);
  if (phase == OutingBongke) PhaseOutBongke();
  if (phase == RandomMove) Movement()->StartRandomMove();
}

void SpecialTurrentBase::Enter(SpecialPhase phase) {
  engine::LogInfo(engine::NameOf(phase) + " " + object->Describe());
  specialPhase = phase;
}

void SpecialTurrentBase::Tell(engine::Routine next) {
  // Stopping the old routine first keeps two from steering the phase at once.
  story.Stop();
  story = Run(std::move(next));
}

void SpecialTurrentBase::OnStartRandomMoveAction() { Tell(FindHost()); }

engine::Routine SpecialTurrentBase::FindHost() {
  Roams();
  skeAnim->Play("move", {.loop = true});
  co_await Seconds(Rules().Range(1.f, 3.f));
  co_await GetBongke();
}

engine::Routine SpecialTurrentBase::GetBongke() {
  // Until the claim succeeds `bongke` may still name the last host. Update() ignores it in the
  // RandomMove phase.
  co_await MeteoriteBongkeManager::GetBongkeFree(bongke);
  Movement()->StopRandomMove();
  // Enter() and not ChangeSpecialPhase(), which would stop the very story that runs this.
  Enter(SpecialPhase::MovetoBongke);
}

// From FollowBongke it unfolds, rests and then fires; from Idle it rests first; from Attack it
// fires at once, with the skill drawn last. The loop has no end of its own: it runs until the
// story is stopped.
engine::Routine SpecialTurrentBase::Ride(SpecialPhase from) {
  if (from == SpecialPhase::FollowBongke) co_await PhaseFollowBongke();
  if (from != SpecialPhase::Attack) co_await PhaseIdleOnBongke();
  while (true) {
    co_await PhaseAttackWithBongke();
    co_await PhaseIdleOnBongke();
  }
}

engine::Routine SpecialTurrentBase::PhaseFollowBongke() {
  Enter(SpecialPhase::FollowBongke);
  Lands();
  engine::Tween(object).ScaleTo(bongke.scale, 0.1f);
  co_await skeAnim->Play("transform").Done();
  ChangeState(EnemyState::Attack);
}

engine::Routine SpecialTurrentBase::PhaseIdleOnBongke() {
  Enter(SpecialPhase::Idle);
  skeAnim->Play("idle", {.loop = true});
  co_await engine::NextTick();
  // Drawn before the rest, because the length of the rest belongs to the drawn skill.
  skillSelected = Rules().Below(static_cast<int>(skills.size()));
  co_await Seconds(SelectedLevel().intervalBlock);
}

engine::Routine SpecialTurrentBase::PhaseAttackWithBongke() {
  Enter(SpecialPhase::Attack);
  co_await Fire(*skills[skillSelected], SelectedLevel());
}

const SpecialTurretSO::SkillLevel& SpecialTurrentBase::SelectedLevel() const {
  // The index serves `skills` and `skillConfig` alike, so both need the same order and length.
  // Level index 4 means at least five levels for each skill; at() throws if one is missing.
  return specialTurretSO->skillConfig.at(skillSelected).skillLevels.at(kFireIndex);
}

void SpecialTurrentBase::PhaseOutBongke() {
  engine::Tween(object).ScaleTo(1, 0.1f);
  // A block cut short doesn't reach the line that sets the speed back, so it is done here too.
  skeAnim->speed = 1;
  skeAnim->Play("move", {.loop = true});
}

// A block that has begun is fired to its end, also beyond the bounds, unless the meteorite is gone.
void SpecialTurrentBase::Update() {
  using enum SpecialPhase;
  if (specialPhase == None || specialPhase == RandomMove) return;
  // Must come before the test for a lost host, which would otherwise begin OutingBongke anew in
  // each tick. So this phase lasts until the next update.
  if (specialPhase == OutingBongke) return ChangeSpecialPhase(RandomMove);
  if (!bongke.trBongke) return ChangeSpecialPhase(OutingBongke);
  const Vec2 host = bongke.trBongke->WorldPosition().XY();
  // A tick of 0.02 seconds closes 4 % of the gap. The clamp keeps a long tick from overshooting
  // the host.
  const Vec2 at = Lerp(object->WorldPosition().XY(), host, engine::Clamp01(2 * engine::Time().delta));
  object->SetWorldPosition(at);
  // The distance is squared, so it lands from about 0.45 units away.
  if (specialPhase == MovetoBongke && Dot(host - at, host - at) <= 0.2f) ChangeSpecialPhase(FollowBongke);
  const bool rests = specialPhase == FollowBongke || specialPhase == Idle;
  if (rests && (std::abs(host.x) > 3.2f || std::abs(at.y) > 5)) ChangeSpecialPhase(OutingBongke);
}

// --- The kinds ---

// Keeps its coils open for a whole block.
class SpecialSpiderElectric : public SpecialTurrentBase {
  // With 3 shots and an interval of 0.5 it fires at 0.08, 0.58 and 1.08 seconds, waits until 2.08,
  // and closes by about 2.75.
  engine::Routine Fire(SpecialTurretSkillBase& skill, SkillLevel level) override {
    skeAnim->Play("shoot-1start");
    co_await Seconds(0.08f);
    skeAnim->Play("shoot-2loop", {.loop = true});
    for (int shot = 0; shot < level.fireCountInBlock; ++shot) {
      skill.Shoot(kFireIndex);
      co_await Seconds(level.intervalFire);
    }
    co_await Seconds(level.intervalFire);
    skeAnim->Play("shoot-3done");
    co_await Seconds(0.667f);
  }
};
DESCRIBE(SpecialSpiderElectric);

// Winds up for every shot.
class WindUpTurret : public SpecialTurrentBase {
 protected:
  // With 3 shots, a wind-up of 0.08 and an interval of 0.5 it fires at 0.08, 0.66 and 1.24
  // seconds. The wind-up is in seconds and doesn't follow `speed`, so the two must be tuned
  // together.
  engine::Routine FireEach(SpecialTurretSkillBase& skill, SkillLevel level, float windUp, float speed) {
    skeAnim->speed = speed;
    for (int shot = 0; shot < level.fireCountInBlock; ++shot) {
      skeAnim->Play("shoot");
      co_await Seconds(windUp);
      skill.Shoot(kFireIndex);
      co_await Seconds(level.intervalFire);
    }
    skeAnim->speed = 1;
    co_await Seconds(0.1f);
  }
};

class SpecialMaybug : public WindUpTurret {
  engine::Routine Fire(SpecialTurretSkillBase& skill, SkillLevel level) override {
    return FireEach(skill, level, 0.08f, 1);
  }
};
DESCRIBE(SpecialMaybug);

// Its gun follows the ship from the moment it lands.
class SpecialBeeCannon : public WindUpTurret {
  engine::Routine Fire(SpecialTurretSkillBase& skill, SkillLevel level) override {
    // No routine itself: it passes on that of FireEach(), which holds its own copy of the level.
    return FireEach(skill, level, 0.13f, 2);
  }
  // Called as each search begins, so the aim also goes off after a host is lost.
  void Roams() override {
    if (aimTarget) aimTarget->DeActiveAim();
  }
  void Lands() override {
    if (aimTarget) aimTarget->SetActiveAim();
  }
};
DESCRIBE(SpecialBeeCannon);

}  // namespace game
