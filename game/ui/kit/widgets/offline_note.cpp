/*
 * Shows either a waiting picture or an offline note, judged from two facts: whether the login is
 * online, and whether the attempt started by this button is still going.
 */
#include "game/ui/kit/widgets/offline_note.h"

#include "game/net/login/login.h"
#include "game/ui/kit/view.h"

namespace game::kit {

void OfflineNote::Created() { Login::Get().changed.Add(this, &OfflineNote::Refresh); }

engine::Routine OfflineNote::LoggingIn() {
  const Login& account = Login::Get();
  ShowLoggingIn(true);
  // One in the background may be under way, or have failed just now.
  co_await engine::Until(
      [&account] { return !account.Busy() && LightweightLoginProcess::IsCanTryReconnect(); });
  // Entered only when no other login is busy, so this attempt doesn't run into one started in the
  // background.
  LightweightLoginProcess::EnterTryLoginAsync(true);
  co_await engine::Until([&account] { return !account.Busy(); });
  ShowLoggingIn(false);
  if (!account.IsOnline()) SayOffline();
}

void OfflineNote::ShowLoggingIn(bool on) {
  isLoggingIn = on;
  Refresh();
}

void OfflineNote::Refresh() {
  const bool isWaiting = isLoggingIn || Login::Get().IsOnline();
  View(object).Show("Note", !isWaiting);
  View(object).Show("Waiting", isWaiting);
}

DESCRIBE(OfflineNote, LogIn);

}  // namespace game::kit
