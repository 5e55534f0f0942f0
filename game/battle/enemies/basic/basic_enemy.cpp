/*
 * Takes an enemy from its flight in to its active life and plays its attack tricks. Setup leaves
 * it flying until the movement reports the end of the start action; Arrived then activates the
 * attack and draws the first waiting times. Update starts a routine for a configured trick whose
 * countdown has run out, and LateUpdate runs the countdowns down. The routines share the enemy's
 * state and the flags isAttacking and isFollowPlayer, and Disablize stops them and clears those
 * flags.
 */
#include "game/battle/enemies/basic/basic_enemy.h"

#include "engine/draw/properties.h"
#include "engine/value/log.h"
#include "game/battle/enemies/entity/enemy_health.h"
#include "game/battle/enemies/movement/enemy_movement.h"
#include "game/battle/enemies/special/special_enemy_helper.h"
#include "game/battle/field/ship_facts.h"
#include "game/core/util/motion.h"
#include "game/core/util/random_utility.h"

namespace game {

using engine::Seconds;
using engine::Tween;

DESCRIBE(EAttackBase, anim);
DESCRIBE(BasicAttackConfig, isFireLine, fireLineBN, fireLineFR, fireLineBB, fireLineBulletSpeed, isFireTarget,
         fireTargetBN, fireTargetFR, fireTargetBB, fireTargetBulletSpeed, isMakeShield, makeShieldFR,
         shieldTime, isTele, spawnBombTele, teleFR, teleTime, isJumpToShipAfterTime, jumpAfterTime, jumpSpeed,
         shieldWhenFlyStart, isJumpToShipWhenAttacked, isDieExplosion, isFreezeShip, isHealing, freezeTime,
         healingRatio);
DESCRIBE(EnemyBasicAttack, config, fireLineComp, fireTargetComp, shieldObject, teleBomb, ResetConfigWhenDie,
         DieExpAction, FreezeShipAction, HealingAction);
DESCRIBE(BasicEnemy, skinDatas, attack);

// --- The entity ---

void BasicEnemy::Setup(std::shared_ptr<const EnemyData> data, engine::Callback<EnemyEntity*> onDisappeared) {
  EnemyEntity::Setup(std::move(data), std::move(onDisappeared));
  SetDamage(entityDamageBase);
  state = EnemyState::Fly;
  attack->anim->PlayAnimation("fly");
  Movement()->onDoneStartActionExtension.Add(this, &BasicEnemy::Arrived);
}

void BasicEnemy::Arrived() {
  state = EnemyState::Idle;
  attack->ActiveAttack();
  attack->Initialize();
}

void BasicEnemy::BasicEnemySetup(int skin, float hp, int damage, const BasicAttackConfig& config) {
  // Saved only while nothing is kept yet. A second call in the same life would otherwise take the
  // worn skin for the template's own.
  if (!templateSkin) templateSkin = attack->anim->Get<engine::Skeleton>()->skeleton;
  // A skin number outside skinDatas throws here, before hit points, damage or config have been
  // touched.
  attack->anim->Setup(skinDatas.at(skin));
  attack->anim->PlayAnimation("fly");
  Health()->Setup(hp);
  SetDamage(damage);
  attack->As<EnemyBasicAttack>()->Setup(config);
  attack->isActive = true;
}

void BasicEnemy::SetDamage(int to) {
  entityDamageBase = to;
  for (ZedoBaseShot* shot : object->AllBelow<ZedoBaseShot>(true)) shot->SetDamage(to);
  for (ISetDamage* part : object->AllBelow<ISetDamage>(true)) {
    // The search can find this component too, and without the check SetDamage would call itself
    // without end.
    if (part != this) part->SetDamage(to);
  }
}

void BasicEnemy::Disabled() {
  // The exchange empties templateSkin while handing out its value, so the next life can save the
  // skin afresh.
  if (templateSkin && !engine::App().Closing()) attack->anim->Setup(*std::exchange(templateSkin, {}));
  EnemyEntity::Disabled();
}

// --- What all its attacks share ---

void EAttackBase::ActiveAttack() {
  isActive = true;
  anim->PlayAnimation("idle");
}

void EAttackBase::Disablize() {
  StopRoutines();
  isActive = false;
}

void EAttackBase::RotateTo(float time, Vec3 dir) { MathExtension::RotateTo2D(*object, dir.XY(), time); }

Vec3 EAttackBase::ToShip() const { return ShipPosition() - object->WorldPosition(); }

// Does nothing for an enemy that is not on a random path. A routine that holds it must also
// release it at its end, or it stays where it is.
void EAttackBase::HoldStill(bool hold) {
  EnemyMovement& mover = *enemy->Movement();
  if (!mover.isUsingRandomPath) return;
  if (hold) return mover.StopRandomMove();
  mover.StartRandomMove();
  mover.ResetRotation();
}

void EAttackBase::CountDown(float& seconds) {
  // The last step may end a little below zero, 0.01 minus 0.016 for instance, which is why the
  // tricks test for <= 0.
  if (seconds > 0) seconds -= engine::Time().delta;
}

// --- The five small tricks ---

void EnemyBasicAttack::Created() {
  EAttackBase::Created();
  // Enabled copies this back, so what Setup or ResetConfigWhenDie changes lasts for one life only.
  templateConfig = config;
}

void EnemyBasicAttack::Initialize() {
  // A random wait between a quarter of the cooldown and all of it: a cooldown of 4 gives 1 to 4
  // seconds. Enemies that arrive together thus rarely act in step.
  const auto first = [](float cooldown) { return Rules().Range(cooldown / 4, cooldown); };
  enemy->state = EnemyState::Idle;
  fireLineIn = first(config.fireLineFR);
  fireTargetIn = first(config.fireTargetFR);
  shieldIn = 3;
  teleIn = first(config.teleFR);
  jumpIn = first(config.jumpAfterTime);
}

void EnemyBasicAttack::Disablize() {
  EAttackBase::Disablize();
  engine::TweensOf(*object).End();
  if (shieldObject) shieldObject->object->SetActive(false);
  // A stopped routine never reaches its own closing lines, so the flags it had set must be cleared
  // here. A leftover isAttacking would block both volleys in the next life.
  isAttacking = isFollowPlayer = false;
  fireLineIn = fireTargetIn = shieldIn = teleIn = jumpIn = 0;
}

void EnemyBasicAttack::ResetConfigWhenDie() {
  // Clears the switches but not the numbers. A trick already running plays on, since its switch is
  // read only at the start; spawnBombTele is read halfway through a teleport and so still counts
  // there.
  for (bool* trick :
       {&config.isFireLine, &config.isFireTarget, &config.isMakeShield, &config.isTele, &config.spawnBombTele,
        &config.isJumpToShipAfterTime, &config.shieldWhenFlyStart, &config.isJumpToShipWhenAttacked,
        &config.isDieExplosion, &config.isFreezeShip, &config.isHealing})
    *trick = false;
}

void EnemyBasicAttack::DieExpAction() { engine::LogInfo(Describe() + " explodes"); }
void EnemyBasicAttack::HealingAction() { engine::LogInfo(Describe() + " heals"); }
void EnemyBasicAttack::FreezeShipAction() {
  engine::LogInfo(Describe() + " freezes the ship");
  After(config.freezeTime, &EnemyBasicAttack::ReleaseShip);
}
void EnemyBasicAttack::ReleaseShip() { engine::LogInfo(Describe() + " releases the ship"); }

bool EnemyBasicAttack::Sleeps() const {
  return enemy->state == EnemyState::Freeze || enemy->state == EnemyState::Die;
}

// The two volleys need an idle enemy and no other volley under way. The shield asks for neither,
// and the jump checks the state itself once started.
void EnemyBasicAttack::Update() {
  if (Sleeps()) return;
  const auto idle = [this] { return enemy->state == EnemyState::Idle; };
  if (config.isFireLine && fireLineIn <= 0 && idle() && !isAttacking) Run(FireLine());
  if (!isActive) return;
  if (config.isFireTarget && fireTargetIn <= 0 && idle() && !isAttacking) Run(FireTarget());
  if (config.isMakeShield && shieldIn <= 0) Run(MakeShield());
  if (config.isTele && teleIn <= 0 && idle()) Run(Teleport());
  if (config.isJumpToShipAfterTime && jumpIn <= 0) Run(JumpToShip());
  if (isFollowPlayer) ZedoTransformExtention::LookAt2D(*object, ShipPosition(), 90);
}

void EnemyBasicAttack::LateUpdate() {
  // Countdowns stand still during a freeze, so a trick that had 2 seconds to go still has 2
  // afterwards.
  if (!isActive || Sleeps()) return;
  for (float* seconds : {&fireLineIn, &fireTargetIn, &shieldIn, &teleIn, &jumpIn}) CountDown(*seconds);
}

Routine EnemyBasicAttack::Fire(Ref<ZedoBaseShot> shot, int bullets, float speed, float gap) {
  for (int fired = 0; fired < bullets; ++fired) {
    // The bullet leaves 0.2 seconds before the animation ends. With an animation of 1 second and a
    // gap of 0.2, that makes one bullet a second.
    co_await Seconds(PlayThenIdle("attack") - 0.2f);
    if (shot) {
      shot->bulletNum = 1, shot->bulletSpeed = speed;
      shot->Shot();
    }
    co_await Seconds(gap);
  }
}

Routine EnemyBasicAttack::FireLine() {
  // Counting down from kRuns takes more than two and a half hours, so the trick cannot start again
  // while it runs. The real cooldown is set near its end.
  fireLineIn = kRuns, isAttacking = true;
  co_await Fire(fireLineComp, config.fireLineBN, config.fireLineBulletSpeed, config.fireLineBB);
  // The cooldown already runs during the last second, in which isAttacking still holds back both
  // volleys. A cooldown below 1 second therefore does not bring the next one sooner.
  fireLineIn = config.fireLineFR;
  co_await Seconds(1);
  isAttacking = false;
}

Routine EnemyBasicAttack::FireTarget() {
  fireTargetIn = kRuns, isAttacking = true;
  RotateTo(0.15f, ToShip());
  co_await Seconds(0.15f);
  // Set only after the turn is done, because Update then sets the rotation itself and would work
  // against the tween. For the same reason it is cleared before the turn back.
  isFollowPlayer = true;
  co_await Fire(fireTargetComp, config.fireTargetBN, config.fireTargetBulletSpeed, config.fireTargetBB);
  co_await Seconds(0.5f);
  isFollowPlayer = false;
  Tween(object).TurnTo(0, 0.2f);
  co_await Seconds(0.2f);
  fireTargetIn = config.fireTargetFR;
  co_await Seconds(1);
  isAttacking = false;
}

Routine EnemyBasicAttack::MakeShield() {
  // A config with isMakeShield needs a shieldObject, as it is used here without a check.
  SceneObject& shield = *shieldObject->object;
  shieldIn = kRuns;
  enemy->isBlockDamage = true;
  PlayThenIdle("buff");
  shield.SetActive(true);
  Tween(shieldObject).To(engine::kSpriteAlpha, 1, 0.5f).From(0.f);
  co_await Seconds(config.shieldTime);
  // Damage gets through again as soon as the fade begins; the object itself goes off half a second
  // later. With shieldTime 2 and makeShieldFR 4, shields start about 6 seconds apart.
  Tween(shieldObject).To(engine::kSpriteAlpha, 0, 0.5f).OnEnd(this, [&shield] { shield.SetActive(false); });
  shieldIn = config.makeShieldFR;
  enemy->isBlockDamage = false;
}

Routine EnemyBasicAttack::Teleport() {
  teleIn = kRuns;
  enemy->state = EnemyState::Tele;
  HoldStill(true);
  const float fades = anim->PlayAnimation("teleport-out");
  co_await Seconds(fades);
  const Vec3 home = object->WorldPosition(), away = -ToShip();
  // Lands on the enemy's own side of the ship, 1.25 units off plus a fifth of the sideways
  // distance. From 3 right and 4 above, it arrives 1.35 right and 1 above.
  object->SetWorldPosition(ShipPosition() + Normalized(away) * 1.25f + Vec3{away.x / 5, 0});
  co_await Seconds(PlayThenIdle("teleport-in"));
  // If the enemy is frozen when this wait ends, the loop below keeps it there until its state is
  // Tele or Idle again.
  co_await Seconds(config.teleTime);
  while (enemy->state != EnemyState::Tele && enemy->state != EnemyState::Idle) co_await engine::NextTick();
  anim->PlayAnimation("teleport-out");
  co_await Seconds(0.2f);
  if (config.spawnBombTele) {
    // The bomb is not among the parts that SetDamage reaches below the enemy, so it gets the
    // body's damage here. If Show returns null, the teleport goes on without it.
    if (SceneObject* bomb = SpecialEnemyHelper::Show(teleBomb, object->WorldPosition())) {
      for (ISetDamage* blast : bomb->AllBelow<ISetDamage>(true)) blast->SetDamage(enemy->GetDamage());
    }
  }
  // The rest of the fade, so that the bomb drops 0.2 seconds into it and the move home comes at
  // its end.
  co_await Seconds(fades - 0.2f);
  object->SetWorldPosition(home);
  PlayThenIdle("teleport-in");
  co_await Seconds(1);
  enemy->state = EnemyState::Idle;
  teleIn = config.teleFR;
  HoldStill(false);
}

// Its times go by the square of the distance.
Routine EnemyBasicAttack::JumpToShip() {
  const Vec3 way = ToShip(), home = object->WorldPosition();
  const float far = Dot(way, way);
  // The distance is squared, so 4 means nearer than 2 units. The state test relies on the order of
  // the EnemyState values. A refused jump is tried again after 3 to 5 seconds.
  if (enemy->state <= EnemyState::Tele || far < 4) {
    jumpIn = Rules().Range(3.f, 5.f);
    co_return;
  }
  jumpIn = kRuns;
  enemy->state = EnemyState::Fly;
  HoldStill(true);
  anim->PlayAnimation("fly");
  // With jumpSpeed 40, a ship 10 units away gives 100 / 40 = 2.5 seconds out and 100 / 54, about
  // 1.9, back. At 5 units the way out is raised from 0.6 to 1.5 seconds; the way back has no such
  // limits.
  const float seconds = std::clamp(far / config.jumpSpeed, 1.5f, 10.f);
  // No arc when the ship is almost straight above or below, a high one when it is also far up or
  // down, else a low one.
  const float height = std::abs(way.x) <= 1 ? 0 : std::abs(way.y) > 3.5f ? 5 : 1.25f;
  co_await Tween(object).JumpTo(ShipPosition().XY(), height, 1, seconds).Ease(Ease::InOutSine);
  co_await Tween(object).MoveTo(home, far / (config.jumpSpeed * 1.35f));
  anim->PlayAnimation("idle");
  enemy->state = EnemyState::Idle;
  jumpIn = config.jumpAfterTime;
  HoldStill(false);
}

}  // namespace game
