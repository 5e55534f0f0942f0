/*
 * Carries the player through the lineup, from an untouchable wait to the launch and on to the
 * result. A lost ship moves `slot` on at once, while TakeOver revives the player only after a
 * delay; `isChanging` marks that gap for Tell and RepeatDeath. Losing the last slot is reported as
 * the user's death instead.
 */
#include "game/battle/versus/match_ships.h"

#include "game/battle/drops/drop_bonus_manager.h"
#include "game/state/pvp/match/pvp_ws_extension.h"

namespace game::versus {

using pvp::KtPvPConfig;
namespace PvPWSExtension = pvp::PvPWSExtension;

DESCRIBE(MatchShips, takeOverTime);

void MatchShips::Created() {
  player = Get<Player>();
  safe = player->untouchable.Ask();
  slot = KtPvPConfig::Instance()->shipCurrentIndex;
  pvp::MatchNews().ended.Add(this, &MatchShips::OnResult);
  pvp::MatchNews().stateRead.Add(this, &MatchShips::RepeatDeath);
}

void MatchShips::Start() {
  const pvp::Lineup& lineup = KtPvPConfig::Instance()->pvpShipUsings;
  DropBonusManager::Instance()->pvpShipUsings.emplace(lineup.begin(), lineup.end());
  player->DieAction.Add(this, &MatchShips::LoseShip);
  PlayerController& controller = *player->playerController;
  controller.PowerUpAction.Add(this, &MatchShips::SendIncreasePowerToOtherUser);
  controller.StartSuperModeEvent.Add(this, &MatchShips::SendUsingSuperToOtherUser);
  Run(Launch());
}

engine::Routine MatchShips::Launch() {
  co_await engine::Until([] { return PvPWSExtension::State().isReadyPlayPvP; });
  const KtPvPConfig& config = *KtPvPConfig::Instance();
  PlayerAttack& gun = *player->AttackComp;
  if (config.powerStart > 0) gun.levelBullet = std::min(config.powerStart, gun.MaxLevelBullet());
  // Read again, because the value taken in Created may have changed during the wait.
  slot = config.shipCurrentIndex;
  isLaunched = true;
  // The result may have come before the launch; the protection that OnResult asked for must then
  // stay.
  if (!PvPWSExtension::State().isEndedGame) safe.End();
  // The current health is set last, so it overrides whatever the change of maximum does to it.
  player->Health->ChangeHealthMax(static_cast<float>(config.ShipHPMaxCurrent()));
  player->Health->OriHealthMax = player->HealthMax();
  player->Health->SetHealthCurrent(static_cast<float>(config.ShipHPCurrent()));
}

void MatchShips::Tell(pvp::OwnShip& own) const {
  if (!isLaunched) return;
  own.slot = slot;
  own.power = player->PowerLevel();
  // During a change `slot` already names the next ship while the player is still the dead one.
  // Reporting the player's health would make the new ship look lost, so its full health is given.
  own.health =
      isChanging ? KtPvPConfig::Instance()->shipHPMaxs[slot] : static_cast<int>(player->HealthCurrent());
}

void MatchShips::SendIncreasePowerToOtherUser(int power) { PvPWSExtension::SetPowerPvP(power); }
void MatchShips::SendUsingSuperToOtherUser() { PvPWSExtension::UsingSuperPvP(player->SuperTime()); }

void MatchShips::LoseShip() {
  shipLost.Raise();
  // With three ships, losing slot 0 announces slot 1, while losing slot 2 ends the lineup.
  if (slot + 1 == pvp::kLineupSize) return PvPWSExtension::UserDiePvP();
  isChanging = true;
  PvPWSExtension::ChangeShipPvP(++slot);
  After(takeOverTime, &MatchShips::TakeOver);
}

// The room takes the match to go on: the line was down when the last ship fell.
void MatchShips::RepeatDeath() {
  // Between two ships the player is dead as well, but the next one is on its way, so that is no
  // defeat.
  if (player->IsDead() && !isChanging) PvPWSExtension::UserDiePvP();
}

void MatchShips::TakeOver() {
  const KtPvPConfig& config = *KtPvPConfig::Instance();
  isChanging = false;
  // The new maximum must be in place before the revival, or the player would come back with the
  // old ship's.
  player->Health->ChangeHealthMax(static_cast<float>(config.shipHPMaxs[slot]));
  player->Revival(1);
  player->playerController->ChangeShip(config.pvpShipUsings[slot].Index());
}

// The result screen shows the health of this moment.
void MatchShips::OnResult(bool /*won*/) {
  // Without this, a takeover still pending would revive the player after the match has ended.
  Cancel(&MatchShips::TakeOver);
  safe = player->untouchable.Ask();
}

}  // namespace game::versus
