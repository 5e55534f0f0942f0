// The one place where the arena talks to its room. What the room says goes into KtPvPConfig and is then
// raised in MatchNews(). A message that can't be sent is lost; reconnecting is the recovery.
//
// The ping and the report of this player's health (once a second, when it has changed) need no caller.
#pragma once

#include "engine/event/token.h"
#include "game/state/pvp/match/match_events.h"
#include "game/state/pvp/match/pvp_config.h"

namespace game::pvp {

using protocol::PvP5StateEnum;

struct MatchState : engine::Referable {
  PvP5StateEnum stepCurrent = PvP5StateEnum::None;
  bool isReadyPlayPvP = false;  // the battle may start
  bool isPrivateMode = false;
  bool isEndedGame = false;                    // the result has arrived
  bool hasWon = false;                         // if so
  engine::Callback<> onReconnectSuccessEvent;  // when room data brings this player's own entry
  double timeEnterPvP = 0;                     // game seconds at the countdown
  double lastTimeResPvP = 0;                   // real seconds at the room's latest push

  // --- For the protocol itself ---
  double lastTimePingPvP = 0, lastHealthReport = 0;  // real seconds
  PerSlot reportedHealth{};
  std::vector<double> cardTimes;  // real seconds of the latest attacks

  // --- Coming and going (leaving.cpp) ---
  engine::Token joining;   // the waiting overlay, until the room has answered
  bool isLeaving = false;  // the server has yet to hear it: what the room says is late, and a new join waits

  MatchState();
  bool HasRoom() const;  // or waits for one's answer
  void Join(std::string message);
  void Leave();
  void HasLeft();  // the server has heard it

 private:
  void SendJoin();
  void GiveUpJoining();
  std::string nextJoin;
};

namespace PvPWSExtension {

MatchState& State();
std::string PrivateRoom();  // the id of the private room that the player is in; else empty

// These three and ReplayPvP() send nothing once the season is over: its rewards have to be claimed first.
void JoinPublicRoomPvP();
void JoinPrivateRoomPvP(const std::string& roomID);
void CreatePrivateRoomPvP();
void ClearPvPDataState();

void ReadStatePvP();
// The server is told until it has surely heard it, also on the next connection: no match begins without the
// player. Whoever leaves the lobby, or the game, needs no call.
inline void LeftRoomPvP() { State().Leave(); }
void ReplayPvP();
void ReconnectPvP();  // in a battle it also reports ship and wave
void CreatePingPvP();

// These send nothing once the phase is EndPvP.
void NextWavePvP(int waveCurrent);  // from 1
void SetShipDataPvP();
void ChangeShipPvP(int ship);  // the slot that flies now
void SetPowerPvP(int power);
void UsingSuperPvP(float du);  // seconds
void UserAttack(int type, const std::string& detail, std::optional<std::string> tK = {});
void UserDiePvP();

// The payload of an "a3" frame. Throws JsonError, and has applied nothing, if it can't be read.
void OnHandleResponsePvP(const engine::Json& data);

// Raises the result that has arrived. A battle whose scene comes after it calls this.
void RaiseResult();

void TellJoinRefused(const char* toldKey = "arena-room-closed");

// Leaves a match that can't be played on: tells the player and returns to the lobby, unless that is open or
// the result has come. `why` is for the log.
void ForceLeftRoom(const std::string& why, const char* toldKey = "arena-not-loaded");

}  // namespace PvPWSExtension
}  // namespace game::pvp
