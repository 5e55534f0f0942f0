// A chapter level as its file in assets/levels describes it: durations that follow each other, each with its
// turns, its announced waves, its loose enemies and the boss that closes it.
//
//   const Asset<ChapterData> level = LoadNow<ChapterData>("one/1");
//
// Positions are world units. Enumerations stand in the files as numbers. A loaded level never changes.
#pragma once

#include "engine/math/ease.h"
#include "engine/object/math_values.h"
#include "game/battle/field/drops.h"
#include "game/battle/field/enemy_facts.h"

namespace game {

using Floats = std::vector<float>;

// The cap on every count in a level file: enemies of one batch or wave, bullets of one attack.
inline constexpr int kMostAtOnce = 500;

struct Vec3Custom : Vec3 {
  using Vec3::Vec3;
};
struct Vec2Custom : Vec2 {
  using Vec2::Vec2;
};
inline std::vector<Vec3> Revert(const std::vector<Vec3Custom>& points) {
  return {points.begin(), points.end()};
}

// --- Where an enemy flies ---

enum class MakeShieldType { Null, OnAllPath, HaveCooldown, ByDamage };
ENUM_NAMES(MakeShieldType, Null, OnAllPath, HaveCooldown, ByDamage);
enum class LoopType { Null, Loop, Pingpong };
ENUM_NAMES(LoopType, Null, Loop, Pingpong);
enum class MoveDoneActionType { Null, Disable, Explosion, ClearRotate };
ENUM_NAMES(MoveDoneActionType, Null, Disable, Explosion, ClearRotate);
enum class RandomMovementType { Default, RandomAndRushIn, RandomAndChase, Chase };
ENUM_NAMES(RandomMovementType, Default, RandomAndRushIn, RandomAndChase, Chase);
enum class RandomMoveType { InsideScreen, InsideCircle, Horizontal, Vertical };
ENUM_NAMES(RandomMoveType, InsideScreen, InsideCircle, Horizontal, Vertical);

struct RuntimeMovementDataSaving {               // one path
  engine::Ease moveEase = engine::Ease::Linear;  // linear: at an even speed from point to point; else a curve
  LoopType loopType = LoopType::Null;
  MoveDoneActionType doneAction = MoveDoneActionType::Null;
  float duration = 0;  // seconds
  std::vector<Vec3Custom> paths = {};
  int loopNumber = 1;
  MakeShieldType shieldType = MakeShieldType::Null;
  Floats shieldDatas = {};
  bool isFireAllPath = false;
  Floats fireAllPathVals = {};  // see EnemyAttack::SetFireAllPath
};

struct EnemyMovementData {
  Vec3Custom originPos = {};
  bool isStartTele = false;          // appears out of a gate at the second point of its first path
  bool runFromFirstPathPos = false;  // off: it flies in from where its template stands
  bool lookatPath = false;           // special enemies and captains turn along their way
  float offsetLookAt = 0;            // degrees
  bool onDieExp = false;             // explodes when it dies
  MakeShieldType makeShieldType = MakeShieldType::Null;
  Floats shieldDatas = {};
  bool usingRandomPath = false;  // roams after its first path, in place of the others
  Floats randomMoveDatas = {};   // see RoamingData
  Vec3Custom offsetRandom = {};
  std::optional<RuntimeMovementDataSaving> startMovePath = {};
  std::vector<RuntimeMovementDataSaving> runtimePaths = {};
  bool isLoopRuntimeMovement = false;
  float delayInLoopRuntimePath = 0;
  int expDamage = 0;  // stored only
};

enum class MilionBehaviourType {
  MoveAndDisable,
  MoveAndLoop,
  Looping,
  Chase,
  MoveStartAndRandom,
  MoveStartAndRandomAndRushIn,
  RandomInsideScreenAndRushIn,
  RandomOutsideScreenAndRushIn
};
ENUM_NAMES(MilionBehaviourType, MoveAndDisable, MoveAndLoop, Looping, Chase, MoveStartAndRandom,
           MoveStartAndRandomAndRushIn, RandomInsideScreenAndRushIn, RandomOutsideScreenAndRushIn);

// One of many that fly together: a single path, and what it does after it.
struct MilionEnemyMovementData {
  int enemyIndex = 0;
  std::vector<Vec3Custom> points = {};
  float duration = 0;
  float chaseSpeed = 0, chaseTime = 0;
  float movementSpeed = 1;
  MilionBehaviourType behaviour = MilionBehaviourType::MoveAndDisable;
  float delay = 0;  // before it flies its path again
  float rushinChaseRate = 0.2f;
  bool isExp = false;  // stored only
};
struct SpawnerGroupData {  // a path file: assets/levels/paths
  std::vector<MilionEnemyMovementData> datas = {};
};

// --- What spawns ---

struct EnemyBaseData {
  float spawnDelay = 0;  // seconds after its turn has begun
  float dropRatio = 0;   // percent
  DropBoosterType dropType = DropBoosterType::Random;
  int hp = 0, damage = 0;
  EnemyType enemyType = EnemyType::Normal;
  int skinIndex = 0;  // among the templates of its type
  bool isGolden = false;
  int element = 0;  // see BaseEnemy
  Floats expBulletDatas =
      {};                  // bullets that fly from its wreck: how many, gun, speed. Other lengths mean none
  Floats otherDatas = {};  // by kind: captains, containers
  std::vector<Vec3Custom> sortPosBeetle = {};
  Floats extendDatas = {};  // by kind: special enemies, elements
};
struct EnemyData {
  EnemyBaseData baseData;
  std::optional<EnemyMovementData> movementData = {};
  std::optional<MilionEnemyMovementData> milionEnemyData = {};  // used only without movementData
  bool isAddToEnemyList = true;                                 // its turn waits for it
};

enum class TrapType {
  Rocket,
  Meteorite,
  DeadlyChain,
  ProceduralSpawner,
  LaserStrike,
  MissileHive,
  CrystalBulletHell,
  CrystalOilPuddle,
  StarFall,
  DePowerRain,
  EMP,
  HostileDrone
};
ENUM_NAMES(TrapType, Rocket, Meteorite, DeadlyChain, ProceduralSpawner, LaserStrike, MissileHive,
           CrystalBulletHell, CrystalOilPuddle, StarFall, DePowerRain, EMP, HostileDrone);
struct TrapData {
  TrapType trapType = TrapType::Rocket;
  Vec3Custom pos = {};
  float angle = 0;
  int health = 0, damage = 0;
  float delay = 0, timeMove = 0, distanceAttack = 0;
  float dropRatio = 0;
  DropBoosterType dropType = DropBoosterType::Random;
  std::vector<int> paramsInt = {};
  Floats paramsFloat = {};
  std::vector<std::string> paramsString = {};
};

// Stored only, like all that uses it: what a boss may drop.
enum class DropItemType { Weapon, CoreEnergy, Armor, Chip, Random = 6 };
ENUM_NAMES(DropItemType, Weapon, CoreEnergy, Armor, Chip, Random);
enum class DropItemTier { TierA, TierS, TierSS, TierSSS, Random };
ENUM_NAMES(DropItemTier, TierA, TierS, TierSS, TierSSS, Random);
enum class DropItemRarity { Common, Rare, Epic, Mythical, Unique, Legendary, Immortal, Random };
ENUM_NAMES(DropItemRarity, Common, Rare, Epic, Mythical, Unique, Legendary, Immortal, Random);
struct DropEquipmentData {
  bool isDrop = false;
  DropItemType itemType = DropItemType::Weapon;
  DropItemTier itemTier = DropItemTier::TierA;
  DropItemRarity itemRarity = DropItemRarity::Common;
  int subType = 0;
};

struct BossData {
  int bossIndex = 0;
  int hp = 0;  // below 1 there is no boss
  int damage = 0;
  int hpBossMode = 0, damageBossMode = 0;
  int bossType = 0;
  std::optional<DropEquipmentData> dropEquipment = {};
  bool isDropStone = false;  // stored only
  int dropStoneType = 0;     // stored only: 1 to 10, or 0 for any
};

enum class TurnType { Base, Boss, Bonus };
ENUM_NAMES(TurnType, Base, Boss, Bonus);
enum class NextTurnType { KillAll, TimeOut };
ENUM_NAMES(NextTurnType, KillAll, TimeOut);

struct TurnData {
  int index = 0;               // its place in the file
  float timeOutNextTurn = 15;  // the next turn starts after these seconds, even if enemies are left
  bool showWaring = false;
  std::vector<EnemyData> baseEnemy, specialEnemy, captainEnemy;
  std::vector<TrapData> traps = {};
  // Only stages read these.
  TurnType turnType = TurnType::Base;
  NextTurnType nextTurnType = NextTurnType::KillAll;  // whether timeOutNextTurn counts
  bool showTransition = false;                        // a warp leads into it
  std::optional<BossData> bossData = {};              // of a boss turn
};

// How loose enemies shoot, fly and where they appear; a `...Rate` weighs two or three choices.
struct LooseEnemyData {
  int enemyIndex = 0;
  int hp = 0, damage = 0;
  float attackRate = 0;            // share of the enemies that shoot
  Vec3Custom attackTypeRate = {};  // straight, aimed, at the ship
  int bulletNumber = 1, wayNumber = 1, betweenAngle = 15;
  float bulletSpeed = 6, attackTimeCD = 5;
  Vec2Custom spawnArenaRate = {};         // on the screen, from its edges
  Vec3Custom behaviourMovementRate = {};  // roams, rushes in, chases
  float randomMovementSpeed = 1;
  float rushinChaseSpeed = 0, moveTime = 0, rushInChaseRate = 0;
};
struct AutoSpawnEnemyData : LooseEnemyData {
  float timeCD = 0;  // seconds between batches; 0: none come
  int minEnemy = 0, maxEnemy = 0;
};
enum class SpawnArenaType { InsideScreen, OutsideScreen };
ENUM_NAMES(SpawnArenaType, InsideScreen, OutsideScreen);
struct WarningTurnElementData : LooseEnemyData {
  std::optional<TurnData> customTurnData = {};
  int enemyNum = 0;            // at once, and as many are kept alive
  float duration = 0;          // for so many seconds
  std::string modelStrs = {};  // "3,5": one of these path files comes with it
  std::optional<SpawnerGroupData> modelLoadingData = {};
  SpawnArenaType arenaType = SpawnArenaType::InsideScreen;  // stored only: spawnArenaRate decides
};

// Stored only: a spawner of formations that no battle runs.
enum class RuntimeSpawnerAppearType { AfterTime, WhenEnterTurn, WhenEnemyFew };
ENUM_NAMES(RuntimeSpawnerAppearType, AfterTime, WhenEnterTurn, WhenEnemyFew);
enum class RuntimeSpawnerShapeType { Horizontal, Vertical, Circle };
ENUM_NAMES(RuntimeSpawnerShapeType, Horizontal, Vertical, Circle);
enum class RuntimeSpawnerMoveType { Linear, Random, RandomNoise };
ENUM_NAMES(RuntimeSpawnerMoveType, Linear, Random, RandomNoise);
struct RuntimeSpawnerData {
  int enemyTurnNumber = 0, turnNumber = 0;
  float duration = 0;
  RuntimeSpawnerShapeType shape = RuntimeSpawnerShapeType::Horizontal;
  Vec3Custom offset = {};
  RuntimeSpawnerMoveType moveType = RuntimeSpawnerMoveType::Linear;
};
struct SpawnerMilionData {
  int randomType = 50;
  RuntimeSpawnerAppearType appearType = RuntimeSpawnerAppearType::AfterTime;
  Vec2Custom timeCDSpawn{10, 20};
  std::string randomValue = {};
  RuntimeSpawnerData runtimeSpawner = {};
};

struct DurationChapterData {
  DurationChapterData() = default;
  explicit DurationChapterData(int duration) : duration(duration) {}
  int duration = 0;  // seconds
  std::optional<AutoSpawnEnemyData> autoSpawnData = {};
  std::optional<BossData> bossData = {};
  std::optional<TurnData> bossTurnData = {};  // comes with the boss
  bool isSequenceSpawn = false;               // off: its turns are shuffled once
  std::vector<TurnData> turns = {};           // repeated until the duration is over
  std::vector<int> warningTimes = {};         // seconds, one for each of warningTurns
  std::vector<WarningTurnElementData> warningTurns = {};
  int minNextWave = 0;  // stored only
  std::optional<SpawnerMilionData> spawnerData = {};
};
struct ChapterData {
  std::string name = "New Chapter";
  std::vector<DurationChapterData> durations = std::vector<DurationChapterData>(3, DurationChapterData(300));
};

// A stage of the wave modes, in assets/levels/stages: turns that are played once each.
struct LevelData {
  enum class LevelType { Base, Boss, Trap };
  LevelType levelType = LevelType::Base;
  std::vector<TurnData> turns;
  int shipReq = 0;  // a ship's index
};
ENUM_NAMES(LevelData::LevelType, Base, Boss, Trap);

// Lenient readers: unknown names are ignored, and null counts as missing.
ChapterData ReadChapter(engine::Json from);
SpawnerGroupData ReadPathGroup(engine::Json from);
LevelData ReadStage(engine::Json from);

}  // namespace game
