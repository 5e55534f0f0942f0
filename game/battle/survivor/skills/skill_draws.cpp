// The skill manager's pool: what is in it, how heavy each entry is, and the draws of offers and lucky trains.
#include "game/battle/survivor/run/chapter_gameplay_manager.h"
#include "game/battle/survivor/skills/skill_manager.h"
#include "game/core/util/random_utility.h"

namespace game {

using SkillManager = ShipSurvivorSkillManager;

namespace {
constexpr int kOfferedSkills = 3;

template <class... Values>
void LogPool(std::string_view pattern, const Values&... values) {
  engine::LogInfo("Skill pool: " + engine::Format(pattern, values...));
}
}  // namespace

ChapterGameplayManager& SkillManager::Manager() const { return *ChapterGameplayManager::Instance(); }

// --- The pool ---

void SkillManager::FillPool() {
  const auto weight = static_cast<float>(skillLibrary->activeBasePoint);
  for (const Skill* skill : skillLibrary->activeSkillSOs) allSkillDict[skill] = weight;
  const auto& drones = skillLibrary->droneSOs;
  // Drones share twice the weight of one active skill, within 1 to 10 each. With a base of 10,
  // four drones get 20 / 4 = 5 each, while a single one gets 10 instead of 20. An empty list never
  // reaches the division.
  for (const Skill* drone : drones)
    allSkillDict[drone] = std::clamp(weight * 2 / static_cast<float>(drones.size()), 1.f, 10.f);
}

// Once they have joined, some passive is always in the pool: those that are owned never leave it.
void SkillManager::AddStartPassiveSkill() {
  // One passive in the pool means that they have joined already; adding them again would reset
  // their weights.
  if (std::ranges::any_of(allSkillDict, [](const auto& entry) { return !entry.key->IsActiveSkill(); }))
    return;
  for (const Skill* passive : skillLibrary->passiveSkillSOs)
    allSkillDict[passive] = static_cast<float>(skillLibrary->passiveBasePoint.at(0));
}

// Weighs the passives by the range that the run's level falls in. With ranges 1-5, 6-10 and 11-15,
// level 12 is in the range at index 2 and takes passiveBasePoint at index 1. The first range
// changes nothing, as its passives join with the entry at index 0, and neither does a level
// outside all ranges.
void SkillManager::LevelUpPassivePoint() {
  const auto& ranges = skillLibrary->listLevel;
  const auto range = std::ranges::find_if(ranges, [level = Manager().Level](engine::IntRange one) {
    return one.from <= level && level <= one.to;
  });
  if (range != ranges.end() && range != ranges.begin()) {
    for (auto& [skill, weight] : allSkillDict) {
      if (!skill->IsActiveSkill())
        weight = static_cast<float>(skillLibrary->passiveBasePoint.at(range - ranges.begin() - 1));
    }
    LogPool("<color=green>---Level Up Passive Point---</color>");
  }
  SortDict();
}

// Sorting comes last because the checks before it remove and add entries, and the draws count on
// the heaviest being first.
void SkillManager::KeepPool() {
  CheckDroneSkillReachMaxCapacity();
  CheckReachCapacitySkill();
  CheckDict();
  SortDict();
}

void SkillManager::CheckDroneSkillReachMaxCapacity() {
  // Drones that are owned stay in the pool, so they can still level up when no new one fits.
  if (std::ssize(ControlsOf(Skill::SkillType::DRONE)) >= kMaxDrones)
    DropUnowned([](const Skill& skill) { return skill.IsDroneSkill(); });
}

void SkillManager::CheckReachCapacitySkill() {
  if (actives.Size() >= MaxActiveSkill) {
    // This kind takes in weapons and drones too, so full active slots also shut out new drones.
    DropUnowned([](const Skill& skill) { return skill.IsActiveSkill(); });
    LogPool("<color=red>Dict Active Count: {0}</color>", allSkillDict.Size());
  }
  if (passives.Size() >= MaxPassiveSkill) {
    DropUnowned([](const Skill& skill) { return !skill.IsActiveSkill(); });
    LogPool("<color=yellow>Dict Active Count: {0}</color>", allSkillDict.Size());
  }
}

void SkillManager::DropUnowned(bool (*isOfKind)(const Skill&)) {
  // Walks over a copy, because entries are removed from the pool itself on the way.
  for (const auto& [skill, weight] : Weights(allSkillDict)) {
    if (isOfKind(*skill) && !Owns(*skill)) allSkillDict.Remove(skill);
  }
}

// Moves skills between the pool and the parked ones: a skill that is evolved or can't be picked is
// parked, and it returns once neither holds. Passives in the pool are not judged, so even one at
// its top level stays there, and the draws have to filter it out.
void SkillManager::CheckDict() {
  const auto judge = [this](const Skill* skill, float weight) {
    const bool grows = !IsEvolved(*skill) && CanBePicked(*skill);
    Weights &to = grows ? allSkillDict : unqualifiedSkillDict,
            &from = grows ? unqualifiedSkillDict : allSkillDict;
    from.Remove(skill);
    // A skill that already stands in the target keeps the weight it has there.
    if (!to.Has(skill)) to[skill] = weight;
  };
  // The parked ones first: a restored weapon stands in both, and its parked weight is the true one.
  for (const auto& [skill, weight] : Weights(unqualifiedSkillDict)) judge(skill, weight);
  for (const auto& [skill, weight] : Weights(allSkillDict)) {
    if (skill->IsActiveSkill()) judge(skill, weight);
  }
}

void SkillManager::SortDict() {
  std::vector<Weights::Entry> entries(allSkillDict.begin(), allSkillDict.end());
  std::ranges::stable_sort(entries, std::greater(), &Weights::Entry::value);
  // The map is refilled in sorted order, since the draws go by position. The sort is stable, so
  // equal weights keep their order.
  allSkillDict.Clear();
  std::string all;
  for (const auto& [skill, weight] : entries) {
    allSkillDict[skill] = weight;
    all += engine::Format("{0}---{1} ", skill->assetName, weight);
  }
  LogPool("{0}", all);
}

// --- Draws ---

SkillManager::Skills SkillManager::GetSkillSoLeftToPick() const {
  // Keeps the pool's order, so after a sort the front is the heaviest skill that can still grow.
  Skills left;
  for (const auto& [skill, weight] : allSkillDict) {
    if (!IsMaxLevel(*skill)) left.push_back(skill);
  }
  return left;
}

float SkillManager::SumToIndex(int index) const {
  float sum = 0;
  // Includes the entry at index, and stops at the end of the pool. For weights 10, 5, 5, index 1
  // gives 15.
  for (int i = 0; i <= index && i < allSkillDict.Size(); ++i) sum += (allSkillDict.begin() + i)->value;
  return sum;
}

// The first entry, which is the heaviest, has one more unit of weight.
const Skill& SkillManager::DrawByWeight() const {
  // Weights 10, 5, 5 give a sum of 20 and a draw from 0 to 21. A draw of 12 lies above 10 and not
  // above 15, so it takes the second entry. Up to 10, or above 20, no entry in the loop matches
  // and the first is returned, which is where its extra unit comes from. The pool must not be
  // empty.
  const float sum = SumDict(), draw = Rules().Range(0.f, sum + 1);
  LogPool("{0}/<color=orange>{1}</color>", draw, sum);
  for (int i = 1; i < allSkillDict.Size(); ++i) {
    if (draw <= SumToIndex(i - 1) || draw > SumToIndex(i)) continue;
    const Skill& skill = *(allSkillDict.begin() + i)->key;
    LogPool("<color=orange>{0}</color>", skill.assetName);
    return skill;
  }
  return *allSkillDict.begin()->key;
}

// A draw that can't be taken is replaced by any that can, whatever its weight.
void SkillManager::RandomOneSkill(Skills& drawn) const {
  const Skills left = GetSkillSoLeftToPick();
  // Clears earlier draws as well, so an empty list tells the caller that nothing is left to level
  // up.
  if (left.empty()) return drawn.clear();
  // These are added without a look at what is already drawn, so one call may add two entries, and
  // repeated calls add the same skills again.
  if (std::ssize(left) < kOfferedSkills) {
    drawn.insert(drawn.end(), left.begin(), left.end());
    return;
  }
  const auto fits = [&](const Skill* skill) {
    // The pool can hold passives at their top level and skills drawn a moment ago, so a weighted
    // draw needs all three tests.
    return CanBePicked(*skill) && !IsEvolved(*skill) && std::ranges::count(drawn, skill) == 0;
  };
  if (const Skill* skill = &DrawByWeight(); fits(skill)) {
    LogPool("<color=green>Add Direct {0}</color>", skill->assetName);
    return drawn.push_back(skill);
  }
  LogPool("<color=red>Exist in Dict</color>");
  Skills others;
  for (const auto& [skill, weight] : allSkillDict) {
    if (fits(skill)) others.push_back(skill);
  }
  drawn.push_back(Rules().Pick(others));
  LogPool("<color=yellow>Add Sub {0}</color>", drawn.back()->assetName);
}

SkillManager::Skills SkillManager::RandomThreeSkill() {
  // Passives join when the run reaches the last level of the first range: with 1-5 as that range,
  // at level 5. The sort below then puts them in their place by weight.
  if (!skillLibrary->listLevel.empty() && Manager().Level >= skillLibrary->listLevel.front().to)
    AddStartPassiveSkill();
  SortDict();
  Skills drawn;
  for (int i = 0; i < kOfferedSkills; ++i) RandomOneSkill(drawn);
  return drawn;
}

// The i-th level-up goes to the i-th skill drawn. Where fewer than three are left, each draw adds all of
// them, so that a later one may have grown up since.
SkillManager::Skills SkillManager::RandomLuckyTrain(int num) {
  Skills drawn, granted;
  // Grants three at most, however large num is.
  for (int i = 0; i < std::min(num, kOfferedSkills); ++i) {
    RandomOneSkill(drawn);
    // Everything is at its top level; what was granted before is still returned.
    if (drawn.empty()) break;
    const bool grows = allSkillDict.Has(drawn[i]) && CanBePicked(*drawn[i]);
    // The list can't be empty here: RandomOneSkill has just run, and it would have cleared drawn
    // if nothing were left.
    granted.push_back(grows ? drawn[i] : GetSkillSoLeftToPick().front());
    // Levelled up inside the loop, so the next draw already sees the changed levels.
    LevelUpSkill(*granted.back());
  }
  return granted;
}

const Skill* SkillManager::RandomOneSkillNoLimit() const {
  // Every entry has the same chance, whatever its weight, and one at its top level may come up
  // too. Null when the pool is empty.
  return allSkillDict.Empty() ? nullptr : (allSkillDict.begin() + Rules().Below(allSkillDict.Size()))->key;
}

// Picks up to sixteen skills that can still grow, without regard to weight. The result is empty
// when none can.
SkillManager::Skills SkillManager::RandomSixteenSkill() const {
  Skills growing, drawn;
  for (const auto& [skill, weight] : allSkillDict) {
    if (!IsEvolved(*skill) && CanBePicked(*skill)) growing.push_back(skill);
  }
  while (!growing.empty() && drawn.size() < 16) drawn.push_back(Rules().Pick(growing));
  return drawn;
}

}  // namespace game
