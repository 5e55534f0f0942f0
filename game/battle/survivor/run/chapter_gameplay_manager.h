// The chapter's run: counts kills, gold and experience, knows its clock and its level, and settles the
// outcome.
//
// The battle reports gains by int events (EventString::Kill, Experience, Gold); it notifies the screens by
// events of the same names without an argument. Only the first win or loss counts.
#pragma once

#include "game/battle/survivor/run/event_names.h"
#include "game/battle/survivor/run/gameplay_exp.h"
#include "game/core/singletons.h"
#include "game/state/chapter/chapter_saving_manager.h"
#include "game/state/chapter/run_result.h"

namespace game {

enum class GameplayState { Playing, Win, Lose };
ENUM_NAMES(GameplayState, Playing, Win, Lose);
using chapter::RunRewards;
using rewards::NewCurrency;

class ItemDropManagerBase;
class ShipSurvivorSkillManager;

class ChapterGameplayManager : public Singleton<ChapterGameplayManager> {
 public:
  static constexpr int kTurnSeconds = 60;
  static constexpr int kLongest = 900;  // seconds on the clock

  engine::ConfigRef<SO_GameplayExp> ExpSo;

  int EnemyKilled = 0, Gold = 0, Exp = 0, Level = 1;
  int Time = 0;             // whole seconds
  bool LockExp = false;     // gains of experience are ignored
  bool hasRevived = false;  // which a run allows once, also one that goes on
  GameplayState State = GameplayState::Playing;
  RunRewards DictRewardCollected, DictRewardFinish;
  engine::Event<> finished;  // raised once both reward maps are filled

  int CurrentMaxExp() const { return ExpSo->Threshold(Level); }
  int LastMaxExp() const { return ExpSo->Threshold(Level - 1); }
  // Progress to the next level, 0 to 1.
  float LevelProgress() const;
  int ChapterLevelPlaying() const;
  ItemDropManagerBase& DropManager() const;
  ShipSurvivorSkillManager& SkillManager() const;
  // It goes on from the continue save, which is written whenever a turn begins.
  bool IsRestored() const { return restored.has_value(); }

  void Created() override;
  void Start() override;

 private:
  static std::optional<int> TrialPlaying();  // its difficulty
  void KeepFirstRun() const;
  engine::Routine RestoreBuild();
  void EnterNewTurn();
  void DropBoxes();
  static std::vector<int> BoxesToOpen();
  void KeepOutcome();
  void KillEnemy(int number);
  void IncreaseGold(int value);
  void IncreaseExperience(int value);
  void TakeExpBooster();
  void TestLevelUp();
  void StartTime();
  void UpdateTimeCount();
  void LastWaveWin() { Finish(GameplayState::Win); }
  void Lose() { Finish(GameplayState::Lose); }
  void Finish(GameplayState outcome);
  chapter::RunResult ResultOf(bool won) const;
  bool Playing() const { return State == GameplayState::Playing; }

  bool started = false, hadFreeBox = false;
  int cardsDue = 0;                 // of levels whose skill the player has yet to pick
  float goldRest = 0, expRest = 0;  // what rounding has left of the gains so far
  std::optional<chapter::PlayingSaveData> restored;
  engine::RunningRoutine restoring;
};

}  // namespace game
