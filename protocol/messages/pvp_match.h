// The arena's rooms. The game joins with "a4" or "a6" and then speaks through "a5"; all that the room says
// comes as "a3", with a PvPCode in "c" beside the fields of one record.
#pragma once

#include "protocol/message.h"

namespace protocol {

inline constexpr int kLineupSize = 3;
using PerSlot = std::array<int, kLineupSize>;

enum class PvP5StateEnum { None, WaitingCountdown, WaitingReady, OnGoing, EndPvP, WatingReplay };

enum class PvPStatus {
  SUCCESS,
  USER_NOT_FOUND,
  NOT_IN_WAITING_TIME,
  NOT_IN_COUNTDOWN_START_TIME,
  NOT_IN_READY_TIME,
  NOT_IN_ONGOING_TIME,
  NOT_IN_ENDED_TIME,
  NOT_IN_WAITING_REPLAY_TIME,
  INVALID,
};
ENUM_NAMES(PvPStatus, SUCCESS, USER_NOT_FOUND, NOT_IN_WAITING_TIME, NOT_IN_COUNTDOWN_START_TIME,
           NOT_IN_READY_TIME, NOT_IN_ONGOING_TIME, NOT_IN_ENDED_TIME, NOT_IN_WAITING_REPLAY_TIME, INVALID);

// --- From the game ---

struct JoinPvPRoom {
  int elo = 0, cp = 0;                // always 0
  std::optional<int> m = {};          // 0, for a public room
  std::optional<std::string> r = {};  // or a private room's id
  std::string wD = {};                // the level that this player drew, as JSON text
  PerSlot sp = {}, hp = {}, sk = {};  // ship numbers, health, skins
  int sU = 0, po = 0;                 // the flying slot, its power
  REPORT("a4", kFlat, elo, cp, m, r, wD, sp, hp, sk, sU, po);
};
struct CreatePvPRoom : JoinPvPRoom {
  static constexpr const char* kCode = "a6";
};

// "i" ping, "u" read the state, "rc" reconnect, "l" leave, "rp" replay; and during the match "w" wave,
// "ss" health, "s" ship, "p" power, "sp" super mode, "a" card, "d" the last ship is lost.
struct PvPCommand {
  std::string c;
  std::optional<int> t = {}, w = {};            // the kind of card, or 1 to read; the wave, from 1
  std::optional<int> elo = {}, cp = {};         // always 0, for a replay
  std::optional<int> pW = {}, pL = {}, m = {};  // points for a win and a loss and always 0, for a replay
  std::optional<std::string> wD = {};           // these four as in JoinPvPRoom
  std::optional<PerSlot> hp = {};
  std::optional<int> sU = {}, po = {};
  std::optional<int> du = {};                  // the super mode's seconds
  std::optional<std::string> d = {}, tK = {};  // a card's parameters; the player hit, never sent
  REPORT("a5", kData, c, t, w, elo, cp, pW, pL, m, wD, hp, sU, po, du, d, tK);
};

// Like Frame, but a level that could not be drawn is written as null.
template <class Message>
std::string PvPFrame(const Message& message) {
  Json fields = Write(message);
  if (const Json* level = fields.Find("wD"); level && level->Text().empty()) fields["wD"] = Json();
  return WriteFrame(Message::kCode, Message::kLayout, std::move(fields), 0);
}

// --- From the room ---

struct PvPPush {
  PUSH("a3", Json);
};

enum class PvPCode {
  Ping,        // PvPPingResData
  Error,       // PvPStatusData
  Room,        // RoomData
  UserJoined,  // RoomData
  UserLeft,
  Phase,  // PvPTimeData
  Start,
  UserDisconnected,
  UserReconnected,
  UserWave,       // UserWaveData
  UserShip = 11,  // UserShipData
  UserHealth,     // UserShipHPData
  UserDied,       // BaseUser
  Chat,
  UserTimedOut,
  Penalty,
  Result,     // ResultPvPData
  Attacked,   // UserAttackData
  UserReady,  // UserShipData
  UserPower,  // IncreasePowerData
  UserSuper,  // UsingSuperData
};

struct PvPPushHead {
  PvPCode c = PvPCode::Ping;
  FIELDS(c);
};
template <class Record>
Json PvPPayload(PvPCode code, const Record& record) {
  Json payload = Write(PvPPushHead{code}), fields = Write(record);
  for (auto& [key, value] : fields.Members()) payload[key] = std::move(value);
  return payload;
}

struct PvPPingResData {
  bool dc = false;  // the server saw this player as disconnected
  FIELDS(dc);
};
struct PvPStatusData {
  int s = 0;  // a PvPStatus
  FIELDS(s);
};
struct UserShipData {
  std::string cc = {};                 // country
  int a = 0, cp = 0;                   // avatar, combat power
  std::string k = {};                  // user id
  std::optional<std::string> n = {};   // name
  std::optional<PerSlot> sp = {};      // the three ships' numbers
  PerSlot sk = {}, hp = {}, hpM = {};  // their skins, health and full health
  int po = 0, sU = 0, w = 0;           // power, the flying slot, the wave
  FIELDS(cc, a, cp, k, n, sp, sk, hp, hpM, po, sU, w);
};
struct RoomData {
  PvP5StateEnum st = PvP5StateEnum::None;
  std::string r = {};                  // the room's id
  int64_t sE = 0, ti = 0;              // the match's end and now, in the server's milliseconds
  std::optional<std::string> wD = {};  // the level, as JSON text
  std::vector<UserShipData> us = {};   // this player included
  bool pvt = false;                    // private
  FIELDS(st, r, sE, ti, wD, us, pvt);
};
// In what follows `k` is the id of the player whom it is about.
struct BaseUser {
  std::string k;
  FIELDS(k);
};
struct UserWaveData {
  std::string k;
  int w = 0;  // from 1
  FIELDS(k, w);
};
struct UserShipHPData {
  std::string k;
  int sU = 0;  // the flying slot
  PerSlot hp = {};
  FIELDS(k, sU, hp);
};
struct PvPTimeData {
  PvP5StateEnum st = PvP5StateEnum::None;
  FIELDS(st);
};
struct IncreasePowerData {
  std::string k;
  int po = 0;  // power
  FIELDS(k, po);
};
struct UsingSuperData {
  std::string k;
  int du = 0;  // seconds
  FIELDS(k, du);
};
struct ResultPvPData {
  bool wi = false;  // won
  FIELDS(wi);
};
struct UserAttackData {
  std::string d;  // a card's parameter string
  FIELDS(d);
};

}  // namespace protocol
