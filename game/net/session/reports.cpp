#include "game/net/session/reports.h"

#include "engine/object/scoped.h"
#include "game/core/time/network_clock.h"
#include "game/data/account/account_data.h"
#include "game/data/account/daily_values.h"
#include "game/net/session/web_socket_manager.h"

namespace game {
namespace {

using State = Told::State;

std::vector<Told>& AllReports() { return AccountData::Now().changes.reports; }
bool IsDue(const Told& report) { return report.state == State::Due; }
int DayOf(engine::DateTime time) { return static_cast<int>(time.ticks / engine::TimeSpan::kDay); }

// The day for which the server counts what the player claims. A login names it, and his first read on a later
// day begins that one. A server that names none might count old claims for the new day.
struct OpenDay {
  int lastHere = INT_MAX;
  FIELDS(lastHere);
};
engine::Scoped<OpenDay> openDay(engine::Scope::Account);
const OnSection<OpenDay> openDayTold("zz", [](const OpenDay& told) {
  if (!WebSocketManager::Get().IsLogined()) *openDay = told;  // later on, the new day may be on its way
});

// A login reads the account once it has sent all that is due. So the server has heard what went out again.
const AfterLogin heard(LoginRead::DayLogin, [] {
  const auto isHeard = [](const Told& report) {
    return !report.isListed && report.state == State::Sent && report.times > 1;
  };
  if (std::erase_if(AllReports(), isHeard) > 0) AccountData::Now().Changed();
});

}  // namespace

engine::DateTime Reports::Today() {
  if (openDay->lastHere == INT_MAX) return AccountDay();
  const TimeFromToGoogle& clock = *TimeFromToGoogle::Instance();
  const engine::DateTime last{openDay->lastHere * engine::TimeSpan::kDay};
  return clock.GoesOn(last) ? last : clock.Today();
}
engine::DateTime Reports::EndOfWeek() {
  const engine::DateTime today = Today();
  return today + engine::TimeSpan::Days(7 - (today.DayOfWeek() + 6) % 7);
}
int64_t Reports::RoundOfToday() { return Today().ToUnix(); }

bool Reports::Tell(Told report, bool isKept, bool countsLate) {
  if (!isKept) return WebSocketManager::Get().ConnectReady() && Requests::Get().Send(report.frame);
  if (countsLate) report.day = DayOf(Today());
  AllReports().push_back(std::move(report));
  AccountData::Now().Changed();
  return true;
}

std::vector<Told> Reports::Remaining(const char* code, const std::function<bool(const Told&)>& isSettled) {
  const auto isOne = [&](const Told& report) { return report.code == code; };
  if (isSettled) {
    const auto isOver = [&](const Told& report) { return isOne(report) && isSettled(report); };
    if (std::erase_if(AllReports(), isOver) > 0) AccountData::Now().Changed();
    for (Told& report : AllReports()) {
      if (isOne(report) && report.state == State::InDoubt) report.state = State::Due;
    }
  }
  std::vector<Told> all;
  std::ranges::copy_if(AllReports(), std::back_inserter(all), isOne);
  return all;
}

void Reports::GoOn() {
  *openDay = {};
  for (Told& report : AllReports()) {
    const bool mayBeListed = report.state != State::Due, mayBeOver = report.round != 0;
    report.state = report.isListed && (mayBeListed || mayBeOver) ? State::InDoubt : State::Due;
  }
}

// The first read of a day waits until it is sure which day the server answers for, and until all that was
// done before has been told.
bool Reports::MayRead() {
  if (!TimeFromToGoogle::Instance()->IsDaySure()) return false;
  const int today = DayOf(Today());
  if (openDay->lastHere == today) return true;
  const auto change = [](State from, State to) {
    for (Told& report : AllReports()) {
      if (report.state == from && report.day >= openDay->lastHere) report.state = to;
    }
  };
  change(State::InDoubt, State::Due);
  if (AreAnyDue()) return false;
  // What was done today may have counted for the day before. Then the new day's read lacks it, and it goes
  // out once more.
  change(State::Sent, State::InDoubt);
  openDay->lastHere = today;
  return true;
}

bool Reports::AreAnyDue() { return std::ranges::any_of(AllReports(), IsDue); }

void Reports::Send() {
  AccountData& data = AccountData::Now();
  if (!data.IsOnDisk(data.reportsNoted)) return;
  for (Told& report : AllReports()) {
    if (!IsDue(report)) continue;
    if (!std::exchange(report.isOnDisk, true)) {
      data.reportsNoted.reset();
    } else if (Requests::Get().Send(report.frame)) {
      report.state = State::Sent;
      ++report.times;
    } else {
      continue;
    }
    data.Changed();
  }
}

}  // namespace game
