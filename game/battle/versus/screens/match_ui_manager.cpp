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
  // A match may end, or its room be gone, before the start that closes the versus screen.
  const auto closeVersus = [] { pvp::KtPvPConfig::Instance()->HidePvpDetail(); };
  onOutcome.Add(this, [closeVersus](bool) { closeVersus(); });
  engine::App().scenes.leaving.Add(this, [closeVersus](const std::string&) { closeVersus(); });
}

void GameplayPvpUiManager::Start() {
  if (pvp::PvPWSExtension::State().isEndedGame && !HasEnded()) pvp::PvPWSExtension::RaiseResult();
}

void GameplayPvpUiManager::ShowEnd(bool win) {
  CommonWinLose();
  winLoseUI->Setup(win);
  if (pvp::PvPWSExtension::State().isPrivateMode) PvPGameplayUI::Instance()->ShowReplayUI();
}

}  // namespace game::versus
