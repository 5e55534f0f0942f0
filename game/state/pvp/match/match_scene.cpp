#include "game/state/pvp/match/match_scene.h"

#include "engine/time/timers.h"
#include "game/app/game_manager.h"
#include "game/app/loading.h"
#include "game/data/account/account_data.h"
#include "game/data/currency/currency_data.h"
#include "game/net/session/match_room.h"
#include "game/state/pvp/match/pvp_ws_extension.h"

namespace game::pvp {
namespace {

engine::Routine ReturnToMatch() {
  constexpr float kLongestReturn = 10;  // seconds
  MatchState& state = PvPWSExtension::State();
  PvPWSExtension::ClearPvPDataState();
  state.onReconnectSuccessEvent = {&state, &LoadMatchScene};
  PvPWSExtension::ReconnectPvP();
  const double due = engine::Time().time + kLongestReturn;
  co_await engine::Until([&] { return !state.onReconnectSuccessEvent || engine::Time().time >= due; });
  if (std::exchange(state.onReconnectSuccessEvent, {})) WaitScene::Instance()->LoadScene(SceneName::Home);
}

engine::Routine PayAndFight() {
  const int before = CurrencyDataSystem::Energy();
  KtPvPConfig::Instance()->ShowPvPDetail();
  const int price = before - CurrencyDataSystem::Energy();
  const engine::Outcome paid = AccountData::Now().Keep();
  // On a slow disk the match goes on meanwhile, and may be won: whoever leaves it then has paid.
  co_await engine::Until(
      [&] { return !theMatchRoom.isUndecided() || paid.Ended() || engine::Files::Get().IsStuck(); });
  if (PvPWSExtension::RefuseIfDeviceIsFull())
    CurrencyDataSystem::ChangeEnergy(price);
  else if (KtPvPConfig::Instance()->usingPvPPing)
    co_return LoadMatchScene();
  KtPvPConfig::Instance()->HidePvpDetail();
}

const AfterLogin offerReturn(LoginRead::Others, [] {
  theMatchRoom.rejoin = [] {
    engine::Routines::Get().Start(ReturnToMatch(), &PvPWSExtension::State(), engine::Lasts::Program);
  };
});

}  // namespace

void EnterMatch() {
  engine::Routines::Get().Start(PayAndFight(), &PvPWSExtension::State(), engine::Lasts::Program);
}

void LoadMatchScene() {
  const KtPvPConfig& config = *KtPvPConfig::Instance();
  GameManager& next = *GameManager::Instance();
  next.LendShip(config.pvpShipUsings[config.shipCurrentIndex]);
  next.modePlay = GamePlayMode::PVP;
  next.trialModePlay = TrialModePlay::HARD;
  KtSceneSystem::LoadScene(SceneName::NEW_Gameplay_PvP);
}

}  // namespace game::pvp
