#include "game/state/liveops/daily/day_manager.h"

#include "engine/file/preferences.h"
#include "engine/object/scoped.h"
#include "game/core/time/network_clock.h"

namespace game::liveops::DayManager {
namespace {

using engine::Prefs;

constexpr char kLastDay[] = "LD", kDayCount[] = "DC", kDayWrap[] = "DailyWrap";
constexpr char kDatePattern[] = "yyyy-MM-dd";

struct Hooks {
  engine::Event<> newDay, newWeek;
};
engine::Scoped<Hooks> hooks(engine::Scope::App);

// A device's own short date is read too.
std::optional<DateTime> ReadDate(const std::string& text) {
  for (const char* pattern : {kDatePattern, "M/d/yyyy", "d/M/yyyy", "d.M.yyyy", "yyyy/M/d"}) {
    if (const auto date = DateTime::Parse(text, pattern)) return date;
  }
  return std::nullopt;
}

void RaiseOnce(engine::Event<>& hook) {
  hook.Raise();
  hook.Clear();
}

}  // namespace

int DayCount() { return Prefs().Int(kDayCount, 1); }
int DayWrap() { return Prefs().Int(kDayWrap, 1); }
std::string Today() { return TimeFromToGoogle::Instance()->Today().Text(kDatePattern); }
std::string LastDay() { return Prefs().Text(kLastDay, Today()); }

engine::Event<>& InvokeNewDay() { return hooks->newDay; }
engine::Event<>& InvokeNewWeek() { return hooks->newWeek; }

void CheckNewDay() {
  const TimeFromToGoogle& clock = *TimeFromToGoogle::Instance();
  const std::optional<DateTime> last = ReadDate(Prefs().Text(kLastDay));
  if (last && clock.GoesOn(*last)) return;
  // Without a readable date, as at the first launch, today is only noted. So it is after a launch with a
  // wrong date, which lies farther ahead.
  Prefs().Set(kLastDay, Today());
  if (last && *last < clock.Today()) {
    Prefs().Set(kDayCount, DayCount() + 1);
    Prefs().Set(kDayWrap, DayWrap() + 1);
    RaiseOnce(InvokeNewDay());
  }
  if (DayWrap() >= 8) {
    Prefs().Set(kDayWrap, 1);
    RaiseOnce(InvokeNewWeek());
  }
  Prefs().Flush();
}

void NextDay() {
  Prefs().Set(kLastDay, (TimeFromToGoogle::Instance()->Today() - TimeSpan::Days(1)).Text(kDatePattern));
}

}  // namespace game::liveops::DayManager
