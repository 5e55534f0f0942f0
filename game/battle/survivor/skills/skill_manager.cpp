/*
 * Holds the skills a ship has during a run, and turns picks, direct additions and saved data into
 * running controls and passive effects. An active skill goes through MakeControl, which clones its
 * control and enters it in actives, and then through Begin, which sets the level and starts it
 * unless the ship is dead. A passive is just a level in passives, which a helper applies to the
 * stats. LevelUpSkill and AddContinueSkill end with KeepPool, so that the weights are tended after
 * the build has changed. Created has to run first, because it sets the catalog and the player that
 * the other methods read.
 */
#include "game/battle/survivor/skills/skill_manager.h"

#include "game/battle/survivor/run/event_names.h"
#include "game/battle/survivor/skills/apply_equipment.h"
#include "game/core/game_event_manager.h"
#include "game/core/util/random_utility.h"

namespace game {

using SkillManager = ShipSurvivorSkillManager;

DESCRIBE(ShipSurvivorSkillManager, battleAnalyzer, applySurvivorPassiveEffectToStats, playerModelControl,
         skillControlContainer, vfxDroneAppear, vfxDroneVanish, numWeaponMaxOnSuper, numActiveSkillMaxOnSuper,
         numDroneMaxOnSuper, numActiveRandomMaxOnSuper);

// --- Its life ---

void SkillManager::Created() {
  TessarSingleton::Created();
  Instance();  // from now on it is known to exist
  skillLibrary = &SurvivorSkillSOLibrary::Get();
  GameEventManager::StartListening(EventString::LevelUp, this, &SkillManager::LevelUpPassivePoint);
  player = object->GetAbove<Player>();
  // The catalog and the level-up listener are set above this return, so they are in place even
  // without a ship; only the super mode needs its controller.
  if (!player) return;
  auto* controller = player->Get<PlayerController>();
  controller->StartSuperModeEvent.Add(this, &SkillManager::ApplySuperAll);
  controller->endSuperMode.Add(this, &SkillManager::RemoveySuperAll);
}

void SkillManager::Enabled() {
  // CharacterIsDead is false without a player, so the skills then start at once. If the ship is
  // dead, they stay stopped until ReviveAction.
  CharacterIsDead() ? StopAutoTriggerAllSkill() : StartAutoTriggerAllSkill();
  if (!player) return;
  player->ReviveAction.Add(this, &SkillManager::StartAutoTriggerAllSkill);
  player->DieAction.Add(this, &SkillManager::StopAutoTriggerAllSkill);
}

void SkillManager::Start() {
  playerModelControl->SetUp();
  SurvivorGameplayStatistic::Instance()->SetUp();
  FillPool();
}

void SkillManager::Disabled() {
  // While the application closes, the controls are left untouched. The handlers below are removed
  // in either case, which pairs with Enabled and keeps a second enabling from adding them twice.
  if (!engine::App().Closing()) StopAutoTriggerAllSkill();
  if (!player) return;
  player->ReviveAction.RemoveOwner(this);
  player->DieAction.RemoveOwner(this);
}

void SkillManager::StartAutoTriggerAllSkill() {
  for (const auto& [skill, control] : actives) control->StartAutoTriggerSkill();
}

void SkillManager::StopAutoTriggerAllSkill() {
  for (const auto& [skill, control] : actives) {
    control->StopAutoTriggerSkill();
    control->CancelSkill();
  }
}

// --- What is owned ---

SkillManager::Control* SkillManager::ControlOf(const Skill& skill) const {
  // For a passive the cast gives null, and null is never a key of actives, so the search finds
  // nothing.
  const Ref<Control>* control = actives.Find(dynamic_cast<const ActiveSkill*>(&skill));
  return control ? control->Get() : nullptr;
}

std::vector<SkillManager::Control*> SkillManager::ControlsOf(Skill::SkillType type) const {
  std::vector<Control*> controls;
  for (const auto& [skill, control] : actives) {
    if (skill->Type() == type) controls.push_back(control.Get());
  }
  return controls;
}

int SkillManager::GetSkillLevel(const Skill& skill) const {
  if (const Control* control = ControlOf(skill)) return control->RealLevel();
  const int* level = passives.Find(dynamic_cast<const PassiveSkill*>(&skill));
  return level ? *level : Skill::kNotOwned;
}

// COMMON is also the answer for a weapon that is not owned; a caller that must tell the two apart
// has to ask Owns.
WeaponRarity SkillManager::GetWeaponRarity(const WeaponSkill& weapon) const {
  Control* control = ControlOf(weapon);
  return control ? control->As<SurvivorWeaponControlAbstract>()->rarity : WeaponRarity::COMMON;
}

bool SkillManager::IsEvolved(const Skill& skill) const {
  return skill.IsActiveSkill() ? ActiveSkill::IsEvolved(GetSkillLevel(skill)) : IsMaxLevel(skill);
}

// The order of the tests matters. A drone at level 5 qualifies without a passive. A passive at
// level 5 counts as evolved and leaves at the third test, so only active skills reach the cast
// below.
bool SkillManager::QualifiedSkillToEvolve(const Skill& skill) const {
  if (!IsMaxLevel(skill)) return false;
  if (skill.IsDroneSkill()) return true;
  if (IsEvolved(skill)) return false;
  const PassiveSkill* passive =
      skillLibrary->GetRequiredPassiveSkillForEvolved(static_cast<const ActiveSkill&>(skill));
  return passive && Owns(*passive);
}

// --- Changing the build ---

void SkillManager::LevelUpSkill(const Skill& skill) {
  if (const auto* active = dynamic_cast<const ActiveSkill*>(&skill)) {
    // The points are looked up by the level before the pick, so this must precede
    // LevelUpActiveSkill: a pick that takes a skill from 2 to 3 adds AddPointAt(2).
    allSkillDict[&skill] += static_cast<float>(skillLibrary->AddPointAt(GetSkillLevel(skill)));
    LevelUpActiveSkill(*active);
  } else {
    LevelUpPassiveSkill(static_cast<const PassiveSkill&>(skill));
  }
  KeepPool();
}

void SkillManager::LevelUpActiveSkill(const ActiveSkill& skill) {
  Owns(skill) ? ControlOf(skill)->LevelUp() : AddActiveSkill(skill, 1);
}

void SkillManager::LevelUpPassiveSkill(const PassiveSkill& passive) {
  Owns(passive) ? SetPassiveSkillLevel(passive, GetSkillLevel(passive) + 1) : AddPassiveSkill(passive, 1);
}

// Callers check Owns first, since a second control for the same skill would replace the entry of
// the first in actives. The new control has no level yet; Begin must follow.
SkillManager::Control& SkillManager::MakeControl(const ActiveSkill& skill) {
  // A drone places itself.
  const engine::Placement where =
      skill.IsDroneSkill()
          ? engine::Placement()
          : engine::Placement{.parent = skillControlContainer.Get(), .position = Vec3(), .angle = 0};
  Control& control = *engine::Clone(*skill.Control(), where).Get<Control>();
  actives[&skill] = &control;
  control.SetUp(skill, *battleAnalyzer, *GameplaySurvivorStatsAndBuffs::Instance(), *playerModelControl);
  return control;
}

// The level is set before triggering starts. A skill added while the ship is dead stays idle, and
// StartAutoTriggerAllSkill starts it on revival, because it is already in actives.
void SkillManager::Begin(Control& control, int level) {
  control.SetLevel(level);
  if (!CharacterIsDead()) control.StartAutoTriggerSkill();
}

void SkillManager::AddActiveSkill(const ActiveSkill& skill, int initLevel) {
  if (skill.IsWeaponSkill())
    return AddWeaponSkill(static_cast<const WeaponSkill&>(skill), WeaponRarity::COMMON, initLevel);
  if (skill.IsDroneSkill()) {
    AddDrone(static_cast<const DroneSkill&>(skill), initLevel);
    // Comes after AddDrone so that GetSkillLevel sees the new level. The weight is assigned, not
    // added to, which replaces what LevelUpSkill has just added: with a base of 10 and 4 points
    // for level 1, a new drone weighs 14.
    allSkillDict[&skill] =
        static_cast<float>(skillLibrary->activeBasePoint + skillLibrary->AddPointAt(GetSkillLevel(skill)));
  } else if (!Owns(skill)) {
    Begin(MakeControl(skill), initLevel);
  }
}

void SkillManager::AddDrone(const DroneSkill& drone, int initLevel) {
  if (Owns(drone)) return;
  Control& control = MakeControl(drone);
  Begin(control, initLevel);
  PlayEffect(vfxDroneAppear, control.Position());
}

void SkillManager::AddWeaponSkill(const WeaponSkill& weapon, WeaponRarity rarity, int initLevel) {
  if (Owns(weapon)) return;
  auto& control = *MakeControl(weapon).As<SurvivorWeaponControlAbstract>();
  control.SetRarity(rarity);
  // LowestLevel is asked only after SetRarity, so that the floor is the one in force with this
  // rarity. An initLevel of 1 with a floor of 3 starts the weapon at 3.
  Begin(control, std::max(initLevel, control.LowestLevel()));
  // A weight that is already there, restored from a save or just raised by LevelUpSkill, is kept.
  // The key type is spelled out because the pool is keyed by the base class pointer.
  if (!allSkillDict.Has<const Skill*>(&weapon))
    allSkillDict[&weapon] = static_cast<float>(skillLibrary->activeBasePoint);
}

void SkillManager::AddPassiveSkill(const PassiveSkill& passive, int initLevel) {
  if (Owns(passive)) return;
  // The entry must exist before SetPassiveSkillLevel is called, which returns early for a passive
  // that is not owned and would then apply no effect.
  passives[&passive] = initLevel;
  SetPassiveSkillLevel(passive, initLevel);
}

void SkillManager::SetPassiveSkillLevel(const PassiveSkill& passive, int level) {
  if (!Owns(passive)) return;
  passives[&passive] = level;
  applySurvivorPassiveEffectToStats->Apply(passive, level);
}

// Touches neither the weights nor the pool; KeepPool is not run here, as it is after LevelUpSkill.
void SkillManager::SetActiveSkillLevel(const ActiveSkill& skill, int level) {
  if (Control* control = ControlOf(skill)) control->SetLevel(level);
}

void SkillManager::SetWeaponRarity(const WeaponSkill& weapon, WeaponRarity rarity) {
  if (!Owns(weapon)) return;
  auto& control = *ControlOf(weapon)->As<SurvivorWeaponControlAbstract>();
  control.SetRarity(rarity);
  // A new rarity can lift the level but never lowers it: with a floor of 3, a weapon at level 2
  // goes to 3 and one at 4 stays there.
  if (control.RealLevel() < control.LowestLevel()) control.SetLevel(control.LowestLevel());
}

void SkillManager::RemovePassiveSkill(const PassiveSkill& passive) {
  // Remove tells whether there was an entry, so the effect is taken off the stats only for a
  // passive that was owned.
  if (passives.Remove(&passive)) applySurvivorPassiveEffectToStats->Remove(passive);
}

// The control is stopped and its position read while its object still exists; the entry in actives
// goes after that. Both weight maps forget the skill too, whether it was on offer or parked.
void SkillManager::RemoveActiveSkill(const ActiveSkill& skill) {
  Control* control = ControlOf(skill);
  if (!control) return;
  control->CancelSkill();
  control->StopAutoTriggerSkill();
  if (skill.IsDroneSkill()) PlayEffect(vfxDroneVanish, control->Position());
  control->OnBeforeDestroy();
  Destroy(*control->object);
  actives.Remove(&skill);
  allSkillDict.Remove<const Skill*>(&skill);
  unqualifiedSkillDict.Remove<const Skill*>(&skill);
}

// --- Super mode ---

namespace {

// Shuffles the list and takes from its end until so many are in super mode. The last one taken stays in it.
void EnterSuperModeAmong(std::vector<SurvivorSkillControlAbstract*>& controls, int most) {
  Rules().Shuffle(controls);
  for (int entered = 0; entered < most && !controls.empty();) {
    // Evolved controls are taken off the list without being counted, so they use up no place. If
    // the list runs out first, fewer than the wanted number enter; if that number is 0, the list
    // is only shuffled.
    if (!ActiveSkill::IsEvolved(controls.back()->RealLevel())) {
      controls.back()->EnterSuperMode();
      if (++entered == most) return;
    }
    controls.pop_back();
  }
}

}  // namespace

void SkillManager::ApplySuperAll() {
  using enum Skill::SkillType;
  std::vector<Control*> rest;
  // Each kind has its own quota, and what its draw leaves in the list goes to rest for the last,
  // mixed draw. With the default drone quota of 0, drones can enter only through that one. The
  // choice is made once, so a skill added later in super mode does not enter it.
  for (const auto& [type, most] : {std::pair{WEAPON, numWeaponMaxOnSuper},
                                   {ACTIVE, numActiveSkillMaxOnSuper},
                                   {DRONE, numDroneMaxOnSuper}}) {
    std::vector<Control*> controls = ControlsOf(type);
    EnterSuperModeAmong(controls, most);
    rest.insert(rest.end(), controls.begin(), controls.end());
  }
  EnterSuperModeAmong(rest, numActiveRandomMaxOnSuper);
}

void SkillManager::RemoveySuperAll() {
  // Also reaches controls that never entered super mode, so ExitSuperMode has to cope with that.
  for (const auto& [skill, control] : actives) control->ExitSuperMode();
}

// --- The continue save ---

void SkillManager::WriteSkills(chapter::PlayingSaveData& save) const {
  // Skills are saved by asset name, since pointers mean nothing in another session. The emplace
  // makes an empty map count as saved, which AddContinueSkill tells apart from one that is absent.
  const auto byName = [](const auto& skills, auto& saved, auto valueOf) {
    saved.emplace();
    for (const auto& [skill, value] : skills) (*saved)[skill->assetName] = valueOf(value);
  };
  byName(actives, save.dictAllUsingActiveSkills,
         [](const Ref<Control>& control) { return control->RealLevel(); });
  byName(passives, save.dictPassiveSkills, std::identity());
  byName(allSkillDict, save.allSkillDict, std::identity());
  byName(unqualifiedSkillDict, save.unqualifiedSkillDict, std::identity());
}

void SkillManager::AddContinueSkill(const chapter::PlayingSaveData& save) {
  const auto eachKnown = [this](const auto& saved, auto take) {
    if (!saved) return;
    for (const auto& [name, value] : *saved) {
      if (const Skill* skill = skillLibrary->Find(name)) take(*skill, value);
    }
  };
  // A save without a pool keeps the present one, while a saved pool replaces it, even if empty.
  // The weights are restored before the skills because AddWeaponSkill keeps a weight it finds.
  if (save.allSkillDict) allSkillDict.Clear();
  unqualifiedSkillDict.Clear();
  // A negative weight becomes 0, as the draws go by running sums of the weights, which must not
  // fall.
  eachKnown(save.allSkillDict,
            [&](const Skill& skill, float weight) { allSkillDict[&skill] = std::max(weight, 0.f); });
  eachKnown(save.unqualifiedSkillDict,
            [&](const Skill& skill, float weight) { unqualifiedSkillDict[&skill] = std::max(weight, 0.f); });
  eachKnown(save.dictAllUsingActiveSkills, [&](const Skill& skill, int level) {
    // Saved levels are forced into range, so 0 becomes 1 and anything above MAX_LEVEL becomes
    // MAX_LEVEL.
    level = std::clamp(level, 1, ActiveSkill::MAX_LEVEL);
    // Passes over a passive listed among the actives, which would make the cast below invalid, and
    // whatever comes once six actives are owned.
    if (!skill.IsActiveSkill() || actives.Size() >= MaxActiveSkill) return;
    const auto* weapon = dynamic_cast<const WeaponSkill*>(&skill);
    // WriteSkills stores no rarity, so it is asked for anew here; its floor may raise the saved
    // level.
    weapon ? AddWeaponSkill(*weapon, WornRarityOf(*weapon), level)
           : AddActiveSkill(static_cast<const ActiveSkill&>(skill), level);
  });
  eachKnown(save.dictPassiveSkills, [&](const Skill& skill, int level) {
    if (skill.IsActiveSkill() || passives.Size() >= MaxPassiveSkill) return;
    AddPassiveSkill(static_cast<const PassiveSkill&>(skill), std::clamp(level, 1, PassiveSkill::MAX_LEVEL));
  });
  // Runs once at the end, when the whole build is back.
  KeepPool();
}

}  // namespace game
