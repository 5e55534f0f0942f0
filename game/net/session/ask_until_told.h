// For what a screen can't do without: a read that is asked again until the server has replied, and anew after
// each later login, since the player may have gone on elsewhere meanwhile.
//
//   co_await AskUntilTold(protocol::GetPurchaseEvent{});      an OnReply has applied it
//
// A screen that needs the reply itself repeats the request:
//
//   while (!(board = co_await Ask(request))) co_await UntilWorthAsking();
#pragma once

#include "engine/object/scoped.h"
#include "game/data/account/account_data.h"
#include "game/net/session/ask.h"

namespace game {

// After a failure: a pause, and then until the player is online.
engine::Routine UntilWorthAsking();

namespace detail {
template <class Read>
engine::Routine AskAgainAndAgain(Read read, Overlay overlay) {
  while (!co_await Ask(read, std::exchange(overlay, Overlay::None))) co_await UntilWorthAsking();
}
}  // namespace detail

// The account's, not the screen's: whoever asks meanwhile waits for the same reply.
template <class Read>
engine::RunningRoutine AskUntilTold(Read read, Overlay overlay = Overlay::None) {
  struct Wanted {
    std::optional<Read> read;
    engine::RunningRoutine reading;
  };
  static engine::Scoped<Wanted> wanted(engine::Scope::Account);
  static const AfterLogin again(LoginRead::Others, [] {
    if (wanted->read) AskUntilTold(*wanted->read);
  });
  if (!wanted->reading.Running()) {
    wanted->read = read;
    wanted->reading = engine::Routines::Get().Start(detail::AskAgainAndAgain(std::move(read), overlay),
                                                    &AccountData::Now(), engine::Lasts::Program);
  }
  return wanted->reading;
}

}  // namespace game
