// For what a screen can't do without: a read that is asked again until the server has replied, and anew after
// each later login, since the player may have gone on elsewhere meanwhile.
//
//   co_await AskUntilTold(protocol::GetPurchaseEvent{});      an OnReply has applied it
//
// A screen that needs the reply itself repeats the request:
//
//   while (!(board = co_await Ask(request))) co_await UntilWorthAsking();
//
// What the server begins anew each day is also read anew then. If that takes more than the message, name a
// function:
//
//   const ReadEachDay<protocol::ReadDailyGift> newDailyGift;
//   const ReadEachDay<protocol::GetFriendList> newGifts(&SendGetFriendList);
//
// If yesterday's rewards could still be claimed, forget them at NewDay(), and apply only what tells of today:
//
//   if (Requests::Get().TellsOfToday()) DailyQuestManager::Get().GetData(told);
#pragma once

#include "engine/object/scoped.h"
#include "game/core/time/network_clock.h"
#include "game/net/session/ask.h"
#include "protocol/messages/home.h"

namespace game {

// After a failure: a pause. If the line has broken, until it is there again.
engine::Routine UntilWorthAsking();

// Waits for up to 10 seconds until something has been read, at first behind a wheel.
engine::Routine WaitFor(bool (*isRead)());

// False once each has ended, even if it is asked again after a pause.
template <class... Reads>
bool AreOnTheirWay() {
  return (Requests::Get().Awaits(Reads::kCode) || ...);
}

namespace detail {
template <class Read>
engine::Routine AskAgainAndAgain(Read read, Overlay overlay) {
  while (!co_await Ask(read, std::exchange(overlay, Overlay::None))) co_await UntilWorthAsking();
}

template <class Read>
std::optional<Read>& LastAsked() {
  static engine::Scoped<std::optional<Read>> read(engine::Scope::Account);
  return *read;
}

struct Reading {
  engine::RunningRoutine routine;
  engine::DateTime day;  // on which it began
};
template <class Read>
Reading& ReadingOf() {
  static engine::Scoped<Reading> reading(engine::Scope::App);
  return *reading;
}
}  // namespace detail

template <class Read>
engine::RunningRoutine AskUntilTold(Read read, Overlay overlay = Overlay::None);

template <class Read>
void ReadAgain() {  // what nobody has asked for yet stays unread
  if (const auto last = detail::LastAsked<Read>()) AskUntilTold(*last);
}

template <class Read>
bool IsBeingRead() {  // by AskUntilTold
  return detail::ReadingOf<Read>().routine.Running();
}

// Whoever asks meanwhile waits for the same reply, unless it may tell of yesterday. It outlasts the screen,
// and a login that opens another account: then it tells of that one.
template <class Read>
engine::RunningRoutine AskUntilTold(Read read, Overlay overlay) {
  static const AfterLogin again(LoginRead::Others, &ReadAgain<Read>);
  detail::LastAsked<Read>() = read;
  const engine::DateTime today = TimeFromToGoogle::Instance()->ServersToday();
  detail::Reading& reading = detail::ReadingOf<Read>();
  if (!reading.routine.Running() || reading.day != today)
    reading = {engine::App().Keep(detail::AskAgainAndAgain(std::move(read), overlay)), today};
  return reading.routine;
}

// Reads again once the server has heard of the day: at each login and each midnight.
template <class Read>
struct ReadEachDay : OnReply<protocol::GetDayLogin> {
  explicit ReadEachDay(void (*read)() = &ReadAgain<Read>)
      : OnReply([read](const auto&, const auto&) { read(); }) {}
};

}  // namespace game
