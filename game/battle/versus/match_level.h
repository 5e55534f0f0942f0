// The turns that a match has drawn, as a stage for the StageSpawner.
//
//   const Asset<LevelData> stage = MatchLevel(*KtPvPConfig::Instance()->pvpLevelRuntimeDatas);
//   co_await spawner->Prepare(stage);
//   for (int wave = 0;; ++wave) co_await spawner->PlayTurn(stage->turns[wave % stage->turns.size()]);
#pragma once

#include "engine/asset/assets.h"
#include "game/battle/enemies/level/chapter_data.h"
#include "game/state/pvp/match/pvp_data.h"

namespace game::versus {

// `drawn` must have passed PvPData::ReadLevel. Reads assets/levels/stages/pvp at once.
engine::Asset<LevelData> MatchLevel(const pvp::PvPLevelRuntime& drawn);

}  // namespace game::versus
