// The room's share of the session: its ping, the report of this player's health, and its refusals.
#include "engine/text/texts.h"
#include "engine/value/log.h"
#include "game/app/game_manager.h"
#include "game/app/loading.h"
#include "game/net/session/match_room.h"
#include "game/net/session/web_socket_manager.h"
#include "game/state/pvp/match/pvp_ws_extension.h"

namespace game::pvp {
namespace {

// This flag alone decides whether the session counts the player as in a room; RoomIsGone clears
// it, which makes both checks false.
bool IsInRoom() { return KtPvPConfig::Instance()->usingPvPPing; }
bool IsUndecided() { return IsInRoom() && !PvPWSExtension::State().isEndedGame; }

void TickRoom() {
  constexpr double kRoomPingPause = 2, kHealthReportPause = 1;  // real seconds
  MatchState& state = PvPWSExtension::State();
  const double now = engine::Time().realTime;
  // Both pauses must have passed: a push at 10.0 after a ping at 9.0 allows the next ping at 12.0,
  // and continued silence the one after it just past 14.0.
  if (now - state.lastTimeResPvP >= kRoomPingPause && now - state.lastTimePingPvP > kRoomPingPause) {
    state.lastTimePingPvP = now;
    PvPWSExtension::CreatePingPvP();
  }
  const bool isFighting = MatchNews().battle && state.stepCurrent == PvP5StateEnum::OnGoing;
  if (isFighting && now - state.lastHealthReport >= kHealthReportPause &&
      KtPvPConfig::Instance()->GetHpCurrents() != state.reportedHealth)
    PvPWSExtension::SetShipDataPvP();
}

void LeaveLobby() {
  if (KtSceneSystem::IsScene(SceneName::PvP_Room) && PvPWSExtension::State().HasRoom())
    PvPWSExtension::LeftRoomPvP();
}

void RoomIsGone() {
  engine::LogWarning("PvP Room not exist! " + ForLog(KtPvPConfig::Instance()->roomID));
  // Once the result is in, a vanished room is no failure, so it is passed on as the opponent's
  // leaving and the session flag stays set.
  if (PvPWSExtension::State().isEndedGame) return MatchNews().opponentLeft.Raise();
  if (!IsInRoom()) return;
  MatchNews().told.Raise({engine::Texts::Of("arena-room-gone")});
  // Cleared so that a further refusal stops at the check above and the player is told once.
  KtPvPConfig::Instance()->usingPvPPing = false;
  if (MatchNews().battle) WaitScene::Instance()->LoadScene(SceneName::PvP_Room);
}

void HearRoomFailure(const protocol::ResBase& frame) {
  if (frame.s != protocol::Status::RoomFailure) return;
  // While a leave is pending, a refusal of the room command counts as the server having heard it,
  // and other refusals are ignored.
  if (PvPWSExtension::State().isLeaving) {
    if (frame.c == protocol::PvPCommand::kCode) PvPWSExtension::State().HasLeft();
    return;
  }
  const bool isInBattle = GameManager::GameStateCurrent() == GameState::InGameplay;
  // In a battle only a refused room command ends the room, while elsewhere a refusal of whatever
  // command does.
  if (!isInBattle || frame.c == protocol::PvPCommand::kCode) RoomIsGone();
  if (frame.c == protocol::JoinPvPRoom::kCode) PvPWSExtension::TellJoinRefused();
}

const AfterLogin joinSession(LoginRead::Others, [] {
  theMatchRoom.isActive = &IsInRoom, theMatchRoom.isUndecided = &IsUndecided;
  theMatchRoom.tick = &TickRoom;
  theMatchRoom.leaveLobby = &LeaveLobby;
  MatchState& state = PvPWSExtension::State();
  // Removed before it is added, so that a repeated login doesn't leave two listeners for the same
  // state.
  WebSocketManager::Get().refused.RemoveOwner(&state);
  WebSocketManager::Get().refused.Add(&state, &HearRoomFailure);
});

}  // namespace
}  // namespace game::pvp
