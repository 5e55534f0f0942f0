/*
 * Builds a list of campaign turns sorted by difficulty, draws one from it for each wave, and ticks
 * the waves that run. The order of calls matters: GameplayDataPrepare sets the highest stage,
 * SetUp reads the turns up to it, and PreloadAssets makes pools for the enemies and traps of those
 * turns. A wave takes its instances from these pools and passes over an entry that has none.
 */
#include "game/battle/modes/side/waves/procedural_spawner.h"

#include <set>

#include "game/app/loading.h"
#include "game/battle/enemies/level/enemy_utils.h"
#include "game/core/util/random_utility.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/ui/notices/toasts.h"

namespace game::side {

DESCRIBE(GameplayDataPrepare);
DESCRIBE(EnemyProcedualSpawnManagerRandomFromCampaign, chapterDataSO, numAdditionalLevelToRandom,
         numAdditionalTurnToRandomByDifficulty, isUseFastForwardSpawnOnAllSpawnedDead, enemyDamage,
         estimateTurnDifficultyDefault);

using ProceduralSpawner = EnemyProcedualSpawnManagerRandomFromCampaign;

void GameplayDataPrepare::SetUp() {
  // Enemies read it there, where the last dialog has left its own difficulty.
  GameManager::Instance()->trialModePlay = CurrentDifficultyMode = TrialModePlay::NORMAL;
  MaxLevelPlay = progress::LevelDataRuntime::MaxLevelNormal();
}

// --- Before play ---

Routine ProceduralSpawner::ReadTurns(engine::Callback<> onFinished) {
  const StageSet::Files& files = chapterDataSO->chapterFiles;
  const int last =
      std::min(GameplayDataPrepare::Instance()->MaxLevelPlay, static_cast<int>(files.size()) - 1);
  turnDatas.clear();
  stages.clear();
  // Position 0 holds the tutorial and is left out. With 2 additional levels, a last stage of 10
  // gives 8, 9 and 10, and a last stage of 2 gives 1 and 2.
  for (int level = std::max(1, last - numAdditionalLevelToRandom); level <= last; ++level) {
    const engine::Loading<LevelData> load = files[level].Load();
    if (co_await load) {
      AddTurns(load.Get());
    } else {
      engine::LogError("A stage is left out. " + load.Error());
    }
  }
  if (turnDatas.empty()) {
    ToastManager::Refuse(engine::Texts::Of("side-no-waves"));
    co_return WaitScene::Instance()->LoadScene(SceneName::NEW_SelectLevel);
  }
  // Compared in thousandths; turns that are equal there keep the order of their stages.
  std::ranges::stable_sort(turnDatas, {},
                           [](const TurnDataCustom& turn) { return std::lround(turn.difficulty * 1000); });
  onFinished();
}

void ProceduralSpawner::AddTurns(engine::Asset<LevelData> stage) {
  for (size_t i = 0; i < stage->turns.size(); ++i) {
    // The middle of the turn's slot, so four turns stand at 0.125, 0.375, 0.625 and 0.875.
    const float place = (static_cast<float>(i) + 0.5f) / static_cast<float>(stage->turns.size());
    TurnDataCustom turn = TurnDataCustom::Of(stage->turns[i], estimateTurnDifficultyDefault(place));
    if (!turn.IsEmpty()) turnDatas.push_back(std::move(turn));
  }
  // The turns point into their stage through originTurnData, so it must be held for as long as
  // they are.
  stages.push_back(std::move(stage));
}

namespace {
// The pools that a turn needs, each with what is logged if its template can't be read.
std::vector<std::pair<int, const char*>> PoolsOf(const TurnDataCustom& turn) {
  std::vector<std::pair<int, const char*>> pools;
  for (const EnemyData& enemy : turn.enemyDataSortedByDelay) {
    pools.emplace_back(EnemyUtils::GetEnemyID(enemy), "Error when loading a base entity prefab!");
    // The enemy inside a container has an id of its own and needs its own pool.
    if (EnemyExtension::IsBeetleContainerEnemy(enemy.baseData))
      pools.emplace_back(EnemyExtension::BeetleHoldingEnemyID(enemy.baseData),
                         "Error when loading a special entity prefab!");
  }
  for (const TrapData& trap : turn.trapDataSortedByDelay)
    pools.emplace_back(EnemyUtils::GetEnemyID(trap), "Error when loading a trap prefab!");
  return pools;
}
}  // namespace

Routine ProceduralSpawner::FillPools(engine::Callback<> onFinished) {
  const Ref<EnemyManager> enemies = EnemyManager::Instance();
  enemies->chapter = chapterDataSO->cast;
  std::set<int> tried;
  for (const TurnDataCustom& turn : turnDatas) {
    for (const auto& [id, failure] : PoolsOf(turn)) {
      const engine::TemplateRef* source = enemies->chapter->TemplateOf(id);
      // Turns share many ids, and a second AddPool for the same one is avoided. An id without a
      // template is skipped.
      if (!source || !tried.insert(id).second) continue;
      enemies->poolInstance.AddPool(id, *source, 1, failure);
      // One pool a tick spreads the work over several frames.
      co_await engine::NextTick();
    }
  }
  onFinished();
}

// --- Waves ---

float ProceduralSpawner::EnemyDamage() const {
  return enemyDamage(static_cast<float>(GameplayDataPrepare::Instance()->MaxLevelPlay));
}

// Relies on the sorted list. Take seven turns rated 0.8, 0.9 and so on up to 1.4, with a reach of
// 2. Asked for 0, the first harder turn is at 1, so the draw's bounds are 0 and 3. Asked for 1, no
// turn is harder, the middle falls back to the last position, 6, and the bounds are 4 and 6.
const TurnDataCustom* ProceduralSpawner::GetTurnDataByDifficulty(float difficultyNormalized) const {
  if (turnDatas.empty()) return nullptr;
  const float target =
      std::lerp(turnDatas.front().difficulty, turnDatas.back().difficulty, difficultyNormalized);
  const auto harder =
      std::ranges::find_if(turnDatas, [target](const auto& turn) { return turn.difficulty > target; });
  const int last = static_cast<int>(turnDatas.size()) - 1;
  const int middle = std::min(static_cast<int>(harder - turnDatas.begin()), last);
  const int reach = numAdditionalTurnToRandomByDifficulty;
  return &turnDatas[Rules().Within(std::max(0, middle - reach), std::min(last, middle + reach))];
}

void ProceduralSpawner::StartWave(WaveStrength strength, WaveReports reports) {
  // Without turns no wave starts, and none of its reports come.
  if (const TurnDataCustom* turn = GetTurnDataByDifficulty(strength.difficulty))
    Run(Begin(*turn, strength, std::move(reports)));
}

Routine ProceduralSpawner::Begin(TurnDataCustom turn, WaveStrength strength, WaveReports reports) {
  co_await engine::NextTick();
  // Waves of traps alone hold up none, so several in a row would pile up: another turn is drawn instead.
  if (turn.HasOnlyTraps() && std::ranges::any_of(waveSpawnThreads, &WaveSpawnThread::HasOnlyTraps))
    co_return StartWave(strength, std::move(reports));
  // Shared ownership is required: a container's callback holds the wave through weak_from_this.
  waveSpawnThreads.push_back(
      std::make_shared<WaveSpawnThread>(*this, std::move(turn), strength, std::move(reports)));
}

void ProceduralSpawner::Update() {
  if (engine::Time().Paused()) return;
  for (const auto& wave : std::vector(waveSpawnThreads)) wave->Update();  // a report may clear the list
  // IsOver also waits for the traps, so a wave can stay listed well after it has reported that it
  // is clear.
  std::erase_if(waveSpawnThreads, [](const auto& wave) { return wave->IsOver(); });
}

void ProceduralSpawner::StopSpawnAndClearAll() {
  for (const auto& wave : std::exchange(waveSpawnThreads, {})) wave->StopSpawnAndClear();
}

}  // namespace game::side
