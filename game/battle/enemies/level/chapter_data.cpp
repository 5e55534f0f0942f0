/*
 * Turns the JSON files of chapters, path groups and stages into the structs that battles read. The
 * descriptions tie members to keys, and the asset kinds at the end tie each struct to a folder and
 * a reader. A reader first strips nulls, then fills the struct; chapters and stages also get their
 * turns numbered, and chapters some of their counts bounded. All of this happens before the result
 * becomes const, so later code can rely on it.
 */
#include "game/battle/enemies/level/chapter_data.h"

#include "engine/asset/kind.h"

namespace game {

DESCRIBE(Vec3Custom, x, y, z);
DESCRIBE(Vec2Custom, x, y);
DESCRIBE(RuntimeMovementDataSaving, moveEase, loopType, doneAction, duration, paths, loopNumber, shieldType,
         shieldDatas, isFireAllPath, fireAllPathVals);
DESCRIBE(EnemyMovementData, originPos, isStartTele, runFromFirstPathPos, lookatPath, offsetLookAt, onDieExp,
         makeShieldType, shieldDatas, usingRandomPath, randomMoveDatas, offsetRandom, startMovePath,
         runtimePaths, isLoopRuntimeMovement, delayInLoopRuntimePath, expDamage);
// Each pair gives a member and its key in the files. The keys must keep their exact spelling,
// mixed case included ("delay" beside "Duration"): unknown names are ignored, so a changed key
// would quietly leave the member at its default.
DESCRIBE_STORED(MilionEnemyMovementData, (enemyIndex, "EnemyIndex"), (points, "Points"),
                (duration, "Duration"), (chaseSpeed, "ChaseSpeed"), (chaseTime, "ChaseTime"),
                (movementSpeed, "MovementSpeed"), (behaviour, "Behaviour"), (delay, "delay"),
                (rushinChaseRate, "rushinChaseRate"), (isExp, "IsExp"));
DESCRIBE_STORED(SpawnerGroupData, (datas, "Datas"));
DESCRIBE(EnemyBaseData, spawnDelay, dropRatio, dropType, hp, damage, enemyType, skinIndex, isGolden, element,
         expBulletDatas, otherDatas, sortPosBeetle, extendDatas);
DESCRIBE(EnemyData, baseData, movementData, milionEnemyData, isAddToEnemyList);
DESCRIBE(TrapData, trapType, pos, angle, health, damage, delay, timeMove, distanceAttack, dropRatio, dropType,
         paramsInt, paramsFloat, paramsString);
DESCRIBE(DropEquipmentData, isDrop, itemType, itemTier, itemRarity, subType);
DESCRIBE(BossData, bossIndex, hp, damage, hpBossMode, damageBossMode, bossType, dropEquipment, isDropStone,
         dropStoneType);
// The member index is left out on purpose of this list: it comes from a turn's position, not from
// the file.
DESCRIBE(TurnData, timeOutNextTurn, showWaring, baseEnemy, specialEnemy, captainEnemy, traps, turnType,
         nextTurnType, showTransition, bossData);

// What both kinds of loose enemies have; only the key of their bullets' speed differs.
#define LOOSE_ENEMY(SpeedKey)                                                                       \
  (enemyIndex, "enemyIndex"), (hp, "HP"), (damage, "Damage"), (attackRate, "AttackRate"),           \
      (attackTypeRate, "AttackTypeRate"), (bulletNumber, "BulletNumber"), (wayNumber, "WayNumber"), \
      (betweenAngle, "BetweenAngle"), (bulletSpeed, SpeedKey), (attackTimeCD, "AttackTimeCD"),      \
      (spawnArenaRate, "SpawnArenaRate"), (behaviourMovementRate, "BehaviourMovementRate"),         \
      (randomMovementSpeed, "RandomMovementSpeed"), (rushinChaseSpeed, "RushinChaseSpeed"),         \
      (moveTime, "MoveTime"), (rushInChaseRate, "RushInChaseRate")
// The same member bulletSpeed is read from "BulletSpeed" here and from "Speed" in a warning turn,
// which is why the macro takes the key.
DESCRIBE_STORED(AutoSpawnEnemyData, LOOSE_ENEMY("BulletSpeed"), (timeCD, "TimeCD"), (minEnemy, "MinEnemy"),
                (maxEnemy, "MaxEnemy"));
DESCRIBE_STORED(WarningTurnElementData, LOOSE_ENEMY("Speed"), (customTurnData, "customTurnData"),
                (enemyNum, "enemyNum"), (duration, "duration"), (modelStrs, "ModelStrs"),
                (modelLoadingData, "ModelLoadingData"), (arenaType, "arenaType"));
DESCRIBE_STORED(RuntimeSpawnerData, (enemyTurnNumber, "EnemyTurnNumber"), (turnNumber, "TurnNumber"),
                (duration, "Duration"), (shape, "Shape"), (offset, "Offset"), (moveType, "MoveType"));
DESCRIBE_STORED(SpawnerMilionData, (randomType, "RandomType"), (appearType, "AppearType"),
                (timeCDSpawn, "TimeCDSpawn"), (randomValue, "RandomValue"),
                (runtimeSpawner, "RuntimeSpawner"));

DESCRIBE_STORED(DurationChapterData, (duration, "Duration"), (autoSpawnData, "AutoSpawnData"),
                (bossData, "BossData"), (bossTurnData, "BossTurnData"), (isSequenceSpawn, "IsSequenceSpawn"),
                (turns, "Turns"), (warningTimes, "WarningTimes"), (warningTurns, "WarningTurns"),
                (minNextWave, "MinNextWave"), (spawnerData, "SpawnerData"));
DESCRIBE_STORED(ChapterData, (name, "Name"), (durations, "Durations"));
DESCRIBE(LevelData, levelType, turns, shipReq);

namespace {

// Works through the whole tree and drops map entries that are null, so that their members keep the
// defaults from the header. A null that is itself an item of a list stays, and the items after it
// keep their positions.
void RemoveNulls(engine::Json& json) {
  if (json.IsList()) {
    for (engine::Json& item : json.Items()) RemoveNulls(item);
  } else if (json.IsMap()) {
    // The keys are gathered first and removed after the loop, because removing a member while
    // iterating over the map could upset the iteration.
    std::vector<std::string> nulls;
    for (auto& [key, value] : json.Members()) {
      if (value.IsNull()) nulls.push_back(key);
      RemoveNulls(value);
    }
    for (const std::string& key : nulls) json.Members().Remove(key);
  }
}

// Forces a count from a file into 0 to kMostAtOnce: -3 becomes 0 and 900 becomes 500.
void Bound(int& count) { count = std::clamp(count, 0, kMostAtOnce); }

// The name given when loading is the path below the folder, without the ending: "one/1" is read
// from levels/one/1.json. The result is shared as const, so its holders can't change it for one
// another.
const engine::AssetKind<ChapterData> levels{
    {.folder = "levels", .ending = ".json", .read = [](const engine::AssetFile& file) {
       return std::make_shared<const ChapterData>(ReadChapter(file.Parse()));
     }}};
const engine::AssetKind<SpawnerGroupData> paths{
    {.folder = "levels/paths", .ending = ".json", .read = [](const engine::AssetFile& file) {
       return std::make_shared<const SpawnerGroupData>(ReadPathGroup(file.Parse()));
     }}};
const engine::AssetKind<LevelData> stages{
    {.folder = "levels/stages", .ending = ".json", .read = [](const engine::AssetFile& file) {
       return std::make_shared<const LevelData>(ReadStage(file.Parse()));
     }}};

}  // namespace

ChapterData ReadChapter(engine::Json from) {
  RemoveNulls(from);
  ChapterData chapter = engine::ReadAs<ChapterData>(from);
  for (DurationChapterData& duration : chapter.durations) {
    // Keeps a turn's place in the file even after the turns are shuffled; the third turn gets 2.
    // Turns outside this list, such as bossTurnData, stay at 0.
    for (size_t i = 0; i < duration.turns.size(); ++i) duration.turns[i].index = static_cast<int>(i);
    // Loose enemies are optional, so the bounds apply only where the file has them.
    if (auto& loose = duration.autoSpawnData) Bound(loose->minEnemy), Bound(loose->maxEnemy);
    for (WarningTurnElementData& warning : duration.warningTurns) Bound(warning.enemyNum);
  }
  return chapter;
}
SpawnerGroupData ReadPathGroup(engine::Json from) {
  RemoveNulls(from);
  return engine::ReadAs<SpawnerGroupData>(from);
}
LevelData ReadStage(engine::Json from) {
  RemoveNulls(from);
  LevelData stage = engine::ReadAs<LevelData>(from);
  // Counts from 0 within the stage, as in ReadChapter.
  for (size_t i = 0; i < stage.turns.size(); ++i) stage.turns[i].index = static_cast<int>(i);
  return stage;
}

}  // namespace game
