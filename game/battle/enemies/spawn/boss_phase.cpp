// How a duration ends with its boss: what is left of the last turn is cleared away, the boss comes with an
// escort of its own, and the level waits until it is dead.
#include "engine/asset/assets.h"
#include "engine/skeleton/skeleton.h"
#include "game/app/game_manager.h"
#include "game/battle/enemies/damage/boss_health_bar.h"
#include "game/battle/enemies/entity/enemy_entity.h"
#include "game/battle/enemies/spawn/boss_template.h"
#include "game/battle/enemies/spawn/enemy_manager.h"
#include "game/battle/field/boss_setup.h"
#include "game/battle/field/enemy_bullets.h"
#include "game/battle/field/event_names.h"
#include "game/battle/field/holds.h"
#include "game/core/game_event_manager.h"
#include "game/core/time/time_control.h"

namespace game {

using engine::Seconds;

namespace {
// The warning ends half a second before the clearing, so the first boss can already be there when
// ClearOut sweeps the field.
constexpr float kClearedAfter = 5, kWarned = 4.5f, kBetweenTwins = 10;  // seconds
}

// Picks the list by difficulty, with values outside 0 to 2 held to the nearest. An index outside
// that list gives an empty reference, which callers have to check.
TemplateRef BossTemplateOf(const EnemyManager& enemies, const BossData& boss) {
  const auto& chapter = *enemies.chapter;
  const std::array byDifficulty{&chapter.bosses, &chapter.bossesHard, &chapter.bossesCrazy};
  const auto& all = *byDifficulty[std::clamp(static_cast<int>(GameManager::Instance()->trialModePlay), 0, 2)];
  return boss.bossIndex >= 0 && boss.bossIndex < std::ssize(all) ? all[boss.bossIndex] : TemplateRef();
}

// Loads in a chain, because each step learns its names from the one before: the template names the
// skeletons, and their slots name the pictures. A failed read just ends its branch.
void PreloadBoss(EnemyManager& enemies, const BossData& boss) {
  const auto readPictures = [](const engine::Asset<engine::SkeletonData>& read) {
    if (!read) return;
    for (const engine::SlotData& slot : read->slots) engine::Pictures::ReadAhead(slot.region.picture.name);
  };
  const auto readSkeletons = [&enemies, readPictures](const engine::Asset<engine::Template>& read) {
    if (!read) return;
    for (const engine::Skeleton* body : read->Root().AllBelow<engine::Skeleton>(true)) {
      if (body->skeleton)
        engine::LoadAsset<engine::SkeletonData>(body->skeleton.name.Text(), {&enemies, readPictures});
    }
  };
  if (const TemplateRef source = BossTemplateOf(enemies, boss))
    engine::LoadAsset<engine::Template>(source.Key(), {&enemies, readSkeletons});
}

Routine EnemyManager::FightBoss(const DurationChapterData& duration) {
  if (!duration.bossData || duration.bossData->hp < 1) co_return;
  const BossData& boss = *duration.bossData;
  engine::LogInfo("==============SPAWN BOSS TURN================= " + BossTemplateOf(*this, boss).Key());
  // The token is a local of the routine, so it is held through warning and fight until the routine
  // ends.
  const engine::Token clockStands = ControlTime().Ask();
  chapterState = ChapterState::Boss;
  bossesLeft = 0;
  // Started before the escort is spawned, since its first step empties the list by which it later
  // spares the escort.
  Run(ClearOut());
  if (duration.bossTurnData) SpawnTurnEnemy(*duration.bossTurnData);

  PreloadBoss(*this, boss);
  co_await WarnOfBoss();
  const int count = modeData.HasTwinNightmare() ? 2 : 1;
  bossesLeft = bossesAlive = count;  // the second twin counts before it is there
  for (int i = 0; i < count; ++i) {
    if (i > 0) co_await Seconds(kBetweenTwins);
    // A boss that could not be made is counted off at once, or the wait below would not end.
    if (!PlaceBoss(boss, IsLastDuration())) SetPlayingChapterState();
  }
  co_await engine::Until([this] { return chapterState == ChapterState::Playing; });
  if (!IsLastDuration()) SoundManager::PlayNextGameplayMusic();
}

Routine EnemyManager::WarnOfBoss() {
  GameEventManager::TriggerEvent(EventString::ShowBossWarning);
  co_await Seconds(kWarned);
  // The bars learn of the twins after the warning but before PlaceBoss makes the first boss.
  if (const Ref<BossHealthBarManager> bars = BossHealthBarManager::Instance()) {
    bars->isTwinNightmare = modeData.HasTwinNightmare();
    bars->ResetIndex();
  }
}

void EnemyManager::OnBossExploded(IEnemy* boss, Vec3) {
  // Here the explosion does not count the boss off, so the chapter stays in the boss state until
  // SetPlayingChapterState is called some other way. In the last duration the explosion always
  // goes on to the check below.
  if (waitsForBossBox && !IsLastDuration()) return;
  const auto* entity = dynamic_cast<EnemyEntity*>(boss);
  if (entity && entity->bossData) SetPlayingChapterState();  // only those that the level placed have data
}

void EnemyManager::LastBossDied() {
  // This counts kills in the last duration, apart from bossesLeft, which decides when the fight is
  // over. With twins the first kill leaves 1 and returns, and the second raises the event.
  if (--bossesAlive > 0) return;        // its twin
  TimeControl::Instance()->StepBack();  // slow motion would hold the end back
  GameEventManager::TriggerEvent(KtCommonDatas::LastBossDied);
}

void EnemyManager::SetPlayingChapterState() {
  // The floor at 0 and the check of the state make a surplus call harmless to the count and to a
  // chapter that is not in its boss state.
  bossesLeft = std::max(bossesLeft - 1, 0);
  if (bossesLeft == 0 && chapterState == ChapterState::Boss) chapterState = ChapterState::Playing;
}

// Returns null when there is no template or when making the boss throws. Both cases are logged,
// and the caller must then count the boss off.
SceneObject* EnemyManager::PlaceBoss(const BossData& boss, bool isLast) {
  const Ref<GameManager> choice = GameManager::Instance();
  const TemplateRef source = BossTemplateOf(*this, boss);
  if (!source) {
    engine::LogError("There is no boss " + std::to_string(boss.bossIndex) + " for this difficulty");
    return nullptr;
  }
  try {
    SceneObject& made = engine::Clone(InitAEnemyTemplate(source));
    const bool isBossMode = choice->modePlay == GamePlayMode::BossMode;
    if (auto* setup = made.GetBelow<IBossSetup>())
      setup->Setup(isBossMode ? boss.hpBossMode : boss.hp, isBossMode ? boss.damageBossMode : boss.damage,
                   boss.bossType);
    if (auto* entity = made.GetBelow<EnemyEntity>()) {
      // OnBossExploded recognises a boss placed by the level by this data; without it the
      // explosion would not end the phase.
      entity->bossData = boss;
      if (isLast) entity->onDieByKillAction.Add(this, &EnemyManager::LastBossDied);
    }
    return &made;
  } catch (const std::exception& e) {
    engine::LogError("Error when loading a entity prefab! " + source.Key() + ": " + e.what());
    return nullptr;
  }
}

// Everybody goes but the boss and its escort, and so do all bullets. Its clock stands in a pause like that of
// the waves, or whoever is still to come would stay for the fight.
Routine EnemyManager::ClearOut() {
  escort.clear();
  co_await Seconds(kClearedAfter);
  // Spawns still under way are stopped before the sweep, or they could add enemies after it. Those
  // marked as escorts go on.
  for (Coming& one : spawnRoutineQueue) {
    if (!one.escorts) one.routine.Stop();
  }
  const std::vector<EnemyEntity*> all = engine::Objects().FindAll<EnemyEntity>();
  // The list is copied into life references because one death may remove other enemies in it; the
  // check for null then skips them.
  for (const LifeRef<EnemyEntity>& enemy : std::vector<LifeRef<EnemyEntity>>(all.begin(), all.end())) {
    // The comparison relies on the order of EnemyType: whatever ranks above Captain is spared,
    // which is how a boss already placed survives. Enemies that belong to a parent or are already
    // dying are skipped too.
    if (!enemy || enemy->enemyType > EnemyType::Captain || enemy->parentEntity ||
        enemy->state == EnemyState::Die)
      continue;
    if (std::find(escort.begin(), escort.end(), enemy->object) == escort.end()) enemy->Die();
  }
  ClearEnemyBullets();
}

}  // namespace game
