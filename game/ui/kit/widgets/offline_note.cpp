#include "game/ui/kit/widgets/offline_note.h"

#include "engine/text/texts.h"
#include "game/net/login/login.h"
#include "game/ui/kit/view.h"
#include "game/ui/notices/toasts.h"

namespace game::kit {

void OfflineNote::Enabled() {
  Every(0.5f, &OfflineNote::Refresh, engine::TimeKind::Real);
  Refresh();
}

void OfflineNote::LogIn() {
  if (login.Running()) return;
  login = Run(LoggingIn());
  Refresh();
}

engine::Routine OfflineNote::LoggingIn() {
  const Login& account = Login::Get();
  // One in the background may be under way, or have failed just now.
  co_await engine::Until(
      [&account] { return !account.Busy() && LightweightLoginProcess::IsCanTryReconnect(); });
  LightweightLoginProcess::EnterTryLoginAsync(true);
  co_await engine::Until([&account] { return !account.Busy(); });
  if (!account.IsOnline()) ToastManager::Show(engine::Texts::Of("network-offline"));
}

void OfflineNote::Refresh() {
  const bool isOnline = Login::Get().IsOnline(), isWaiting = isOnline || login.Running();
  const View parts(object);
  parts.Show("Text", !isWaiting);
  parts.Show("LogIn", !isWaiting);
  parts.Show("Waiting", isWaiting);
  if (isOnline) onOnline.Raise();
}

DESCRIBE(OfflineNote, onOnline, LogIn);

}  // namespace game::kit
