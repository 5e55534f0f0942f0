/*
 * Assembles a stage from the pairs of level and place that a match has drawn. Each turn is copied
 * from a stage asset or made from the boss table, then numbered and strengthened, so the loaded
 * levels themselves stay unchanged.
 */
#include "game/battle/versus/match_level.h"

#include "game/state/pvp/match/pvp_config.h"

namespace game::versus {
namespace {

void Strengthen(TurnData& turn, float health, float damage) {
  // Rounds to the nearest whole number: 15 health times 1.5 is 22.5 and becomes 23.
  const auto scale = [](int& value, float by) { value = static_cast<int>(std::lround(value * by)); };
  for (auto* kind : {&turn.baseEnemy, &turn.specialEnemy, &turn.captainEnemy}) {
    for (EnemyData& enemy : *kind) scale(enemy.baseData.hp, health), scale(enemy.baseData.damage, damage);
  }
  if (turn.bossData) scale(turn.bossData->hp, health), scale(turn.bossData->damage, damage);
}

// A boss type yields a turn with that single boss; other types look up a special turn and apply
// the boss's own multipliers. If none is found, the turn stays as default-constructed.
TurnData TurnOfBoss(const pvp::PvPBossData& boss) {
  TurnData turn;
  if (boss.TurnType == static_cast<int>(TurnType::Boss)) {
    turn.turnType = TurnType::Boss;
    turn.bossData = {.bossIndex = boss.BossIndex, .hp = boss.Hp, .damage = boss.Dmg, .bossType = boss.Type};
  } else if (const TurnData* special = pvp::KtPvPConfig::Instance()->GetSpecialTurnDataPvP(
                 boss.turnSpecialIndex, +[] { return engine::LoadNow<LevelData>("pvp/special"); })) {
    turn = *special;
    Strengthen(turn, boss.hpTurnMultiply, boss.dmgTurnMultiply);
  }
  return turn;
}

}  // namespace

engine::Asset<LevelData> MatchLevel(const pvp::PvPLevelRuntime& drawn) {
  const pvp::KtPvPConfig& config = *pvp::KtPvPConfig::Instance();
  const auto& tiers = *config.pvpDataConfig.TurnSpecialDict.Find(drawn.ConfigIndex);
  const auto stage = std::make_shared<LevelData>();
  for (const auto [level, place] : drawn.Turns) {
    const int index = static_cast<int>(stage->turns.size());
    // The position in the match decides the source. For a boss turn `level` picks a tier of the
    // table, otherwise a stage asset.
    TurnData turn = pvp::IsBossTurn(index)
                        ? TurnOfBoss(tiers.Find(level)->at(place))
                        : engine::LoadNow<LevelData>("pvp/" + std::to_string(level))->turns.at(place);
    turn.index = index;
    // Comes on top of a special turn's multipliers: 100 health times 2, then times 1.5, ends at
    // 300.
    Strengthen(turn, config.GetWaveConfig().HpMutiply, config.GetWaveConfig().AtkMutiply);
    stage->turns.push_back(std::move(turn));
  }
  return stage;
}

}  // namespace game::versus
