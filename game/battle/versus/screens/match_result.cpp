// The end of a match: the HUD's manager, and the screen that it opens with both players side by side,
// assets/templates/versus/result.json.
#include <numeric>

#include "game/battle/hud/stage/gameplay_ui_manager.h"
#include "game/battle/versus/screens/match_hud.h"
#include "game/battle/versus/screens/player_card.h"
#include "game/core/game_event_manager.h"
#include "game/state/pvp/match/pvp_ws_extension.h"
#include "game/state/pvp/season/pvp_manager.h"
#include "game/ui/kit/view.h"

namespace game::versus {

class GameplayWinLosePvp : public Component {
 public:
  Ref<MatchWaves> waves;
  Ref<FadeGroup> cg, btnCg;
  Ref<SceneObject> me, enemy;  // the columns
  Ref<SceneObject> winLogo, loseLogo;

  void Created() override {
    UIExtension::ShowImmedialyCanvas(btnCg.Get());
    winLogo->SetActive(false);
    loseLogo->SetActive(false);
  }

  void Setup(bool win) {
    UIExtension::ShowCanvas(cg.Get());
    const pvp::KtPvPConfig& config = *pvp::KtPvPConfig::Instance();
    me->GetBelow<PlayerCard>()->ShowOwn();
    ShowScore(me.Get(), waves->WaveIndex() + 1, Sum(config.shipHPMaxs) - Sum(config.GetHpCurrents()),
              config.pvpShipUsings);
    enemy->GetBelow<PlayerCard>()->ShowOpponent();
    if (const pvp::OtherUserPvPRuntimeData* other = config.GetFirstOtherUserData())
      ShowScore(enemy.Get(), other->wave, Sum(other->shipMaxHPs) - Sum(other->shipHPCurrents),
                other->shipUsings);
    winLogo->SetActive(win);
    loseLogo->SetActive(!win);
  }

  void OnNextSceneBtnClick() {
    engine::LogInfo("=====================FORCE LEFT ROOM: NEXT BTN=======================");
    GameManager::GameStateCurrent() = GameState::InUI;
    pvp::PvPWSExtension::LeftRoomPvP();
    pvp::LoadScenePvPRoom();
  }

 private:
  static int64_t Sum(const pvp::PerSlot& health) {
    return std::accumulate(health.begin(), health.end(), int64_t{0});
  }

  static void ShowScore(kit::View column, int wave, int64_t healthLost, const pvp::Lineup& lineup) {
    column.SetText("Wave/Value", std::to_string(wave));
    column.SetText("HpLoss/Value", std::to_string(healthLost));
    PvPShipSelectUI& ships = column.Get<PvPShipSelectUI>("Ships");
    ships.Setup(lineup, 0);
    ships.DisableAllShip();
  }
};
DESCRIBE(GameplayWinLosePvp, waves, cg, btnCg, me, enemy, winLogo, loseLogo, OnNextSceneBtnClick);

class GameplayPvpUiManager : public GameplayUiManagerBase {
 public:
  Ref<GameplayWinLosePvp> winLoseUI;

  void Created() override {
    GameplayUiManagerBase::Created();
    // The last ship's loss ends nothing here: only the room knows who fell first.
    GameplayUiManagerBase* const base = this;
    GameEventManager::StopListening(KtCommonDatas::ShowSaveMeUI, base, &GameplayUiManagerBase::ShowSaveMeUI);
    // An opponent who leaves during the countdown ends the match before its start.
    onOutcome.Add(this, [](bool) { pvp::KtPvPConfig::Instance()->HidePvpDetail(); });
  }

  // If that was even before this scene came up, there is nothing to show.
  void Start() override {
    if (pvp::PvPWSExtension::State().isEndedGame && !HasEnded()) winLoseUI->OnNextSceneBtnClick();
  }

  void Destroyed() override {
    if (!engine::Objects().Closing()) pvp::KtPvPConfig::Instance()->HidePvpDetail();
  }

 protected:
  void ShowWinUI() override { ShowEnd(true); }
  void ShowLoseUI() override { ShowEnd(false); }

 private:
  void ShowEnd(bool win) {
    CommonWinLose();
    winLoseUI->Setup(win);
    if (pvp::PvPWSExtension::State().isPrivateMode) PvPGameplayUI::Instance()->ShowReplayUI();
  }
};
DESCRIBE(GameplayPvpUiManager, winLoseUI);

}  // namespace game::versus
