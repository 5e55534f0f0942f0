/*
 * Notes when the battle scene came up, in clock time and in game time, and silences the music.
 * Once StartPlayLevel is heard, a routine goes through the boosters chosen in the GameManager and
 * applies those that work by themselves.
 */
#include "game/battle/hud/gameplay_scene_control.h"

#include "game/app/game_manager.h"
#include "game/battle/field/drops.h"
#include "game/battle/field/event_names.h"
#include "game/battle/field/ship_roster.h"
#include "game/core/game_event_manager.h"
#include "game/core/time/time_texts.h"
#include "game/core/util/random_utility.h"
#include "game/data/currency/booster_data.h"
#include "game/fx/sound_manager.h"
#include "game/state/ships/kt_formulas.h"

namespace game {

DESCRIBE(GameplaySceneControl, DoShakeCamera);

void GameplaySceneControl::Created() {
  utcTimeStartLevel = TimeExtension::GetUnixTimeCurrent();
  timeStartLevel = engine::Time().time;
  SoundManager::StopMusic();
  GameEventManager::StartListening(KtCommonDatas::StartPlayLevel, this, &GameplaySceneControl::BeginLevel);
}

void GameplaySceneControl::CallShipSupport(ShipNumber ship) {
  if (IShipRoster* roster = ShipRoster()) roster->CallShipSupport(ship);
}

// The two that need no button. Each leaves the stock as it takes effect.
engine::Routine GameplaySceneControl::SpawnBoosters() {
  co_await engine::Seconds(4);
  GameManager& manager = *GameManager::Instance();
  for (const BoosterType booster : manager.boosterUsingList) {
    const bool worksNow = booster == BoosterType::ShipDamage || booster == BoosterType::Power;
    // Boosters with a button are passed over and stay in stock until it is pressed. One that has
    // run out has no effect.
    if (!worksNow || BoosterDataSystem::BoosterNumber(booster) < 1) continue;
    BoosterDataSystem::ChangeBoosterNumber(booster, -1);
    // The bonus is set, not added to, so applying it again would not stack.
    if (booster == BoosterType::ShipDamage) KtFormulas::DmgIncreaseByBooster() = 0.1f;
    if (booster == BoosterType::Power && DropBonus())
      DropBonus()->DropItem(DropBoosterType::Power, {Rules().Range(-2.f, 2.f), 7}, 100);
  }
  // Comes after the loop, which walks the manager's own list and not a copy.
  manager.ResetBoosterUsing();
}

}  // namespace game
