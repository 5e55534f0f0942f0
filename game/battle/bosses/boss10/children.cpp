/*
 * Brings a boss's children into the fight and runs each of them from arrival to last strike. The
 * summoning attack spawns them one by one, gives each the same shared config and a callback, and
 * lists the living. A child swims until its timer is up, stops to shoot, and swims on when the
 * shooter reports back. When killed it leaves the list at once, yet its object stays for the
 * strike and only then goes through the base class's death. SetupConfig has to come before Spawn,
 * which already reads the config.
 */
#include "game/battle/bosses/boss10/children.h"

#include "engine/collision/collisions.h"
#include "engine/object/pool.h"
#include "game/battle/bosses/framework/boss_main_entity.h"
#include "game/battle/field/ship_facts.h"

namespace game::bosses {

DESCRIBE(Boss10ChildEntity::ChildConfig, baseSpeed, baseDifficulty, animMove, animShoot, attackInterval,
         prefabVfxExplodeDie, animDying, durationDying, animChangeStrike, durationChangeStrike,
         animPrepareStrike, prefabVfxPrepareStrike, durationPrepareStrike, prefabVfxNotifyStrike,
         delayAfterNotify, strikeStartOffset, prefabVfxStrike, strikeRadius, playerMask, sfxExplode,
         sfxPrepare, sfxStrike, shakeOnStrike, bulletDamageScale, strikeDamageScale);
DESCRIBE(Boss10ChildEntity, baseDamage, baseHP, renderer, animManager, moveControl, shooter);

namespace {
// An effect left unset gives null, so a caller that keeps the result has to test it.
SceneObject* ShowAt(const TemplateRef& effect, Vec2 at) {
  return effect ? &Spawn(*effect, {.inWorld = Vec3(at)}) : nullptr;
}
}  // namespace

// The damage is kept unscaled; each shot and the strike apply their own scale to it later.
void Boss10ChildEntity::SetUpStats(float hp, float damage) {
  baseHP = hp, baseDamage = damage;
  Health()->Setup(hp);
  SetEnabled(true);
}

void Boss10ChildEntity::Setup(int hp, int damage, int) {
  SetUpStats(static_cast<float>(hp), static_cast<float>(damage));
}

void Boss10ChildEntity::SetupConfig(float hp, float damage, std::shared_ptr<const ChildConfig> config) {
  childConfig = std::move(config);
  moveControl->SetUpMetric(childConfig->baseSpeed, childConfig->baseDifficulty);
  shooter->SetUp(object, Ship() ? &Ship()->Object() : nullptr);
  SetUpStats(hp, damage);
}

void Boss10ChildEntity::Spawn(engine::Callback<Boss10ChildEntity*> onDead) {
  // A finished strike leaves the renderer off, so a reused child would stay invisible without
  // this.
  renderer->SetEnabled(true);
  callbackOnDead = std::move(onDead);
  isAlive = true;
  // Gives a full interval before the first attack; a time left from an earlier life would let it
  // shoot at once. With an interval of 3 and a speed of 1.5 that is 2 seconds.
  PlanNextAttack();
  animManager->ClearAll();
  StartMove();
}

void Boss10ChildEntity::StartMove() {
  animManager->PlayAnimGroup(childConfig->animMove);
  moveControl->StartAutoMove();
}

void Boss10ChildEntity::Update() {
  if (!isAlive || Time().time <= nextTimeToAttack) return;
  moveControl->StopMove();
  animManager->PlayAnimGroup(childConfig->animShoot);
  // Counted from the start of the pattern, so the time spent shooting is part of the interval.
  PlanNextAttack();
  shooter->SetUpDamage(childConfig->bulletDamageScale * baseDamage);
  shooter->StartShoot({this, &Boss10ChildEntity::StartMove});
}

void Boss10ChildEntity::Die() {
  // Both lost health and the end of the phase can lead here, and a second call must not start a
  // second strike. The cleared flag also stops Update from planning attacks.
  if (!std::exchange(isAlive, false)) return;
  shooter->StopShoot();
  moveControl->StopMove();
  // Called before the strike sequence, so a dying child no longer counts among the living.
  callbackOnDead(this);
  Run(Dying());
}

// With the default times and a speed of 1 the strike falls 4 seconds after death. At speed 2 it is
// 3 seconds, because only the last two waits are divided by the speed.
Routine Boss10ChildEntity::Dying() {
  const ChildConfig& config = *childConfig;
  const auto strikeTop = [&] { return object->WorldPosition().XY() + Vec2(0, config.strikeStartOffset); };
  animManager->PlayAnimGroup(config.animDying);
  config.sfxExplode.PlaySound();
  ShowAt(config.prefabVfxExplodeDie, object->WorldPosition().XY());
  co_await Seconds(config.durationDying);

  const Vec2 top = strikeTop();
  const LifeRef<SceneObject> glow = ShowAt(config.prefabVfxPrepareStrike, top);
  config.sfxPrepare.PlaySound();
  animManager->PlayAnimGroup(config.animChangeStrike);
  co_await Seconds(config.durationChangeStrike);
  animManager->PlayAnimGroup(config.animPrepareStrike);
  co_await Seconds(config.durationPrepareStrike / config.baseSpeed);

  // The effect may be unset, or gone after the two waits.
  if (glow) glow->SetActive(false);
  ShowAt(config.prefabVfxNotifyStrike, top);
  co_await Seconds(config.delayAfterNotify / config.baseSpeed);

  ShowAt(config.prefabVfxStrike, top);
  config.sfxStrike.PlaySound();
  renderer->SetEnabled(false);
  Strike(strikeTop());
  DoShakeCamera(config.shakeOnStrike);
  EnemyEntity::Die();  // first, since the pool drops those who listen to its death
  object->SetActive(false);
}

// The box hangs from `top`: with a height of 10 and a top at y = 4 it is centred on -1 and reaches
// down to -6. It returns at the first ship found, so a ship with several colliders is hit once.
// Fractions of the damage are dropped, so 5.5 times 3 gives 16.
void Boss10ChildEntity::Strike(Vec2 top) {
  const float height = UIPosToWorld::Get().height;
  const Probe column = Probe::Box(top - Vec2(0, height / 2), {2 * childConfig->strikeRadius, height});
  for (const Hit& hit : Colliders().All(column, childConfig->playerMask)) {
    IShip* const ship = hit->tag == "Player" ? hit->Get<IShip>() : nullptr;
    if (ship) return ship->TakeHit(std::trunc(baseDamage * childConfig->strikeDamageScale));
  }
}

namespace {

// The children drop in from above, while the boss takes less damage. Those left at a phase's end die.
class Boss10SummonChilds : public EnemyAttackBase {
 public:
  Ref<BossMainEntity> bossMain;
  Ref<Boss10MoveSwim> bossMove;
  AnimAssetGroupConfig animIdle, animSummonChild;
  Ref<Effect> vfxSummonChild;
  SoundFxToPlay sfxSummon;
  float takedDamageScale = 0.5f;
  Rect spawnArea{-1, 2, 2, 0.1f};
  TemplateRef prefabChild;
  int numChildsToSpawn = 3;
  float delayBeforeSpawn = 3;
  float increaseNumSpawnEachDifficulty = 2;
  float delayBetweenSpawn = 1;
  float childHPScale = 0.1f;  // of the boss's base health
  float delayAfterSpawn = 3;
  Boss10ChildEntity::ChildConfig childConfig;

  void SetUp() override {
    EnemyAttackBase::SetUp();
    // Children point at this copy, so writing new speeds into it leaves the configured
    // `childConfig` as it was.
    sharedConfig = std::make_shared<Boss10ChildEntity::ChildConfig>(childConfig);
  }
  float CalculateDamageTaken(float hit) override { return hit * takedDamageScale; }
  void OnEndPhase() override {
    // The list is emptied first because Die calls OnChildDead, which erases from it and would
    // upset a loop over the member itself.
    for (const LifeRef<Boss10ChildEntity>& child : std::exchange(spawnedChilds, {})) {
      if (child) child->Die();
    }
  }

 protected:
  Routine StartAttack() override {
    PlayAtSpeed(animSummonChild);
    PlayIfExisted(vfxSummonChild.Get());
    sfxSummon.PlaySound();
    sharedConfig->SetupMetric(speed, difficulty);
    // With the defaults, difficulty 1 asks for 3 children and difficulty 2 for 5.
    const int wanted =
        Rounded((difficulty - 1) * increaseNumSpawnEachDifficulty + static_cast<float>(numChildsToSpawn));
    co_await Scaled(delayBeforeSpawn);
    // Each new child lowers the bound as well, so about half of those wanted come.
    for (int spawned = 0; spawned < std::max(1, wanted - static_cast<int>(spawnedChilds.size())); ++spawned) {
      // With 3 wanted and none alive, the checks are 0 < 3, 1 < 2 and 2 < 1, so two come. At least
      // one comes however many still live, and a death during the waits raises the bound again.
      SpawnChild();
      co_await Scaled(delayBetweenSpawn);
    }
    bossMove->StartAutoMove();
    co_await Scaled(delayAfterSpawn);
    StopIfExisted(vfxSummonChild.Get());
  }

  void CleanUp() override {
    // StartAttack stops the effect only when it runs to its end, so it is stopped here too.
    StopIfExisted(vfxSummonChild.Get());
    bossMove->StopMove();
    animManager->PlayAnimGroup(animIdle);
  }

 private:
  void SpawnChild() {
    const Vec3 at(RandomScreenPlaceIn(spawnArea));
    auto& child = *Spawn(*prefabChild, {.inWorld = at}).Get<Boss10ChildEntity>();
    child.SetupConfig(childHPScale * static_cast<float>(bossMain->BaseHP()), damage, sharedConfig);
    child.Spawn({this, &Boss10SummonChilds::OnChildDead});
    spawnedChilds.emplace_back(&child);
  }
  void OnChildDead(Boss10ChildEntity* child) {
    // Entries whose child is already gone are swept out along with this one.
    std::erase_if(spawnedChilds,
                  [child](const LifeRef<Boss10ChildEntity>& one) { return !one || one == child; });
  }

  std::shared_ptr<Boss10ChildEntity::ChildConfig> sharedConfig;
  std::vector<LifeRef<Boss10ChildEntity>> spawnedChilds;  // the living ones
};
DESCRIBE(Boss10SummonChilds, bossMain, bossMove, animIdle, animSummonChild, vfxSummonChild, sfxSummon,
         takedDamageScale, spawnArea, prefabChild, numChildsToSpawn, delayBeforeSpawn,
         increaseNumSpawnEachDifficulty, delayBetweenSpawn, childHPScale, delayAfterSpawn, childConfig);

}  // namespace
}  // namespace game::bosses
