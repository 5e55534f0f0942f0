// One room of the arena, from the first seat to the result and the replay.
#pragma once

#include "standin/server/arena/rooms.h"

namespace standin::arena {

using protocol::PvPCode;
using Phase = protocol::PvP5StateEnum;

// How the scripted opponent stands.
struct Script {
  float skill = 1;     // around 1
  float waveLeft = 0;  // seconds of work
  float calmLeft = 0;  // seconds until it is hit next
};

struct Seat {
  protocol::UserShipData user;
  int startPower = 0;
  DateTime entered;                   // the match, or its replay
  std::optional<Script> script = {};  // no account sits here
  std::optional<DateTime> awaySince = {};
  std::vector<Json> missed = {};  // pushes that can't be read from the room data
  bool hasLeft = false, wantsReplay = false;
  bool hasFlown = false;  // in this match
  std::optional<bool> won = {};
  bool missedResult = false;  // until the player is back
  int64_t lastSecond = 0;     // in which it said something
  int saidInSecond = 0;
};

struct Room {
  std::string id;
  bool isPrivate = false;
  std::string level;
  std::vector<Seat> seats = {};
  Phase phase = Phase::None;
  int round = 0;  // rises with each countdown and each result, and voids the timers set before
  DateTime end = {};

  bool IsFull() const { return seats.size() == 2; }
  bool IsPlaying() const { return phase >= Phase::WaitingCountdown && phase <= Phase::OnGoing; }
  Seat& Opposite(const Seat& seat) { return seats[&seat == &seats[0] ? 1 : 0]; }
  protocol::RoomData Data(const Context& c) const;

  template <class Record = protocol::Nothing>
  void Tell(Context& c, Seat& seat, PvPCode code, const Record& record = {}) {
    Send(c, seat, code, protocol::PvPPayload(code, record));
  }
  template <class Record = protocol::Nothing>
  void TellOthers(Context& c, const Seat& from, PvPCode code, const Record& record = {}) {
    for (Seat& seat : seats) {
      if (&seat != &from) Tell(c, seat, code, record);
    }
  }
  // Unless the room or this round has ended by then.
  void After(Context& c, double seconds, std::function<void(Context&, Room&)> call) const;

  void Admit(Context& c, Seat seat);
  void Play(Context& c, Seat& seat, const protocol::PvPCommand& command);  // a command of the match
  void AskForReplay(Context& c, Seat& seat, const std::string& newLevel);
  void Reconnect(Context& c, Seat& seat);
  void Leave(Context& c, Seat& seat);
  void Finish(Context& c, const Seat& loser);

 private:
  void Send(Context& c, Seat& seat, PvPCode code, const Json& payload);
  void SetPhase(Context& c, Phase to);
  void CountDown(Context& c);
  void Start(Context& c);
  void EndIn(Context& c, double seconds);
  void ReachWave(Context& c, Seat& seat, int wave);
};

struct Rooms {
  std::map<std::string, Room> byId;
};

}  // namespace standin::arena
