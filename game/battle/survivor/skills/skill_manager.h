// The character's build during a run: the skills that it owns with their controls, and the pool from which
// new ones are offered. There is one in a chapter or trial, and none elsewhere.
//
// A skill is offered up to level 5, and then is parked until the passive that lets it evolve is owned.
#pragma once

#include "game/battle/player/player.h"
#include "game/battle/survivor/skills/passive_effects.h"
#include "game/battle/survivor/skills/skill_control.h"
#include "game/battle/survivor/skills/skill_library.h"
#include "game/state/chapter/chapter_saving_manager.h"

namespace game {

class ChapterGameplayManager;

class ShipSurvivorSkillManager : public TessarSingleton<ShipSurvivorSkillManager> {
 public:
  static constexpr int kOrder = -10;  // it starts before the gear adds the weapon
  static constexpr int MaxActiveSkill = 6, MaxPassiveSkill = 6, kMaxDrones = 2;
  static constexpr int kTopLevel = 5;  // the highest level before a skill evolves

  using Control = SurvivorSkillControlAbstract;
  using Skills = std::vector<const Skill*>;
  using Weights = engine::OrderedMap<const Skill*, float>;

  Ref<BattleAnalyzer> battleAnalyzer;
  Ref<ApplySurvivorPassiveEffectToStatsHelper> applySurvivorPassiveEffectToStats;
  Ref<PlayerModelControl> playerModelControl;
  Ref<SceneObject> skillControlContainer;
  TemplateRef vfxDroneAppear, vfxDroneVanish;
  // How many skills of each kind act as evolved in super mode, and then how many of all that are left.
  int numWeaponMaxOnSuper = 1, numActiveSkillMaxOnSuper = 3, numDroneMaxOnSuper = 0,
      numActiveRandomMaxOnSuper = 2;
  const SurvivorSkillSOLibrary* skillLibrary = nullptr;  // the game's, unless another is set before it starts

  ChapterGameplayManager& Manager() const;  // the run

  // --- What is owned, in the order in which it came ---
  const engine::OrderedMap<const ActiveSkill*, Ref<Control>>& DictAllUsingActiveSkills() const {
    return actives;
  }
  const engine::OrderedMap<const PassiveSkill*, int>& DictPassiveSkills() const { return passives; }
  std::vector<Control*> ControlsOf(Skill::SkillType type) const;
  Control* ControlOf(const Skill& skill) const;  // none if it is not owned, or a passive
  int GetSkillLevel(const Skill& skill) const;   // Skill::kNotOwned if it is not
  bool Owns(const Skill& skill) const { return GetSkillLevel(skill) != Skill::kNotOwned; }
  WeaponRarity GetWeaponRarity(const WeaponSkill& weapon) const;
  bool IsMaxLevel(const Skill& skill) const { return GetSkillLevel(skill) >= kTopLevel; }
  bool IsEvolved(const Skill& skill) const;  // a passive is, at its top level
  bool QualifiedSkillToEvolve(const Skill& skill) const;

  // --- Changing the build. Adding what is owned does nothing, nor does changing what is not ---
  void LevelUpSkill(const Skill& skill);  // the player's pick
  // Raises it by one level, or adds it at the first; the pool stays as it is.
  void LevelUpActiveSkill(const ActiveSkill& skill);
  void LevelUpPassiveSkill(const PassiveSkill& passive);
  void AddActiveSkill(const ActiveSkill& skill, int initLevel);  // a drone's weight begins anew
  void AddDrone(const DroneSkill& drone, int initLevel);         // its weight stays as it is
  void AddWeaponSkill(const WeaponSkill& weapon, WeaponRarity rarity, int initLevel);
  void AddPassiveSkill(const PassiveSkill& passive, int initLevel);
  void SetPassiveSkillLevel(const PassiveSkill& passive, int level);
  void SetActiveSkillLevel(const ActiveSkill& skill, int level);
  void SetWeaponRarity(const WeaponSkill& weapon, WeaponRarity rarity);
  void RemovePassiveSkill(const PassiveSkill& passive);
  void RemoveActiveSkill(const ActiveSkill& skill);

  void ApplySuperAll();
  void RemoveySuperAll();
  void StartAutoTriggerAllSkill();
  void StopAutoTriggerAllSkill();

  // --- Draws, see skill_draws.cpp ---
  const Weights& Pool() const { return allSkillDict; }
  int GetSkillLeftToPick() const { return static_cast<int>(GetSkillSoLeftToPick().size()); }
  Skills GetSkillSoLeftToPick() const;  // those of the pool below their top level
  float SumToIndex(int index) const;    // of the weights up to that entry
  float SumDict() const { return SumToIndex(allSkillDict.Size() - 1); }
  void RandomOneSkill(Skills& drawn) const;    // adds a new one; all that are left, if fewer than three
  Skills RandomThreeSkill();                   // an offer; where fewer are left, it repeats them
  Skills RandomLuckyTrain(int num);            // grants them at once; fewer where the pool runs out
  const Skill* RandomOneSkillNoLimit() const;  // any of the pool, or none
  Skills RandomSixteenSkill() const;           // with repeats

  // --- The pool's upkeep. LevelUpSkill does it by itself ---
  void AddStartPassiveSkill();
  void LevelUpPassivePoint();              // weighs the passives by the run's level
  void CheckDroneSkillReachMaxCapacity();  // once all drone slots are full, no new drone is offered
  void CheckReachCapacitySkill();          // likewise for the other skills
  void CheckDict();  // parks skills that can't grow, and brings back those that can again
  void SortDict();   // heaviest first

  // --- The continue save. Skills that the catalog does not have are passed over ---
  void WriteSkills(chapter::PlayingSaveData& save) const;
  void AddContinueSkill(const chapter::PlayingSaveData& save);

  void Created() override;
  void Enabled() override;
  void Start() override;
  void Disabled() override;

 private:
  Control& MakeControl(const ActiveSkill& skill);
  void Begin(Control& control, int level);
  bool CharacterIsDead() const { return player && player->IsDead(); }

  void FillPool();
  void KeepPool();  // after every change of the build
  void DropUnowned(bool (*isOfKind)(const Skill&));
  bool CanBePicked(const Skill& skill) const { return !IsMaxLevel(skill) || QualifiedSkillToEvolve(skill); }
  const Skill& DrawByWeight() const;

  Ref<Player> player;  // none in a test without a ship
  engine::OrderedMap<const ActiveSkill*, Ref<Control>> actives;
  engine::OrderedMap<const PassiveSkill*, int> passives;
  Weights allSkillDict, unqualifiedSkillDict;  // the pool, heaviest first; and what is parked
};

}  // namespace game
