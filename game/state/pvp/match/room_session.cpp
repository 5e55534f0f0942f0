#include "game/state/pvp/match/room_session.h"

#include "engine/text/texts.h"
#include "engine/time/timers.h"
#include "engine/value/log.h"
#include "game/app/game_manager.h"
#include "game/app/loading.h"
#include "game/net/session/match_room.h"
#include "game/net/session/web_socket_manager.h"
#include "game/state/pvp/match/pvp_ws_extension.h"
#include "game/state/social/chat/chat_messages.h"

namespace game::pvp {
namespace {

constexpr double kRoomPingPause = 2, kHealthReportPause = 1;  // real seconds
constexpr float kLongestReturn = 10;                          // seconds

void TickRoom() {
  MatchState& state = PvPWSExtension::State();
  const double now = engine::Time().realTime;
  if (now - state.lastTimeResPvP >= kRoomPingPause && now - state.lastTimePingPvP > kRoomPingPause) {
    state.lastTimePingPvP = now;
    PvPWSExtension::CreatePingPvP();
  }
  const bool isFighting = MatchNews().battle && state.stepCurrent == PvP5StateEnum::OnGoing;
  if (isFighting && now - state.lastHealthReport >= kHealthReportPause &&
      KtPvPConfig::Instance()->GetHpCurrents() != state.reportedHealth)
    PvPWSExtension::SetShipDataPvP();
}

void RoomIsGone() {
  engine::LogWarning("PvP Room not exist! " + ForLog(KtPvPConfig::Instance()->roomID));
  KtPvPConfig& config = *KtPvPConfig::Instance();
  if (PvPWSExtension::State().isEndedGame) return MatchNews().opponentLeft.Raise();
  if (!config.usingPvPPing) return;
  MatchNews().told.Raise({engine::Texts::Of("arena-room-gone")});
  config.usingPvPPing = false;
  if (MatchNews().battle) WaitScene::Instance()->LoadScene(SceneName::PvP_Room);
}

void HearRoomFailure(const protocol::ResBase& frame) {
  if (frame.s != protocol::Status::RoomFailure) return;
  const bool isInBattle = GameManager::GameStateCurrent() == GameState::InGameplay;
  if (!isInBattle || frame.c == protocol::PvPCommand::kCode) RoomIsGone();
  if (frame.c == protocol::JoinPvPRoom::kCode) TellJoinRefused();
}

engine::Routine ReturnToMatch() {
  MatchState& state = PvPWSExtension::State();
  PvPWSExtension::ClearPvPDataState();
  state.onReconnectSuccessEvent = {&state, &LoadMatchScene};
  PvPWSExtension::ReconnectPvP();
  const double due = engine::Time().time + kLongestReturn;
  co_await engine::Until([&] { return !state.onReconnectSuccessEvent || engine::Time().time >= due; });
  if (std::exchange(state.onReconnectSuccessEvent, {})) WaitScene::Instance()->LoadScene(SceneName::Home);
}

const AfterLogin listenToSession(LoginRead::Others, [] {
  MatchState& state = PvPWSExtension::State();
  WebSocketManager::Get().refused.RemoveOwner(&state);
  WebSocketManager::Get().refused.Add(&state, &HearRoomFailure);
});

[[maybe_unused]] const bool isArenaKnown = [] {
  theMatchRoom = {.isActive = [] { return KtPvPConfig::Instance()->usingPvPPing; },
                  .tick = &TickRoom,
                  .rejoin =
                      [] {
                        engine::Routines::Get().Start(ReturnToMatch(), &PvPWSExtension::State(),
                                                      engine::Lasts::Program);
                        return true;
                      }};
  social::ArenaOfChat() = {
      .privateRoom =
          [] {
            const KtPvPConfig& config = *KtPvPConfig::Instance();
            return config.usingPvPPing && PvPWSExtension::State().isPrivateMode ? config.roomID : "";
          },
      .hasLineup = [] { return KtPvPConfig::Instance()->HasLineup(); },
      .join = [](const std::string& roomId) { KtPvPConfig::Instance()->JumpToFindingPlayer(roomId); }};
  return true;
}();

}  // namespace

void TellJoinRefused() {
  PvPWSExtension::State().EndJoining();
  MatchNews().told.Raise({engine::Texts::Of("arena-room-closed"), true});
  MatchNews().joinRefused.Raise();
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
