/*
 * Keeps desktop notices by number and, at each Update, copies the due ones to the shown map.
 * StateOf and both cancels run Update first, so they work on the state as of now.
 */
#include "engine/platform/notifications.h"

#include "engine/object/game.h"
#include "engine/value/log.h"

namespace engine {

Notifications& Notifications::Get() { return Exists() ? Service::Get() : App().Add<DesktopNotifications>(); }

int DesktopNotifications::Schedule(Notice notice) {
  if (!channels.Has(notice.channel)) return 0;
  LogInfo("notification at " + notice.when.Text() + (notice.every ? ", repeating: " : ": ") + notice.text);
  scheduled[++last] = std::move(notice);
  return last;
}

void DesktopNotifications::Update() {
  const DateTime now = Time().Local();
  std::vector<int> over;
  for (auto& [number, notice] : scheduled) {
    if (notice.when > now) continue;
    shown[number] = notice;
    // An interval of zero or less counts as no repeat, since adding it would never bring the time
    // past now. A daily notice for Monday 9:00, first seen on Wednesday at 10:00, is shown once
    // and moves to Thursday 9:00.
    const bool repeats = notice.every && notice.every->ticks > 0;
    if (!repeats) over.push_back(number);
    while (repeats && notice.when <= now) notice.when = notice.when + *notice.every;
  }
  // Removed only here, because the loop above still walks the map.
  for (const int number : over) scheduled.Remove(number);
}

Notifications::State DesktopNotifications::StateOf(int number) {
  Update();
  return scheduled.Has(number) ? State::Scheduled : shown.Has(number) ? State::Shown : State::Unknown;
}
void DesktopNotifications::CancelScheduled() {
  Update();
  scheduled.Clear();
}
void DesktopNotifications::CancelShown() {
  Update();
  shown.Clear();
}

}  // namespace engine
