// A captain: a large wave enemy that flies in, fires skill after skill, and plunges down the screen when its
// life time is over. This is the frame alone; those that fight derive from the two in cycles.h.
//
// Its record gives the fire level, the life time and the delay before the first skill in `otherDatas`.
#pragma once

#include <set>

#include "engine/skeleton/skeleton.h"
#include "game/battle/captains/captain_skill.h"
#include "game/battle/enemies/entity/enemy_entity.h"

namespace game::captains {

using engine::Routine;

enum class CaptainName { Null, Cap21, Cap22, Cap23, Cap24, Cap31, Cap32, Cap33, Cap34 };
ENUM_NAMES(CaptainName, Null, Cap21, Cap22, Cap23, Cap24, Cap31, Cap32, Cap33, Cap34);

class ICaptain {
 public:
  virtual ~ICaptain() = default;
  virtual void LoadConfig(const Floats& stats) = 0;  // reads the record's `extendDatas`
};

// A number from a level record, brought between 0 and `most` with a line in the log.
int WithinRange(const Component& reader, std::string_view what, int value, int most);
// The trembling before a captain's plunge.
void ShakeBeforeLeaving(SceneObject& captain);

class CaptainBase : public EnemyEntity {
 public:
  static constexpr int kHighestFireIndex = 2;

  // --- From its template ---
  CaptainName captainName = CaptainName::Null;  // a label only
  std::vector<CaptainSkill> captainSkills;
  TemplateRef efxDie;
  Ref<SceneObject> dangerSign, superEff;

  // --- Set at each spawn ---
  Ref<engine::Skeleton> skeAnim;
  int damage = 0, fireIndex = 0;
  float aliveTime = 0, attackDelay = 0;  // seconds
  bool isCaptainReadyAttack = false;     // the loads of all skills have ended

  void Setup(std::shared_ptr<const EnemyData> data,
             engine::Callback<EnemyEntity*> onDisappeared = {}) override;
  void ChangeState(EnemyState to);
  void DieAction() { object->SetActive(false); }
  void ShowSuperEffect();
  // Starts one skill, counted from 0, beside those that it chooses itself; nothing if it lacks that one.
  void StartSkill(int skill);

  // --- The steps of a captain's life ---
  void LoadAllSkill();
  void LoadSkill(int skill);  // once, however often it is called
  void TransformToAttack();   // begins its fight, unless it fights already
  void DieState();
  virtual Routine FlyOutState();  // to be run on it
  // Its own roaming, which some use in place of the mover's: from point to point over the upper half.
  void RandomMoveCaptain();
  void RotateToPlayerUpdate(float rotateSpeed);  // one tick's share of the turn to the ship

  void Enabled() override;
  void Update() override;

 protected:
  DeathHabits HowItDies() const override { return {.isQuiet = true}; }
  void FinishDeath() override { DieState(); }
  virtual Routine Fight() { co_return; }
  virtual Routine Skill(int /*skill*/) { co_return; }  // by its entry, from 0
  virtual int ReadFireIndex(const EnemyBaseData& record) const;

  const CaptainSkill& Entry(int skill) const { return captainSkills.at(skill); }
  int EntryCount() const { return static_cast<int>(captainSkills.size()); }
  virtual bool CanUse(int skill) const;  // its template is loaded
  // A random usable one from `first` to before `end`; none if there is none.
  std::optional<int> DrawSkill(int first, int end) const;
  void Shoot(int skill) { Shoot(skill, fireIndex); }
  void Shoot(int skill, int level);  // nothing, if the skill is not loaded
  virtual void PlayIdle() { skeAnim->Play("idle", {.loop = true}); }
  // Plays the animation and returns its seconds.
  float Animate(Name animation, const engine::PlayOptions& how);

  std::vector<Ref<CaptainSkillControl>> captainSkillControls;  // empty where a skill is not loaded
  bool isReadyToRandomMove = false;

 private:
  std::set<int> skillsToCome;  // skills whose loads have not ended
  engine::RunningRoutine fight;
  Vec2 v3NextPos, v3SpeedMove;
};

}  // namespace game::captains
