/*
 * Carries a card's effect from its start to a single end. StartApplyEffect marks it as running and
 * calls the subclass hook, which either waits with After or hands the work to summoners or a trap
 * group that report back. Those routes lead to FinishEffect, which runs the finish hook and then
 * the end callback, while CancelApplyEffect runs the cancel hook instead. Healing and changes to
 * the ship's own drones sit in the finish hook, so a cancel before the delay is over leaves them
 * undone.
 */
#include "game/battle/versus/cards/card_effects.h"

#include "engine/object/pool.h"
#include "game/battle/drones/fleet/gameplay_manager.h"
#include "game/battle/player/player.h"
#include "game/core/play_area.h"
#include "game/core/util/effects.h"
#include "game/core/util/random_utility.h"
#include "game/state/pvp/match/pvp_config.h"

namespace game::versus {

using drones::PlayerDroneGameplayManager;
using traps::TrapSpawnManager;

DESCRIBE(PvpCardEffectControlSendHostileDrone, templateDroneSummoner, rPositionSpawnSingle,
         rPositionSpawnPairLeft, rPositionSpawnPairRight, randomSpawnRadius, droneIndexL, droneIndexR,
         droneLevelL, droneLevelR, numAttacksOverRangeCP, damageOverRangeCP, difficultyOverRangeCP,
         speedOverRangeCP);
DESCRIBE(PvpCardEffectControlSpawnTrap, trapGroupSpawnerConfigs, randomWeights, metricOverRangeCP);
DESCRIBE(PvpCardEffectControlInstantHeal, isUseRatio, healAmountOverRangeCP, healRatioOverRangeCP, vfxHeal,
         delayHeal);
DESCRIBE(PvpCardEffectControlAddDrone, delayGetDrone);
DESCRIBE(PvpCardEffectControlRemoveAllDrones, delayRemoveDrone);

int PvpCardEffectControl::RangeCPPvP() { return pvp::KtPvPConfig::Instance()->RangePvPIndex(); }

// The flag and the callback are set before the hook runs, because a hook may end the effect at
// once, as the hostile drones do when neither side has an index.
void PvpCardEffectControl::StartApplyEffect(EndCallback onEnd, const CardParams* params) {
  isApplyingEffect = true;
  onEndEffect = std::move(onEnd);
  OnStartApplyEffect(params);
}

// Clearing the flag first makes the end happen once: a delayed call from After, or a trap that
// reports back after a cancel, finds it false and returns. The callback comes last, after the hook
// has let go of its state.
void PvpCardEffectControl::FinishEffect() {
  if (!std::exchange(isApplyingEffect, false)) return;
  OnFinishedApplyEffect();
  onEndEffect(this);
}

void PvpCardEffectControl::CancelApplyEffect() {
  if (!std::exchange(isApplyingEffect, false)) return;
  OnCancelApplyEffect();
  onEndEffect(this);
}

// --- Hostile drones ---

using SendHostileDrone = PvpCardEffectControlSendHostileDrone;

// The same four types that OnStartApplyEffect reads. One that is absent from the received
// parameters is read there as -1, which for an index means no drone on that side.
std::vector<PvPCardParamType> SendHostileDrone::RequiredParamTypes() const {
  using enum PvPCardParamType;
  return {DroneIndexLeft, DroneIndexRight, DroneLevelLeft, DroneLevelRight};
}

void SendHostileDrone::OnStartApplyEffect(const CardParams* params) {
  using PvPCardEffectParamHandler::GetParamIntFromDictionary;
  if (params) {
    droneIndexL = GetParamIntFromDictionary(params, PvPCardParamType::DroneIndexLeft, -1);
    droneIndexR = GetParamIntFromDictionary(params, PvPCardParamType::DroneIndexRight, -1);
    droneLevelL = GetParamIntFromDictionary(params, PvPCardParamType::DroneLevelLeft, -1);
    droneLevelR = GetParamIntFromDictionary(params, PvPCardParamType::DroneLevelRight, -1);
  }
  // With indexes 3 and -1 only the left summoner is made, at the single position. With 3 and 5
  // both are made, each at its own pair position.
  const bool isPair = droneIndexL >= 0 && droneIndexR >= 0;
  isSummoning = true;
  Summon(spawnedDroneSummonerL, droneIndexL, droneLevelL,
         isPair ? rPositionSpawnPairLeft : rPositionSpawnSingle);
  Summon(spawnedDroneSummonerR, droneIndexR, droneLevelR,
         isPair ? rPositionSpawnPairRight : rPositionSpawnSingle);
  isSummoning = false;
  // Covers the case where nothing was summoned, and the one where every summoner ended while
  // isSummoning held the effect open.
  FinishIfNoneIsLeft();
}

// Fills one side's slot, or leaves it empty for a negative index. The random offset is added after
// the conversion, so randomSpawnRadius is in world units. The slot is assigned before SetUp, so
// OnSummonerDisabled can already find the summoner if it ends during that call.
void SendHostileDrone::Summon(Summoner& side, int droneIndex, int droneLevel, Vec2 relative) {
  if (droneIndex < 0) return;
  const Vec2 at = UIPosToWorld::RelativeToWorldPosition(relative) + Rules().InCircle(randomSpawnRadius);
  // The play area gives only x and y; the depth stays that of the template.
  const Vec3 place{at.x, at.y, templateDroneSummoner->Position().z};
  side = engine::Spawn(*templateDroneSummoner, {.inWorld = place}).Get<traps::TrapSummonHostileDrone>();
  side->droneIndex = droneIndex;
  side->droneLevel = droneLevel;
  side->difficulty = AtRange(difficultyOverRangeCP);
  side->numAttacks = RoundedParam(AtRange(numAttacksOverRangeCP));
  const TrapData record{.trapType = TrapType::HostileDrone,
                        .pos = {at.x, at.y, 0},
                        .health = 1,
                        .damage = RoundedParam(AtRange(damageOverRangeCP)),
                        .timeMove = AtRange(speedOverRangeCP),
                        .dropType = DropBoosterType::Super};
  side->SetUp(record, {this, &SendHostileDrone::OnSummonerDisabled}, true);
}

void SendHostileDrone::OnSummonerDisabled(traps::TrapBase* trap) {
  for (Summoner* side : {&spawnedDroneSummonerL, &spawnedDroneSummonerR}) {
    if (side->Get() == trap) *side = {};
  }
  FinishIfNoneIsLeft();
}

void SendHostileDrone::FinishIfNoneIsLeft() {
  if (!isSummoning && !spawnedDroneSummonerL && !spawnedDroneSummonerR) FinishEffect();
}

// Each slot is emptied before its summoner explodes, so a report from that explosion matches no
// slot. The base class has already cleared the running flag, so the report can't finish the effect
// either.
void SendHostileDrone::OnCancelApplyEffect() {
  for (Summoner* side : {&spawnedDroneSummonerL, &spawnedDroneSummonerR}) {
    if (const Summoner summoner = std::exchange(*side, {})) summoner->Explosion();
  }
}

// --- A trap group ---

void PvpCardEffectControlSpawnTrap::OnStartApplyEffect(const CardParams*) {
  if (!TrapSpawnManager::IsExistInstance()) return;
  const traps::SpawnerConfigRef config = traps::SOTrapGroupSpawnerLibrary::GetRandomSOSpawnerOfGroup(
      {.spawnerConfigs = trapGroupSpawnerConfigs, .eachSpawnerRandomWeights = randomWeights});
  TrapSpawnManager& groups = *TrapSpawnManager::Instance();
  // The metric has to be set before the group is spawned, since it is given to the manager and not
  // to the group.
  groups.SetUpMetric(metricOverRangeCP.GetMetric(static_cast<float>(RangeCPPvP())));
  currentTrapId = groups.SpawnTrapGroup(config, {this, [this](int) { FinishEffect(); }});
  // If the group's callback has already run, this second FinishEffect does nothing.
  if (!groups.IsLive(currentTrapId)) FinishEffect();  // there was no group to choose
}

void PvpCardEffectControlSpawnTrap::OnCancelApplyEffect() {
  if (TrapSpawnManager::IsExistInstance()) TrapSpawnManager::Instance()->StopSpawnTrapGroup(currentTrapId);
  currentTrapId = -1;
}

// --- Healing ---

void PvpCardEffectControlInstantHeal::OnStartApplyEffect(const CardParams*) {
  if (!Player::Exists()) return;
  vfxHeal->object->SetParent(Player::Instance()->object);
  vfxHeal->object->SetPosition({});
  ParticleSystemExtension::PlayIfExisted(vfxHeal.Get());
  After(delayHeal, &PvpCardEffectControl::FinishEffect);
}

// The ship is looked up again because it may have gone during delayHeal. Both amounts are read at
// the range index of this moment, not that of the start.
void PvpCardEffectControlInstantHeal::OnFinishedApplyEffect() {
  if (!Player::Exists()) return;
  PlayerHealth& health = *Player::Instance()->Health;
  if (isUseRatio) {
    health.ChangeHealthCurrentByRatio(AtRange(healRatioOverRangeCP));
  } else {
    health.ChangeHealthCurrent(AtRange(healAmountOverRangeCP));
  }
}

// The heal effect was moved under the ship, so it no longer goes away with this object and has to
// be destroyed by hand.
void PvpCardEffectControlInstantHeal::Destroyed() {
  if (vfxHeal) engine::Destroy(*vfxHeal->object);
}

// --- The ship's own drones ---

void PvpCardEffectControlAddDrone::OnFinishedApplyEffect() {
  if (!Player::Exists() || !PlayerDroneGameplayManager::Exists()) return;
  PlayerDroneGameplayManager& fleet = *PlayerDroneGameplayManager::Instance();
  const std::vector<int> crafted = drones::CraftedDronesThatFly();
  std::vector<int> preferred = crafted;
  // Leaves the crafted drones that fly on neither side. With 1, 2 and 5 crafted and 2 and 5
  // flying, only 1 remains. With just 2 and 5 crafted nothing remains, and the pick falls back to
  // the full list. With none crafted there is no pick.
  for (const drones::Side side : drones::kSides) std::erase(preferred, fleet.At(side).droneIndex);
  if (!crafted.empty()) fleet.CollectDroneBonusItem(Rules().Pick(preferred.empty() ? crafted : preferred));
}

void PvpCardEffectControlRemoveAllDrones::OnFinishedApplyEffect() {
  if (Player::Exists() && PlayerDroneGameplayManager::Exists())
    PlayerDroneGameplayManager::Instance()->RemoveAllDrones();
}

}  // namespace game::versus
