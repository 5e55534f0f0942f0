#include "game/battle/versus/screens/match_ui_manager.h"

#include "game/battle/versus/screens/match_hud.h"
#include "game/core/game_event_manager.h"
#include "game/state/pvp/match/pvp_ws_extension.h"

namespace game::versus {

DESCRIBE(GameplayPvpUiManager, winLoseUI);

namespace {
engine::Scoped<Ref<GameplayPvpUiManager>> liveMatchUi(engine::Scope::App);
}  // namespace

Ref<GameplayPvpUiManager> GameplayPvpUiManager::Instance() { return *liveMatchUi; }

void GameplayPvpUiManager::Created() {
  *liveMatchUi = this;
  GameplayUiManagerBase::Created();
  // The last ship's loss ends nothing here: only the room knows who fell first.
  GameplayUiManagerBase* const base = this;
  GameEventManager::StopListening(KtCommonDatas::ShowSaveMeUI, base, &GameplayUiManagerBase::ShowSaveMeUI);
  // An opponent who leaves during the countdown ends the match before its start.
  onOutcome.Add(this, [](bool) { pvp::KtPvPConfig::Instance()->HidePvpDetail(); });
}

// A result that came before this scene has nothing to show.
void GameplayPvpUiManager::Start() {
  if (pvp::PvPWSExtension::State().isEndedGame && !HasEnded()) winLoseUI->OnNextSceneBtnClick();
}

void GameplayPvpUiManager::Destroyed() {
  if (!engine::Objects().Closing()) pvp::KtPvPConfig::Instance()->HidePvpDetail();
}

void GameplayPvpUiManager::ShowEnd(bool win) {
  CommonWinLose();
  winLoseUI->Setup(win);
  if (pvp::PvPWSExtension::State().isPrivateMode) PvPGameplayUI::Instance()->ShowReplayUI();
}

}  // namespace game::versus
