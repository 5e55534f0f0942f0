#include "game/battle/hud/battle_hud.h"

#include "engine/input/input.h"
#include "game/app/loading.h"
#include "game/battle/enemies/spawn/enemy_manager.h"
#include "game/battle/field/ship_facts.h"

namespace game {

void BattleHud::Created() {
  engine::Input::Get().turnedAway.Add(this, &BattleHud::PauseIfAway);
  After(0, &BattleHud::PauseIfAway);  // he may have gone while the battle was loading
}

bool BattleHud::MayPause() const { return !HasEnded() && !IsAsking() && !(Ship() && Ship()->Outcome()); }

void BattleHud::Pause() {
  if (!MayPause()) return;
  ShowPause();
  // The ship lifts the loading screen, but not while time stands.
  const bool stands = engine::Time().scale.Now() == 0;
  if (stands && WaitScene::Exists() && WaitScene::Instance()->IsHoldingShowLoading)
    LoadSceneManager::HideLoading();
}

void BattleHud::PauseIfAway() {
  if (!engine::Input::Get().IsAway() || HasEnded()) return;
  if (Ship() && Ship()->Outcome() == true) return EnemyManager::Instance()->WinAtOnce();
  // An offer or a video may end without him, and revive the ship.
  MayPause() ? Pause() : After(0.1f, &BattleHud::PauseIfAway, engine::TimeKind::Real);
}

}  // namespace game
