/*
 * Carries an older captain from its fly-in to its final drop. Setup hands the record's numbers to
 * CaptainStatsConfig, which loads the attack set for the fire level and reports when it is there.
 * Once the fly-in is over, CaptainMovement makes the captain idle and starts its attacks and its
 * roaming. Update counts the idle time; when that is used up the captain powers down, drops out of
 * the screen and dies. What each state does on entry is in DelayStateEffect.
 */
#include "game/battle/captains/older/captain.h"

#include "engine/tween/tween.h"
#include "game/app/game_manager.h"
#include "game/battle/captains/captain_base.h"
#include "game/battle/captains/older/attacks.h"
#include "game/battle/enemies/entity/enemy_stats_config.h"
#include "game/battle/enemies/level/enemy_utils.h"
#include "game/battle/enemies/movement/enemy_movement.h"
#include "game/core/util/motion.h"
#include "game/data/assets/loading.h"

namespace game::captains {

using namespace engine;

DESCRIBE(CaptainAnimation, idle, attack1, attack2, attack3, coming, transform, transformBack);
DESCRIBE(CaptainMovement, startYPos, timeBeginMove, timeOut);
DESCRIBE(Captain, captainAnimation, recoilCtrl, noRushDown, aliveTime, dangerSign, skinName1, skinName2,
         PlayIdleAnim, CaptainDie);

// Its numbers are the fire level, attack delay, damage and life time; only the first is used.
class CaptainStatsConfig : public EnemyStatsConfig {
 public:
  bool useResources = false;         // stored only
  std::array<TemplateRef, 5> fires;  // the attack sets

  void SetStats() override { LoadFire(EnemyExtension::WholeAt(getStatsFromConfig, 0)); }
  void InvokeMainAction() override { Get<Captain>()->loadStatsCompleted.Raise(getStatsFromConfig); }
  void Disabled() override {
    // The reference is emptied as the set is destroyed, so a second call finds nothing to destroy.
    if (attackSet) Destroy(*std::exchange(attackSet, {}));
  }

 private:
  void LoadFire(int index) {
    const TemplateRef& fire =
        fires[WithinRange(*this, "fire level", index, static_cast<int>(fires.size()) - 1)];
    // With an empty slot nothing is loaded, and Loaded never gets to raise loadStatsCompleted. A
    // load that gives null ends the same way.
    if (fire)
      AddressableUtils::InstantiateAssetByReference(fire.Key(), object, false,
                                                    {this, &CaptainStatsConfig::Loaded});
  }
  void Loaded(SceneObject* made) {
    attackSet = made;
    if (made) InvokeMainAction();
  }

  Ref<SceneObject> attackSet;
};
DESCRIBE(CaptainStatsConfig, useResources, fires);

// --- The entity ---

void Captain::Created() {
  Enemy::Created();
  skeletalAnimation = Get<older::SkeletalAnimation>();
  captainAttackController = Get<CaptainAttackController>();
  captainMovement = Get<CaptainMovement>();
}

void Captain::Enabled() {
  timeLeft = aliveTime;
  if (recoilCtrl) recoilCtrl->allowRecoil = false;  // else it pulls the captain to where it last fired
  captainMovement->BeginMovement();
  captainAttackController->SetEnabled(true);
  skeletalAnimation->SetEnabled(true);
  // PowerDown has switched off all children but the first, so a captain that is used again needs
  // them back. Only the danger sign stays hidden.
  for (SceneObject* child : object->Children()) child->SetActive(child != dangerSign.Get());
  skeletalAnimation->PlayAnim(captainAnimation->coming, {.loop = true});
  onDieAction.Add(this, &Captain::CaptainDie);
  Enemy::Enabled();
}

void Captain::Setup(std::shared_ptr<const EnemyData> data, engine::Callback<EnemyEntity*> onDisappeared) {
  using namespace EnemyExtension;
  // Comes first because enemyData is read below; `data` itself has been moved away by then.
  EnemyEntity::Setup(std::move(data), std::move(onDisappeared));
  const EnemyBaseData& record = enemyData->baseData;
  captainAttackController->SetDamage(record.damage);
  auto& config = *Get<EnemyStatsConfig>();
  // The order counts: SetStats takes the number at index 0 as the fire level.
  config.SetDataFromConfig({static_cast<float>(CaptainFireIndex(record)), CaptainAttackDelay(record),
                            static_cast<float>(record.damage), CaptainTimelife(record)});
  config.SetStats();
}

void Captain::CommonStats(const Floats& stats) {
  Enemy::CommonStats(stats);
  const GameManager& battle = *GameManager::Instance();
  const bool isHard = battle.trialModePlay == TrialModePlay::CRAZY ||
                      battle.modePlay == GamePlayMode::Heroic || battle.modePlay == GamePlayMode::PVP;
  skeletalAnimation->skeleton->SetSkin(isHard ? skinName2 : skinName1);
}

void Captain::CaptainDie() {
  VibrateManager::Vibrate(1);
  SoundManager::PlaySoundFx("EnemyCaptain_Die", 1);
}

void Captain::Update() {
  // Only idle time counts, so the fly-in and a freeze don't shorten its stay.
  if (state != EnemyState::Idle || noRushDown) return;
  if ((timeLeft -= Time().delta) <= 0) ChangeState(EnemyState::FlyOut, {this, &Captain::Drop});
}

void Captain::Drop() {
  // Earlier tweens end first, else they could work against the drop that EndMovement starts.
  TweensOf(*object).End();
  captainMovement->EndMovement();
}

Routine Captain::DelayStateEffect(engine::Callback<> callback, RunningTween tween) {
  // Remembered because the state may change again before the frame ends; only the latest change
  // then has an effect.
  const EnemyState entered = state;
  co_await EndOfFrame();
  if (state != entered) co_return;  // the later state has its own effect
  if (entered == EnemyState::Idle) {
    skeletalAnimation->PlayAnim(captainAnimation->transform, {.setEmpty = true});
    // The list needs at least one animation, as at() throws on an empty one.
    co_await Seconds(skeletalAnimation->GetAnimDuration(captainAnimation->transform.at(0)));
    PlayIdleAnim();
  } else if (entered == EnemyState::Freeze) {
    co_await Seconds(3);
    // Set directly and not through ChangeState, so the transformation isn't played again after a
    // freeze.
    state = EnemyState::Idle;
  } else if (entered == EnemyState::Die) {
    co_await tween;
    callback();
    DieSEffect();
    co_await Seconds(0.1f);
    object->SetActive(false);
  } else if (entered == EnemyState::FlyOut) {
    co_await PowerDown();
  }
  callback();
}

Routine Captain::PowerDown() {
  for (SceneObject* child : object->Children()) {
    // The first child is the body, which must stay visible for the shaking and the drop. The
    // attack set goes off with the rest.
    if (child != object->Children().front()) child->SetActive(false);
  }
  co_await Tween(object).TurnTo(0, 0.2f);
  Movement()->StopRandomMove();
  captainAttackController->SetEnabled(false);
  skeletalAnimation->StopAnim();
  skeletalAnimation->ClearAllAnim();
  skeletalAnimation->PlayAnim(captainAnimation->transformBack, {});
  ShakeBeforeLeaving(*object);
  // Has to follow the loop above, which switches off the sign as well.
  dangerSign->SetActive(true);
  co_await Seconds(2);
  dangerSign->SetActive(false);
}

// --- Its mover ---

void CaptainMovement::Enabled() {
  // In the test scene a move of 5 units down in one second takes the place of the fly-in.
  if (IsTestEnemyScene()) Run(Fight(Tween(object).InWorld().MoveBy({0, -5}, 1)));
}

void CaptainMovement::BeginMovement() {
  Get<game::EnemyMovement>()->onDoneStartActionExtension.Add(this, &CaptainMovement::StartAttackLogic);
}

void CaptainMovement::StartAttackLogic() { Run(Fight(Tween(object).TurnTo(0, 0.2f))); }

Routine CaptainMovement::Fight(RunningTween arrives) {
  co_await arrives;
  Captain& captain = *Get<Captain>();
  // The captain may have died or been frozen while it was still arriving; then it starts neither
  // attacks nor roaming.
  if (captain.state != EnemyState::Fly) co_return;
  // Must come before the attacks start, because AttackInTurn goes on only while the captain is
  // idle.
  captain.ChangeState(EnemyState::Idle);
  captain.captainAttackController->DelayStartAttack();
  // The base version is named on purpose: this class's own BeginMovement would only subscribe to
  // the end of the fly-in again.
  older::EnemyMovement::BeginMovement();
}

// The drop out of the screen counts as a kill.
void CaptainMovement::EndMovement() {
  older::EnemyMovement::EndMovement();
  Tween(object)
      .InWorld()
      .MoveYTo(object->WorldPosition().y - 15, timeOut)
      .Ease(Ease::Linear)
      .OnEnd(this, [this] {
        // A captain killed during the drop is not killed a second time. From y = 3 the drop ends
        // at -12.
        if (Captain& captain = *Get<Captain>(); captain.state != EnemyState::Die) captain.Die();
      });
}

}  // namespace game::captains
