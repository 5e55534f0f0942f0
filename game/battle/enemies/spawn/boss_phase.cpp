// How a duration ends with its boss: what is left of the last turn is cleared away, the boss comes with an
// escort of its own, and the level waits until it is dead.
#include "engine/particles/effect.h"
#include "game/app/game_manager.h"
#include "game/battle/enemies/damage/boss_health_bar.h"
#include "game/battle/enemies/entity/enemy_entity.h"
#include "game/battle/enemies/spawn/enemy_manager.h"
#include "game/battle/field/boss_setup.h"
#include "game/battle/field/event_names.h"
#include "game/battle/field/holds.h"
#include "game/core/game_event_manager.h"

namespace game {

using engine::Seconds;

namespace {
constexpr float kClearedAfter = 5, kWarned = 4.5f, kBetweenTwins = 10;  // seconds
}

Routine EnemyManager::FightBoss(const DurationChapterData& duration) {
  if (!duration.bossData || duration.bossData->hp < 1) co_return;
  const BossData& boss = *duration.bossData;
  const engine::Token clockStands = ControlTime().Ask();
  chapterState = ChapterState::Boss;
  bossesLeft = 0;
  Run(ClearOut());
  if (duration.bossTurnData) SpawnTurnEnemy(*duration.bossTurnData);

  GameEventManager::TriggerEvent(EventString::ShowBossWarning);
  co_await Seconds(kWarned);
  if (const Ref<BossHealthBarManager> bars = BossHealthBarManager::Instance()) {
    bars->isTwinNightmare = modeData.isTwinNightmare;
    bars->ResetIndex();
  }
  if (PlaceBoss(boss)) ++bossesLeft;
  if (modeData.isTwinNightmare && bossesLeft > 0) {
    co_await Seconds(kBetweenTwins);
    if (chapterState == ChapterState::Boss && PlaceBoss(boss)) ++bossesLeft;
  }
  if (bossesLeft == 0)
    chapterState = ChapterState::Playing;  // none came, or the first one was too quickly dead
  co_await engine::Until([this] { return chapterState == ChapterState::Playing; });
}

void EnemyManager::SetPlayingChapterState() {
  bossesLeft = std::max(bossesLeft - 1, 0);
  if (bossesLeft == 0 && chapterState == ChapterState::Boss) chapterState = ChapterState::Playing;
}

bool EnemyManager::PlaceBoss(const BossData& boss) {
  const Ref<GameManager> choice = GameManager::Instance();
  const std::array byDifficulty{&chapter->bosses, &chapter->bossesHard, &chapter->bossesCrazy};
  const auto& all = *byDifficulty[std::clamp(static_cast<int>(choice->trialModePlay), 0, 2)];
  if (boss.bossIndex < 0 || boss.bossIndex >= static_cast<int>(all.size())) {
    engine::LogError("There is no boss " + std::to_string(boss.bossIndex) + " for this difficulty");
    return false;
  }
  try {
    SceneObject& made = engine::Clone(*all[boss.bossIndex]);
    const bool isBossMode = choice->modePlay == GamePlayMode::BossMode;
    if (auto* setup = made.GetBelow<IBossSetup>())
      setup->Setup(isBossMode ? boss.hpBossMode : boss.hp, isBossMode ? boss.damageBossMode : boss.damage,
                   boss.bossType);
    if (auto* entity = made.GetBelow<EnemyEntity>()) entity->bossData = boss;
    return true;
  } catch (const std::exception& e) {
    engine::LogError("Error when loading a entity prefab! " + std::string(e.what()));
    return false;
  }
}

// Only those that are there or on their way now: the boss's escort comes after them.
Routine EnemyManager::ClearOut() {
  std::vector<LifeRef<SceneObject>> left;
  for (const LiveList* list : {&mainList, &otherList}) {
    for (const Ref<SceneObject>& object : list->All()) left.emplace_back(object.Get());
  }
  std::vector<engine::RunningRoutine> stillToCome = std::exchange(coming, {});
  co_await Seconds(kClearedAfter);
  for (engine::RunningRoutine& one : stillToCome) one.Stop();
  for (const LifeRef<SceneObject>& object : left) {
    auto* enemy = object ? object->Get<EnemyEntity>() : nullptr;
    if (enemy && enemy->enemyType <= EnemyType::Captain && enemy->state != EnemyState::Die) enemy->Die();
  }
}

}  // namespace game
