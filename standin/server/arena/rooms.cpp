/*
 * Seats players in rooms and passes on what they send. Join and CreatePrivate build a seat, take
 * the player out of the old room and admit him to the new one; Command finds his place and hands
 * moves of the match to Room::Play. A lost connection marks the seat as away and starts a timer,
 * after which the seat or the match may be lost. A room is erased once no real player is left in
 * it.
 */
#include "standin/server/arena/room.h"
#include "standin/server/arena/scripted_opponent.h"
#include "standin/server/handlers.h"
#include "standin/server/messages/players.h"

namespace standin::arena {
namespace {

constexpr size_t kLongestLevel = 4096;  // bytes
constexpr int kMostShipHealth = 999'999;
constexpr double kLongestEndedAbsence = 300;  // seconds for which a result waits for its player

// Both pointers are set or both are null. LeaveRoom may erase the room, so a Place found before it
// can't be used after it.
struct Place {
  Room* room = nullptr;
  Seat* seat = nullptr;
};

Place PlaceOf(Context& c) {
  for (auto& [id, room] : c.Live<Rooms>().byId) {
    for (Seat& seat : room.seats) {
      // Seats that were left remain in their room, so they are skipped; the player may sit
      // elsewhere by now.
      if (seat.user.k == c.account.id && !seat.hasLeft) return {&room, &seat};
    }
  }
  return {};
}

void LeaveRoom(Context& c) {
  const auto [room, seat] = PlaceOf(c);
  if (!room) return;
  room->Leave(c, *seat);
  // A scripted seat doesn't keep a room alive. The id is copied because the original is destroyed
  // with the room.
  if (std::ranges::all_of(room->seats, [](const Seat& one) { return one.hasLeft || one.script; }))
    c.Live<Rooms>().byId.erase(std::string(room->id));
}

Seat SeatFor(Context& c, const protocol::JoinPvPRoom& join) {
  const auto areWithin = [](const protocol::PerSlot& all, int most) {
    return std::ranges::all_of(all, [most](int one) { return one >= 1 && one <= most; });
  };
  // Callers build the seat before they leave a room, so a request refused here costs the player
  // nothing.
  Require(areWithin(join.sp, 8) && areWithin(join.hp, kMostShipHealth) && join.wD.size() <= kLongestLevel,
          Status::InvalidParam);
  const PublicPlayer who = PublicFace(c.account);
  return {.user = {.cc = who.country,
                   .a = who.avatar,
                   .cp = join.cp,
                   .k = who.id,
                   .n = who.name,
                   .sp = join.sp,
                   .sk = join.sk,
                   .hp = join.hp,
                   .hpM = join.hp,
                   .po = join.po,
                   .w = 1},
          .startPower = join.po,
          .entered = c.now};
}

Room& OpenRoom(Context& c, bool isPrivate, const std::string& level) {
  auto& rooms = c.Live<Rooms>().byId;
  // The empty id makes the loop draw at least once; it then repeats until the number is unused.
  std::string id;
  while (id.empty() || rooms.contains(id)) id = std::to_string(c.random.Within(100'000, 999'999));
  return rooms[id] = {.id = id, .isPrivate = isPrivate, .level = level};
}

// The phase doesn't return to None after the first countdown, so a room whose match has ended is
// not open to newcomers.
bool WaitsForSecond(const Room& room) { return room.phase == Phase::None && !room.IsFull(); }
// Whoever is away would lose a match that he never saw.
bool MayBeJoined(const Room& room) { return WaitsForSecond(room) && !room.seats[0].awaySince; }

// Only to a player who is there.
void SendScriptLater(Context& c, const Room& room) {
  room.After(c, kWaitForPlayers, [](Context& then, Room& lonely) {
    // If the first player is away, the wait begins again for another 4 seconds.
    if (lonely.seats[0].awaySince) return SendScriptLater(then, lonely);
    lonely.Admit(then, ScriptedSeat(then, lonely.seats[0]));
  });
}

void JoinPublic(Context& c, const protocol::JoinPvPRoom& join) {
  Seat seat = SeatFor(c, join);
  // Left before the search, or the player could be matched with his own waiting room.
  LeaveRoom(c);
  for (auto& [id, room] : c.Live<Rooms>().byId) {
    if (!room.isPrivate && MayBeJoined(room)) return room.Admit(c, std::move(seat));
  }
  Room& room = OpenRoom(c, false, join.wD);
  room.Admit(c, std::move(seat));
  // Has to follow Admit: After sets its timers for the seated players, and an empty room would get
  // none.
  SendScriptLater(c, room);
}

// What a game says beyond a sane rate is dropped, so that it can't bury its opponent in pushes.
bool Floods(Seat& seat, DateTime now) {
  constexpr int kMostInASecond = 120;
  // The count starts again when the second changes. Within one second 120 commands pass and the
  // 121st is dropped.
  if (std::exchange(seat.lastSecond, now.ToUnix()) != now.ToUnix()) seat.saidInSecond = 0;
  return ++seat.saidInSecond > kMostInASecond;
}

// The seat is given up if its player is still away after that time.
void WaitForReturn(Context& c, DateTime since, double seconds, bool keepsResult) {
  c.Later(c.account.id, TimeSpan::Seconds(seconds), [since, keepsResult](Context& then) {
    const auto [room, seat] = PlaceOf(then);
    // The time of the loss identifies the absence. If the player came back and was lost again, the
    // times differ and this older timer does nothing.
    if (!room || !seat->awaySince || seat->awaySince->ticks != since.ticks) return;
    // A room still waiting for an opponent is given up at once. Otherwise a player lost at second
    // 10 of a match loses it at second 40, and the seat is given up at second 340.
    if (!keepsResult || room->phase == Phase::None) return LeaveRoom(then);
    room->TellOthers(then, *seat, PvPCode::UserTimedOut);
    if (room->IsPlaying()) room->Finish(then, *seat);
    WaitForReturn(then, since, kLongestEndedAbsence, false);
  });
}

const Answer<protocol::JoinPvPRoom> joined(&Join);
const Answer<protocol::CreatePvPRoom> created(&CreatePrivate);
const Answer<protocol::PvPCommand> commanded(&Command);

}  // namespace

void Join(Context& c, const protocol::JoinPvPRoom& join) {
  if (!join.r) return JoinPublic(c, join);
  Seat seat = SeatFor(c, join);
  const Place own = PlaceOf(c);
  // Joining one's own waiting room again counts as coming back to it.
  if (own.room && own.room->id == *join.r && WaitsForSecond(*own.room))
    return own.room->Reconnect(c, *own.seat);
  // A game that is refused takes itself to be in no room. A running match is not given up for a wrong id.
  if (own.room && !own.room->IsPlaying()) LeaveRoom(c);
  auto& rooms = c.Live<Rooms>().byId;
  const auto found = rooms.find(*join.r);
  // Public rooms are refused like missing ones. The check comes before a running match is left.
  Require(found != rooms.end() && found->second.isPrivate && MayBeJoined(found->second), Status::RoomFailure);
  // This can't erase the room that was found: a room of one's own that still waits was handled
  // above, and erasing another leaves the iterator valid.
  LeaveRoom(c);
  found->second.Admit(c, std::move(seat));
}

void CreatePrivate(Context& c, const protocol::JoinPvPRoom& join) {
  Seat seat = SeatFor(c, join);
  LeaveRoom(c);
  OpenRoom(c, true, join.wD).Admit(c, std::move(seat));
}

void Command(Context& c, const protocol::PvPCommand& command) {
  // Handled before the flood check, so leaving is never dropped; without a room it does nothing.
  if (command.c == "l") return LeaveRoom(c);
  const auto [room, seat] = PlaceOf(c);
  Require(room, Status::RoomFailure);
  if (Floods(*seat, c.now)) return;
  if (command.c == "rc") return room->Reconnect(c, *seat);
  // Until an absent player says "rc", other commands are answered with a pong whose dc is true.
  // Only "d" still goes through, so a death counts.
  if (command.c == "i" || (seat->awaySince && command.c != "d")) {
    const protocol::PvPPingResData pong{.dc = seat->awaySince.has_value()};
    return c.Push<protocol::PvPPush>(c.account.id, protocol::PvPPayload(PvPCode::Ping, pong));
  }
  if (command.c == "u") return room->Tell(c, *seat, PvPCode::Room, room->Data(c));
  if (command.c != "rp") return room->Play(c, *seat, command);
  const std::string level = command.wD.value_or("");
  Require(level.size() <= kLongestLevel, Status::InvalidParam);
  room->AskForReplay(c, *seat, level);
}

void LoseConnection(Context& c) {
  const auto [room, seat] = PlaceOf(c);
  // A second loss is ignored, so the first time and its timer stay in force.
  if (!room || seat->awaySince) return;
  seat->awaySince = c.now;
  // Otherwise the opponent's request would start a replay against someone who is away.
  seat->wantsReplay = false;
  room->TellOthers(c, *seat, PvPCode::UserDisconnected);
  WaitForReturn(c, c.now, kLongestAbsence, true);
}

bool IsInBattle(Context& c) {
  const auto [room, seat] = PlaceOf(c);
  return room && (room->phase == Phase::OnGoing || seat->missedResult);
}

}  // namespace standin::arena
