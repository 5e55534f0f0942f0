// The scripted bosses in the roster's tests. Their attacks overlap and have no states: each is known by what
// it shows.
#pragma once

#include "game/battle/bosses/red_assaulter/red_assaulter_boss.h"
#include "game/battle/bosses/scripted/enemy_part_boss.h"
#include "game/battle/enemies/movement/goto_pos.h"
#include "tests/game/battle/fight/roster.h"

namespace game::bosses {

// Adapts a scripted boss to the questions a Contender must answer; the bosses derived from it add
// their phases and attacks. It keeps a Ref to the boss and reads its state anew on each call, so
// nothing here can go stale.
template <class Boss>
struct ScriptedContender : Contender {
  Ref<Boss> boss;

  explicit ScriptedContender(Boss* boss) : boss(boss) {}
  bool IsReady() const override { return !boss->isBlockDamage; }
  float SecondsToOpenInARace() const override { return 7; }  // they have one entrance only
  // The word `template` is needed because the type of `boss->object` depends on Boss; without it
  // the compiler would read `<` as a comparison.
  void ExpectFitToFight() const override {
    EXPECT_TRUE(UIPosToWorld::IsInsideScreen(boss->object->WorldPosition())) << "it is far away";
    EXPECT_TRUE(boss->object->template GetBelow<Collider>()) << "nothing of it can be hit";
  }
  static bool AnyActive(const auto& objects) {
    return std::ranges::any_of(objects, [](auto& one) { return one->IsActive(); });
  }
};

// Fireballs, lasers, flames.
struct LycarusContender : ScriptedContender<BigBoss1> {
  using ScriptedContender::ScriptedContender;
  // The number behind trialModePlay is the index of the last phase: a value of 2 gives three
  // phases, 0 to 2.
  int Phases() const override { return static_cast<int>(GameManager::Instance()->trialModePlay) + 1; }
  int Phase() const override { return boss->transformIndex; }
  int Attacks() const override { return Phases(); }
  // Attack n joins in phase n and stays: in phase 1 attacks 0 and 1 are in use, attack 2 is not.
  bool Uses(int attack) const override { return attack <= Phase(); }
  bool MayBeForcedTo(int attack) const override { return Uses(attack); }
  bool Performs(int attack) const override {
    // Fireballs have no list in the boss, so they are looked up in the whole scene; the other two
    // attacks show in the boss's own lists.
    if (attack == 0) return !Objects().FindAll<KtGotoPosAndAction>().empty();
    return AnyActive(attack == 1 ? boss->preparePrefabs : boss->flameObjs);
  }
  void Force(int attack) override {
    if (attack == 0) boss->FireBall2();
    if (attack == 1) boss->ShotLaser();
    if (attack == 2) boss->Flame(true, true, false);
  }
};

// Its three guns, then the fan.
struct RedFalconContender : ScriptedContender<RedAssaulterBoss> {
  using ScriptedContender::ScriptedContender;
  // `attack` must be 0 to 2, since the array's index is unchecked; the callers test `attack < 3`
  // first. The array is a temporary, but the reference is to the controller its entry points to.
  ZedoShotCtrl& Guns(int attack) const {
    return *std::array{boss->atk1Guns, boss->atk2Guns, boss->atk3Guns}[attack];
  }
  int Phases() const override { return 1; }
  int Phase() const override { return 0; }
  int Attacks() const override { return 4; }
  bool Uses(int) const override { return true; }
  bool Performs(int attack) const override {
    return attack < 3 ? Guns(attack).Shooting() : AnyActive(boss->lines);
  }
  void Force(int attack) override {
    // Returning the void call leaves the method here, so a gun attack does not run the laser as
    // well.
    if (attack < 3) return Guns(attack).StartShotRoutine();
    boss->Run(boss->AttackLaser());
  }
};

}  // namespace game::bosses
