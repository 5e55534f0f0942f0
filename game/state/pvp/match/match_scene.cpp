/*
 * Brings a player back into a running match after the login, and loads the battle's scene. The
 * login installs a rejoin function, which starts a routine that asks for the match and waits; the
 * answer calls LoadMatchScene through a callback kept in the match state.
 */
#include "game/state/pvp/match/match_scene.h"

#include "game/app/game_manager.h"
#include "game/app/loading.h"
#include "game/net/session/match_room.h"
#include "game/net/session/replies.h"
#include "game/state/pvp/match/pvp_ws_extension.h"

namespace game::pvp {
namespace {

engine::Routine ReturnToMatch() {
  constexpr float kLongestReturn = 10;  // seconds
  MatchState& state = PvPWSExtension::State();
  PvPWSExtension::ClearPvPDataState();
  // Set before the request goes out, so that no answer can find it empty.
  state.onReconnectSuccessEvent = {&state, &LoadMatchScene};
  PvPWSExtension::ReconnectPvP();
  const double due = engine::Time().time + kLongestReturn;
  co_await engine::Until([&] { return !state.onReconnectSuccessEvent || engine::Time().time >= due; });
  // Still set means that no answer came within 10 seconds. Emptying it keeps a late answer from
  // loading the battle over Home.
  if (std::exchange(state.onReconnectSuccessEvent, {})) WaitScene::Instance()->LoadScene(SceneName::Home);
}

const AfterLogin offerReturn(LoginRead::Others, [] {
  theMatchRoom.rejoin = [] {
    engine::Routines::Get().Start(ReturnToMatch(), &PvPWSExtension::State(), engine::Lasts::Program);
  };
});

}  // namespace

void LoadMatchScene() {
  const KtPvPConfig& config = *KtPvPConfig::Instance();
  GameManager& next = *GameManager::Instance();
  // GameManager has to be filled before the scene is loaded, with the ship of the current slot.
  next.LendShip(config.pvpShipUsings[config.shipCurrentIndex]);
  next.modePlay = GamePlayMode::PVP;
  next.trialModePlay = TrialModePlay::HARD;
  KtSceneSystem::LoadScene(SceneName::NEW_Gameplay_PvP);
}

}  // namespace game::pvp
