/*
 * Plays a stage from its file to the win as one chain of routines: load and check it, fill the
 * pools, wait until play can begin, then run its turns in order. A turn lasts until its enemies
 * are gone, its time is up or its boss has left. Whether spawning is allowed, and what is still
 * alive, is read from the enemy manager, which is shared with the rest of the battle. A stage that
 * can't be played is refused before any turn starts.
 */
#include "game/battle/modes/stage/stage_spawner.h"

#include "engine/value/format.h"
#include "game/battle/enemies/entity/enemy_entity.h"
#include "game/battle/enemies/spawn/boss_template.h"
#include "game/battle/field/event_names.h"
#include "game/battle/hud/transition_effect_ui.h"
#include "game/core/game_event_manager.h"

namespace game {

using engine::Seconds;
using engine::Until;

DESCRIBE(StageSpawner, stages, playsFile);

namespace {

bool HasBoss(const TurnData& turn) {
  // A boss without health doesn't count, and its turn is played like an ordinary one.
  return turn.turnType == TurnType::Boss && turn.bossData && turn.bossData->hp > 0;
}

engine::Asset<LevelData> BossTurnAlone(const LevelData& stage) {
  // A new stage is built because the loaded one is a shared asset that must stay whole.
  auto alone = std::make_shared<LevelData>(LevelData{.levelType = stage.levelType, .turns = {}});
  std::ranges::copy_if(stage.turns, std::back_inserter(alone->turns), HasBoss);
  return alone;
}

}  // namespace

// The enemy manager stands before it in the scene.
void StageSpawner::Created() {
  OSingeton::Created();
  enemies = EnemyManager::Instance();
  enemies->chapter = stages->cast;
  // The difficulty must be chosen before this object is created; at() throws if the set has no
  // entry for it.
  enemies->modeData = *stages->modes.at(static_cast<size_t>(GameManager::Instance()->trialModePlay));
  BossExploded().Add(this, &StageSpawner::OnBossExploded);
  GameEventManager::StartListening(KtCommonDatas::ShowLose, this, &StageSpawner::Lost);
}

void StageSpawner::Start() {
  if (playsFile) Run(PlayFile());
}

Routine StageSpawner::PlayFile() {
  const GamePlayMode mode = GameManager::Instance()->modePlay;
  const int level = GameManager::Instance()->LevelPlay;
  const engine::AssetRef<LevelData> file = stages->FileOf(mode, level);
  if (!file) co_return enemies->Refuse(engine::Format("{0} has no stage {1}", engine::NameOf(mode), level));
  const engine::Loading<LevelData> load = file.Load();
  if (!co_await load) co_return enemies->Refuse(load.Error());
  const engine::Asset<LevelData> stage =
      mode == GamePlayMode::BossMode ? BossTurnAlone(*load.Get()) : load.Get();
  // Checked before the pools are filled, so a stage with missing parts ends here and not in the
  // middle of play.
  if (const std::string missing = MissingIn(*stage, *stages->cast); !missing.empty())
    co_return enemies->Refuse("assets/levels/stages/" + file.Key() + ".json: " + missing);

  co_await Prepare(stage);
  // PlayTurn holds a reference to its turn across many ticks; the stage held here keeps it valid.
  for (const TurnData& turn : stage->turns) co_await PlayTurn(turn);
  co_await enemies->Win();
}

Routine StageSpawner::Prepare(engine::Asset<LevelData> stage) {
  enemies->levelDataCurrent = stage;
  co_await enemies->FillPools(*stage);
  GameEventManager::TriggerEvent(KtCommonDatas::StartPlayLevel);
  co_await Until([this] { return enemies->IsReadyToPlay(); });
  enemies->isPlaying = true;
  enemies->chapterState = EnemyManager::ChapterState::Playing;
  GameEventManager::TriggerEvent(EventString::StartTurn);
}

Routine StageSpawner::PlayTurn(const TurnData& turn) {
  if (turn.showTransition) {
    TransitionEffectUI::Instance()->ShowEffect();
    co_await Until([this] { return !TransitionEffectUI::Instance()->IsShowing() && enemies->canSpawnEnemy; });
  }
  enemies->timeCanNextTurn = turn.timeOutNextTurn;
  GameEventManager::TriggerEvent(KtCommonDatas::EnterTurn);
  if (turn.showWaring) {
    GameEventManager::TriggerEvent(EventString::ShowNormalWarning);
    co_await Seconds(2);
    co_await Until([this] { return enemies->canSpawnEnemy; });
  }
  enemies->SpawnTurnEnemy(turn);
  if (HasBoss(turn)) {
    co_await FightBoss(*turn.bossData);
  } else {
    // The last wave of a file ignores its time limit, so the win waits until its enemies are gone.
    const bool isLast = playsFile && enemies->IsLastWave();
    const bool timesOut = turn.nextTurnType == NextTurnType::TimeOut && !isLast;
    co_await Until([this, timesOut] {
      // An empty list isn't enough, since it is also empty while the first enemies are still due.
      return (!enemies->IsSpawning() && enemies->EntityList().Count() == 0) ||
             (timesOut && enemies->TurnTimeLeft() <= 0);
    });
  }
  co_await Until([this] { return enemies->canSpawnEnemy; });
  GameEventManager::TriggerEvent(KtCommonDatas::ExitTurn);
}

// Until the boss has exploded, or has flown off.
Routine StageSpawner::FightBoss(const BossData& data) {
  PreloadBoss(*enemies, data);
  co_await enemies->WarnOfBoss();
  co_await Until([this] { return enemies->canSpawnEnemy; });
  SceneObject* placed = enemies->PlaceBoss(data, playsFile && enemies->IsLastWave());
  boss = placed ? placed->GetBelow<EnemyEntity>() : nullptr;
  // Three things end this wait: no boss could be placed, OnBossExploded has reset the reference,
  // or the boss has flown off and is inactive.
  co_await Until([this] { return !boss || !boss->object->IsActive(); });
  enemies->StopSpawnEnemies();  // the rest of its escort
  // The music changes when another wave follows, not after the last one of a file.
  if (!playsFile || !enemies->IsLastWave()) SoundManager::PlayNextGameplayMusic();
}

void StageSpawner::OnBossExploded(IEnemy* exploded, Vec3) {
  // Explosions of other enemies are ignored. The reset lets FightBoss go on without waiting for
  // the object to become inactive.
  if (boss && exploded == boss.Get()) boss = {};
}

}  // namespace game
