/*
 * Runs a match between two seats, from the countdown through the fight to the result and the
 * replay. Commands change a seat's data within limits, and the opponent is told of the change by a
 * push. Time passes through After, whose timers find the room again by its id and do nothing if
 * the round has changed. Each countdown and each result therefore raises the round before anything
 * else is set. A player who is away stays in the seat, and Reconnect catches up on what was
 * missed.
 */
#include "standin/server/arena/room.h"

#include <numeric>

#include "standin/server/arena/scripted_opponent.h"
#include "standin/server/messages/arena_season.h"

namespace standin::arena {
namespace {

using protocol::PvPStatus;
using protocol::PvPStatusData;

constexpr int kWavesOfLevel = 30, kHighestWave = 100, kHighestPower = 16;
constexpr double kLastSeconds = 45;  // once a player has cleared the whole level
constexpr size_t kLongestCard = 256, kMostMissed = 32;

int64_t Milliseconds(DateTime time) {
  return (time.ticks - DateTime::FromUnix(0).ticks) / (TimeSpan::kSecond / 1000);
}

// The higher wave, then more health.
std::pair<int, double> Standing(const Seat& seat) {
  const auto sum = [](const protocol::PerSlot& all) { return std::accumulate(all.begin(), all.end(), 0.); };
  return {seat.user.w, sum(seat.user.hp)};
}

// A lost ship never flies again.
void Fly(protocol::UserShipData& user, int slot) {
  // The slot only moves forward. With sU at 1, a request for slot 0 leaves it at 1 and empties the
  // health of slot 0 again, whatever the game reported.
  user.sU = std::clamp(slot, user.sU, protocol::kLineupSize - 1);
  std::fill_n(user.hp.begin(), user.sU, 0);
}

}  // namespace

protocol::RoomData Room::Data(const Context& c) const {
  protocol::RoomData data{.st = phase, .r = id, .ti = Milliseconds(c.now), .pvt = isPrivate};
  // The end is known from the start of the match on. This relies on the order of the phases in the
  // enum.
  if (phase >= Phase::OnGoing) data.sE = Milliseconds(end);
  if (!level.empty()) data.wD = level;
  for (const Seat& seat : seats) data.us.push_back(seat.user);
  return data;
}

void Room::Send(Context& c, Seat& seat, PvPCode code, const Json& payload) {
  if (seat.script || seat.hasLeft) return;
  if (!seat.awaySince) return c.Push<protocol::PvPPush>(seat.user.k, payload);
  // These kinds are kept for a player who is away; Reconnect sends them after the room data. A
  // result isn't among them, since Reconnect sends it from seat.won.
  const bool isKept = code == PvPCode::Phase || code == PvPCode::Start || code == PvPCode::Penalty ||
                      code == PvPCode::Attacked || code == PvPCode::UserLeft || code == PvPCode::UserTimedOut;
  if (isKept && seat.missed.size() < kMostMissed) seat.missed.push_back(payload);
}

// A timer goes with its account, so each player holds one: a deleted account must not stop the room.
void Room::After(Context& c, double seconds, std::function<void(Context&, Room&)> call) const {
  // The copies of this call share one hasRun flag, so the first timer to fire does the work and
  // the other does nothing. The id is captured and not the room, which may have been erased by
  // then.
  const auto once = [id = id, round = round, call, hasRun = std::make_shared<bool>()](Context& then) {
    auto& rooms = then.Live<Rooms>().byId;
    const auto found = rooms.find(id);
    if (!std::exchange(*hasRun, true) && found != rooms.end() && found->second.round == round)
      call(then, found->second);
  };
  for (const Seat& seat : seats) {
    if (!seat.script) c.Later(seat.user.k, TimeSpan::Seconds(seconds), once);
  }
}

// --- Before the match ---

void Room::Admit(Context& c, Seat seat) {
  // Growing the vector may move the seats, so references to a seat taken before this call can't be
  // used after it.
  Seat& added = seats.emplace_back(std::move(seat));
  Tell(c, added, PvPCode::Room, Data(c));
  TellOthers(c, added, PvPCode::UserJoined, Data(c));
  if (IsFull()) CountDown(c);
}

void Room::SetPhase(Context& c, Phase to) {
  phase = to;
  for (Seat& seat : seats) Tell(c, seat, PvPCode::Phase, protocol::PvPTimeData{to});
}

void Room::CountDown(Context& c) {
  // This also voids the timer that would send a scripted opponent, in case a second player came
  // first.
  ++round;
  SetPhase(c, Phase::WaitingCountdown);
  for (Seat& seat : seats) {
    seat.wantsReplay = seat.hasFlown = false;
    // Without this, a reconnect during the new match would send the result of the last one.
    seat.won.reset();
    seat.user.hp = seat.user.hpM;
    seat.user.sU = 0;
    seat.user.po = seat.startPower;
    seat.user.w = 1;
  }
  for (Seat& seat : seats) Tell(c, seat, PvPCode::Room, Data(c));  // a replay has cleared the game's
  After(c, kCountdown, [](Context& then, Room& room) {
    room.SetPhase(then, Phase::WaitingReady);
    for (const Seat& seat : room.seats) room.TellOthers(then, seat, PvPCode::UserReady, seat.user);
  });
  // Both timers are set now and in the same round: the ready phase begins after 4 seconds and the
  // match after 5.
  After(c, kCountdown + kReady, [](Context& then, Room& room) { room.Start(then); });
}

void Room::Start(Context& c) {
  // Set without a Phase push, since the Start push tells the players. It has to come before
  // StartScript and any command, because Play refuses in other phases.
  phase = Phase::OnGoing;
  EndIn(c, kMatch);
  for (Seat& seat : seats) {
    Tell(c, seat, PvPCode::Start);
    if (seat.script) StartScript(c, *this);
  }
}

// --- The match ---

// The player who came first wins a tie.
void Room::EndIn(Context& c, double seconds) {
  end = c.now + TimeSpan::Seconds(seconds);
  After(c, seconds, [](Context& then, Room& room) {
    // Pairs compare by wave first: wave 12 with 50 health beats wave 11 with 3000. The comparison
    // is strict, so equal standings make the second seat the loser.
    room.Finish(then, room.seats[Standing(room.seats[0]) < Standing(room.seats[1]) ? 0 : 1]);
  });
}

void Room::ReachWave(Context& c, Seat& seat, int wave) {
  // A wave can't fall below the one already reached.
  seat.user.w = std::clamp(wave, seat.user.w, kHighestWave);
  TellOthers(c, seat, PvPCode::UserWave, protocol::UserWaveData{seat.user.k, seat.user.w});
  // Wave 31 means that the level's 30 are cleared. With 120 seconds left the end moves to 45
  // seconds from now; with 40 left it stays, so later waves can't push it back.
  if (seat.user.w <= kWavesOfLevel || end.ticks <= (c.now + TimeSpan::Seconds(kLastSeconds)).ticks) return;
  // The earlier timer of the same round still runs, but Finish raises the round at the new end and
  // so voids it.
  EndIn(c, kLastSeconds);
  for (Seat& each : seats) Tell(c, each, PvPCode::Penalty);
}

void Room::Play(Context& c, Seat& seat, const protocol::PvPCommand& command) {
  const auto refuse = [&](PvPStatus why) {
    Tell(c, seat, PvPCode::Error, PvPStatusData{static_cast<int>(why)});
  };
  protocol::UserShipData& user = seat.user;
  if (phase != Phase::OnGoing) return refuse(PvPStatus::NOT_IN_ONGOING_TIME);
  // Any command during the match counts, even one that is refused below. Finish uses this to
  // decide whether a loss is recorded.
  seat.hasFlown = true;

  if (command.c == "w" && command.w) {
    ReachWave(c, seat, *command.w);
  } else if (command.c == "ss" && command.hp) {
    // Clamped to the health the ship came with, so a repair can't exceed it. Fly comes afterwards,
    // as it must empty the lost slots again.
    for (int i = 0; i < protocol::kLineupSize; ++i) user.hp[i] = std::clamp((*command.hp)[i], 0, user.hpM[i]);
    Fly(user, command.sU.value_or(0));
    TellOthers(c, seat, PvPCode::UserHealth, protocol::UserShipHPData{user.k, user.sU, user.hp});
    // A power that changed along with the health goes through its own command, which limits it and
    // tells the opponent.
    if (command.po && command.po != user.po) Play(c, seat, {.c = "p", .po = command.po});
  } else if (command.c == "s" && command.sU) {
    Fly(user, *command.sU);
    TellOthers(c, seat, PvPCode::UserShip, user);
  } else if (command.c == "p" && command.po) {
    user.po = std::clamp(*command.po, 0, kHighestPower);
    TellOthers(c, seat, PvPCode::UserPower, protocol::IncreasePowerData{user.k, user.po});
  } else if (command.c == "sp" && command.du) {
    TellOthers(c, seat, PvPCode::UserSuper, protocol::UsingSuperData{user.k, *command.du});
  } else if (command.c == "a" && command.d && command.d->size() <= kLongestCard) {
    TellOthers(c, seat, PvPCode::Attacked, protocol::UserAttackData{*command.d});
    if (Opposite(seat).script) HitScriptWithCard(c, *this, *command.d);
  } else if (command.c == "d") {
    user.hp = {};
    TellOthers(c, seat, PvPCode::UserDied, protocol::BaseUser{user.k});
    Finish(c, seat);
  } else {
    // A known command that lacks its value, or a card text over 256 characters, ends here too.
    refuse(PvPStatus::INVALID);
  }
}

// The loser is recognised by address, so it must be a reference to one of this room's own seats,
// not a copy.
void Room::Finish(Context& c, const Seat& loser) {
  ++round;
  SetPhase(c, Phase::EndPvP);
  for (Seat& seat : seats) {
    const bool won = &seat != &loser;
    seat.won = won;
    seat.missedResult = seat.awaySince.has_value();
    // Cleared after SetPhase, which may have just added a push; the result replaces what was
    // missed.
    seat.missed.clear();
    Tell(c, seat, PvPCode::Result, protocol::ResultPvPData{won});
    // Whoever never flew had given up his search before he heard of the opponent.
    if (seat.script || !(won || seat.hasFlown)) continue;
    // The result is recorded in a context of the seat's own account, as c may belong to the other
    // player.
    c.Later(seat.user.k, {}, [won, entered = seat.entered](Context& own) {
      RecordArenaResult(own, own.account.id, won, entered);
    });
  }
}

// --- Coming and going ---

void Room::AskForReplay(Context& c, Seat& seat, const std::string& newLevel) {
  if (phase < Phase::EndPvP || Opposite(seat).hasLeft) {
    return Tell(c, seat, PvPCode::Error,
                PvPStatusData{static_cast<int>(PvPStatus::NOT_IN_WAITING_REPLAY_TIME)});
  }
  seat.wantsReplay = true;
  seat.entered = c.now;
  // The level of whoever asks last is the one that is played.
  level = newLevel;
  // A scripted opponent agrees at once. Otherwise the first request only waits, and the second
  // starts the countdown.
  if (Opposite(seat).wantsReplay || Opposite(seat).script) return CountDown(c);
  phase = Phase::WatingReplay;
  TellOthers(c, seat, PvPCode::Phase, protocol::PvPTimeData{phase});
}

void Room::Reconnect(Context& c, Seat& seat) {
  // awaySince must be cleared first, or Send would hold back the pushes below. They go out in
  // order: room data, missed pushes, result.
  if (std::exchange(seat.awaySince, {})) TellOthers(c, seat, PvPCode::UserReconnected);
  seat.missedResult = false;
  Tell(c, seat, PvPCode::Room, Data(c));
  for (const Json& push : std::exchange(seat.missed, {})) c.Push<protocol::PvPPush>(seat.user.k, push);
  if (seat.won) Tell(c, seat, PvPCode::Result, protocol::ResultPvPData{*seat.won});
}

void Room::Leave(Context& c, Seat& seat) {
  // Set before Finish, so that the leaver is sent no result, while the other player gets the win.
  seat.hasLeft = true;
  TellOthers(c, seat, PvPCode::UserLeft);
  if (IsPlaying()) Finish(c, seat);
}

}  // namespace standin::arena
