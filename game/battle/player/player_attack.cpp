/*
 * Adds up the time since the last volley each frame and fires when the interval for the present
 * power has passed and no block token is held. Created takes one such token and only Begin gives
 * it back, so nothing is fired before then. A change of ship swaps the equipment and keeps the
 * collected power within the new ship's limit.
 */
#include "game/battle/player/player_attack.h"

#include "game/app/game_manager.h"
#include "game/core/time/wait_for_second_cache.h"
#include "game/state/ships/equipment/loadout.h"
#include "game/state/ships/kt_formulas.h"
#include "game/state/ships/ship_data_manager.h"

namespace game {

DESCRIBE(PlayerAttack, typeShip, levelBullet);

void PlayerAttack::Created() {
  beforeStart = blocks.Ask();
  ChangeShipAttack(GameManager::Instance()->ShipUsingIndex());
  if (GameManager::Instance()->modePlay == GamePlayMode::BossMode) levelBullet = MaxLevelBullet();
}

void PlayerAttack::ChangeShipAttack(ShipIndex ship) {
  typeShip = ship.Clamped();
  ships::ItemEquippedDataManager::SetShipInBattle(this, typeShip.Number());
  // The flag is kept for each ship, so coming back to one adds nothing. The cap below can also
  // take power away: 12 collected become 10 on a ship whose limit is 10.
  if (!std::exchange(gotStartPower[typeShip.value], true))
    levelBullet += KtFormulas::GetStartPower(typeShip.Number());
  levelBullet = std::min(levelBullet, MaxLevelBullet());
}

int PlayerAttack::MaxLevelBullet() const { return ShipDataManager::GetShipPower(typeShip); }
int PlayerAttack::GetLevelPower(ShipNumber ship) const { return ShipDataManager::GetShipLv(ship.Index()); }
float PlayerAttack::GetDamage() const { return ShipDamage(ShipIndex(0), Power()); }

engine::Token PlayerAttack::Block() {
  engine::Token token = blocks.Ask();
  OnBlockChangeAction.Raise(BlockFireCounter());
  return token;
}

void PlayerAttack::Unblock(engine::Token& token) {
  token.End();
  OnBlockChangeAction.Raise(BlockFireCounter());
}

void PlayerAttack::DisableAttack(float duration) {
  DisableAttack();
  ComponentExtension::WaitToDo(
      *this, [this] { EnableAttack(); }, duration);
}

void PlayerAttack::EnableAttack() {
  // back() needs an element, so a call with no block left does nothing.
  if (disabled.empty()) return;
  Unblock(disabled.back());
  disabled.pop_back();
}

void PlayerAttack::Begin() { Unblock(beforeStart); }

void PlayerAttack::Update() {
  const ShipGun* gun = ShipGun::Of(typeShip);
  if (!gun) return;
  sec += engine::Time().delta;
  if (blocks.On()) return;
  if (sec < gun->interval[Power()]) return;
  // What a tick is late counts for the next volley, and this one's bullets have flown for so long: they
  // follow each other evenly.
  sec -= gun->interval[Power()];
  // With an interval of 0.2, a volley at 0.21 leaves 0.01 for the next. Time also runs on under a
  // block: after 3 seconds the rest would be 2.8, enough for a volley in every tick until it was
  // used up, so more than one tick is dropped.
  if (sec > engine::Clock::kTick) sec = 0;
  gun->Fire({.from = *object,
             .ship = typeShip,
             .power = Power(),
             .before = super ? powerBeforeSuper : levelBullet,
             .late = sec});
  fired.Raise();
}

}  // namespace game
