/*
 * Carries a captain from spawn to departure or death. Setup copies the record's numbers into
 * fields and starts loading the skills; each load that ends fills its slot in captainSkillControls
 * and refreshes isCaptainReadyAttack, which the fights consult before they draw. TransformToAttack
 * starts the overridable Fight, and the state that this fight sets decides when Update may send
 * the captain away. Leaving stops its routines first, then runs the plunge, which ends by
 * deactivating the object.
 */
#include "game/battle/captains/captain_base.h"

#include "engine/tween/tween.h"
#include "engine/value/format.h"
#include "game/app/game_manager.h"
#include "game/battle/enemies/level/enemy_utils.h"
#include "game/battle/enemies/movement/enemy_movement.h"
#include "game/battle/enemies/special/special_enemy_helper.h"
#include "game/battle/field/ship_facts.h"
#include "game/data/assets/loading.h"

namespace game::captains {

using namespace engine;

DESCRIBE(CaptainBase, captainName, captainSkills, efxDie, dangerSign, superEff, DieAction, ShowSuperEffect,
         StartSkill);

// Has no skills and never rests, so it stays until it is killed or its path ends.
class CaptainW34 : public CaptainBase {};
DESCRIBE(CaptainW34);

// `most` must not be negative, because std::clamp needs ordered bounds. A fire level of 5 with
// `most` 2 gives 2 and a warning; a level of 1 passes silently.
int WithinRange(const Component& reader, std::string_view what, int value, int most) {
  const int kept = std::clamp(value, 0, most);
  if (kept != value)
    LogWarning(Format("{0}: {1} {2} is out of range, {3} is used", reader.Describe(), what, value, kept));
  return kept;
}

void ShakeBeforeLeaving(SceneObject& captain) {
  Tween(captain).ShakePosition(0.15f, 2, {.vibrato = 40}).Ease(Ease::Linear);
}

// --- Its beginning ---

void CaptainBase::Enabled() {
  EnemyEntity::Enabled();
  skeAnim = object->GetBelow<Skeleton>();
  enemyType = EnemyType::Captain;
  state = EnemyState::Fly;
  isReadyToRandomMove = false;
  skillsToCome.clear();  // what its last life still waited for never comes
  SpecialEnemyHelper::Switch({dangerSign, superEff}, false);
}

// Enabled must have run before this, since it finds the skeleton whose skins are read here. Damage
// is stored before LoadAllSkill, because both kept and newly loaded skills take it from the field.
void CaptainBase::Setup(std::shared_ptr<const EnemyData> data, engine::Callback<EnemyEntity*> onDisappeared) {
  state = EnemyState::Fly;
  EnemyEntity::Setup(std::move(data), std::move(onDisappeared));
  const EnemyBaseData& record = enemyData->baseData;
  damage = record.damage;
  attackDelay = EnemyExtension::CaptainAttackDelay(record);
  aliveTime = EnemyExtension::CaptainTimelife(record);
  fireIndex = ReadFireIndex(record);
  if (skeAnim->Data().skins.size() > 1)
    skeAnim->SetSkin(GameManager::Instance()->trialModePlay == TrialModePlay::NORMAL ? "1" : "2");
  LoadAllSkill();
}

int CaptainBase::ReadFireIndex(const EnemyBaseData& record) const {
  return WithinRange(*this, "fire level", EnemyExtension::CaptainFireIndex(record), kHighestFireIndex);
}

// --- Its skills ---

void CaptainBase::LoadAllSkill() {
  for (int skill = 0; skill < EntryCount(); ++skill) {
    LogInfo(Format("Skill {0} of {1}", skill, object->Describe()));
    LoadSkill(skill);
  }
  // Needed when no load was started, as with skills kept from the last life or entries without a
  // template: no callback would then set the flag.
  isCaptainReadyAttack = skillsToCome.empty();
}

// A captain from the pool keeps the skills of its last life.
void CaptainBase::LoadSkill(int skill) {
  if (skill < 0 || skill >= EntryCount()) return;
  captainSkillControls.resize(captainSkills.size());
  // The slot is already filled, so only the damage of the new record has to be passed on.
  if (captainSkillControls[skill]) return captainSkillControls[skill]->SetAllDamage(damage);
  // insert reports false while a load of this skill is pending, which prevents a second copy. An
  // entry without a template keeps its empty slot, so CanUse refuses it.
  if (!Entry(skill).assetReference || !skillsToCome.insert(skill).second) return;
  isCaptainReadyAttack = false;
  // Even a load that brings no usable control is struck off the list; otherwise
  // isCaptainReadyAttack would stay false and the fight would never fire. The damage is read when
  // the load ends, not when it starts.
  const auto loaded = [this, skill](SceneObject* made) {
    if (auto* control = made ? made->Get<CaptainSkillControl>() : nullptr) {
      captainSkillControls[skill] = control;
      control->SetAllDamage(damage);
    }
    skillsToCome.erase(skill);
    isCaptainReadyAttack = skillsToCome.empty();
  };
  AddressableUtils::InstantiateAssetByReference(Entry(skill).assetReference.Key(), object, false,
                                                {this, loaded});
}

bool CaptainBase::CanUse(int skill) const { return static_cast<bool>(captainSkillControls[skill]); }

// `end` may exceed the number of entries, but `first` must not be negative. With three entries of
// which entry 1 is not loaded, DrawSkill(0, 5) picks from 0 and 2. CanUse indexes unchecked, which
// relies on LoadSkill having sized the slots.
std::optional<int> CaptainBase::DrawSkill(int first, int end) const {
  std::vector<int> usable;
  for (int skill = first; skill < std::min(end, EntryCount()); ++skill) {
    if (CanUse(skill)) usable.push_back(skill);
  }
  if (usable.empty()) return std::nullopt;
  return Rules().Pick(usable);
}

void CaptainBase::TransformToAttack() {
  if (!fight.Running()) fight = Run(Fight());
}

void CaptainBase::StartSkill(int skill) {
  if (skill < 0 || skill >= std::ssize(captainSkillControls) || !CanUse(skill)) return;
  PlayIdle();
  Run(Skill(skill));
}

void CaptainBase::Shoot(int skill, int level) {
  if (captainSkillControls[skill]) captainSkillControls[skill]->Shoot(level);
}

// An animation of 1.2 seconds at speed 1.5 returns 0.8, so callers can wait for exactly its
// playing time. The speed must not be zero.
float CaptainBase::Animate(Name animation, const PlayOptions& how) {
  skeAnim->Play(animation, how);
  return skeAnim->Length(animation) / how.speed;
}

void CaptainBase::ShowSuperEffect() { SpecialEnemyHelper::Switch({superEff}, true); }

// --- Each tick ---

void CaptainBase::Update() {
  aliveTime -= Time().delta;
  // Time runs out in any state, but only an idle captain leaves, so one in EnemyState::Attack
  // finishes first. ChangeState then replaces Idle, which keeps this from starting a second
  // departure.
  if (aliveTime <= 0 && state == EnemyState::Idle) {
    isReadyToRandomMove = false;
    ChangeState(EnemyState::FlyOut);
  }
  if (!isReadyToRandomMove) return;
  const Vec2 at = object->WorldPosition().XY() + v3SpeedMove * Time().delta;
  object->SetWorldPosition(at);
  if (LengthSquared(v3NextPos - at) < 0.1f) RandomMoveCaptain();
}

// The speed is 0.3 of the distance per second, so a trip takes about 3.3 seconds however long it
// is: a point 3 units away is approached at 0.9 units per second. Update picks the next point
// within about 0.32 units, the root of 0.1.
void CaptainBase::RandomMoveCaptain() {
  v3NextPos = {Rules().Range(-3.4f, 3.4f), Rules().Range(0.f, 4.f)};
  v3SpeedMove = (v3NextPos - object->WorldPosition().XY()) * 0.3f;
}

void CaptainBase::RotateToPlayerUpdate(float rotateSpeed) {
  SpecialEnemyHelper::TurnTowards(*object, ShipPosition(), rotateSpeed);
}

// --- Its end ---

void CaptainBase::ChangeState(EnemyState to) {
  state = to;
  if (to == EnemyState::Idle) PlayIdle();
  if (to == EnemyState::Die) DieState();
  if (to == EnemyState::FlyOut) {
    // Must precede Run, or it would stop the departure too. It ends the fight, which could
    // otherwise set the state back to Idle or fire during the plunge.
    StopRoutines();
    Run(FlyOutState());
  }
}

Routine CaptainBase::FlyOutState() {
  isBlockDamage = true;
  Movement()->StopRandomMove();
  skeAnim->ClearAll();
  co_await Tween(object).TurnTo(0, 0.2f);
  if (skeAnim->Has("transform")) skeAnim->Play("transform", {.loop = true, .backwards = true});
  co_await Seconds(0.1f);

  skeAnim->Play("move", {.loop = true});
  ShakeBeforeLeaving(*object);
  SpecialEnemyHelper::Switch({dangerSign}, true);
  co_await Seconds(2.5f);
  SpecialEnemyHelper::Switch({dangerSign}, false);
  co_await Tween(object).InWorld().MoveYTo(object->WorldPosition().y - 20, 1).Ease(Ease::Linear);
  // Set directly, because ChangeState would call DieState and show an explosion for a captain that
  // merely left.
  state = EnemyState::Die;
  object->SetActive(false);  // which also ends its tweens, its mover and its skills' shooting
}

void CaptainBase::DieState() { SpecialEnemyHelper::Explode(*object, efxDie, "EnemyCaptain_Die"); }

}  // namespace game::captains
