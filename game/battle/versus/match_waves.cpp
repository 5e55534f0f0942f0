/*
 * Runs the waves as one endless routine that waits for the drawn turns, builds the stage, waits
 * for the start and then plays turn after turn until OnResult stops it. Kills are counted into
 * `result` from Created on, and OnResult completes and delivers it.
 */
#include "game/battle/versus/match_waves.h"

#include "game/battle/enemies/spawn/wave_event.h"
#include "game/battle/hud/gameplay_scene_control.h"
#include "game/battle/versus/match_level.h"
#include "game/data/deeds.h"
#include "game/state/pvp/match/pvp_ws_extension.h"

namespace game::versus {

DESCRIBE(MatchWaves);

namespace {

// The configured wave counts from 1: both 0 and 1 give index 0, and 5 gives index 4.
int FirstWaveIndex() { return std::max(pvp::KtPvPConfig::Instance()->waveStartIndex, 1) - 1; }

}  // namespace

void MatchWaves::Created() {
  waveIndex = FirstWaveIndex();
  pvp::MatchNews().ended.Add(this, &MatchWaves::OnResult);
  deeds::On<deeds::EnemyKilled>().Add(this,
                                      [this](const deeds::EnemyKilled& kill) { result.CountKill(kill); });
}

void MatchWaves::Start() { Run(Play()); }

Routine MatchWaves::Play() {
  const pvp::KtPvPConfig& config = *pvp::KtPvPConfig::Instance();
  co_await engine::Until([&] { return config.pvpLevelRuntimeDatas.has_value(); });
  const engine::Asset<LevelData> stage = MatchLevel(*config.pvpLevelRuntimeDatas);
  co_await engine::Until([] { return pvp::PvPWSExtension::State().isReadyPlayPvP; });
  // Read again, since the starting wave may have changed while the routine waited.
  waveIndex = FirstWaveIndex();
  StageSpawner& spawner = *Get<StageSpawner>();
  co_await spawner.Prepare(stage);
  for (;; ++waveIndex) {
    // Listeners hear of the wave before its enemies come. With 10 drawn turns, index 12 is
    // announced as 12 but plays turn 2.
    OnNextWaveEvent().Raise(waveIndex);
    co_await spawner.PlayTurn(stage->turns[waveIndex % stage->turns.size()]);
  }
}

void MatchWaves::OnResult(bool won) {
  // Stopping the routine first keeps it from starting another turn once the enemies are dealt
  // with.
  StopRoutines();
  EnemyManager::Instance()->Lost();  // nothing more comes, whoever has won
  result.won = won;
  result.ship = GameManager::ShipUsing();
  result.startedAt = GameplaySceneControl::Instance()->utcTimeStartLevel;
  progress::Deliver(result);
  deeds::Raise(deeds::BattleKept{});
}

}  // namespace game::versus
