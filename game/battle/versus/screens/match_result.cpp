/*
 * Fills the result screen from data that outlives the battle's last moment: own figures from the
 * match config and the wave counter, the opponent's from the runtime data in the same config.
 * Created puts the screen in its neutral state, with the buttons shown and both logos off. Setup
 * then plays the sound, fills the columns and turns on one logo. The button handler leaves the
 * room and loads the room scene.
 */
#include "game/battle/versus/screens/match_result.h"

#include <numeric>

#include "game/battle/versus/screens/player_card.h"
#include "game/battle/versus/screens/ship_strip.h"
#include "game/fx/sound_manager.h"
#include "game/state/pvp/match/pvp_ws_extension.h"
#include "game/state/pvp/season/pvp_manager.h"
#include "game/ui/kit/view.h"

namespace game::versus {

DESCRIBE(GameplayWinLosePvp, waves, cg, middleCG, btnCg, me, enemy, winLogo, loseLogo, OnNextSceneBtnClick);

namespace {

// The 64-bit start value sets the type of the sum; a plain 0 would add in int.
int64_t HealthOfAll(const pvp::PerSlot& health) {
  return std::accumulate(health.begin(), health.end(), int64_t{0});
}

// Greying comes last because Setup, with 0 as the current ship, clears the grey from all slots.
void ShowScore(kit::View column, int wave, int64_t healthLost, const pvp::Lineup& lineup) {
  column.SetText("Wave/Value", std::to_string(wave));
  column.SetText("HpLoss/Value", engine::Format("{0:N0}", healthLost));
  PvPShipSelectUI& ships = column.Get<PvPShipSelectUI>("Ships");
  ships.Setup(lineup, 0);
  ships.DisableAllShip();
}

}  // namespace

void GameplayWinLosePvp::Created() {
  UIExtension::ShowImmedialyCanvas(btnCg.Get());
  winLogo->SetActive(false);
  loseLogo->SetActive(false);
}

void GameplayWinLosePvp::Setup(bool win) {
  SoundManager::PlayEndOfBattle(win);
  UIExtension::ShowCanvas(cg.Get());
  const pvp::KtPvPConfig& config = *pvp::KtPvPConfig::Instance();
  me->GetBelow<PlayerCard>()->ShowOwn();
  // The wave index counts from 0, so index 4 reads as wave 5. Health lost is the difference of two
  // sums: 300 at most and 120 left gives 180.
  ShowScore(me.Get(), waves->WaveIndex() + 1,
            HealthOfAll(config.shipHPMaxs) - HealthOfAll(config.GetHpCurrents()), config.pvpShipUsings);
  enemy->GetBelow<PlayerCard>()->ShowOpponent();
  // Without opponent data the column keeps the texts and ships it already had.
  if (const pvp::OtherUserPvPRuntimeData* other = config.GetFirstOtherUserData()) {
    ShowScore(enemy.Get(), other->wave, HealthOfAll(other->shipMaxHPs) - HealthOfAll(other->shipHPCurrents),
              other->shipUsings);
  }
  winLogo->SetActive(win);
  loseLogo->SetActive(!win);
}

void GameplayWinLosePvp::OnNextSceneBtnClick() {
  engine::LogInfo("=====================FORCE LEFT ROOM: NEXT BTN=======================");
  GameManager::GameStateCurrent() = GameState::InUI;
  pvp::PvPWSExtension::LeftRoomPvP();
  pvp::LoadScenePvPRoom();
}

}  // namespace game::versus
