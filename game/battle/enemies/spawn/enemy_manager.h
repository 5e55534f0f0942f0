// The battle's waves. It reads the level, fills a pool for every kind of enemy in it, and plays it:
// durations, their turns, announced waves, loose enemies, bosses, and the win.
//
//   "EnemyManager": { "chapter": "chapters/one" }
//
// It plays in the modes Chapter and Trial; in the others a spawner of game/battle/modes leads, and uses its
// pools, lists and spawning. It reports its progress through the events StartTurn, EnterTurn, ExitTurn,
// ShowNormalWarning, ShowBossWarning, LevelEnterWin and LevelWin. It begins when the ship has flown in.
#pragma once

#include "game/battle/enemies/level/chapter_set.h"
#include "game/battle/enemies/spawn/enemy_pool_manager.h"
#include "game/battle/enemies/spawn/live_list.h"
#include "game/battle/field/kills.h"
#include "game/core/singletons.h"

namespace game {

using engine::Event;
using engine::Routine;

class EnemyEntity;
class EnemyMovement;

class EnemyManager : public OSingeton<EnemyManager> {
 public:
  enum class ChapterState { Start, Playing, Boss, End };

  engine::ConfigRef<EnemyChapterRuntimeDataSO> chapter;
  std::vector<engine::ConfigRef<GameModeDataSO>> modes;  // of trials, by difficulty
  std::string whenRefused = "Home";                      // the scene to go to if the level can't be played

  // --- Of the level ---
  int level = 0;  // from 0
  GameModeDataSO modeData;
  engine::Asset<ChapterData> chapterDataCurrent;
  int durationIndex = 0;  // the one that runs, or the next one while a boss is fought
  ChapterState chapterState = ChapterState::Start;
  bool canSpawnEnemy = true;  // false pauses all spawn timers
  bool isPlaying = false;
  // A dead boss, but for the last, leaves a box; whoever opens that calls SetPlayingChapterState.
  bool waitsForBossBox = false;

  bool IsTrial() const { return isTrial; }
  const EnemyChapterRuntimeDataSO& GetChapterCurrent() const { return *chapter; }
  int GetDurationIndex() const { return durationIndex; }
  int DurationNumber() const;
  const DurationChapterData* GetDurationDataCurrent() const { return durationDataCurrent; }
  const TurnData* GetTurnDataCurrent() const { return turnDataCurrent; }  // the turn that was spawned last
  int GetTurnCurrentIndex() const { return turnCurrentIndex; }
  bool IsLastDuration() const { return durationIndex >= DurationNumber(); }
  float GetProcessChapter() const;  // 0 to 1
  bool HasSpawnRandomTrap() const { return modeData.HasAddTrap(); }

  Event<> onEnterDurationActions;
  Event<int, const DurationChapterData*> onEnterDurationEvent;  // with its index

  // An unfinished run goes on: with this duration, after so many turns.
  void GoOnFrom(int duration, int turns) { durationIndex = duration, turnCurrentIndex = turns - 1; }
  void SpawnChapterMode(engine::Asset<ChapterData> toPlay, const std::string& file);

  // --- For the ship, the run and bosses ---
  void StartShowEnemyLevel() { shipIsThere = true; }
  void SetPlayingChapterState();              // a boss is dead: after the last one the level goes on
  void StopSpawnEnemies();                    // cancels pending spawns
  static void FreezeAllEnemy(float seconds);  // in any battle

  // --- Who is alive. Turns wait for the main list; the other one only counts ---
  void AddToObjectRuntimeList(SceneObject& object, bool isMainList) { ListOf(isMainList).Add(object); }
  void RemoveInsideObjectRuntimeList(SceneObject& object, bool isMainList) {
    ListOf(isMainList).Remove(object);
  }
  const LiveList& EntityList() const { return mainList; }
  int AllEnemyCount() const { return mainList.Count() + otherList.Count(); }

  EnemyPoolManager poolInstance;
  // Spawns a turn; each repeat is scaled up by the difficulty. `turn` must outlive its enemies.
  void SpawnTurnEnemy(const TurnData& turn);
  // What an enemy or boss is cloned from. It is read once and kept.
  static const SceneObject& InitAEnemyTemplate(const engine::TemplateRef& source) { return *source; }
  // Reads all templates of a turn ahead, then calls back with it. One that can't be read is logged.
  void LoadAndSpawnEnemies(const TurnData* turn, engine::Callback<const TurnData*> onComplete) {
    Run(LoadTemplates(turn, std::move(onComplete)));
  }

  // --- For a spawner that leads in its place ---
  engine::Asset<LevelData> levelDataCurrent;  // the stage that is played
  bool IsLastWave() const;
  int GetEnemyNumberByTurnCurrent() const;
  int GetStoneNumberTurnCurrent() const;  // its meteorites
  float timeCanNextTurn = 0;              // seconds that the running turn may last
  float TurnTimeLeft() const;

  Routine FillPools(const LevelData& stage) { return FillPools(CountEnemies(stage)); }
  bool IsReadyToPlay() const { return shipIsThere && canSpawnEnemy; }
  bool IsSpawning() const;  // some enemy or trap still waits for its delay
  // The boss warning, and the wait until the boss may come.
  Routine WarnOfBoss();
  // The boss in the variant of the played difficulty; nullptr, with an error line, if there is none. The
  // death of the level's last one raises LastBossDied.
  SceneObject* PlaceBoss(const BossData& boss, bool isLast);
  Routine Win();                        // waits until the ship lives; LevelEnterWin, then LevelWin
  void WinAtOnce();                     // after LastBossDied, for whoever leaves the game in that moment
  void Lost();                          // stops all spawning and rules out a win
  void Refuse(const std::string& why);  // an error line, and back to the menus

  void Created() override;
  void Enabled() override;
  void Disabled() override;
  void Start() override;

 private:
  // --- Reading ---
  engine::Routine ReadLevel();
  void OrderTurns();
  void ChoosePathGroups();
  std::map<int, int> CountEnemies() const;  // by pool id: the most that are needed at once
  static std::map<int, int> CountEnemies(const LevelData& stage);
  Routine FillPools(std::map<int, int> counts);
  Routine LoadTemplates(const TurnData* turn, engine::Callback<const TurnData*> onComplete);
  Routine Prepare();

  // --- Playing ---
  Routine PlayLevel();
  void EnterDuration(const DurationChapterData& duration);
  Routine PlayTurns();
  Routine SpawnEnemy(const EnemyData& data, int timesPlayed, bool escorts);
  Routine SpawnTrap(const TrapData& data, int timesPlayed);
  Routine FightBoss(const DurationChapterData& duration);
  Routine ClearOut();
  void OnBossExploded(IEnemy* boss, Vec3);
  void LastBossDied();

  // --- Loose enemies ---
  Routine SpawnLooseEnemies();
  Routine SpawnWarning(const WarningTurnElementData& warning, float time);
  Routine KeepWarningEnemies(const WarningTurnElementData& warning);
  Routine SpawnLooseLater(const LooseEnemyData& data, Vec3 at);
  void SpawnGroup(const WarningTurnElementData& warning, const SpawnerGroupData& group);
  bool SpawnLoose(const LooseEnemyData& data, Vec3 at, bool isMainList);
  Vec3 PlaceFor(const LooseEnemyData& data);
  void Behave(EnemyMovement& movement, const LooseEnemyData& data);
  void Arm(SceneObject& enemy, const LooseEnemyData& data);

  // --- The diamond enemy, which comes in two of the durations ---
  void PlanDiamonds();
  void DurationBegan(int index, const DurationChapterData* duration);
  Routine VisitOfDiamond(int index, float length);

  void TurnBegan();
  const TurnData* RunningStageTurn() const;
  LiveList& ListOf(bool isMain) { return isMain ? mainList : otherList; }
  bool Plays() const;  // whether enemies may come: not between two durations, nor before the win

  bool isTrial = false, shipIsThere = false;
  double enteredDuration = 0, enteredTurn = 0, lastAutoSpawn = 0;
  int turnsInDuration = 0, turnCurrentIndex = -1;
  int bossesLeft = 0;   // of this wave: those that have not exploded yet
  int bossesAlive = 0;  // of this wave: those that have not died yet; a dead one still explodes for seconds
  // Pointers into the level's data, which is immutable.
  const DurationChapterData* durationDataCurrent = nullptr;
  const TurnData* turnDataCurrent = nullptr;
  std::vector<std::vector<const TurnData*>> order;  // in which the turns of each duration come
  std::unordered_map<const WarningTurnElementData*, engine::Asset<SpawnerGroupData>> groups;
  std::unordered_map<const TurnData*, int> timesSpawned;  // lookup only, never iterated
  // An enemy or trap that waits for its delay.
  struct Coming {
    engine::RunningRoutine routine;
    bool escorts;  // it escorts the boss
  };
  std::vector<Coming> spawnRoutineQueue;
  std::vector<engine::LifeRef<SceneObject>> escort;  // of the present boss
  LiveList mainList, otherList;
  std::array<int, 2> diamondDurations{-1, -1};
};

}  // namespace game
